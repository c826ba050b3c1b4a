import { eventCheckForUser } from '#app/core/event/eventCheckForUser.ts';
import { realtimeActions } from '#app/core/realtimeService.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { getUserRepository } from '#app/data/storage/localRepositories.ts';
import { lastSyncDate } from '#app/data/sync/lastSyncs.ts';
import { delay } from '#app/helpers/async/delay.ts';
import { acceptLoss, hasGuardedWork } from '#app/helpers/failedImports.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { clearExceptUnsent, isStorageAvailable } from '#app/helpers/storage/keyValueStorage.ts';
import { isOnline } from '#app/platform/network.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { dataChanged, syncCurrentUser } from './currentUserSync.ts';
import { reloadLeftPageIfReachable } from './leftPage.ts';
import { offerNetworking } from './networkingOnboarding.ts';
import { rememberUserId } from './rememberedUser.ts';

/** Lifecycle of the current event's signed-in user: set, bootstrap, clear and sign out. */

/** Time limit for flushing the queue on sign-out: browsers only allow the popup shortly after the tap. */
const logoutFlushTimeout = 4000;

/** Pauses before each repeat of a user's first sync, in milliseconds. */
const firstSyncRetries = [3000, 10_000, 60_000];

const logger = getLogger('Data');

let stopWatchingQueue: (() => void) | undefined;
let onUserSigned: AppThunk<unknown> | undefined;

/** Sets the hook that runs each time a signed-in user is bootstrapped, replacing the previous one. */
export function setOnUserSigned(hook: AppThunk<unknown>): void {
  onUserSigned = hook;
}

/** Sends the user's or visitor's queued actions as soon as the device is back online. */
export const watchQueue = (): AppThunk => (dispatch, getState) => {
  stopWatchingQueue?.();
  stopWatchingQueue = actionQueue.watchOnLineState(dispatch, getState);
};

export const setCurrentUser =
  (detail: UserDetail, data: UserRepository): AppThunk =>
  (dispatch, getState) => {
    const { eventid } = getState().event;
    // A response for one event may arrive after another was opened.
    if (!eventid || !sameId(data.eventId, eventid)) return;
    dispatch({ type: 'USER_SETCURRENT', payload: { detail, data } });
    rememberUserId(eventid, detail.id);
    dispatch(realtimeActions.registerUser(eventid, detail.id));
  };

/** Opens the user's database for the current event, reusing the open one if it matches. */
export const openUserRepository =
  (userId: string): AppThunk<Promise<UserRepository>> =>
  async (_dispatch, getState) => {
    const { event, user } = getState();
    if (!event.eventid) throw new Error('no event to open the user of');
    const open = user.currentUser;
    const isReusable = open && sameId(open.detail.id, userId) && sameId(open.data.eventId, event.eventid);
    return (isReusable ? open.data : getUserRepository(event.eventid, userId)).ready;
  };

/** Sets the current user from a record just fetched from the server. */
export const initCurrentUser =
  (person: UserDetail): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const data = await dispatch(openUserRepository(person.id));
    // The first sync may fail before it stores the record, from which the lead sync reads the user's exhibitors.
    if (data.userDetail.count() === 0) data.userDetail.upsert(person);
    dispatch(setCurrentUser(person, data));
    eventCheckForUser(dispatch, getState);
    await dispatch(bootstrapCurrentUser());
  };

/** Until a sync has succeeded, the device lacks some of the user's own data. */
const completeFirstSync = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const data = getState().user.currentUser?.data;
  for (const pause of firstSyncRetries) {
    if (!data || lastSyncDate(data, 'coresync')) return;
    await delay(pause);
    if (getState().user.currentUser?.data !== data) return;
    await dispatch(syncCurrentUser());
  }
};

/** Starts the user's background work without awaiting it, so the app stays usable. */
export const bootstrapCurrentUser = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  dispatch(watchQueue());
  onUserSigned?.(dispatch, getState);
  dispatch(offerNetworking()).catch((error) => logger.error('cannot offer networking', error));
  dispatch(
    syncCurrentUser(true, ({ progressPercent }) => {
      if (progressPercent === 100) dispatch({ type: 'USER_SYNCREADY' });
    }),
  )?.then(() => {
    dispatch(dataChanged());
    return dispatch(completeFirstSync());
  });
};

export const updateCurrentUser =
  (person: UserDetail): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const data = getState().user.currentUser?.data;
    if (!data) return;
    data.userDetail.upsert(person);
    await data.save();
    dispatch({ type: 'USER_SETCURRENT', payload: { detail: person, data } });
  };

/** Unsets the current user without touching the device's storage. */
export const leaveCurrentUser = (): AppThunk => (dispatch) => {
  stopWatchingQueue?.();
  stopWatchingQueue = undefined;
  dispatch({ type: 'USER_CLEARCURRENT' });
};

export const clearCurrentUser =
  (reload = false): AppThunk =>
  (dispatch) => {
    dispatch(leaveCurrentUser());
    if (!isStorageAvailable()) return;
    clearExceptUnsent();
    if (!reload) return;
    acceptLoss();
    window.location.reload();
  };

/** Actions that can't be sent stay on the device until the user's next sign-in. */
const flushQueue = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  if (!isOnline() || !actionQueue.hasItems()) return;
  const sent = actionQueue
    .processQueue(dispatch, getState)
    .catch((error) => logger.warn('signing out with unsent actions', error));
  await Promise.race([sent, delay(logoutFlushTimeout)]);
};

/** Signs out at the user's wish, unless they would rather keep what they have typed. */
export const logout =
  (reload = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const losesText = reload && hasGuardedWork();
    const question = getI18nResource(getState()).translate('logout.losestext');
    if (!losesText || window.confirm(question)) await dispatch(endSession(reload));
  };

/** Signs out without a question, as when the servers refuse the user. */
export const endSession =
  (reload = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { requestManagers, eventid } = getState().event;
    if (!requestManagers?.oidcmgr) throw new Error('no oidc mgr');
    await dispatch(flushQueue());
    const isSignedOut = await requestManagers.oidcmgr.signOut().then(
      () => true,
      (error) => {
        logger.error('the sign-out failed', error);
        return false;
      },
    );
    dispatch(clearCurrentUser(reload && isSignedOut));
    if (!isSignedOut && reload && isStorageAvailable()) await dispatch(reloadLeftPageIfReachable());
    if (!isSignedOut || !eventid) return;
    // The event stays open, with an anonymous token.
    await requestManagers.oidcmgr.getToken().catch((error) => logger.warn('no token for the visitor', error));
  };
