/*
 * Makes a website record and its repository the current ones in the store, and starts what depends
 * on them: trackers, texts and the realtime subscription. `setCurrentWebsite` does all of this,
 * while `storeWebsite` does the store part alone, for callers that must leave the rest untouched.
 * While an event is open, trackers and subscription are the event's, and closing it starts the
 * website's again from the record kept in the state. A sync resolves with a repository that has to
 * be stored afterwards, as it need not be the one passed in.
 */
import { realtimeActions } from '#app/core/realtimeService.ts';
import { syncRootWebsiteModule } from '#app/data/sync/rootWebsiteSyncPolicy.ts';
import type { OnSyncProgress } from '#app/data/sync/syncEngine.ts';
import type { WebsiteRepository } from '#app/types/database.ts';
import type { WebsiteDetail } from '#app/types/records.ts';
import type { TenantRequestManager } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';
import { startTexts } from '../startup/startTexts.ts';
import { trackingServiceActions } from '../tracking/trackingService.ts';

/** The customer's root website, which lists its events. */

/** The splash entry of the website's bootstrap. */
export const websiteSplashService = 'rootwebsitebootstrap';

const startTrackers =
  ({ id, configuration }: WebsiteDetail): AppThunk =>
  (dispatch) => {
    dispatch(trackingServiceActions.registerTrackers(id, configuration?.tracking));
    dispatch(trackingServiceActions.checkTrackingConsent(id, configuration?.tracking));
  };

/** Returns whether anything changed. */
export const storeWebsite =
  (
    requestManager: TenantRequestManager | null | undefined,
    website: WebsiteDetail | null,
    data: WebsiteRepository | null,
    isPreview?: boolean,
  ): AppThunk<boolean> =>
  (dispatch, getState) => {
    const known = getState().rootwebsite;
    const isKnown =
      known.data === data && known.detail === website && known.requestManager === requestManager;
    // The three are compared by identity, so a new record object counts as a change even if its
    // content is equal.
    if (!isKnown) {
      dispatch({ type: 'ROOTWEBSITE_SET', payload: { requestManager, website, data, isPreview } });
    }
    return !isKnown;
  };

export const setCurrentWebsite =
  (
    requestManager: TenantRequestManager | null | undefined,
    website: WebsiteDetail | null,
    data: WebsiteRepository | null,
    languageCode?: string | null,
    isPreview?: boolean,
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    // Runs before the comparison below, so the trackers are registered even when the website is
    // already the current one. The texts and the realtime subscription are skipped in that case.
    if (website) dispatch(startTrackers(website));
    if (!dispatch(storeWebsite(requestManager, website, data, isPreview))) return;
    await dispatch(startTexts(languageCode));
    if (website) dispatch(realtimeActions.registerEvent(website.id));
  };

/** Records whether an event is open. When it closes, restores the website's trackers and realtime subscription. */
export const hasCurrentEvent =
  (flag: boolean): AppThunk =>
  (dispatch, getState) => {
    // `had` must be read before the dispatch, which overwrites it. Only the step from true to
    // false with a known website restores anything; false after false does nothing.
    const { detail, hasCurrentEvent: had } = getState().rootwebsite;
    dispatch({ type: 'ROOTWEBSITE_HASCURRENTEVENT', payload: flag });
    if (!had || flag || !detail) return;
    dispatch(startTrackers(detail));
    dispatch(realtimeActions.registerEvent(detail.id));
  };

/** Resolves with the repository to use from now on: a rebuild creates a new one. */
export const syncWebsiteData =
  (
    requestManager: TenantRequestManager,
    customerId: string,
    websiteId: string,
    data: WebsiteRepository,
    force = false,
    onProgress?: OnSyncProgress | null,
  ): AppThunk<Promise<WebsiteRepository>> =>
  async (dispatch, getState) => {
    const { coreSync } = await syncRootWebsiteModule();
    return coreSync(requestManager, customerId, websiteId, data, force, dispatch, getState, onProgress);
  };

export const syncCurrentWebsite =
  (force = false): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { requestManager, customerid, websiteid, data, isPreview } = getState().rootwebsite;
    if (!requestManager || !customerid || !websiteid || !data) throw new Error('no website to sync');
    const synced = await dispatch(syncWebsiteData(requestManager, customerid, websiteid, data, force));
    // The record is looked up in the repository that came back, since after a rebuild the old one
    // no longer counts. A missing record is stored as null.
    const website = synced.websiteDetail.findOne({ id: websiteid }) ?? null;
    dispatch(storeWebsite(requestManager, website, synced, isPreview));
  };
