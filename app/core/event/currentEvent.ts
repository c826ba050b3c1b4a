import { realtimeActions } from '#app/core/realtimeService.ts';
import { leaveCurrentUser } from '#app/core/user/currentUser.ts';
import { checkCurrentUser } from '#app/core/user/userCheck.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';
import { startTexts } from '../startup/startTexts.ts';
import { trackingServiceActions } from '../tracking/trackingService.ts';
import { clearEventSplash } from './eventSplash.ts';
import { rememberTinyUrl } from './eventTinyUrls.ts';
import { isProtected } from './protectedEvent.ts';

/** The one event that the app shows at a time. */

const logger = getLogger('Data');

/** Whoever may see a protected event is found out before this ends; otherwise the caller says if it waits. */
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

let visit = {};

/** Stays the same until the app leaves the event that is open or opening. */
export const getVisit = () => visit;

/** The person goes with the event: the next one has its own check and its own data of theirs. */
export const clearCurrentEvent = (): AppThunk => (dispatch) => {
  visit = {};
  dispatch({ type: 'EVENT_SET', payload: { event: null, data: null } });
  dispatch(leaveCurrentUser());
  dispatch(clearEventSplash());
};
