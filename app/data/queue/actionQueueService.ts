import { dataPort } from '#app/data/dataPort.ts';
import { followVerdicts, restoreRefused } from '#app/data/sync/refusals.ts';
import { restoreUnsent } from '#app/data/sync/restoreUnsent.ts';
import { syncFastContactRecommandations } from '#app/data/sync/syncUserRecommandations.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import * as contactRequests from './actions/contactRequestActionsQueue.ts';
import * as discussions from './actions/discussionThreadActions.ts';
import * as eventMessages from './actions/eventMessageActions.ts';
import * as exhibitorScans from './actions/exhibitorScansActions.ts';
import * as favoriteExhibitors from './actions/favoriteExhibitorQueue.ts';
import * as favorites from './actions/favoritesQueue.ts';
import * as meetings from './actions/meetingActions.ts';
import * as notificationDismissals from './actions/notificationDismissQueue.ts';
import * as profile from './actions/profileQueue.ts';
import * as sessionMessages from './actions/sessionMessageQueue.ts';
import * as sessionRegistrations from './actions/sessionRegistrationQueue.ts';
import * as surveyAnswers from './actions/surveyAnswerQueue.ts';
import { actionQueue } from './appActionQueue.ts';
import { favoriteActions } from './favoriteActions.ts';
import { queueAction } from './queueAction.ts';
import type {
  ActionQueueMessage,
  AppQueueMessage,
  QueuedMessage,
  QueueMessageType,
  QueueRunFlags,
} from './queueMessages.ts';
import { getRefused } from './unsentActions.ts';

/** The app's queue, with all handlers registered and the syncs that follow a run. */

export { actionQueue };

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
  // If a sync triggered this run, it continues by itself. Starting another would trigger another run, and
  // loop forever while the platform is unreachable.
  const isSyncing = getState().user.currentUser?.data.syncInProgess;
  if (!isSyncing) await dispatch(dataPort.get().syncCurrentUser());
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
  takeNewlyRefused();
  return Promise.all([
    followVerdicts(flags.verdicts ?? [], dispatch, getState),
    // The two syncs of the event exclude each other, so they run in turn.
    flags.syncEventMessages
      ? dispatch(services.syncEventMessages()).then(syncEvent)
      : flags.syncEvent && syncEvent(),
    flags.syncUser && syncUser(flags, dispatch, getState),
    flags.syncLeads && !flags.syncUser && dispatch(services.syncCurrentUserLeads()),
    flags.syncMeetings && dispatch(services.syncCurrentUserMeetings()),
  ]);
};

/** The messages whose refusal this tab knows. */
const knownRefused = new Set<string>();

function takeNewlyRefused(): QueuedMessage[] {
  const refused = getRefused().filter(({ id }) => !knownRefused.has(id));
  for (const { id } of refused) knownRefused.add(id);
  return refused;
}

actionQueue.onQueuedByOtherTab = (dispatch, getState) => {
  Promise.all([
    restoreUnsent(dispatch, getState),
    restoreRefused(takeNewlyRefused(), dispatch, getState),
  ]).catch((error) => logger.error("another tab's actions do not show", error));
};

actionQueue.onSentByOtherTab = (dispatch) => dispatch(dataPort.get().syncCurrentUser());

export const actions = {
  ...favoriteActions,
  dismissNotification: queueAction(notificationDismissals.dismissNotification, ['notification', 'dismiss']),
  removeFromRecommandations: queueAction(profile.removeFromRecommandations),
  allowNetworking: queueAction(profile.allowNetworking, ['profile', 'allownetworking', String]),
  networkingPreferences: queueAction(profile.networkingPreferences, ['profile', 'networkingpreferences']),
  notificationsPreferences: queueAction(profile.notificationsPreferences, [
    'profile',
    'notificationspreferences',
  ]),
  profileInfos: queueAction(profile.profileInfos, ['profile', 'infos']),
  registerDevice: queueAction(profile.registerDevice),
};

/** Returns the matching pending messages, oldest first. */
export function getQueued(test: (message: ActionQueueMessage) => boolean): ActionQueueMessage[] {
  return actionQueue.queue.filter(test);
}

export function getQueuedByType<T extends QueueMessageType>(type: T): AppQueueMessage<T>[] {
  // The cast is safe: only queue actions enqueue messages, and their payloads are typed.
  return getQueued((message) => message.type === type) as AppQueueMessage<T>[];
}
