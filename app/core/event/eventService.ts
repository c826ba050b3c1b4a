import { getEventRequests } from '#app/data/requests/requestManagers.ts';
import { getEventRepository } from '#app/data/storage/localRepositories.ts';
import { clearLastSync, syncModule } from '#app/data/sync/eventSyncPolicy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { until } from '#app/helpers/utils.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import { subjectOf } from '#app/signin/signedUser.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { ContentTemplate } from '#app/types/templates.ts';
import { corePort } from '../corePort.ts';
import { syncCurrentWebsite } from '../website/currentWebsite.ts';
import { clearCurrentEvent, setCurrentEvent } from './currentEvent.ts';
import { checkEventData, syncCurrentEvent, syncEventData } from './currentEventSync.ts';
import { eventBootstrap } from './eventBootstrap.ts';
import { eventCheckForUser, setEventReady } from './eventCheckForUser.ts';
import { rememberedTenant } from './eventTinyUrls.ts';

export { eventReducer } from './eventReducer.ts';

/** Actions of the current event. */

const logger = getLogger('Data');

/** Creates an event's request managers. Requests await the sign-in themselves. */
function connect(eventId: string, tenant?: string | null): RequestManagers {
  const manager = oidcmgr.for({ event: eventId, tenant });
  return getEventRequests(eventId, manager, manager.initialize());
}

/** Leaves a queued action waiting until its event is open, or its person signed in there. */
class OtherPersonError extends Error {
  /** "Too early": the queue goes on with the other actions. */
  readonly status = 425;

  constructor(eventId: string) {
    super(`another person, or nobody, is signed in to the event ${eventId}`);
  }
}

export const actions = {
  eventBootstrap:
    (
      location: RouteLocation,
      match: RouteMatch,
      eventId: string | null | undefined,
      tinyUrl: string | null | undefined,
    ): AppThunk<Promise<void>> =>
    (dispatch, getState) =>
      eventBootstrap(eventId, tinyUrl, location, match, dispatch, getState),
  eventCheckForUser: (): AppThunk<Promise<void>> => eventCheckForUser,
  setCurrentEvent,
  clearCurrentEvent,
  setEventReady,

  syncEventData,
  syncCurrentEvent,
  checkEventData,

  eventDataChanged:
    (eventData?: EventRepository): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'EVENT_DATACHANGED', payload: { eventData } });
    },
  setApplicationTemplates:
    (application: string, templates: ContentTemplate[]): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'EVENT_SETTEMPLATES', payload: { application, templates } });
    },
  setEventId:
    (eventid: string, tenantid?: string | null, customerid?: string | null): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'EVENT_SETID', payload: { eventid, tenantid, customerid } });
    },

  /** Opens an event from local data only. */
  preloadEvent:
    (eventId: string, _unused?: unknown, tenantId?: string | null): AppThunk<Promise<void>> =>
    async (dispatch) => {
      const managers = connect(eventId, tenantId);
      const data = await getEventRepository(eventId).ready;
      const [detail] = data.eventDetail.data;
      if (data.hasData && detail) {
        logger.debug('event has local data');
        await dispatch(setCurrentEvent(managers, detail, data, ''));
      }
      // The next bootstrap fetches what is missing.
      data.hasFullData = false;
      await managers.oidcmgrInit;
      logger.debug('event preloaded');
    },

  /**
   * A queued action may belong to another event than the current one. It is sent there only in the name of the same
   * person, or of a visitor if a visitor made it.
   */
  getEventRequestManager:
    (eventId: string): AppThunk<Promise<RequestManagers>> =>
    async (_dispatch, getState) => {
      const { eventid, requestManagers: current } = getState().event;
      if (sameId(eventid, eventId) && current) return current;
      const managers = connect(eventId, rememberedTenant(eventId));
      await managers.oidcmgrInit;
      const [here, there] = [await current?.oidcmgr.localUser(), await managers.oidcmgr.localUser()];
      if (subjectOf(here) !== subjectOf(there)) throw new OtherPersonError(eventId);
      return managers;
    },

  /** Reloads the event's or website's templates after they changed on the server. */
  refreshTemplates: (): AppThunk<Promise<void>> => async (dispatch, getState) => {
    const { event, rootwebsite } = getState();
    try {
      if (event.eventid && event.data) {
        clearLastSync();
        const { hasChanges } = await dispatch(syncCurrentEvent());
        if (!hasChanges) return;
        dispatch({ type: 'EVENT_REFRESH', payload: { eventid: event.eventid } });
      } else if (rootwebsite.websiteid) {
        await dispatch(syncCurrentWebsite());
        dispatch({ type: 'ROOTWEBSITE_REFRESH' });
      } else {
        return;
      }
      await dispatch(corePort.get().refreshCurrentPage());
    } catch (error) {
      logger.error('error refreshing the templates', error);
    }
  },
};

export const syncActions = {
  /** Waits for a running sync of the event, which brings no messages and would make this one do nothing. */
  syncEventMessages:
    (force = false): AppThunk<Promise<unknown>> =>
    async (dispatch, getState) => {
      const { syncSingleEntity, syncEventMessages } = await syncModule();
      const isSyncing = () => getState().event.data?.syncInProgess;
      while (isSyncing()) await new Promise<void>((resolve) => until(() => !isSyncing(), resolve, 100));
      const { requestManagers } = getState().event;
      if (!requestManagers) throw new Error('no current event to sync');
      const announce = () => dispatch(actions.eventDataChanged());
      return syncSingleEntity(requestManagers, force, dispatch, getState, announce, syncEventMessages);
    },
};
