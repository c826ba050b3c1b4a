/*
 * Bundles the thunks of the root website for the rest of the app, adding the start of the
 * bootstrap and two plain dispatches.
 */
import type { RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { AppThunk } from '#app/types/state.ts';
import { hasCurrentEvent, setCurrentWebsite, syncCurrentWebsite, syncWebsiteData } from './currentWebsite.ts';
import { rootwebsiteBootstrap } from './rootwebsiteBootstrap.ts';

/** @public Other builds import it from here. */
export { rootWebsiteReducer } from './rootWebsiteReducer.ts';

/** Actions of the root website. */
export const rootWebsiteActions = {
  initWebsite:
    (location: RouteLocation, match: RouteMatch): AppThunk<Promise<void>> =>
    (dispatch, getState) =>
      rootwebsiteBootstrap(location, match, dispatch, getState),
  setCurrentWebsite,
  hasCurrentEvent,
  syncWebsiteData,
  syncCurrentWebsite,

  // Puts just the three ids and the preview flag into the state; `initWebsite` can then open the
  // website from them.
  bootstrapPreview:
    (websiteid: string, customerid: string, tenantid: string): AppThunk =>
    (dispatch) => {
      dispatch({ type: 'ROOTWEBSITE_BOOTSTRAPPREVIEW', payload: { websiteid, customerid, tenantid } });
    },
  // Renews the `stamp`, by which a running background sync sees that the page needs the data
  // again.
  eventDataChanged: (): AppThunk => (dispatch) => {
    dispatch({ type: 'ROOTWEBSITE_DATACHANGED' });
  },
};
