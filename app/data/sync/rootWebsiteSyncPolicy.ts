import type { WebsiteRepository } from '#app/types/database.ts';
import { lastSyncDate, type SyncTimes, websiteSyncTimes } from './lastSyncs.ts';

/** The freshness rules of a root website's data, whether it is complete, and its sync. */

export {
  allowBgFullSync,
  isWebsiteRebuildDue as shouldForceSync,
  isWebsiteStale as shouldSync,
} from './freshness.ts';

/** Whether there is enough local data to show the website. */
export function hasData(repository: WebsiteRepository): boolean {
  return (
    repository.websiteDetail.findOne({ id: repository.websiteId }) !== undefined &&
    repository.templates.count() > 0 &&
    lastSyncDate(repository, 'coresync') !== undefined
  );
}

/**
 * The latest sync times, by website id.
 *
 * @public Other builds call it.
 */
export function getLastSync(): SyncTimes {
  return websiteSyncTimes;
}

/** Resets the throttle, so that the next sync can start immediately. */
export function clearLastSync(): void {
  websiteSyncTimes.clear();
}

/** Loads the sync module on demand. */
export function syncRootWebsiteModule() {
  return import('./rootWebsiteSync.ts');
}
