import { useEffect, useSyncExternalStore } from 'react';
import { dataChanged } from '#app/core/user/currentUserSync.ts';
import { notifActions } from '#app/data/queue/actions/notificationActions.ts';
import { markAsRead } from '#app/data/storage/discussionMessagesDb.ts';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { useAppDispatch } from '#app/helpers/storeHooks.ts';
import type { AppThunk } from '#app/types/state.ts';

const cleanNotifications =
  (threadId: string): AppThunk<Promise<unknown>> =>
  (dispatch, getState) => {
    const data = getState().user.currentUser?.data;
    const isUnread = data?.discussionThreads.findOne({ id: threadId })?.hasUnread;
    const saved = data && markAsRead(data, threadId);
    const dismissed = dispatch(notifActions.dismissBy('DiscussionThread', threadId));
    // Not earlier: rendering the change runs this again, which would dismiss the same notifications twice.
    return Promise.all([saved, dismissed]).finally(() => isUnread && dispatch(dataChanged()));
  };

function onVisibilityChange(handler: () => void): () => void {
  document.addEventListener('visibilitychange', handler);
  return () => document.removeEventListener('visibilitychange', handler);
}

/** Clears a visible thread's unread mark and notifications, also those that arrive while it is shown. */
export function useMarkAsRead(threadId: string, isVisible: boolean): void {
  const dispatch = useAppDispatch();
  // Nobody reads in a tab behind another one, or in an app in the background.
  const isSeen = useSyncExternalStore(onVisibilityChange, () => !document.hidden) && isVisible;
  const news = useUserData(
    ({ discussionThreads, unreadNotifications }) => {
      const thread = discussionThreads.findOne({ id: threadId });
      return `${thread?.lastMessage?.id}/${thread?.hasUnread}/${unreadNotifications}`;
    },
    [threadId],
  );
  useEffect(() => {
    if (!isSeen || !news) return;
    dispatch(cleanNotifications(threadId)).catch((error) =>
      getLogger('UI').error('cannot mark a discussion as read', error),
    );
  }, [dispatch, threadId, isSeen, news]);
}
