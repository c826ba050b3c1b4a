/*
 * Runs the startup of an event inside a splash step that can be retried. The connection yields the
 * event id and request managers, the local repository supplies the data, and `openingDecision`
 * settles whether a sync runs before or after `makeCurrent` puts the event into the store. The
 * visit token is read before the waits and compared after them, so that a startup the user has
 * left stops at the next comparison. A protected event then goes to the user check, while another
 * is marked ready at once.
 */
import { preloadPageAssets } from '#app/components/preloadPageAssets.ts';
import { corePort } from '#app/core/corePort.ts';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { getEventIdFromKey } from '#app/data/endpoints/eventKeys.ts';
import { getEventRepository } from '#app/data/storage/localRepositories.ts';
import { getVisualConfiguration } from '#app/data/storage/templateGetters.ts';
import {
  allowBgFullSync,
  clearLastSync,
  hasData,
  shouldForceSync,
  shouldSync,
} from '#app/data/sync/eventSyncPolicy.ts';
import { openingDecision } from '#app/data/sync/freshness.ts';
import { syncedOrStored } from '#app/data/sync/syncedOrStored.ts';
import { hasGuardedWork } from '#app/helpers/failedImports.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventRepository, SyncProgress } from '#app/types/database.ts';
import type { PageArgs, RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';
import { appSplashActions } from '../splash/appSplashService.ts';
import { runSplashStep, type SplashStep } from '../splash/splashStep.ts';
import { languageInPath, prefetchUserLanguage } from '../texts/i18nService.ts';
import { getVisitToken, setCurrentEvent } from './currentEvent.ts';
import { syncEventData } from './currentEventSync.ts';
import { eventCheckForUser, setEventReady } from './eventCheckForUser.ts';
import { connectToEvent, type EventConnection, type KnownKey } from './eventConnection.ts';
import { appsplashservice, appsplashuserservice } from './eventSplash.ts';
import { forgetTinyUrl, lookUpTinyUrl } from './eventTinyUrls.ts';
import { isProtected } from './protectedEvent.ts';

/** Opens an event: immediately if its data is on the device, otherwise after a sync behind the splash. */

const logger = getLogger('Data');

export async function eventBootstrap(
  eventId: KnownKey,
  tinyUrl: KnownKey,
  location: RouteLocation,
  match: RouteMatch,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<void> {
  await runSplashStep(dispatch, appsplashservice, {
    getTheme: () => getVisualConfiguration(getState().event.data),
    beforeRetry: clearLastSync,
    async work(step) {
      // True only if the id will come from memory, because `connectToEvent` prefers a requested id
      // and asks the server about an unknown tiny URL. With no id and a remembered `spring` it is
      // true; with the id `e1` it is false.
      const wasRemembered = !eventId && lookUpTinyUrl(tinyUrl) !== undefined;
      const visit = getVisitToken();
      try {
        await dispatch(openEvent(eventId, tinyUrl, { location, match }, step));
      } catch (error) {
        // The tiny URL may now point to another event: forget it so that the retry queries the server.
        const isGone = error instanceof Response && error.status === 404;
        if (isGone && wasRemembered && tinyUrl) forgetTinyUrl(tinyUrl);
        // Without this, control would go on to the tiny URL check as if the event had opened.
        throw error;
      }
      // After a change of visit, the store may hold another event, which must not be compared with
      // this tiny URL.
      if (!wasRemembered || !tinyUrl || getVisitToken() !== visit) return;
      // Not awaited, so the splash step ends without this request, and a failure is only logged
      // because the event is already open.
      dispatch(checkTinyUrl(tinyUrl)).catch((error) => logger.warn('cannot check the tiny URL', error));
    },
  });
}

/** Organisers give an event's tiny URL to its next edition: a device that remembers the former event follows. */
const checkTinyUrl =
  (tinyUrl: string): AppThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const visit = getVisitToken();
    const { detail, requestManagers } = getState().event;
    // If the open event's record still says `spring`, the key `spring` ends the check here; if the
    // record now says `spring-old`, the server is asked.
    if (!detail || !requestManagers || [detail.tinyUrl, detail.id].some((name) => sameId(name, tinyUrl)))
      return;
    const { eventId } = await getEventIdFromKey(requestManagers, tinyUrl);
    if (!eventId || sameId(eventId, detail.id)) return;
    // Has to precede the reload, or the restarted app would find the former event's id in memory
    // again.
    forgetTinyUrl(tinyUrl);
    // With typed text on the screen, the next start follows.
    if (getVisitToken() === visit && !hasGuardedWork()) window.location.reload();
  };

const openEvent =
  (requestedId: KnownKey, tinyUrl: KnownKey, route: PageArgs, step: SplashStep): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const visit = getVisitToken();
    /** The user may go back to the website meanwhile. */
    const hasLeft = () => getVisitToken() !== visit;
    const connection = await connectToEvent(requestedId, tinyUrl, dispatch, getState);
    const { eventId, managers } = connection;
    const { event, user } = getState();
    // The repository in the store is taken if it belongs to this event. Either one is awaited,
    // because the lookups and the sync decision below need loaded data.
    const data = await (event.data && sameId(event.data.eventId, eventId)
      ? event.data
      : getEventRepository(eventId)
    ).ready;
    if (hasLeft()) return;
    const detail = data.eventDetail.findOne({ id: eventId });
    // Judged by the record on the device; the test at the end reads the store again, as a sync may
    // have changed the record.
    if (isProtected(detail) && !user.checked) {
      dispatch(
        appSplashActions.registerService(appsplashuserservice, null, getVisualConfiguration(event.data)),
      );
    }

    const force = shouldForceSync(data);
    // Content alone is not enough: `preloadEvent` resets `hasFullData` so that this startup
    // fetches the rest.
    const complete = hasData(data) && data.hasFullData;
    const decision = openingDecision({
      complete,
      fullSyncDue: force,
      backgroundAllowed: allowBgFullSync(data),
      syncDue: shouldSync(detail, data),
    });
    const { preloadHomePage } = corePort.get();
    dispatch(preloadHomePage(data, route));
    let shown = data;
    if (decision === 'syncThenOpen') {
      const showProgress = ({ progressPercent, eventData = data }: SyncProgress) => {
        step.progress(progressPercent);
        // The templates arrive first, so the page's modules download while the programme does.
        dispatch(preloadHomePage(eventData, route));
      };
      const sync = dispatch(syncEventData(managers, eventId, data, force, showProgress));
      // A sync that resolves without `eventData` leaves the repository that was passed to it as
      // the one to show.
      shown = await syncedOrStored(
        sync.then(({ eventData }) => eventData ?? data),
        data,
        complete,
      );
    }
    preloadPageAssets();
    // With its texts at hand the shell renders once, instead of again for each file that arrives.
    await prefetchUserLanguage();
    // The last chance to stop before the store changes, after a sync and a text download that may
    // have taken long.
    if (hasLeft()) return;
    await dispatch(makeCurrent(connection, shown, route));
    if (hasLeft()) return;
    if (decision === 'openThenSync') {
      dispatch(syncEventData(managers, eventId, data, force)).catch((error) =>
        logger.warn('the event stays as it is on the device', error),
      );
    }

    // `eventCheckForUser` marks a protected event ready itself, after another sync for an admitted
    // user. While the user is still unchecked it returns early and has to be called again.
    if (isProtected(getState().event.detail)) {
      clearLastSync();
      eventCheckForUser(dispatch, getState);
    } else {
      dispatch(setEventReady());
    }
  };

/**
 * Rejects if the repository lacks the event's own record. Once the event is set, a page that
 * already has a record is left alone; otherwise a protected event without a signed-in user gets
 * its page initialised as `nouserlogged`.
 */
const makeCurrent =
  ({ eventId, managers }: EventConnection, data: EventRepository, route: PageArgs): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const detail = data.eventDetail.findOne({ id: eventId });
    if (!detail) throw new Error(`no record of the event ${eventId}`);
    const language = languageInPath(route, detail.configuration?.global?.supportedLanguages);
    await dispatch(setCurrentEvent(managers, detail, data, language ?? route.match.params.lngcode));
    // Read after the await, so the tests below see the state that `setCurrentEvent` left.
    const { pages, event, user } = getState();
    const { currentPage } = pages;
    if (pageRecordOf(pages, currentPage?.id)) return;
    if (isProtected(event.detail) && !user.currentUser) {
      logger.info('startup ended, init current page');
      const options = { entityKind: null, entityid: null, contenttype: 'page' };
      await dispatch(corePort.get().initCurrentPage(route, detail.tinyUrl, 'nouserlogged', options));
    } else {
      const current = currentPage?.id ?? 'no-current';
      logger.warn(`strange navigation behavior... please investigate it ${current}`);
    }
  };
