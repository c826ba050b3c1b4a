import type { Collection } from '#app/types/database.ts';
import type { LastSyncEntry } from '#app/types/records.ts';

/** What every repository remembers of its syncs: a date per collection, and two for the whole database. */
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

/** A date to come was noted by a clock that has been put right since: it is as far from now as an old one. */
const distanceTo = (date: Date) => Math.abs(Date.now() - date.getTime());

/** Undefined when the key was never synced. */
export function minutesSinceSync(repository: SyncedRepository, key: string): number | undefined {
  const date = lastSyncDate(repository, key);
  return date && distanceTo(date) / 60_000;
}

/** When the syncs of this run of the app started or ended, by event or website: syncs keep their distance. */
export type SyncTimes = Map<string, Date>;

export const eventSyncTimes: SyncTimes = new Map();
export const websiteSyncTimes: SyncTimes = new Map();

export function isTooSoon(times: SyncTimes, id: string, distance = 5000): boolean {
  const last = times.get(id);
  return last !== undefined && distanceTo(last) < distance;
}
