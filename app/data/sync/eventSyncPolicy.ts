import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventDetail } from '#app/types/records.ts';
import { isCoreSyncDue, isFullSyncDue } from './freshness.ts';
import { eventSyncTimes, lastSyncDate, type SyncTimes } from './lastSyncs.ts';

export { getEventId, getEventIdAsync, setEventIdFor } from '#app/data/endpoints/eventKeys.ts';
export { allowBgFullSync } from './freshness.ts';

/** When an event's data is synced, and when it is rebuilt from nothing. */

const minutes = { core: 15, full: 1440 };

export function setCacheTime(value: number): void {
  minutes.core = value;
}

export function setCacheFullSyncTime(value: number): void {
  minutes.full = value;
}

export function shouldSync(
  eventDetail: EventDetail | null | undefined,
  repository: EventRepository,
): boolean {
  if (eventDetail) return isCoreSyncDue(repository, minutes.core);
  getLogger('Data').debug('DATA should sync event ? local data does not have event detail');
  return true;
}

export function shouldForceSync(repository: EventRepository): boolean {
  return isFullSyncDue(repository, minutes.full, true);
}

const hasDetail = ({ eventDetail, eventId }: EventRepository) =>
  eventDetail.findOne({ id: eventId }) !== undefined;

/** The event can be shown. */
export function hasData(repository: EventRepository): boolean {
  return (
    hasDetail(repository) &&
    repository.templates.count() > 0 &&
    lastSyncDate(repository, 'coresync') !== undefined
  );
}

/** The event can be shown with its programme. */
export function hasFullData(repository: EventRepository): boolean {
  return (
    hasDetail(repository) &&
    repository.fieldtemplates.count() > 0 &&
    lastSyncDate(repository, 'fullsync') !== undefined
  );
}

/** By event id. */
export function getLastSync(): SyncTimes {
  return eventSyncTimes;
}

/** The next sync may follow at once. */
export function clearLastSync(): void {
  eventSyncTimes.clear();
}

/** The sync's code, loaded when it is first needed. */
export function syncModule() {
  return import('./eventSync.ts');
}
