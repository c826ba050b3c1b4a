import type dayjs from 'dayjs';
import type { Dayjs } from 'dayjs';
import { blockOffset } from './blockOffset.ts';

export interface EventDates {
  /** What follows "DTSTART;" and "DTEND;". */
  values: string[];
  /** The VTIMEZONE block that the values refer to. */
  block?: readonly string[];
}

/** YYYYMMDDTHHMMSS, from the date's UTC fields. */
export const compact = (date: Date): string => date.toISOString().replace(/[-:]|\..*/g, '');

export const utcValue = (date: Date): string => `VALUE=DATE-TIME:${compact(date)}Z`;

function floating(dates: Dayjs[]): EventDates {
  const isAllDay = dates.every((date) => date.format('HHmmss') === '000000');
  const pattern = isAllDay ? '[VALUE=DATE:]YYYYMMDD' : '[VALUE=DATE-TIME:]YYYYMMDD[T]HHmmss';
  return { values: dates.map((date) => date.format(pattern)) };
}

const offsets = new Map<string, number>();

/** The zone's real offset in minutes. Cached, since the lookup is slow and sessions share few times. */
function realOffset(date: Dayjs, timezone: string, zoneLibrary: typeof dayjs): number {
  const key = `${timezone} ${date.valueOf()}`;
  const offset = offsets.get(key) ?? zoneLibrary(date.valueOf()).tz(timezone).utcOffset();
  offsets.set(key, offset);
  return offset;
}

/** UTC is always read correctly. */
const inUtc = (dates: Dayjs[]): EventDates => ({
  values: dates.map((date) => utcValue(new Date(date.valueOf()))),
});

/** Writes an event's begin and stop in its zone, or as floating times without one. */
export function eventDates(
  dates: Dayjs[],
  timezone: string | null | undefined,
  zoneLibrary: typeof dayjs,
): EventDates {
  if (!timezone) return floating(dates);
  const windowsName = globalThis.mappingIanaToWindows?.[timezone];
  // Zones have been renamed since the tables were made, such as Europe/Kyiv.
  if (!windowsName) return inUtc(dates);

  const block = globalThis.timezoneInformations?.[windowsName];
  const times = dates.map((date) => {
    const offset = realOffset(date, timezone, zoneLibrary);
    return { offset, wallClock: new Date(date.valueOf() + offset * 60_000) };
  });
  // A block that is missing or outdated would move the event in the user's calendar.
  if (!block || times.some(({ offset, wallClock }) => blockOffset(block, wallClock) !== offset)) {
    return inUtc(dates);
  }
  return { block, values: times.map(({ wallClock }) => `TZID="${windowsName}":${compact(wallClock)}`) };
}
