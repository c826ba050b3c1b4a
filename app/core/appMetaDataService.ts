/*
 * Holds the app-wide flags, the URL builders and the log context in one slice of the store, and
 * offers the thunks that change it. The thunks that write dispatch a METADATA action, and the
 * reducer answers with a copy of the slice in which one field is replaced, so selectors on the
 * other fields see no change. Two thunks leave the slice alone: one asks a global for a URL, the
 * other collects the current page, its entity and the webmaster and hands them to the core port.
 */
import { getWebmaster } from '#app/data/storage/templateGetters.ts';
import { createReducer } from '#app/helpers/reducer.ts';
import type { AppMetaDataState, AppThunk, LogContext } from '#app/types/state.ts';
import type { I18nResource } from '#app/types/texts.ts';
import { corePort, type ShareData } from './corePort.ts';
import { pageRecordOf } from './pageReducer.ts';

/** @public Other builds import it from here. */
export { UrlStateContext } from './UrlStateContext.tsx';

/** The app's own flags, its URL builders and its log context. */

const initialState: AppMetaDataState = {
  origin: 'ukn',
  usersyncinprogress: false,
  eventsyncinprogress: false,
  rootwebsitesyncinprogress: false,
  showNotificationCenter: false,
  showMenu: false,
  urls: {
    // The default builder ignores the language: the tiny URL "demo" and the path "agenda" give
    // "/demo/agenda".
    pageUrl: (eventDetail, _languageCode, path) => `/${eventDetail?.tinyUrl}/${path}`,
    contentUrl: (path) => `/${path}`,
  },
  preview: { edit: false },
};

export const appMetaDataReducer = createReducer<AppMetaDataState>(initialState, {
  MODULE: (state, name) => {
    const loaded = state.loadedModules ?? [];
    // A module that reports twice is listed once, and its list then stays the same array.
    return { ...state, loadedModules: loaded.includes(name) ? loaded : [...loaded, name] };
  },
  METADATA_ORIGIN: (state, origin) => ({ ...state, origin }),
  METADATA_USERSYNC: (state, usersyncinprogress) => ({ ...state, usersyncinprogress }),
  METADATA_EVENTSYNC: (state, eventsyncinprogress) => ({ ...state, eventsyncinprogress }),
  METADATA_ROOTWEBSITESYNC: (state, rootwebsitesyncinprogress) => ({ ...state, rootwebsitesyncinprogress }),
  METADATA_NOTIFCENTER: (state, showNotificationCenter) => ({ ...state, showNotificationCenter }),
  METADATA_MENU: (state, showMenu) => ({ ...state, showMenu }),
  // Merges, unlike its neighbours: flags that the payload leaves out keep their values.
  METADATA_PREVIEW: (state, flags) => ({ ...state, preview: { ...state.preview, ...flags } }),
  METADATA_LOGCONTEXT: (state, logcontext) => ({ ...state, logcontext }),
});

type FlagAction =
  | 'METADATA_NOTIFCENTER'
  | 'METADATA_MENU'
  | 'METADATA_USERSYNC'
  | 'METADATA_EVENTSYNC'
  | 'METADATA_ROOTWEBSITESYNC';

/**
 * Takes its argument in three steps: the action type when this module loads, the boolean from the
 * caller, and dispatch from the store.
 */
const setFlag =
  (type: FlagAction) =>
  (payload: boolean): AppThunk =>
  (dispatch) => {
    dispatch({ type, payload });
  };

export const metadataActions = {
  /** The URL that injected content gets from the global `absoluteUrl`. */
  absoluteUrl:
    (path?: string): AppThunk<Promise<string | undefined>> =>
    () =>
      Promise.resolve(window.velmar?.absoluteUrl?.(path)),
  setLogContext:
    (context: LogContext | undefined): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'METADATA_LOGCONTEXT', payload: context });
    },
  setOrigin:
    (origin: string): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'METADATA_ORIGIN', payload: origin });
    },
  notifCenter: setFlag('METADATA_NOTIFCENTER'),
  showMenu: setFlag('METADATA_MENU'),
  isSyncingUserData: setFlag('METADATA_USERSYNC'),
  isSyncingEventData: setFlag('METADATA_EVENTSYNC'),
  isSyncingWebsiteData: setFlag('METADATA_ROOTWEBSITESYNC'),
  // Reads the flag when it is dispatched, so two toggles in a row cancel each other out.
  toggleMenu: (): AppThunk => (dispatch, getState) => {
    dispatch({ type: 'METADATA_MENU', payload: !getState().appMetaData.showMenu });
  },
  /** Returns the current page's share metadata. */
  getShare:
    (i18n: Pick<I18nResource, 'translateBag'>): AppThunk<ShareData | undefined> =>
    (_dispatch, getState) => {
      // Without a current page, the metadata and the entity are undefined. A loaded website takes
      // precedence over the event for the webmaster.
      const { pages, rootwebsite, event } = getState();
      const page = pageRecordOf(pages, pages.currentPage?.id);
      return corePort
        .get()
        .getShareData(
          i18n,
          page?.template?.config.metadata,
          getWebmaster(rootwebsite.data ?? event.data),
          page?.context.entity,
        );
    },
};
