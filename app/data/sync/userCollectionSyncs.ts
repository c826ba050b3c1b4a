import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { favoriteExhibitorApi } from '#app/data/endpoints/favoriteExhibitorApi.ts';
import { notificationApi } from '#app/data/endpoints/notificationApi.ts';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsent } from '#app/data/queue/unsentActions.ts';
import { appendMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { getNotifications, unread } from '#app/data/storage/notificationsDb.ts';
import type {
  DiscussionMessage,
  FavoriteExhibitor,
  Notification,
  RegisteredSession,
} from '#app/types/records.ts';
import { syncEntity, withoutTimezone } from './syncEngine.ts';
import { replaceAll, syncByCall, type UserCollectionSync } from './userSyncEngine.ts';

/** The syncs of a person's data that only the whole and the light sync run. */

const repeatRegistration =
  (personId: string) =>
  (sessions: RegisteredSession[], { type, payload }: AppQueueMessage): RegisteredSession[] => {
    if (type !== 'registertosession' && type !== 'unregistertosession') return sessions;
    const { sessionId } = payload;
    const known = sessions.find((session) => session.sessionId === sessionId) ?? { sessionId, personId };
    const others = sessions.filter((session) => session !== known);
    return [...others, { ...known, status: type === 'registertosession' ? 'Active' : 'Deleted' }];
  };

export const syncUserSessions = syncByCall(
  'sessionpersons',
  (rm, { eventId, userId }) => withUnsent(eventId, () => sessionApi.mine(rm), repeatRegistration(userId)),
  (sessions, { registeredSessions }) => replaceAll(registeredSessions, sessions),
);

function repeatFavorite(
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
  const ask = (since?: Date) => {
    const changed = { name: 'lastUpdateDate', val: withoutTimezone(since), op: 'gt' } as const;
    const page = { index: 0, size: 1000, returnTotalCount: false };
    return source.query({ page, ...(since && { expression: { and: [changed] } }) });
  };
  const fetch = (since?: Date) => withUnsent(repository.eventId, () => ask(since), repeatFavorite);
  return syncEntity(logger, repository, force, fetch, 'favoriteExhibitors');
};

const syncContactRequests =
  (
    field: 'receivedContactRequests' | 'sendedContactRequests',
    ask: typeof contactRequestApi.received,
  ): UserCollectionSync =>
  (rm, logger, _configuration, repository, force) =>
    syncEntity(logger, repository, force, (since) => ask(rm, since), field, {
      // What the server gives has reached it.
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

export const syncUserDiscussions = syncByCall(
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

function byThread(messages: DiscussionMessage[]): Map<string, DiscussionMessage[]> {
  const threads = new Map<string, DiscussionMessage[]>();
  for (const message of messages) {
    const threadId = message.discussionThreadId ?? '';
    const ofThread = threads.get(threadId);
    if (ofThread) ofThread.push(message);
    else threads.set(threadId, [message]);
  }
  return threads;
}

export const syncUserRecentMessages = syncByCall(
  'recentMessages',
  (rm, _repository, since) => discussionThreadApi.recentmessages(rm, since),
  async (messages, repository, since) => {
    // The first sync brings the history, which nobody has to read again.
    const markUnread = since !== undefined;
    await Promise.all(
      [...byThread(messages)].map(([threadId, ofThread]) =>
        appendMessages(repository, threadId, ofThread, markUnread),
      ),
    );
    await repository.save();
    return messages.length > 0;
  },
);

function repeatDismissal(notifications: Notification[], { type, payload }: AppQueueMessage): Notification[] {
  if (type !== 'dismissnotification') return notifications;
  return notifications.filter(({ id }) => id !== payload.notificationId);
}

export const syncUserNotifications = syncByCall(
  'notifications',
  (rm, { eventId }) => withUnsent(eventId, () => notificationApi.me(rm), repeatDismissal),
  async (notifications, repository) => {
    const notificationsDb = await getNotifications(repository.eventId, repository.userId);
    const hasChanged = replaceAll(notificationsDb.notifications, notifications);
    repository.unreadNotifications = unread(notificationsDb);
    if (hasChanged) await notificationsDb.save();
    return hasChanged;
  },
);
