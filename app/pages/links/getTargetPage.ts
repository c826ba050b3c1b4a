/*
 * Decides what a template link does inside the event. Sign-in, sign-out, the notification centre
 * and the map become functions that dispatch to the store when called, while registration and
 * ordinary pages become paths. Resolving a link changes no state itself, so callers can do it
 * while rendering and keep the function for the click.
 */
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { metadataActions } from '#app/core/appMetaDataService.ts';
import { loginActions } from '#app/core/messages/userMessageService.ts';
import { actions as userActions } from '#app/core/user/userService.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { getMapVenue } from '#app/platform/indoorMap.ts';
import type { PageEntityContext, RouterValue, UrlService } from '#app/types/pages.ts';
import type { AppStore, AppThunk } from '#app/types/state.ts';
import type { TemplateLink } from '#app/types/templates.ts';
import { mapwizeModule } from '../loading/moduleLoader.ts';
import { addQuery } from './externalUrl.ts';
import { getFrontTargetPage } from './pageLinks.ts';

export interface LinkOptions {
  /** The entity that the page shows. */
  context?: PageEntityContext | null | undefined;
  store?: Pick<AppStore, 'dispatch' | 'getState'> | null | undefined;
  /** The item that the link belongs to. */
  data?: unknown;
  /**
   * Its route parameters supply the workspace id; without one, workspace links lead to the
   * workspace root.
   */
  router?: RouterValue | null | undefined;
  /** Added to the path as its query. */
  args?: string | undefined;
  urlservice?: UrlService | null | undefined;
}

const logger = getLogger('UI');

/** Resolves a link to a path inside the event, or to a function that runs its action. */
export function getTargetPage(
  link: TemplateLink,
  options: LinkOptions = {},
): string | (() => void) | null | undefined {
  const { context, store, data, router, args } = options;
  const run = (action: AppThunk<Promise<unknown>>) => () => {
    // Click handlers don't await the result, so a rejected action is logged here. Without a store
    // the whole chain is skipped.
    store?.dispatch(action).catch((error) => logger.error('a link has failed', error));
  };
  // Sign-in may be named in either field; the cases of the switch below look at the action alone.
  const action = link.action || link.target;
  if (action === 'login') return run(loginActions.showLogin());
  if (action === 'loginFromContext') return run(loginActions.showLogin(null, data));
  switch (link.action) {
    case 'logout':
      return run(userActions.logout());
    case 'register':
      return (
        store?.getState().event.detail?.configuration?.registration?.defaultRegistrationPage || undefined
      );
    case 'notifcenter':
      return (
        store &&
        (() => {
          // The user is read at the time of the click, so a handler made before sign-in works
          // afterwards.
          if (store.getState().user.currentUser) store.dispatch(metadataActions.notifCenter(true));
        })
      );
    case 'showonmap':
      return store && run(showOnMap(options));
  }
  const path = getFrontTargetPage(link, context, router);
  // The home page's path is an empty string, hence the comparison with undefined. On a theme's
  // page, "sessions?eventThemes=t1" with the args "day=2" becomes "sessions?eventThemes=t1&day=2".
  return path === undefined ? undefined : addQuery(path, args);
}

const showOnMap =
  ({ router, urlservice }: LinkOptions): AppThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const { detail, data } = getState().event;
    const venue = getMapVenue(detail);
    if (!venue) return;
    const resource = getI18nResource(getState());
    const module = await mapwizeModule().catch((error) => {
      renderToast(resource.translate('error.dataload'), 'error');
      // Rethrowing keeps the code below from running without a module and lets the dispatching
      // handler log the error.
      throw error;
    });
    const openMapWize = module.openMapWize as (...args: unknown[]) => void;
    const onClosed = () => logger.info('mapwize closed!');
    openMapWize(venue, data?.exhibitors, data?.eventthemes, router, urlservice, onClosed, resource);
  };
