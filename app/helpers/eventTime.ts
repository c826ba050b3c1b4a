import dayjs, { type Dayjs } from 'dayjs';
import type { DateText } from '#app/types/records.ts';
import { getLogger } from './logging.ts';

const day = 86_400_000;
const [firstRealDate, lastRealDate] = [Date.UTC(1800, 0), Date.UTC(9999, 0)];

/** Platforms that cannot store an absent date send their earliest or latest one, such as 0001-01-01 or 9999-12-31. */
export function isRealDate(date: DateText | number): boolean {
  const instant = new Date(date).getTime();
  return instant >= firstRealDate && instant < lastRealDate;
}

const hasOffset = /(Z|[+-]\d\d:?\d\d)$/i;

/** By time zone: a formatter is slow to create, and the time-zone plug-in of dayjs creates one for every date. */
const offsetFormats = new Map<string, Intl.DateTimeFormat | undefined>();

function offsetFormatOf(timeZone: string | null | undefined): Intl.DateTimeFormat | undefined {
  if (!timeZone) return undefined;
  if (!offsetFormats.has(timeZone)) offsetFormats.set(timeZone, createOffsetFormat(timeZone));
  return offsetFormats.get(timeZone);
}

function createOffsetFormat(timeZone: string): Intl.DateTimeFormat | undefined {
  try {
    return new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'longOffset' });
  } catch (error) {
    getLogger('EventTime').warn(`unknown time zone ${timeZone}`, error);
    return undefined;
  }
}

/**
 * Returns the zone if the device knows it. An organiser's typing error, a Windows name or a zone that is newer than
 * the device counts as no zone.
 */
export const knownTimeZone = (timeZone: string | null | undefined): string | undefined =>
  offsetFormatOf(timeZone) && (timeZone ?? undefined);

/** A zone's offset from UTC at an instant, as text such as "+02:00" and in milliseconds. */
function offsetAt(instant: number, format: Intl.DateTimeFormat): { text: string; size: number } {
  const text = /[+-]\d\d:\d\d/.exec(format.format(instant))?.[0] ?? '+00:00';
  return { text, size: -Date.parse(`1970-01-01T00:00${text}`) };
}

/** By date and time zone, because lists ask for the same few dates at every keystroke. */
const instants = new Map<string, number>();

/**
 * Converts an event date to epoch milliseconds. A date without an offset is wall-clock time in the event's time
 * zone, wherever the user is. Around a change of the clocks, a time that occurs twice or never has the earlier offset.
 * Compare a record's date with the present through this function only.
 */
export function eventInstant(date: DateText | Date | number, timeZone: string | null | undefined): number {
  if (typeof date === 'string' && hasOffset.test(date)) return Date.parse(date);
  const format = offsetFormatOf(timeZone);
  if (typeof date !== 'string' || !format) return dayjs(date).valueOf();
  const key = `${date} ${timeZone}`;
  const instant = instants.get(key) ?? instantIn(date, format);
  instants.set(key, instant);
  return instant;
}

function instantIn(date: DateText, format: Intl.DateTimeFormat): number {
  // A date without a time is parsed as UTC already.
  const wallClock = Date.parse(date.includes(':') ? `${date.replace(' ', 'T')}Z` : date);
  if (Number.isNaN(wallClock)) return wallClock;
  const before = offsetAt(wallClock - day, format).size;
  const after = offsetAt(wallClock + day, format).size;
  const fits = (offset: number) => offsetAt(wallClock - offset, format).size === offset;
  return wallClock - (before === after || fits(before) || !fits(after) ? before : after);
}

/** What has no end is not over. */
export const isOver = (
  endDate: DateText | null | undefined,
  timeZone: string | null | undefined,
  now = Date.now(),
): boolean => Boolean(endDate && eventInstant(endDate, timeZone) <= now);

/**
 * Writes an event date as the time in the event's zone, with its offset: "2030-05-14T09:00:00+02:00". Without a known
 * zone the date stays as it is.
 */
export function withZoneOffset(date: DateText, timeZone: string | null | undefined): string | undefined {
  const format = offsetFormatOf(timeZone);
  if (!format) return date;
  const instant = eventInstant(date, timeZone);
  if (Number.isNaN(instant)) return undefined;
  const { text, size } = offsetAt(instant, format);
  return new Date(instant + size).toISOString().slice(0, 19) + (size ? text : 'Z');
}

/** A date with an offset as the time that clocks in the zone show then. Any other date stays as it is. */
export const wallClockText = (date: DateText, timeZone: string | null | undefined): DateText =>
  (hasOffset.test(date) && knownTimeZone(timeZone) && withZoneOffset(date, timeZone)?.slice(0, 19)) || date;

/** By date and time zone: thousands of sessions share a few dates. */
const clockTexts = new Map<string, DateText>();

/**
 * A date of the event's programme as its clocks show it, whatever its offset. Without a known zone the offset is dropped,
 * so that the date falls on the same day on every device.
 */
export function eventClockText(date: DateText, timeZone: string | null | undefined): DateText {
  if (!date.includes(':') || !hasOffset.test(date)) return date;
  const key = `${date} ${timeZone}`;
  const text =
    clockTexts.get(key) ??
    (knownTimeZone(timeZone) ? wallClockText(date, timeZone) : date.replace(hasOffset, ''));
  clockTexts.set(key, text);
  return text;
}

/** The time that clocks in the event's zone show then, whatever the device's own zone. */
export const eventWallClock = (date: DateText, timeZone: string | null | undefined): Dayjs =>
  dayjs(wallClockText(date, timeZone));
