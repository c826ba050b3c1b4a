import dayjs from 'dayjs';
import type { DateText } from '#app/types/records.ts';

const day = 86_400_000;
const hasOffset = /(Z|[+-]\d\d:?\d\d)$/i;

/** By time zone: a formatter is slow to create, and the time-zone plug-in of dayjs creates one for every date. */
const offsetFormats = new Map<string, Intl.DateTimeFormat>();

/** A zone's offset from UTC at an instant, as text such as "+02:00" and in milliseconds. */
function offsetAt(instant: number, timeZone: string): { text: string; size: number } {
  const format =
    offsetFormats.get(timeZone) ?? new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'longOffset' });
  offsetFormats.set(timeZone, format);
  const text = /[+-]\d\d:\d\d/.exec(format.format(instant))?.[0] ?? '+00:00';
  return { text, size: -Date.parse(`1970-01-01T00:00${text}`) };
}

/**
 * Converts an event date to epoch milliseconds. A date without an offset is wall-clock time in the event's time
 * zone, wherever the user is. Around a change of the clocks, a time that occurs twice or never has the earlier offset.
 */
export function eventInstant(date: DateText | Date | number, timeZone: string | null | undefined): number {
  if (typeof date !== 'string' || !timeZone || hasOffset.test(date)) return dayjs(date).valueOf();
  // A date without a time is parsed as UTC already.
  const wallClock = Date.parse(date.includes(':') ? `${date.replace(' ', 'T')}Z` : date);
  if (Number.isNaN(wallClock)) return wallClock;
  const before = offsetAt(wallClock - day, timeZone).size;
  const after = offsetAt(wallClock + day, timeZone).size;
  const fits = (offset: number) => offsetAt(wallClock - offset, timeZone).size === offset;
  return wallClock - (before === after || fits(before) || !fits(after) ? before : after);
}

/** Writes an event date as the time in the event's zone, with its offset: "2030-05-14T09:00:00+02:00". */
export function withZoneOffset(date: DateText, timeZone: string): string | undefined {
  const instant = eventInstant(date, timeZone);
  if (Number.isNaN(instant)) return undefined;
  const { text, size } = offsetAt(instant, timeZone);
  return new Date(instant + size).toISOString().slice(0, 19) + (size ? text : 'Z');
}
