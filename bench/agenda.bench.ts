/*
 * Times two jobs on the generated event: grouping its sessions into a programme over a few days,
 * and writing a calendar file for up to 200 of them. Each has a yardstick doing a simpler job on
 * the same data. The sessions, days and slots are prepared once at load, so the samples measure
 * the work and not the set-up.
 */
import '../scripts/icsgeneration/ics.ts';
import '../scripts/icsgeneration/timezones.ts';
import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import ICAL from 'ical.js';
import { bench, describe, vi } from 'vitest';
import { buildProgramme } from '#modules/agenda/programme/programmeModel.ts';
import { getDays } from '#modules/agenda/shared/schedule.ts';
import { largeEvent } from './largeEvent.ts';

dayjs.extend(utc);
dayjs.extend(timezone);

// Imports run before this line, so the stub serves code that reads navigator when called, not
// while loading.
vi.stubGlobal('navigator', { appVersion: '', userAgent: '' });

const { sessions } = largeEvent;
const slotOf = ({ timeslots }: (typeof sessions)[number]) =>
  timeslots![0] as { startDate: string; endDate: string };
const firstDay = dayjs(slotOf(sessions[0]!).startDate);
const days = getDays(firstDay, firstDay.add(2, 'day'));

describe(`a programme of ${sessions.length} sessions`, () => {
  bench('by day and start', () => {
    buildProgramme({ days: [] }, days, sessions);
  });

  bench('yardstick: one sort by parsed start', () => {
    sessions.toSorted((a, b) => Date.parse(slotOf(a).startDate) - Date.parse(slotOf(b).startDate));
  });
});

const slots = sessions.slice(0, 200).map(slotOf);

describe(`a calendar file of ${slots.length} sessions`, () => {
  bench('by our builder, with zone blocks checked', () => {
    // A new calendar per sample, or events would pile up from one sample to the next.
    const calendar = ics!()!;
    for (const { startDate, endDate } of slots) {
      calendar.addEvent('Talk', '', 'Hall', dayjs(startDate), dayjs(endDate), 'Europe/Paris', dayjs);
    }
    calendar.build();
  });

  bench('yardstick: by ical.js, in floating time', () => {
    const calendar = new ICAL.Component('vcalendar');
    for (const { startDate, endDate } of slots) {
      // Object.assign goes through the setters of ICAL.Event, which write the properties into the
      // component added below.
      const event = Object.assign(new ICAL.Event(), {
        summary: 'Talk',
        location: 'Hall',
        startDate: ICAL.Time.fromDateTimeString(startDate),
        endDate: ICAL.Time.fromDateTimeString(endDate),
      });
      calendar.addSubcomponent(event.component);
    }
    calendar.toString();
  });
});
