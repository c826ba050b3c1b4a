/*
 * Gathers the thunks that act on the signed-in user into one `actions` object and adds a few that
 * need no module of their own. The local thunks read `user.currentUser` when they are dispatched,
 * so they work on whoever is signed in at that moment. Without a user, reloading and setting
 * preferences end quietly instead of throwing.
 */
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { NetworkingPreferences } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import {
  bootstrapCurrentUser,
  clearCurrentUser,
  endSession,
  initCurrentUser,
  logout,
  setCurrentUser,
  updateCurrentUser,
} from './currentUser.ts';
import {
  checkUserData,
  dataChanged,
  lightSyncCurrentUser,
  syncCurrentUser,
  syncCurrentUserLeads,
  syncCurrentUserMeetings,
} from './currentUserSync.ts';
import { checkCurrentUser } from './userCheck.ts';

/** @public Other builds import it from here. */
export { appsplashuserservice } from '../event/eventSplash.ts';
export { setOnUserSigned } from './currentUser.ts';
/** @public Other builds import it from here. */
export { isPersonRegistered, userReducer } from './userReducer.ts';

/** Actions of the user signed in to the current event. */

const logger = getLogger('Data');

export const actions = {
  checkCurrentUser,
  initCurrentUser,
  bootstrapCurrentUser,
  setCurrentUser,
  updateCurrentUser,
  clearCurrentUser,
  endSession,
  logout,

  dataChanged,
  lightSyncCurrentUser,
  syncCurrentUser,
  syncCurrentUserLeads,
  syncCurrentUserMeetings,
  checkUserData,

  // Sets the user again from the first `userDetail` record of the repository that is already open,
  // so nothing is requested here. An empty collection leaves the state as it is.
  reloadCurrentUser: (): AppThunk => (dispatch, getState) => {
    const data = getState().user.currentUser?.data;
    const [stored] = data?.userDetail.data ?? [];
    if (!data || !stored) return;
    logger.debug('loading local user data');
    dispatch(setCurrentUser(stored, data));
  },
  notifyUserReady: (): AppThunk => (dispatch) => {
    dispatch({ type: 'USER_SYNCREADY' });
  },
  checkActionQueue: (): AppThunk => (dispatch, getState) => actionQueue.checkQueue(dispatch, getState),
};

/** @public Other builds call it. */
export const favoritesActions = {
  /** The preferences are persisted by the user's next sync. */
  setPreferences:
    (preferences: NetworkingPreferences): AppThunk<null | undefined> =>
    (dispatch, getState) => {
      const detail = getState().user.currentUser?.detail;
      if (!detail) {
        logger.warn('no user data initialized');
        // Null tells the caller that nothing was set; undefined means the preferences were taken
        // over.
        return null;
      }
      // This changes the detail object held in the state in place, so its reference stays the same
      // and `dataChanged` must follow.
      detail.preferences = preferences;
      dispatch(dataChanged());
      return undefined;
    },
};
