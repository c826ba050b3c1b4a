import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import type { DateText } from '#app/types/records.ts';

dayjs.extend(utc);
dayjs.extend(timezone);

const hasOffset = /(Z|[+-]\d\d:?\d\d)$/i;

/**
 * The instant of a date of the event, in milliseconds. Dates without an offset are read off a clock at the event,
 * wherever the reader is.
 */
export function eventInstant(date: DateText | Date | number, timeZone: string | null | undefined): number {
  if (typeof date !== 'string' || !timeZone || hasOffset.test(date)) return dayjs(date).valueOf();
  return dayjs.tz(date, timeZone).valueOf();
}
