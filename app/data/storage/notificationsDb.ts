import { getLogger } from '#app/helpers/logging.ts';
import type { NotificationsDb } from '#app/types/database.ts';
import type { Notification } from '#app/types/records.ts';
import { openShared, saveDatabase } from './databases.ts';

/** A user's notifications in an event, stored in a separate database. */
export async function getNotifications(eventId: string, userId: string): Promise<NotificationsDb> {
  const db = await openShared(`${eventId}-${userId}-notifications`);
  const logger = getLogger('Data').context({ VMEvent: eventId });
  return {
    db,
    notifications: db.addCollection<Notification>('notifications', 'id'),
    save: () => saveDatabase(db, logger, 'error saving notifications'),
  };
}

/** Counts the notifications that the user has not dismissed. */
export function unread({ notifications }: NotificationsDb): number {
  return notifications.data.filter((notification) => notification.dismissed !== true).length;
}

/** Merges the server's notifications and returns the unread count. */
export function syncNotifications(
  notificationsDb: NotificationsDb,
  list: readonly Notification[] | null | undefined,
): number {
  for (const notification of list ?? []) notificationsDb.notifications.upsert(notification);
  return unread(notificationsDb);
}
