import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { favoriteExhibitorApi } from '#app/data/endpoints/favoriteExhibitorApi.ts';
import { notificationApi } from '#app/data/endpoints/notificationApi.ts';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { appendMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { getNotifications, unread } from '#app/data/storage/notificationsDb.ts';
import type {
  DiscussionMessage,
  FavoriteExhibitor,
  Notification,
  RegisteredSession,
} from '#app/types/records.ts';
import { syncEntity, withoutTimezone } from './syncEngine.ts';
import { replaceAll, singleRequestSync, type UserCollectionSync } from './userSyncEngine.ts';

/** The user collection syncs that run only as part of `userSync` or `lightSync`. */

const replayRegistration =
  (personId: string) =>
  (sessions: RegisteredSession[], { type, payload }: AppQueueMessage): RegisteredSession[] => {
    if (type !== 'registertosession' && type !== 'unregistertosession') return sessions;
    const { sessionId } = payload;
    const existing = sessions.find((session) => session.sessionId === sessionId) ?? { sessionId, personId };
    const others = sessions.filter((session) => session !== existing);
    return [...others, { ...existing, status: type === 'registertosession' ? 'Active' : 'Deleted' }];
  };

export const syncUserSessions = singleRequestSync(
  'sessionpersons',
  (rm, { eventId, userId }) =>
    withUnsentActions(eventId, () => sessionApi.mine(rm), replayRegistration(userId)),
  (sessions, { registeredSessions }) => replaceAll(registeredSessions, sessions),
);

function replayFavorite(
  favorites: FavoriteExhibitor[],
  { type, payload }: AppQueueMessage,
): FavoriteExhibitor[] {
  if (type !== 'addtofavoriteexhibitor' && type !== 'removeexhibitorfromfavorites') return favorites;
  const { exhibitorId } = payload;
  const others = favorites.filter((favorite) => favorite.exhibitorId !== exhibitorId);
  if (type === 'removeexhibitorfromfavorites') return others;
  return [...others, { id: exhibitorId, exhibitorId, status: 'Active' }];
}

export const syncFavoriteExhibitors: UserCollectionSync = async (
  rm,
  logger,
  configuration,
  repository,
  force,
) => {
  if (configuration?.companion && !configuration.companion.useExhibitorFavorites) return false;
  const source = favoriteExhibitorApi.personFavoriteExhibitorDataSource(rm);
  const request = (since?: Date) => {
    const changed = { name: 'lastUpdateDate', val: withoutTimezone(since), op: 'gt' } as const;
    const page = { index: 0, size: 1000, returnTotalCount: false };
    return source.query({ page, ...(since && { expression: { and: [changed] } }) });
  };
  const fetch = (since?: Date) => withUnsentActions(repository.eventId, () => request(since), replayFavorite);
  return syncEntity(logger, repository, force, fetch, 'favoriteExhibitors');
};

const syncContactRequests =
  (
    field: 'receivedContactRequests' | 'sendedContactRequests',
    endpoint: typeof contactRequestApi.received,
  ): UserCollectionSync =>
  (rm, logger, _configuration, repository, force) =>
    syncEntity(logger, repository, force, (since) => endpoint(rm, since), field, {
      // A request returned by the server is no longer pending.
      onItem: (request) => Object.assign(request, { $transient: undefined }),
    });

export const syncUserReceivedContactRequests = syncContactRequests(
  'receivedContactRequests',
  contactRequestApi.received,
);
export const syncUserSendedContactRequests = syncContactRequests(
  'sendedContactRequests',
  contactRequestApi.sended,
);

export const syncUserDiscussions = singleRequestSync(
  'discussionThreads',
  (rm, _repository, since) => discussionThreadApi.me(rm, since),
  async (threads, repository) => {
    const { discussionThreads } = repository;
    for (const thread of threads) {
      const { id } = thread;
      const isKnown = discussionThreads.findOne({ id });
      const unread = { hasUnread: false, lastMessage: null, lastMessageDate: null };
      discussionThreads.upsert({ ...(isKnown ? {} : unread), id, thread });
    }
    await repository.save();
    return threads.length > 0;
  },
);

function groupByThread(messages: DiscussionMessage[]): Map<string, DiscussionMessage[]> {
  const threads = new Map<string, DiscussionMessage[]>();
  for (const message of messages) {
    const threadId = message.discussionThreadId ?? '';
    const threadMessages = threads.get(threadId);
    if (threadMessages) threadMessages.push(message);
    else threads.set(threadId, [message]);
  }
  return threads;
}

export const syncUserRecentMessages = singleRequestSync(
  'recentMessages',
  (rm, _repository, since) => discussionThreadApi.recentmessages(rm, since),
  async (messages, repository, since) => {
    // The first sync fetches the history, which must not be marked as unread.
    const markUnread = since !== undefined;
    await Promise.all(
      [...groupByThread(messages)].map(([threadId, threadMessages]) =>
        appendMessages(repository, threadId, threadMessages, markUnread),
      ),
    );
    await repository.save();
    return messages.length > 0;
  },
);

function replayDismissal(notifications: Notification[], { type, payload }: AppQueueMessage): Notification[] {
  if (type !== 'dismissnotification') return notifications;
  return notifications.filter(({ id }) => id !== payload.notificationId);
}

export const syncUserNotifications = singleRequestSync(
  'notifications',
  (rm, { eventId }) => withUnsentActions(eventId, () => notificationApi.me(rm), replayDismissal),
  async (notifications, repository) => {
    const notificationsDb = await getNotifications(repository.eventId, repository.userId);
    const hasChanged = replaceAll(notificationsDb.notifications, notifications);
    repository.unreadNotifications = unread(notificationsDb);
    if (hasChanged) await notificationsDb.save();
    return hasChanged;
  },
);
