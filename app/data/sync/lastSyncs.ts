import type { Collection } from '#app/types/database.ts';
import type { LastSyncEntry } from '#app/types/records.ts';

/**
 * Every repository stores its sync dates: one per collection, plus "coresync" and "fullsync" for the
 * database.
 */
export interface SyncedRepository {
  lastsyncs: Collection<LastSyncEntry>;
}

export function lastSyncDate({ lastsyncs }: SyncedRepository, key: string): Date | undefined {
  const entry = lastsyncs.findOne({ key });
  return entry && new Date(entry.date);
}

export function stampSync({ lastsyncs }: SyncedRepository, key: string, date = new Date()): void {
  lastsyncs.upsert({ key, date: date.toISOString() });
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
