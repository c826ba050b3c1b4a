import { eventCheckForUser } from '#app/core/event/eventCheckForUser.ts';
import { realtimeActions } from '#app/core/realtimeService.ts';
import { actionQueue } from '#app/data/queue/actionQueueService.ts';
import { getUserRepository } from '#app/data/storage/localRepositories.ts';
import { clearExceptUnsent, isStorageAvailable } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { isOnline } from '#app/platform/network.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { dataChanged, syncCurrentUser } from './currentUserSync.ts';
import { offerNetworking } from './networkingOnboarding.ts';
import { rememberUserId } from './rememberedUser.ts';

/** Sets the person who is signed in to the current event, starts their work, and forgets them. */

/** How long the last actions may take: a browser lets the sign-out's window open only soon after the tap. */
const longestFarewell = 4000;

const logger = getLogger('Data');

let stopWatchingQueue: (() => void) | undefined;
let onUserSigned: AppThunk<unknown> | undefined;

/** Runs at each start of a signed-in person; a later hook takes the place of the one before. */
export function setOnUserSigned(hook: AppThunk<unknown>): void {
  onUserSigned = hook;
}

/** Sends what the person, or the visitor, did offline as soon as the device is back online. */
export const watchQueue = (): AppThunk => (dispatch, getState) => {
  stopWatchingQueue?.();
  stopWatchingQueue = actionQueue.watchOnLineState(dispatch, getState);
};

export const setCurrentUser =
  (detail: UserDetail, data: UserRepository): AppThunk =>
  (dispatch, getState) => {
    const { eventid } = getState().event;
    // What was asked for one event may come when another is open.
    if (!eventid || data.eventId !== eventid) return;
    dispatch({ type: 'USER_SETCURRENT', payload: { detail, data } });
    rememberUserId(eventid, detail.id);
    dispatch(realtimeActions.registerUser(eventid, detail.id));
  };

/** The person's database in the current event: the open one, when it is theirs and of this event. */
export const openUserRepository =
  (userId: string): AppThunk<Promise<UserRepository>> =>
  async (_dispatch, getState) => {
    const { event, user } = getState();
    if (!event.eventid) throw new Error('no event to open the user of');
    const open = user.currentUser;
    const isTheirs = open?.detail.id === userId && open.data.eventId === event.eventid;
    return (isTheirs ? open.data : getUserRepository(event.eventid, userId)).ready;
  };

/** Sets a person as the server has just described them. */
export const initCurrentUser =
  (person: UserDetail): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch(setCurrentUser(person, await dispatch(openUserRepository(person.id))));
    eventCheckForUser(dispatch, getState);
    await dispatch(bootstrapCurrentUser());
  };

/** Nothing here is waited for: the person can use the app meanwhile. */
export const bootstrapCurrentUser = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  dispatch(watchQueue());
  onUserSigned?.(dispatch, getState);
  dispatch(offerNetworking()).catch((error) => logger.error('cannot offer networking', error));
  dispatch(
    syncCurrentUser(true, ({ progressPercent }) => {
      if (progressPercent === 100) dispatch({ type: 'USER_SYNCREADY' });
    }),
  )?.then(() => dispatch(dataChanged()));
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

/** Leaves the device's storage alone: the person is only no longer the current one. */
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
    if (reload) window.location.reload();
  };

/** What stays unsent waits on the device for the person's next sign-in. */
const sendLastActions = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  if (!isOnline() || !actionQueue.hasItems()) return;
  const sent = actionQueue
    .processQueue(dispatch, getState)
    .catch((error) => logger.warn('signing out with unsent actions', error));
  await Promise.race([sent, new Promise((resolve) => setTimeout(resolve, longestFarewell))]);
};

export const logout =
  (reload = true): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { requestManagers, eventid } = getState().event;
    if (!requestManagers?.oidcmgr) throw new Error('no oidc mgr');
    await dispatch(sendLastActions());
    const isSignedOut = await requestManagers.oidcmgr.signOut().then(
      () => true,
      (error) => {
        logger.error('the sign-out failed', error);
        return false;
      },
    );
    dispatch(clearCurrentUser(reload));
    if (!isSignedOut || !eventid) return;
    // The event goes on for a visitor.
    await requestManagers.oidcmgr.getToken().catch((error) => logger.warn('no token for the visitor', error));
  };
