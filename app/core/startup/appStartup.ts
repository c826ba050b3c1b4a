/*
 * Builds the store from the initial state, then hands it to the long-lived parts of the app as
 * callbacks: realtime, sign-in, the API client, error reports, page tracking and account changes.
 * The store has to come first, since nearly every later step dispatches to it or reads from it.
 * Those callbacks call getState when they run, so they see the event and the language of that
 * moment, not those of start-up. Nothing here is awaited, so the store is returned while the texts
 * may still be loading.
 */
import type { History } from 'history';
import { setPopoverGlobalErrorHandler } from '#app/components/overlays/popoverErrors.ts';
import { sendErrorReport } from '#app/data/endpoints/sendErrorReport.ts';
import { initConfig, setOnunauthenticated } from '#app/data/requests/apiClient.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { askBeforeReload } from '#app/helpers/failedImports.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { onRefusedSignIn } from '#app/signin/oidcManager.ts';
import type { AppConfig } from '#app/types/config.ts';
import type { AppState, AppStore } from '#app/types/state.ts';
import { injectToGlobalScope } from '../globalScope.ts';
import { loginActions } from '../messages/userMessageService.ts';
import { initRealtimeService } from '../realtimeService.ts';
import { storeFactory } from '../store.ts';
import { actions as i18nActions, prefetchUserLanguage } from '../texts/i18nService.ts';
import { trackedPath } from '../tracking/trackedPath.ts';
import { tracker } from '../tracking/trackingService.ts';
import { followAccountChanges } from '../user/otherTabs.ts';
import { actions as userActions } from '../user/userService.ts';

/** Creates the store and connects everything that lives as long as the page. */
export function appStartup(
  history: History,
  configuration: AppConfig,
  initialState: Partial<AppState>,
): { store: AppStore } {
  const store = storeFactory(initialState);
  initRealtimeService(configuration.realtime, store);
  const asksToSignInAgain = () => store.dispatch(loginActions.askToSignInAgain());
  onRefusedSignIn(asksToSignInAgain);
  // A refused request first leads to the question whether to sign in again. Only when that
  // dispatch returns something falsy does the session end, and a failure to end it is logged here
  // because no caller awaits it.
  setOnunauthenticated(() => {
    if (asksToSignInAgain()) return;
    store
      .dispatch(userActions.endSession())
      .catch((error) => getLogger('Data').error('cannot sign out whom the servers refuse', error));
  });
  // The language is undefined when the initial state brings no i18n slice.
  initConfig({
    apiUrl: configuration.apiUrl,
    authority: configuration.authority,
    authUrl: configuration.authUrl,
    clientConfig: configuration.clientConfig,
    lang: initialState.i18n?.currentLanguageCode ?? undefined,
  });
  injectToGlobalScope(store, history);
  // An initial state that already carries texts skips this. Otherwise the language is chosen
  // without waiting for it, and the user's own is fetched ahead.
  if (!initialState.i18n?.currentLanguage) {
    store.dispatch(i18nActions.autoinit());
    prefetchUserLanguage();
  }
  setPopoverGlobalErrorHandler((error) => sendErrorReport(store.getState().event.eventid, error));
  // The browser's own dialog, since the app's may be what cannot be loaded.
  askBeforeReload(() => window.confirm(getI18nResource(store.getState()).translate('reload.losestext')));
  trackPages(history, store);
  followAccountChanges(store, () => store.dispatch(userActions.checkCurrentUser()));
  return { store };
}

/** Tracks each change of path or query as a page view, except the initial URL and repeats. */
function trackPages(history: History, store: AppStore): void {
  // Holds the last tracked path with its query but without the hash, so going from /a?p=1#x to
  // /a?p=1#y counts as one page view. It lives in this closure, once per call.
  let last = '';
  history.listen(({ location }) => {
    const path = location.pathname + location.search;
    if (path !== last) {
      last = path;
      tracker.trackPage(
        store.dispatch,
        store.getState,
        trackedPath(location.pathname, location.search),
        location,
      );
    }
  });
}
