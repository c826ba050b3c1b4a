/*
 * Selects the notifications to dismiss and leaves the dismissal itself to the queue action. Both
 * public actions go through `dismissWhere`, which reads the local notifications, applies a test
 * and passes on the ids of the matches.
 */
import { getNotifications } from '#app/data/storage/notificationsDb.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { Notification } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { actions as queueActions } from '../actionQueueService.ts';

/** Dismisses the current user's matching notifications and returns their count. */
const dismissWhere =
  (test: (notification: Notification) => boolean): AppThunk<Promise<number>> =>
  async (dispatch, getState) => {
    const { event, user } = getState();
    // Without an event or a user there is nothing to dismiss, so this counts as zero instead of
    // failing.
    if (!event.eventid || !user.currentUser) return 0;
    const { notifications } = await getNotifications(event.eventid, user.currentUser.detail.id);
    // A missing `dismissed` counts as still shown.
    const shown = notifications.data.filter(
      (notification) => notification.dismissed !== true && test(notification),
    );
    // Skipped for an empty list, so that repeated calls don't dispatch anything.
    if (shown.length > 0) await dispatch(queueActions.dismissNotification(shown.map(({ id }) => id)));
    return shown.length;
  };

export const notifActions = {
  dismissAll: (): AppThunk<Promise<unknown>> => dismissWhere(() => true),

  /**
   * Dismisses the notifications related to one entity, such as an opened discussion or an answered request.
   */
  dismissBy:
    (relatedToKind: string, relatedToId: string): AppThunk<Promise<void>> =>
    async (dispatch) => {
      // The kind must match exactly, while ids are compared with `sameId`.
      const isRelated = (notification: Notification) =>
        notification.relatedToKind === relatedToKind && sameId(notification.relatedToId, relatedToId);
      const count = await dispatch(dismissWhere(isRelated));
      getLogger('Data').debug(
        count > 0
          ? 'dismiss notifications for discussion thread'
          : 'no notification to dismiss for discussion thread',
      );
    },
};
