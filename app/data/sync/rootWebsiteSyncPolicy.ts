import type { WebsiteRepository } from '#app/types/database.ts';
import { isCoreSyncDue, isFullSyncDue } from './freshness.ts';
import { lastSyncDate, type SyncTimes, websiteSyncTimes } from './lastSyncs.ts';

export { allowBgFullSync } from './freshness.ts';

/** When a root website's data is synced, and when it is rebuilt from nothing. */

const minutes = { core: 5, full: 120 };

const hasDetail = ({ websiteDetail, websiteId }: WebsiteRepository) =>
  websiteDetail.findOne({ id: websiteId }) !== undefined;

export function shouldSync(repository: WebsiteRepository): boolean {
  return !hasDetail(repository) || isCoreSyncDue(repository, minutes.core);
}

export function shouldForceSync(repository: WebsiteRepository): boolean {
  return isFullSyncDue(repository, minutes.full, false);
}

/** The website can be shown. */
export function hasData(repository: WebsiteRepository): boolean {
  return (
    hasDetail(repository) &&
    repository.templates.count() > 0 &&
    lastSyncDate(repository, 'coresync') !== undefined
  );
}

/** By website id. */
export function getLastSync(): SyncTimes {
  return websiteSyncTimes;
}

/** The next sync may follow at once. */
export function clearLastSync(): void {
  websiteSyncTimes.clear();
}

/** The sync's code, loaded when it is first needed. */
export function syncRootWebsiteModule() {
  return import('./rootWebsiteSync.ts');
}
