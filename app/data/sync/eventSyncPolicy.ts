import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventDetail } from '#app/types/records.ts';
import { isCoreSyncDue, isFullSyncDue } from './freshness.ts';
import { eventSyncTimes, lastSyncDate, type SyncTimes } from './lastSyncs.ts';

/** @public Other builds import it from here. */
export { getEventId, getEventIdAsync, setEventIdFor } from '#app/data/endpoints/eventKeys.ts';
export { allowBgFullSync } from './freshness.ts';

/** Decides when an event's data is synced and when it is rebuilt from scratch. */

/**
 * A core sync asks for a few changes, so it may run several times an hour. Only a rebuild learns of removed templates
 * and repairs what a sync has missed, but it downloads the whole event: once a day is enough.
 */
const maxAgeMinutes = { core: 15, full: 1440 };

/** @public Other builds tune the freshness rules with it. */
export function setCacheTime(value: number): void {
  maxAgeMinutes.core = value;
}

/** @public Other builds tune the freshness rules with it. */
export function setCacheFullSyncTime(value: number): void {
  maxAgeMinutes.full = value;
}

export function shouldSync(
  eventDetail: EventDetail | null | undefined,
  repository: EventRepository,
): boolean {
  if (eventDetail) return isCoreSyncDue(repository, maxAgeMinutes.core);
  getLogger('Data').debug('DATA should sync event ? local data does not have event detail');
  return true;
}

export function shouldForceSync(repository: EventRepository): boolean {
  return isFullSyncDue(repository, maxAgeMinutes.full, true);
}

const hasDetail = ({ eventDetail, eventId }: EventRepository) =>
  eventDetail.findOne({ id: eventId }) !== undefined;

/** Whether there is enough local data to show the event. */
export function hasData(repository: EventRepository): boolean {
  return (
    hasDetail(repository) &&
    repository.templates.count() > 0 &&
    lastSyncDate(repository, 'coresync') !== undefined
  );
}

/** Whether there is enough local data to show the event with its programme. */
export function hasFullData(repository: EventRepository): boolean {
  return (
    hasDetail(repository) &&
    repository.fieldtemplates.count() > 0 &&
    lastSyncDate(repository, 'fullsync') !== undefined
  );
}

/**
 * The latest sync times, by event id.
 *
 * @public Other builds call it.
 */
export function getLastSync(): SyncTimes {
  return eventSyncTimes;
}

/** Resets the throttle, so that the next sync can start immediately. */
export function clearLastSync(): void {
  eventSyncTimes.clear();
}

/** Loads the sync module on demand. */
export function syncModule() {
  return import('./eventSync.ts');
}
