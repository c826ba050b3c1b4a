import * as notificationDismissals from './actions/notificationDismissQueue.ts';
import * as profile from './actions/profileQueue.ts';
import { actionQueue } from './appActionQueue.ts';
import { favoriteActions } from './favoriteActions.ts';
import { queueAction } from './queueAction.ts';
import type {
  ActionQueueMessage,
  AppQueueMessage,
  QueuedMessage,
  QueueMessageType,
} from './queueMessages.ts';

/** What features do with the app's queue: the actions that have no file of their own, and the pending messages. */

export { actionQueue };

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
export function getQueued(test: (message: ActionQueueMessage) => boolean): QueuedMessage[] {
  return actionQueue.queue.filter(test);
}

export function getQueuedByType<T extends QueueMessageType>(type: T): (QueuedMessage & AppQueueMessage<T>)[] {
  // The cast is safe: only queue actions enqueue messages, and their payloads are typed.
  return getQueued((message) => message.type === type) as (QueuedMessage & AppQueueMessage<T>)[];
}
