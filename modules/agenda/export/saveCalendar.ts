import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { loadAssets } from '#app/components/content/loadAssets.ts';
import { saveFile } from '#app/data/saveFile.ts';
import { eventInstant, knownTimeZone } from '#app/helpers/eventTime.ts';
import { appFile } from '#app/helpers/urls/appFile.ts';
import type { DateText, EventDetail } from '#app/types/records.ts';
import type { CalendarFile } from './calendarFiles.ts';

dayjs.extend(utc);
dayjs.extend(timezone);

/** Loads the calendar builder and its time-zone tables, once per run of the app. */
export const loadCalendarScripts = (): Promise<void> =>
  loadAssets([
    {
      url: appFile('scripts/icsgeneration/ics.js'),
      readyCheck: () => globalThis.ics,
      childs: [
        {
          url: appFile('scripts/icsgeneration/timezones.js'),
          readyCheck: () => globalThis.mappingIanaToWindows && globalThis.timezoneInformations,
        },
      ],
    },
  ]);

/** Reads a date as wall-clock time in the event's zone, or in the device's when the event has none. */
function placeDate(date: DateText | undefined, timeZone: string | undefined) {
  if (!date) return undefined;
  return timeZone ? dayjs(eventInstant(date, timeZone)).tz(timeZone) : dayjs(date);
}

/** Entries without dates are left out. Resolves with false, and saves no file, when none remains. */
export async function saveCalendar({ name, entries }: CalendarFile, event: EventDetail): Promise<boolean> {
  await loadCalendarScripts();
  const calendar = globalThis.ics?.();
  const timeZone = knownTimeZone(event.timeZone);
  // Placing a date is slow, and sessions share few times.
  const dates = new Set(entries.flatMap(({ startDate, endDate }) => [startDate, endDate]));
  const placed = new Map([...dates].map((date) => [date, placeDate(date, timeZone)]));
  for (const { id, subject, description, location, startDate, endDate } of entries) {
    const [begin, stop] = [placed.get(startDate), placed.get(endDate)];
    // Calendar programs merge events of equal UID, so each record has its own, the same in every export.
    const uid = `${id}@${event.id}`;
    calendar?.addEvent(subject, description, location ?? '', begin, stop, timeZone, dayjs, null, uid);
  }
  const blob = calendar?.getBlob();
  if (!blob) return false;
  saveFile(blob, `${name}.ics`, 'text/calendar');
  return true;
}
