import dayjs from 'dayjs';
import type { OpenRecord } from '#app/types/records.ts';

/**
 * When the server has changed a record. The "since" dates of the incremental syncs are read from the records received,
 * because the device's clock may be fast, slow, in another time zone, or changed between two syncs.
 */

/** The fields that hold a record's last change; servers fill some of them. */
const changeFields = ['validFrom', 'lastUpdate', 'lastUpdateDate', 'statusDate', 'messageDate'] as const;

/**
 * How an endpoint expects its "since": as the server's local time without an offset, which is how most records are
 * dated, or as an instant.
 */
export type SinceFormat = 'local' | 'instant';

const hasOffset = (date: string) => /(?:Z|[+-]\d\d:?\d\d)$/.test(date);

/** Reads a local time as the earliest instant that it can mean in any time zone. */
const earliestInstant = (date: string) => (hasOffset(date) ? date : `${date}+14:00`);

/** In the requested format if the record has such a date; undefined if it is not dated. */
function changeDate(record: unknown, format: SinceFormat): string | undefined {
  const dates = changeFields
    .map((field) => (record as OpenRecord | null | undefined)?.[field])
    .filter((date): date is string => typeof date === 'string');
  return (format === 'instant' && dates.find(hasOffset)) || dates[0];
}

/** Whether a record tells only in local time when it has changed. */
export const isDatedLocally = (record: unknown): boolean => !hasOffset(changeDate(record, 'instant') ?? '');

/** The date text of the latest change; empty if the records are not dated. */
export function latestChange(records: readonly unknown[], format: SinceFormat): string {
  // Date strings from one server sort chronologically, which avoids parsing each of them.
  let latest = '';
  for (const record of records) {
    const date = changeDate(record, format);
    if (date && date > latest) latest = date;
  }
  return latest && format === 'instant' ? earliestInstant(latest) : latest;
}

/** The earliest time that a record's last change can have, in milliseconds. NaN if it is not dated. */
export const changeTime = (record: unknown): number => Date.parse(latestChange([record], 'instant'));

/** Moves a date back, and keeps its form: a local time must survive a change of the device's time zone. */
export function earlier(date: string, milliseconds: number): string {
  const moved = new Date(new Date(date).getTime() - milliseconds);
  if (Number.isNaN(moved.getTime())) return '';
  return hasOffset(date) ? moved.toISOString() : dayjs(moved).format('YYYY-MM-DDTHH:mm:ss.SSS');
}

/**
 * Returns a function that tells the milliseconds since this call. Of two clocks, the one that measures more is right:
 * the date may be set back, and the monotonic clock stops while some devices sleep.
 */
export function stopwatch(): () => number {
  const [date, uptime] = [Date.now(), performance.now()];
  return () => Math.max(Date.now() - date, performance.now() - uptime);
}
