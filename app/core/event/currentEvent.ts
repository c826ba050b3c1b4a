import { realtimeActions } from '#app/core/realtimeService.ts';
import { leaveCurrentUser } from '#app/core/user/currentUser.ts';
import { checkCurrentUser } from '#app/core/user/userCheck.ts';
import { setTimeZone } from '#app/data/requests/requestManagers.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';
import { actions as messageActions } from '../messages/userMessages.ts';
import { startTexts } from '../startup/startTexts.ts';
import { trackingServiceActions } from '../tracking/trackingService.ts';
import { clearEventSplash } from './eventSplash.ts';
import { rememberTinyUrl } from './eventTinyUrls.ts';
import { isProtected } from './protectedEvent.ts';

/** The one event that the app shows at a time. */

const logger = getLogger('Data');

/** Awaits the user check for a protected event, or when `waitForUserCheck` is set. */
export const setCurrentEvent =
  (
    requestManagers: RequestManagers,
    event: EventDetail,
    data: EventRepository,
    languageCode?: string | null,
    waitForUserCheck = false,
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    rememberTinyUrl(event);
    setTimeZone(requestManagers, event);
    dispatch(startTrackers(event));
    dispatch({
      type: 'EVENT_SET',
      payload: { event, data, requestManagers, eventReady: !isProtected(event) },
    });
    await dispatch(startTexts(languageCode));
    dispatch(realtimeActions.registerEvent(event.id));
    const userCheck = dispatch(checkCurrentUser()).catch((error) =>
      logger.error('error checking user', error),
    );
    if (waitForUserCheck || isProtected(event)) await userCheck;
  };

const startTrackers =
  ({ id, configuration }: EventDetail): AppThunk =>
  (dispatch) => {
    const { tracking, cookiesWarning } = configuration?.companion ?? {};
    dispatch(trackingServiceActions.registerTrackers(id, tracking));
    if (cookiesWarning?.enabled) dispatch(trackingServiceActions.checkTrackingConsent(id, tracking));
    else dispatch(trackingServiceActions.registerNonEssentialTrackers(id, tracking));
  };

let visitToken = {};

/** Returns a token whose identity changes when the app leaves the event, so that stale async work can stop. */
export const getVisitToken = () => visitToken;

/** Also clears the user, since each event has its own user check and user data, and closes what the event shows. */
export const clearCurrentEvent = (): AppThunk => (dispatch) => {
  visitToken = {};
  dispatch({ type: 'EVENT_SET', payload: { event: null, data: null } });
  dispatch(leaveCurrentUser());
  dispatch(clearEventSplash());
  dispatch(messageActions.hideMessage());
  dispatch(messageActions.hideModal());
};
