import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import type { DateText } from '#app/types/records.ts';

dayjs.extend(utc);
dayjs.extend(timezone);

const hasOffset = /(Z|[+-]\d\d:?\d\d)$/i;

/**
 * Converts an event date to epoch milliseconds. A date without an offset is wall-clock time in the event's time
 * zone, wherever the user is.
 */
export function eventInstant(date: DateText | Date | number, timeZone: string | null | undefined): number {
  if (typeof date !== 'string' || !timeZone || hasOffset.test(date)) return dayjs(date).valueOf();
  return dayjs.tz(date, timeZone).valueOf();
}
