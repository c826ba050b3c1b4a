/*
 * Dismisses notifications locally and queues the same for the server. The action removes them,
 * updates the unread count, saves, notifies the screens and returns the messages that the handler
 * sends.
 */
import { notificationApi } from '#app/data/endpoints/notificationApi.ts';
import { getNotifications, unread } from '#app/data/storage/notificationsDb.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { notifyUserDataChanged, requireUser } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

export async function dismissNotification(
  dispatch: AppDispatch,
  getState: GetState,
  notificationIds: string[],
): Promise<AppQueueMessage<'dismissnotification'>[]> {
  const { eventId, data } = requireUser(getState);
  const notificationsDb = await getNotifications(eventId, data.userId);
  notificationsDb.notifications.removeWhere(({ id }) => notificationIds.includes(id));
  // Has to follow the removal, or the dismissed ones would still be counted.
  data.unreadNotifications = unread(notificationsDb);
  await notificationsDb.save();
  notifyUserDataChanged(dispatch);
  // One message per id: two ids give two messages, and an empty list gives none.
  return notificationIds.map((notificationId) => ({
    type: 'dismissnotification',
    payload: { eventId, notificationId },
  }));
}

export const handlers = queueHandlers({
  dismissnotification: {
    send: (rm, { notificationId }) => notificationApi.dismiss(rm, notificationId),
    flags: ['syncUser'],
  },
});
