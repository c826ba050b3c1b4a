import type { AppThunk } from '#app/types/state.ts';
import { appSplashActions } from '../splash/appSplashService.ts';

/** Names of the splash entries used while an event opens. */
export const appsplashservice = 'eventbootstrap';
export const appsplashuserservice = 'usercheck';
export const userSyncService = 'usereventsync';

/** Removes the event's splash entries, so that the user can leave an event that fails to open. */
export const clearEventSplash = (): AppThunk => (dispatch) => {
  for (const name of [appsplashservice, appsplashuserservice, userSyncService]) {
    dispatch(appSplashActions.unregisterService(name));
  }
};
