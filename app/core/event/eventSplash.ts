import type { AppThunk } from '#app/types/state.ts';
import { appSplashActions } from '../splash/appSplashService.ts';

/** The entries of an event's start on the splash. */
export const appsplashservice = 'eventbootstrap';
export const appsplashuserservice = 'usercheck';
export const userSyncService = 'usereventsync';

/** Whoever leaves an event that doesn't open is not held up by it. */
export const clearEventSplash = (): AppThunk => (dispatch) => {
  for (const name of [appsplashservice, appsplashuserservice, userSyncService]) {
    dispatch(appSplashActions.unregisterService(name));
  }
};
