import type { Dayjs } from 'dayjs';
import type { DateText } from '#app/types/records.ts';

const dateOnly = /^\d{4}-\d\d-\d\d$/;

/**
 * A number that puts event dates in order. A date without an offset is read in the device's time zone, so that the
 * number is no instant: compare a date with the present through `eventInstant`.
 */
export function sortableTime(date: DateText | Date): number {
  if (typeof date !== 'string') return date.getTime();
  // Without a time, `Date.parse` would assume UTC.
  return Date.parse(dateOnly.test(date) ? `${date}T00:00` : date);
}

/** Some organisers write a far year for no end, and each day is a page or a link. */
const mostDays = 1000;

/** The start, then one date per day up to the day of the end. */
export function getDays(start: Dayjs, end: Dayjs): Dayjs[] {
  const days = [start];
  while (days.length < mostDays && days.at(-1)?.isBefore(end, 'day'))
    days.push(start.add(days.length, 'day'));
  return days;
}
