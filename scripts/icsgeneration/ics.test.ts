/*
 * Checks the calendar text that the global builder writes, mostly by comparing lines and partly by
 * reading the text back with ical.js, a separate parser. The first two imports are there for their
 * side effects: they set the global builder and the global time-zone tables that the tests use.
 * Most tests go through one helper that makes a calendar with a single event. A browser is
 * simulated before each test, because the builder reads `navigator` at the moment it is called.
 */
import './ics.ts';
import './timezones.ts';
import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import ICAL from 'ical.js';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Recurrence } from '#modules/agenda/shared/icsTypes.ts';

// The timezone plugin relies on the utc plugin, and eventDates.ts calls `tz()` on the library that
// it is handed, so both must be installed before the first event with a zone is added.
dayjs.extend(utc);
dayjs.extend(timezone);

/**
 * One string serves both properties: the builder looks in `appVersion` for Windows to choose the
 * line separator, and in `userAgent` for old Explorers.
 */
const useBrowser = (appVersion: string) => vi.stubGlobal('navigator', { appVersion, userAgent: appVersion });
// This string contains no "Win", so lines end in a plain LF. The expected texts below depend on
// that.
beforeEach(() => useBrowser('5.0 (Linux; Android)'));
afterEach(() => vi.unstubAllGlobals());

/**
 * The strings are read by dayjs: with a Z they are instants, without one they are local times of
 * the machine, and a bare date is local midnight. The result of addEvent is dropped, so a refused
 * event would show up as a calendar without a VEVENT.
 */
function calendarOf(begin: string, stop: string, zone?: string, recurrence?: Recurrence, description = '') {
  // Without arguments the UID domain is "default", which is why the full text below expects
  // 0@default. The builder is undefined only for Explorers that it does not support, hence the
  // second assertion.
  const calendar = ics!()!;
  calendar.addEvent('Talk', description, 'Hall', dayjs(begin), dayjs(stop), zone, dayjs, recurrence);
  return calendar.calendar();
}

/**
 * Picks the first VEVENT, past any VTIMEZONE block that precedes it. Further events in the text
 * are ignored.
 */
const readEvent = (text: string) =>
  new ICAL.Event(new ICAL.Component(ICAL.parse(text)).getFirstSubcomponent('vevent')!);

describe('the time-zone tables', () => {
  // The totals guard the tables against lost entries. A name listed under two Windows zones would
  // collapse into one key and lower the first total, and a zone without rules counts for its names
  // but not for a block. Adding or removing a zone means adjusting these numbers.
  it('hold all names and blocks', () => {
    const blocks = Object.values(timezoneInformations!);
    expect(Object.keys(mappingIanaToWindows!)).toHaveLength(541);
    expect(blocks).toHaveLength(131);
    expect(blocks.filter((block) => block?.includes('BEGIN:DAYLIGHT'))).toHaveLength(47);
  });

  // Two days lie in the middle of winter and summer, the other two near the changes, when zones
  // disagree. On 20 March New York has already changed, as its second Sunday is the 14th at the
  // latest, while Paris has not, as the last Sunday is the 25th at the earliest.
  it.each(['01-15', '03-20', '07-15', '10-30'])(
    'give a reader the right instant in every zone on %s',
    (day) => {
      // Uses the current year, so the blocks are tested against the rules that the runtime's zone
      // data has now and not those of a fixed year. The order, begin then stop, matches the index
      // used below.
      const instants = ['09:00', '10:30'].map((time) => `${new Date().getFullYear()}-${day}T${time}:00.000Z`);
      // Collects the failing names instead of stopping at the first, so a failure lists each zone
      // concerned. Zones whose block is absent or no longer right pass as well, because eventDates
      // then writes UTC, which gives the same instant.
      const wrong = Object.keys(mappingIanaToWindows!).filter((zone) => {
        const { startDate, endDate } = readEvent(calendarOf(instants[0]!, instants[1]!, zone));
        // A floating time is converted with the machine's own zone and could equal the expected
        // instant by chance, so it counts as wrong whatever its value.
        return [startDate, endDate].some(
          (date, index) => date.zone.tzid === 'floating' || date.toJSDate().toISOString() !== instants[index],
        );
      });
      expect(wrong).toEqual([]);
    },
  );
});

describe('the calendar builder', () => {
  it('writes an event after the block of its zone', () => {
    // In June Paris is two hours ahead of UTC, so 07:00Z and 08:30Z must appear as 090000 and
    // 103000. The DAYLIGHT part of the block is the one that applies.
    const text = calendarOf('2019-06-12T07:00Z', '2019-06-12T08:30Z', 'Europe/Paris', { freq: 'DAILY' });
    // DTSTAMP holds the time of the call, so it is replaced with a fixed word before the
    // comparison. The rest is compared in full, which also pins the order of the lines and the
    // lower-case "rrule".
    expect(text.replace(/(?<=DTSTAMP;VALUE=DATE-TIME:)\d{8}T\d{6}Z/, 'now')).toBe(`BEGIN:VCALENDAR
PRODID:Calendar
VERSION:2.0
BEGIN:VTIMEZONE
TZID:Romance Standard Time
X-LIC-LOCATION:Europe/Paris
BEGIN:STANDARD
DTSTART:20171029T030000
RRULE:FREQ=YEARLY;BYDAY=-1SU;BYMONTH=10
TZNAME:CET
TZOFFSETFROM:+0200
TZOFFSETTO:+0100
END:STANDARD
BEGIN:DAYLIGHT
DTSTART:20180325T020000
RRULE:FREQ=YEARLY;BYDAY=-1SU;BYMONTH=3
TZNAME:CEST
TZOFFSETFROM:+0100
TZOFFSETTO:+0200
END:DAYLIGHT
END:VTIMEZONE
BEGIN:VEVENT
UID:0@default
CLASS:PUBLIC
DESCRIPTION:
rrule:FREQ=DAILY
DTSTAMP;VALUE=DATE-TIME:now
DTSTART;TZID="Romance Standard Time":20190612T090000
DTEND;TZID="Romance Standard Time":20190612T103000
LOCATION:Hall
SUMMARY;LANGUAGE=en-us:Talk
TRANSP:TRANSPARENT
END:VEVENT
END:VCALENDAR`);
  });

  // The rows cover each way to write a time. Without a zone it floats, and becomes a plain date
  // when begin and stop are both midnight. With a zone, as for Zulu, midnight stays a date with
  // time. Europe/Kyiv is not in the tables, which know Europe/Kiev, so it goes out in UTC. Cairo's
  // block knows only +0200: that holds in January, but in June the real offset is +0300 and UTC is
  // used. In the last row only the stop disagrees with the block, yet the begin is written in UTC
  // too.
  it.each([
    ['2026-06-12T09:00', '2026-06-12T10:00', undefined, 'VALUE=DATE-TIME:20260612T090000'],
    ['2026-06-12T06:00Z', '2026-06-12T07:00Z', 'Europe/Kyiv', 'VALUE=DATE-TIME:20260612T060000Z'],
    ['2026-06-12T00:00', '2026-06-13T00:00', undefined, 'VALUE=DATE:20260612'],
    ['2026-06-12T00:00Z', '2026-06-13T00:00Z', 'Zulu', 'TZID="UTC":20260612T000000'],
    ['2026-01-12T07:00Z', '2026-01-12T08:00Z', 'Africa/Cairo', 'TZID="Egypt Standard Time":20260112T090000'],
    ['2026-06-12T06:00Z', '2026-06-12T07:00Z', 'Africa/Cairo', 'VALUE=DATE-TIME:20260612T060000Z'],
    ['2026-01-12T07:00Z', '2026-06-12T07:00Z', 'Africa/Cairo', 'VALUE=DATE-TIME:20260112T070000Z'],
  ])('writes %s to %s in %s as %s', (begin, stop, zone, value) => {
    const text = calendarOf(begin, stop, zone);
    // The line breaks on both sides make this match a whole line, so extra text after the value
    // would fail.
    expect(text).toContain(`\nDTSTART;${value}\n`);
    // The block must be present exactly when a value refers to it by TZID.
    expect(text.includes('VTIMEZONE')).toBe(value.startsWith('TZID'));
  });

  it('escapes texts, so that they cannot add lines', () => {
    // The CR LF pair and the lone CR must each become one line break. If the break stayed raw,
    // END:VEVENT would stand on a line of its own and close the event early.
    const text = calendarOf('2026-06-12', '2026-06-13', undefined, undefined, 'a, b; c\\d\r\nEND:VEVENT\ré');
    // Reading the text back shows that the parser undoes the escapes and that the whole
    // description stayed in one property.
    expect(readEvent(text).description).toBe('a, b; c\\d\nEND:VEVENT\né');
  });

  it('separates lines with CR LF on Windows', () => {
    useBrowser('5.0 (Windows NT 10.0)');
    // Looks for an LF without a CR before it. The zone matters here: a calendar with a VTIMEZONE
    // block also covers the lines that come from the tables.
    expect(calendarOf('2026-06-12', '2026-06-13', 'Europe/Paris')).not.toMatch(/[^\r]\n/);
  });

  it('numbers the events that it accepts', () => {
    const calendar = ics!('fair')!;
    // The empty zone gives floating times, and a null recurrence adds no line. Only the location
    // decides whether the event is accepted: null is refused, an empty string is not.
    const add = (location: string | null, uid?: string) =>
      calendar.addEvent('', '', location, dayjs(), dayjs(), '', dayjs, null, uid);
    // The array is evaluated in order, so build and getBlob run after the refused event and must
    // still find an empty calendar.
    expect([add(null), calendar.build(), calendar.getBlob()]).toEqual([false, false, false]);
    for (const uid of [undefined, 's1@e1', undefined]) add('', uid);
    // The third event gets 2, not 1: the number is the count of events accepted before it,
    // including those that brought their own UID. The event refused above used up no number.
    expect(calendar.calendar().match(/(?<=UID:).*/g)).toEqual(['0@fair', 's1@e1', '2@fair']);
  });

  // A ready-made rule is passed through as it is, even with a frequency that the checks would
  // refuse. In the second row the interval of 0 and the empty list of days leave no trace. In the
  // third the time of day in `until` is dropped and the repeated MO is written once.
  it.each<[Recurrence, string]>([
    [{ rrule: 'RRULE:FREQ=HOURLY' }, 'RRULE:FREQ=HOURLY'],
    [{ freq: 'DAILY', interval: 0, count: 3, byday: [] }, 'rrule:FREQ=DAILY;COUNT=3'],
    [
      { freq: 'WEEKLY', until: '2026-07-01T15:00Z', interval: 2, byday: ['MO', 'FR', 'MO'] },
      'rrule:FREQ=WEEKLY;UNTIL=20260701T000000Z;INTERVAL=2;BYDAY=MO,FR',
    ],
  ])('writes the recurrence %j', (recurrence, line) => {
    // The empty description is part of the expected text, so this also fixes the place of the
    // recurrence line directly after it.
    expect(calendarOf('2026-06-12', '2026-06-13', undefined, recurrence)).toContain(
      `DESCRIPTION:\n${line}\n`,
    );
  });

  // Each row breaks one rule on top of a valid daily recurrence, except the first, which replaces
  // the frequency itself. Eight times MO is refused for its length, although it would shrink to
  // one day once duplicates are removed. The cast in the `byday` row gets a value past the type
  // checker that plain JavaScript callers could pass.
  it.each<[Recurrence, string]>([
    [{ freq: 'HOURLY' }, 'frequency must be provided'],
    [{ until: 'soon' }, "'until' must be a valid date string"],
    [{ interval: 'x2' }, "'interval' must be an integer"],
    [{ count: 'many' }, "'count' must be an integer"],
    [{ byday: 'MO' as never }, "'byday' must be an array"],
    [{ byday: Array(8).fill('MO') }, "'byday' array must not be longer"],
    [{ byday: ['XX'] }, "'byday' values must include only"],
  ])('refuses the recurrence %j', (fields, message) => {
    // The call is wrapped in a function so that `expect` can catch the error. `toThrow` with a
    // string looks for a part of the message, so the rows need only its beginning.
    expect(() => calendarOf('2026-06-12', '2026-06-13', undefined, { freq: 'DAILY', ...fields })).toThrow(
      `Recurrence rrule ${message}`,
    );
  });
});
