import type { EventRepository } from '#app/types/database.ts';
import { eventSyncTimes, lastSyncDate, type SyncTimes } from './lastSyncs.ts';

/** The freshness rules of an event's data, whether it is complete, and its sync. */

/** @public Other builds import it from here. */
export { getEventId, getEventIdAsync, setEventIdFor } from '#app/data/endpoints/eventKeys.ts';
/** @public `setCacheTime` and `setCacheFullSyncTime`: other builds tune the rules with them. */
export {
  allowBgFullSync,
  isEventRebuildDue as shouldForceSync,
  isEventStale as shouldSync,
  setCacheFullSyncTime,
  setCacheTime,
} from './freshness.ts';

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
