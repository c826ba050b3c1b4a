import { earlier, latestChange, type SinceFormat } from '#app/data/changeDates.ts';
import { dataFormat } from '#app/data/storage/databaseFormat.ts';
import type { Collection } from '#app/types/database.ts';
import type { LastSyncEntry } from '#app/types/records.ts';

/**
 * Every repository stores its sync dates: one per collection, by the server's clock, plus "coresync" and "fullsync"
 * for the database, by the device's.
 */
export interface SyncedRepository {
  lastsyncs: Collection<LastSyncEntry>;
}

/** Databases older than the format have none stored, and hold format 1. */
const isCurrentFormat = ({ format = 1 }: LastSyncEntry) => format === dataFormat;

export function lastSyncDate({ lastsyncs }: SyncedRepository, key: string): Date | undefined {
  const entry = lastsyncs.findOne({ key });
  return entry && new Date(entry.date);
}

export function stampSync(
  { lastsyncs }: SyncedRepository,
  key: string,
  date: Date | string = new Date(),
): void {
  lastsyncs.upsert({ key, date: typeof date === 'string' ? date : date.toISOString(), format: dataFormat });
}

/** Whether the key was last synced by a version of the app that stored other fields. */
export function hasOtherFormat({ lastsyncs }: SyncedRepository, key: string): boolean {
  const entry = lastsyncs.findOne({ key });
  return entry !== undefined && !isCurrentFormat(entry);
}

/** The date from which a collection needs the server's changes; undefined if it needs everything. */
export function syncedUntil(repository: SyncedRepository, key: string, force = false): Date | undefined {
  return force || hasOtherFormat(repository, key) ? undefined : lastSyncDate(repository, key);
}

export interface ReceivedChanges {
  records: readonly unknown[];
  format: SinceFormat;
  /** False if all of the records were stored already. */
  hasChanges: boolean;
  /** How long the server was working on its response, at most. */
  milliseconds: number;
  /** The date that the request was limited to. */
  since: Date | undefined;
  /** For records without dates: any of the server's dates from before the request. */
  undatedSince?: string;
}

/**
 * Notes the latest change received. A record saved while the response was being made may be missing from it although
 * a later one is there, so the next request starts earlier by that time, unless nothing in the response was new.
 */
export function stampReceived(
  repository: SyncedRepository,
  key: string,
  { records, format, hasChanges, milliseconds, since, undatedSince }: ReceivedChanges,
): void {
  const date = earlier(latestChange(records, format), hasChanges ? milliseconds : 0) || undatedSince;
  if (date && !(since && new Date(date) <= since)) stampSync(repository, key, date);
  // Without any date, the next request asks for the changes since the beginning.
  else if (!since) stampSync(repository, key, new Date(0));
}

/**
 * Absolute, so that a future date, recorded by a clock that has since been corrected, also counts as stale.
 */
const millisecondsFromNow = (date: Date) => Math.abs(Date.now() - date.getTime());

/** Undefined when the key was never synced. */
export function minutesSinceSync(repository: SyncedRepository, key: string): number | undefined {
  const date = lastSyncDate(repository, key);
  return date && millisecondsFromNow(date) / 60_000;
}

/** When the latest sync started or ended, by event or website id. Kept in memory to throttle syncs. */
export type SyncTimes = Map<string, Date>;

export const eventSyncTimes: SyncTimes = new Map();
export const websiteSyncTimes: SyncTimes = new Map();

export function isThrottled(times: SyncTimes, id: string, minInterval = 5000): boolean {
  const last = times.get(id);
  return last !== undefined && millisecondsFromNow(last) < minInterval;
}
