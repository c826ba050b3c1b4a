import { applyMiddleware, combineReducers, legacy_createStore, type Reducer } from 'redux';
import { thunk } from 'redux-thunk';
import type { AppAction } from '#app/types/actions.ts';
import type { AppState, AppStore } from '#app/types/state.ts';
import { appMetaDataReducer } from './appMetaDataService.ts';
import { eventReducer } from './event/eventService.ts';
import { userMessageReducer } from './messages/userMessageService.ts';
import { pageReducer } from './pageReducer.ts';
import { appSplashReducer } from './splash/appSplashService.ts';
import { i18nReducer } from './texts/i18nService.ts';
import { trackingReducer } from './tracking/trackingService.ts';
import { userReducer } from './user/userService.ts';
import { rootWebsiteReducer } from './website/rootWebsiteReducer.ts';

/** The one store of the app: a slice per service, each with its own reducer. */
export const getRootReducer = () =>
  combineReducers({
    appMetaData: appMetaDataReducer,
    i18n: i18nReducer,
    event: eventReducer,
    rootwebsite: rootWebsiteReducer,
    pages: pageReducer,
    user: userReducer,
    usermessage: userMessageReducer,
    tracking: trackingReducer,
    appsplash: appSplashReducer,
  });

let store: AppStore | undefined;

export function storeFactory(initialState: Partial<AppState> = {}): AppStore {
  // Each reducer knows its own slice; together they are the state.
  const reducer = getRootReducer() as unknown as Reducer<AppState, AppAction, Partial<AppState>>;
  store = legacy_createStore(reducer, initialState, applyMiddleware(thunk)) as unknown as AppStore;
  return store;
}

/**
 * For code outside components; undefined until start-up has created the store.
 *
 * @public Other builds call it.
 */
export const getAppStore = (): AppStore | undefined => store;
