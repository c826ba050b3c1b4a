import type { NotificationPreferences } from '#app/data/endpoints/personApi.ts';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';
import type { UserDetail } from '#app/types/records.ts';

/** A user who has never chosen gets every notification. */
export function notificationPreferencesOf({
  notificationPreferences: stored,
}: UserDetail): NotificationPreferences {
  const isOn = (key: keyof NotificationPreferences) => !stored || Boolean(stored[key]);
  return {
    allowMailAlerts: isOn('allowMailAlerts'),
    allowNotifications: isOn('allowNotifications'),
    notifyOnContactRequest: isOn('notifyOnContactRequest'),
    notifyOnMessage: isOn('notifyOnMessage'),
    allowMailWhenInvitedHasAttended: stored?.allowMailWhenInvitedHasAttended !== false,
    allowMailWhenInvitedIsRegistered: stored?.allowMailWhenInvitedIsRegistered !== false,
  };
}

export const saveNotificationPreferences = (prefs: NotificationPreferences) =>
  actionQueueActions.notificationsPreferences(
    prefs.allowMailAlerts,
    prefs.allowNotifications,
    prefs.notifyOnContactRequest,
    prefs.notifyOnMessage,
    prefs.allowMailWhenInvitedHasAttended,
    prefs.allowMailWhenInvitedIsRegistered,
  );
