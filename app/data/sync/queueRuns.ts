import { dataPort } from '#app/data/dataPort.ts';
import * as contactRequests from '#app/data/queue/actions/contactRequestActionsQueue.ts';
import * as discussions from '#app/data/queue/actions/discussionThreadActions.ts';
import * as eventMessages from '#app/data/queue/actions/eventMessageActions.ts';
import * as exhibitorScans from '#app/data/queue/actions/exhibitorScansActions.ts';
import * as favoriteExhibitors from '#app/data/queue/actions/favoriteExhibitorQueue.ts';
import * as favorites from '#app/data/queue/actions/favoritesQueue.ts';
import * as meetings from '#app/data/queue/actions/meetingActions.ts';
import * as notificationDismissals from '#app/data/queue/actions/notificationDismissQueue.ts';
import * as profile from '#app/data/queue/actions/profileQueue.ts';
import * as sessionMessages from '#app/data/queue/actions/sessionMessageQueue.ts';
import * as sessionRegistrations from '#app/data/queue/actions/sessionRegistrationQueue.ts';
import * as surveyAnswers from '#app/data/queue/actions/surveyAnswerQueue.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import type { QueueRunFlags } from '#app/data/queue/queueMessages.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { followVerdicts, restoreRefused } from './refusals.ts';
import { restoreUnsent } from './restoreUnsent.ts';
import { syncFastContactRecommandations } from './syncUserRecommandations.ts';

/** What the app's queue needs to run: a handler for each message, and the syncs that follow. */

const logger = getLogger('Data');

for (const { handlers } of [
  contactRequests,
  discussions,
  eventMessages,
  exhibitorScans,
  favoriteExhibitors,
  favorites,
  meetings,
  notificationDismissals,
  profile,
  sessionMessages,
  sessionRegistrations,
  surveyAnswers,
]) {
  actionQueue.registerHandlers(handlers);
}

async function syncUser(flags: QueueRunFlags, dispatch: AppDispatch, getState: GetState): Promise<void> {
  const data = getState().user.currentUser?.data;
  // If a sync triggered this run, it continues by itself. Starting another would trigger another run, and
  // loop forever while the platform is unreachable. If it is a light one, it goes on into a user sync.
  if (data?.syncInProgess) data.isOutdated = true;
  else await dispatch(dataPort.get().syncCurrentUser());
  if (!flags.syncUserRecommandations) return;
  const { event, user } = getState();
  // A user who has left networking gets no recommendations.
  if (!event.requestManagers || !user.currentUser?.detail.allowNetworking) return;
  await syncFastContactRecommandations(
    event.requestManagers,
    logger,
    event.detail?.configuration,
    user.currentUser.data,
    true,
  );
  dispatch({ type: 'USER_DATACHANGED' });
}

actionQueue.onQueueProcessed = (_error, flags, dispatch, getState) => {
  const services = dataPort.get();
  const syncEvent = () => dispatch(services.syncCurrentEvent());
  if (flags.refreshUserData) dispatch({ type: 'USER_DATACHANGED' });
  const { verdicts = [] } = flags;
  return Promise.all([
    followVerdicts(verdicts, dispatch, getState),
    restoreRefused(actionQueue.takeRefusedElsewhere(), dispatch, getState),
    // The two syncs of the event exclude each other, so they run in turn.
    flags.syncEventMessages
      ? dispatch(services.syncEventMessages()).then(syncEvent)
      : flags.syncEvent && syncEvent(),
    flags.syncUser && syncUser(flags, dispatch, getState),
    flags.syncLeads && !flags.syncUser && dispatch(services.syncCurrentUserLeads()),
    flags.syncMeetings && dispatch(services.syncCurrentUserMeetings()),
  ]);
};

actionQueue.onQueuedByOtherTab = (dispatch, getState) => {
  Promise.all([
    restoreUnsent(dispatch, getState),
    restoreRefused(actionQueue.takeRefusedElsewhere(), dispatch, getState),
  ]).catch((error) => logger.error("another tab's actions do not show", error));
};

actionQueue.onSentByOtherTab = (dispatch) => dispatch(dataPort.get().syncCurrentUser());
