import { websiteDataSource, websiteTemplatesDataSource } from '#app/data/endpoints/rootWebsiteApi.ts';
import { getWebsiteRepository } from '#app/data/storage/localRepositories.ts';
import type { SyncProgress, WebsiteRepository } from '#app/types/database.ts';
import type { TenantRequestManager } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { markSyncComplete, saveIfPossible } from './completeSync.ts';
import { isThrottled, websiteSyncTimes } from './lastSyncs.ts';
import { syncEntity, syncLogger } from './syncEngine.ts';

/** Syncs a root website's record and published templates into its database. */

/** The percentage that each sync step adds to the splash screen's progress bar. */
const stepProgress = 100 / 12;

/** Resolves with the repository that was synced: a new one after a forced sync. */
export async function coreSync(
  requestManager: TenantRequestManager,
  customerId: string,
  websiteId: string,
  repository: WebsiteRepository,
  force: boolean,
  dispatch: AppDispatch,
  getState: GetState,
  onProgress?: ((progress: SyncProgress) => void) | null,
): Promise<WebsiteRepository> {
  const logger = syncLogger(getState, { VMCustomer: customerId, VMWebsite: websiteId });
  if (repository.syncInProgess) {
    logger.info('DATA sync is already in progress');
    return repository;
  }
  if (!force && isThrottled(websiteSyncTimes, websiteId)) {
    logger.warn('DATA too frequent sync...');
    return repository;
  }

  // A rebuild fills a new database, so that a failure leaves the old one intact.
  const synced = force ? getWebsiteRepository(customerId, websiteId, true) : repository;
  let hasChanges = false;
  let steps = 0;
  const countStep = () => onProgress?.({ progressPercent: ++steps * stepProgress });

  websiteSyncTimes.set(websiteId, new Date());
  synced.syncInProgess = true;
  dispatch({ type: 'METADATA_ROOTWEBSITESYNC', payload: true });
  try {
    await synced.ready;
    logger.debug(`DATA syncing event detail force:${force}`);
    const detail = await websiteDataSource(requestManager, customerId).get(websiteId);
    if (!detail) throw new Error(`The website ${websiteId} is unknown to the server`);
    hasChanges = synced.websiteDetail.merge(detail);
    countStep();

    // The list is short, so it is always fetched in full.
    const templates = websiteTemplatesDataSource(requestManager, customerId, websiteId);
    const fetch = async () => (await templates.query({ where: { state: 'published' } })).data;
    if (await syncEntity(logger, synced, false, fetch, 'templates')) hasChanges = true;
    countStep();

    logger.debug(`DATA core sync ok changes : ${hasChanges}`);
    markSyncComplete(synced, { force, isComplete: synced.templates.count() > 0 });
    await saveIfPossible(synced, logger);
    countStep();
    return synced;
  } catch (error) {
    logger.error('error syncing root website', error);
    throw error;
  } finally {
    synced.syncInProgess = false;
    dispatch({ type: 'METADATA_ROOTWEBSITESYNC', payload: false });
    if (hasChanges) dispatch({ type: 'ROOTWEBSITE_DATACHANGED' });
  }
}
