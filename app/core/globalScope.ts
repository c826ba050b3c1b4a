/*
 * Lets markup and scripts inside the app's pages navigate, sign in, sync and read the current
 * event and user, through functions on `window.velmar` and one click handler on the body. The
 * functions read the store at each call, so they follow a change of event or user without being
 * installed again. Clicks on marked elements end in the same `navigate` and `login` as calls from
 * scripts. Page URLs depend on an open event: without one, navigation does nothing and
 * `absoluteUrl` resolves with undefined.
 */
import type { History } from 'history';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppStore } from '#app/types/state.ts';
import { componentOf } from './componentOf.ts';
import { syncCurrentEvent } from './event/currentEventSync.ts';
import { loginActions } from './messages/userMessageService.ts';
import type { TrackingConsent } from './tracking/trackingConsent.ts';
import { trackingServiceActions } from './tracking/trackingService.ts';
import { syncCurrentUser } from './user/currentUserSync.ts';
import { syncCurrentWebsite } from './website/currentWebsite.ts';

/** The API for content injected by organisers: `window.velmar` functions and data attributes. */

declare module '#app/types/velmar.ts' {
  interface Velmar {
    userStatus?(): { customerid?: string; eventid?: string; userid?: string };
    trackingStatus?(): { nonEssentials: boolean } & TrackingConsent;
    enableTracking?(eventId: string): void;
    absoluteUrl?(path?: string): Promise<string | undefined>;
    navigate?(path: string, args?: Record<string, unknown> | null): void;
    login?(): void;
    loggedIn?(): boolean;
    componentFor?(selector: string): unknown;
    sync?(force?: boolean): void;
    syncUser?(force?: boolean): void;
  }
}

const logger = getLogger('UI');

export function injectToGlobalScope({ dispatch, getState }: AppStore, history: History): void {
  /** Returns undefined when no event is open. */
  const pageUrl = (path: string) => {
    const { event, appMetaData, i18n } = getState();
    return event.detail ? appMetaData.urls.pageUrl(event.detail, i18n.currentLanguageCode, path) : undefined;
  };

  // Names and values are both encoded, so `{"a b":"c&d","n":2}` becomes `a%20b=c%26d&n=2`. Null or
  // empty `args` add no question mark.
  const navigate = (path: string, args?: Record<string, unknown> | null) => {
    logger.info(`navigate to ${path}`);
    const query = Object.entries(args ?? {})
      .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
      .join('&');
    // After the event's own slash, another one would make it the URL of another site, which would replace the app.
    const page = path.replace(/^[\s/\\]+/, '');
    const url = pageUrl(query ? `${page}?${query}` : page);
    if (url === undefined) return;
    logger.info(`navigating to ${url}`);
    history.push(url);
  };

  const loggedIn = () => getState().user.currentUser !== null;
  const login = () => {
    if (loggedIn()) return;
    dispatch(loginActions.showLogin()).catch((error) => logger.warn('cannot sign in', error));
  };

  // Extends an object that is already there, so properties set on it earlier survive unless they
  // have the same name.
  window.velmar = Object.assign(window.velmar ?? {}, {
    userStatus() {
      const { event, user } = getState();
      return {
        customerid: event.detail?.customerId,
        eventid: event.eventid ?? undefined,
        userid: user.currentUser?.detail.id,
      };
    },
    trackingStatus: () => dispatch(trackingServiceActions.trackingStatus()),
    enableTracking(eventId: string) {
      // An id other than that of the open event is ignored, so a script can't accept tracking for
      // an event the user isn't in.
      if (eventId === getState().event.eventid) dispatch(trackingServiceActions.setConsent('accepted'));
    },
    absoluteUrl: async () => pageUrl(''),
    navigate,
    login,
    loggedIn,
    componentFor: (selector: string) => componentOf(document.querySelector(selector)),
    sync(force = false) {
      const { websiteid, hasCurrentEvent } = getState().rootwebsite;
      // The website is synced only while it is open without a current event; in all other cases
      // the event is.
      const synced: Promise<unknown> =
        websiteid && !hasCurrentEvent
          ? dispatch(syncCurrentWebsite(force))
          : dispatch(syncCurrentEvent(force));
      // The caller gets no promise, so the log is the only place where the outcome shows.
      synced.then(
        () => logger.info('Sync OK !!!!!'),
        (error) => logger.error('Sync error', error),
      );
    },
    syncUser(force = false) {
      dispatch(syncCurrentUser(force));
    },
  });

  // One delegated handler, since content can be added and removed at any time.
  document.body.onclick = ({ target }) => {
    if (!(target instanceof HTMLElement || target instanceof SVGElement)) return;
    // Looks at the clicked element alone: a click on a `<b>` inside a marked link finds no
    // attribute and does nothing.
    const path = attribute(target, 'velmarnav');
    if (path) {
      const args = attribute(target, 'velmarnavargs');
      try {
        navigate(path, args ? JSON.parse(args) : null);
      } catch (error) {
        // Returning here also skips the sign-in below, so a link with unreadable arguments has no
        // effect at all.
        logger.warn(`the arguments of a link to ${path} are not JSON`, error);
        return;
      }
    }
    // An attribute without a value reads as an empty string and still asks for sign-in, hence the
    // comparison with undefined.
    if (attribute(target, 'velmarlogin') !== undefined) login();
  };
}

/** Authors write the name in any letter case, or with dashes. */
function attribute({ dataset }: HTMLElement | SVGElement, name: string): string | undefined {
  // HTML lowercases `data-velmarNav` to the key `velmarnav`, while `data-velmar-nav` gives
  // `velmarNav`; lowercasing the key makes both match.
  const key = Object.keys(dataset).find((written) => written.toLowerCase() === name);
  return key && dataset[key];
}
