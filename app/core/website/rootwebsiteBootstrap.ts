/*
 * Opens the root website inside a splash step and keeps its data fresh. `openWebsite` takes the
 * repository from the state or the device, lets `openingDecision` choose whether to sync before
 * showing, and hands the result to `makeCurrent`. Unless the decision is plain `open`, the sync's
 * result is awaited in the background and shown again if it brought something new. `makeCurrent`
 * reads the state afresh on each run, because an event or another page may have been opened since
 * the first.
 */
import { preloadPageAssets } from '#app/components/preloadPageAssets.ts';
import { corePort } from '#app/core/corePort.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getRequestManagerForTenant } from '#app/data/requests/requestManagers.ts';
import { getWebsiteRepository } from '#app/data/storage/localRepositories.ts';
import { getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import { openingDecision } from '#app/data/sync/freshness.ts';
import {
  allowBgFullSync,
  clearLastSync,
  hasData,
  shouldForceSync,
  shouldSync,
} from '#app/data/sync/rootWebsiteSyncPolicy.ts';
import { syncedOrStored } from '#app/data/sync/syncedOrStored.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { WebsiteRepository } from '#app/types/database.ts';
import type { PageArgs, RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { TenantRequestManager } from '#app/types/requests.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';
import { runSplashStep, type SplashStep } from '../splash/splashStep.ts';
import { setCurrentWebsite, storeWebsite, syncWebsiteData, websiteSplashService } from './currentWebsite.ts';

/** Opens the website: immediately if its data is on the device, otherwise after a sync behind the splash. */

const logger = getLogger('Data');

export async function rootwebsiteBootstrap(
  location: RouteLocation,
  match: RouteMatch,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<void> {
  await runSplashStep(dispatch, websiteSplashService, {
    // A function, because the repository may reach the state only while the work is running.
    getTheme: () => getVisualConfiguration(getState().rootwebsite.data),
    beforeRetry: clearLastSync,
    work: (step) => dispatch(openWebsite({ location, match }, step)),
  });
}

const openWebsite =
  (route: PageArgs, step: SplashStep): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { tenantid, detail, customerid, websiteid, data: open } = getState().rootwebsite;
    if (!customerid || !websiteid) throw new Error('no website to open');
    // Requests await the sign-in themselves, so a locally stored website shows without one.
    const requests = getRequestManagerForTenant(tenantid ?? detail?.authTenantId ?? '');
    // A repository already in the state is preferred to opening one. `ready` must be awaited
    // before the checks below read from it.
    const data = await (open ?? getWebsiteRepository(customerid, websiteid)).ready;

    const force = shouldForceSync(data);
    const sync = (onProgress?: (sync: { progressPercent: number }) => void) =>
      dispatch(syncWebsiteData(requests, customerid, websiteid, data, force, onProgress));
    const show = (shown: WebsiteRepository) => dispatch(makeCurrent(requests, shown, route));

    // Both are needed: some data without the full set doesn't count as complete.
    const complete = hasData(data) && data.hasFullData;
    const decision = openingDecision({
      complete,
      fullSyncDue: force,
      backgroundAllowed: allowBgFullSync(data),
      syncDue: shouldSync(data),
    });
    let shown = data;
    let synced: Promise<WebsiteRepository> | undefined;
    if (decision === 'syncThenOpen') {
      // Progress is reported for this sync alone, since the splash waits for it. The background
      // one runs without a callback.
      synced = sync(({ progressPercent }) => step.progress(progressPercent));
      shown = await syncedOrStored(synced, data, complete);
    }
    preloadPageAssets();
    await show(shown);
    if (decision === 'open') return;
    // Read after showing, so that only changes made from here on count as new.
    const { stamp } = getState().rootwebsite;
    // A sync begun behind the splash is reused, not started twice. Otherwise it starts now, after
    // the page is shown. Nobody awaits this chain, so a failure is logged and the opened website
    // stays.
    (synced ?? sync())
      .then((newest) => {
        // A sync that filled the shown repository returns the same object, and an unmoved stamp
        // means nobody announced a change in it. A rebuild returns another object, so it is shown
        // even with the same stamp.
        const isUnchanged = newest === shown && getState().rootwebsite.stamp === stamp;
        return isUnchanged ? undefined : show(newest);
      })
      .catch((error) => logger.warn('the website stays as it is on the device', error));
  };

const makeCurrent =
  (requests: TenantRequestManager, data: WebsiteRepository, route: PageArgs): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { hasCurrentEvent, isPreview } = getState().rootwebsite;
    const website = data.websiteDetail.findOne({ id: data.websiteId });
    if (!website) throw new Error(`no record of the website ${data.websiteId}`);
    // The rebuilt data must still be stored, so that the website has it when the event closes.
    if (hasCurrentEvent) {
      // Languages, trackers, realtime and page are the event's now.
      dispatch(storeWebsite(requests, website, data, isPreview));
      return;
    }
    const getPage = () => pageRecordOf(getState().pages, getState().pages.currentPage?.id);
    // Remembered before the wait for the texts, during which another page may open; the `pagelock`
    // tells them apart.
    const before = getPage();
    await dispatch(setCurrentWebsite(requests, website, data, route.match.params.lngcode, isPreview));
    const page = getPage();
    // A page opened in the meantime already shows this data and must not repeat its requests.
    if (!page || page.pagelock !== before?.pagelock) return;
    logger.info('startup ended, init current page');
    const { entityKind, entityid, contenttype, application } = page.context;
    const options = { entityKind, entityid, contenttype, application };
    // A page without arguments of its own gets the route of the start.
    await dispatch(corePort.get().initCurrentPage(page.pageargs ?? route, null, page.tinyurl, options));
  };
