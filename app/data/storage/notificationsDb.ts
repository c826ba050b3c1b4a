import { getLogger } from '#app/helpers/logging.ts';
import type { NotificationsDb } from '#app/types/database.ts';
import type { Notification } from '#app/types/records.ts';
import { openShared, saveDatabase } from './databases.ts';

/** The notifications of a person within an event, in a database of their own. */
export async function getNotifications(eventId: string, userId: string): Promise<NotificationsDb> {
  const db = await openShared(`${eventId}-${userId}-notifications`);
  const logger = getLogger('Data').context({ VMEvent: eventId });
  return {
    db,
    notifications: db.addCollection<Notification>('notifications', 'id'),
    save: () => saveDatabase(db, logger, 'error saving notifications'),
  };
}

/** How many notifications the person hasn't dismissed. */
export function unread({ notifications }: NotificationsDb): number {
  return notifications.data.filter((notification) => notification.dismissed !== true).length;
}

/** Merges what the server sent and gives the unread count. */
export function syncNotifications(
  notificationsDb: NotificationsDb,
  list: readonly Notification[] | null | undefined,
): number {
  for (const notification of list ?? []) notificationsDb.notifications.upsert(notification);
  return unread(notificationsDb);
}
