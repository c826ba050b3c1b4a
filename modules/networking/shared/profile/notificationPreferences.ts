/*
 * Unpacks a preferences record into the separate arguments of the queue action that saves it.
 */
import type { NotificationPreferences } from '#app/data/endpoints/personApi.ts';
import { actions as actionQueueActions } from '#app/data/queue/actionQueueService.ts';

/**
 * The six settings are passed by position, so their order must stay that of the action. The
 * earlier preferences go last, as a whole.
 */
export const saveNotificationPreferences = (
  prefs: NotificationPreferences,
  before: NotificationPreferences,
) =>
  actionQueueActions.notificationsPreferences(
    prefs.allowMailAlerts,
    prefs.allowNotifications,
    prefs.notifyOnContactRequest,
    prefs.notifyOnMessage,
    prefs.allowMailWhenInvitedHasAttended,
    prefs.allowMailWhenInvitedIsRegistered,
    before,
  );
