import type { WebsiteRepository } from '#app/types/database.ts';
import { isCoreSyncDue, isFullSyncDue } from './freshness.ts';
import { lastSyncDate, type SyncTimes, websiteSyncTimes } from './lastSyncs.ts';

export { allowBgFullSync } from './freshness.ts';

/** Decides when a root website's data is synced and when it is rebuilt from scratch. */

const maxAgeMinutes = { core: 5, full: 120 };

const hasDetail = ({ websiteDetail, websiteId }: WebsiteRepository) =>
  websiteDetail.findOne({ id: websiteId }) !== undefined;

export function shouldSync(repository: WebsiteRepository): boolean {
  return !hasDetail(repository) || isCoreSyncDue(repository, maxAgeMinutes.core);
}

export function shouldForceSync(repository: WebsiteRepository): boolean {
  return isFullSyncDue(repository, maxAgeMinutes.full, false);
}

/** Whether there is enough local data to show the website. */
export function hasData(repository: WebsiteRepository): boolean {
  return (
    hasDetail(repository) &&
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
