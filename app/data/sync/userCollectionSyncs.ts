/*
 * Defines how each collection of the user is fetched, corrected and stored. Where the user can
 * change a collection, the replay functions apply the queued actions to the server's response
 * first, because a response that does not know of them yet would undo the user's choice on screen.
 * The corrected list then replaces or updates the local collection, and the sync reports whether
 * anything changed. The replay functions return new lists and leave the response as it was.
 */
import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { favoriteExhibitorApi } from '#app/data/endpoints/favoriteExhibitorApi.ts';
import { notificationApi } from '#app/data/endpoints/notificationApi.ts';
import { sessionApi } from '#app/data/endpoints/sessionApi.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { withUnsentActions } from '#app/data/queue/unsentActions.ts';
import { getNotifications, unread } from '#app/data/storage/notificationsDb.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import type { UserRepository } from '#app/types/database.ts';
import type {
  ContactRequest,
  FavoriteExhibitor,
  Notification,
  RegisteredSession,
} from '#app/types/records.ts';
import { syncEntity, withoutTimezone } from './syncEngine.ts';
import { replaceAll, singleRequestSync, type UserCollectionSync } from './userSyncEngine.ts';

/** The user collection syncs that run only as part of `userSync` or `lightSync`. */

export const replayRegistration =
  (personId: string) =>
  (sessions: RegisteredSession[], { type, payload }: AppQueueMessage): RegisteredSession[] => {
    if (type !== 'registertosession' && type !== 'unregistertosession') return sessions;
    const { sessionId } = payload;
    // A session that the response lacks gets a new record, so that a registration shows before the
    // server knows of it.
    const existing = sessions.find((session) => sameId(session.sessionId, sessionId)) ?? {
      sessionId,
      personId,
    };
    // Compares by identity, so a record made just above removes nothing.
    const others = sessions.filter((session) => session !== existing);
    // Cancelling keeps the record with another status. With A and B active, an unsent cancellation
    // of A gives B active, then A deleted. Later actions on the same session find this record
    // again, so the last one wins.
    return [...others, { ...existing, status: type === 'registertosession' ? 'Active' : 'Deleted' }];
  };

/**
 * The request takes no date, so the response is the full list and whatever it lacks is removed
 * locally.
 */
export const syncUserSessions = singleRequestSync(
  'sessionpersons',
  (rm, { eventId, userId }) =>
    withUnsentActions(eventId, () => sessionApi.mine(rm), replayRegistration(userId)),
  (sessions, { registeredSessions }) => replaceAll(registeredSessions, sessions),
);

/**
 * Unlike a cancelled session, a removed favourite leaves the list altogether.
 */
export function replayFavorite(
  favorites: FavoriteExhibitor[],
  { type, payload }: AppQueueMessage,
): FavoriteExhibitor[] {
  if (type !== 'addtofavoriteexhibitor' && type !== 'removeexhibitorfromfavorites') return favorites;
  const { exhibitorId } = payload;
  const existing = favorites.find((favorite) => sameId(favorite.exhibitorId, exhibitorId));
  const others = favorites.filter((favorite) => favorite !== existing);
  if (type === 'removeexhibitorfromfavorites') return others;
  // The order of the spreads matters: a known favourite keeps its own id, a new one borrows the
  // exhibitor's, and the status is active in both cases, even if the existing record said
  // otherwise.
  return [...others, { id: exhibitorId, exhibitorId, ...existing, status: 'Active' }];
}

export const syncFavoriteExhibitors: UserCollectionSync = async (
  rm,
  logger,
  configuration,
  repository,
  force,
) => {
  // Skips the sync only if there is a companion section that does not enable these favourites.
  // Without a configuration or without that section, the sync runs.
  if (configuration?.companion && !configuration.companion.useExhibitorFavorites) return false;
  const source = favoriteExhibitorApi.personFavoriteExhibitorDataSource(rm);
  const request = (since?: Date) => {
    const changed = { name: 'lastUpdateDate', val: withoutTimezone(since), op: 'gt' } as const;
    const page = { index: 0, size: 1000, returnTotalCount: false };
    // Without a date the filter is left out entirely, so the first page of all favourites is
    // requested.
    return source.query({ page, ...(since && { expression: { and: [changed] } }) });
  };
  const fetch = (since?: Date) => withUnsentActions(repository.eventId, () => request(since), replayFavorite);
  return syncEntity(logger, repository, force, fetch, 'favoriteExhibitors');
};

/**
 * Received and sent requests differ in collection, endpoint and replay. The replay also gets the
 * repository, because an unsent request exists only there.
 */
const syncContactRequests =
  (
    field: 'receivedContactRequests' | 'sendedContactRequests',
    endpoint: typeof contactRequestApi.received,
    replay: (
      requests: ContactRequest[],
      action: AppQueueMessage,
      repository: UserRepository,
    ) => ContactRequest[],
  ): UserCollectionSync =>
  (rm, logger, _configuration, repository, force) => {
    // A request returned by the server is no longer pending.
    const request = async (since?: Date): Promise<ContactRequest[] | undefined> => {
      // Anything but a list becomes undefined, so that it is not taken for an empty collection.
      const requests = await endpoint(rm, since);
      return Array.isArray(requests)
        ? requests.map((each) => ({ ...each, $transient: undefined }))
        : undefined;
    };
    const fetch = (since?: Date) =>
      withUnsentActions(
        repository.eventId,
        () => request(since),
        (requests, action) => replay(requests, action, repository),
      );
    return syncEntity(logger, repository, force, fetch, field, { since: 'instant' });
  };

export function replayContactAnswer(
  requests: ContactRequest[],
  { type, payload }: AppQueueMessage,
): ContactRequest[] {
  if (type !== 'acceptcontactrequest' && type !== 'declinecontactrequest') return requests;
  const status = type === 'acceptcontactrequest' ? 'Accepted' : 'Declined';
  // Answers are matched by the sender. A request that is already marked as pending keeps its mark,
  // and any other gets the current time, as the answer has still to reach the server.
  return requests.map((request) =>
    sameId(request.personId, payload.senderUserId)
      ? { ...request, status, $transient: request.$transient ?? new Date().toISOString() }
      : request,
  );
}

/** A forced sync replaces the collection, and must keep the requests that the server has not received yet. */
function replayContactRequest(
  requests: ContactRequest[],
  { type, payload }: AppQueueMessage,
  { sendedContactRequests }: UserRepository,
): ContactRequest[] {
  if (type !== 'addcontactrequest') return requests;
  const { targetPersonId } = payload;
  // The queued action only names the target, so the full record comes from the local collection.
  // It takes the place of the server's copy for the same person, which avoids a duplicate. If
  // there is no local record, the response stays as it is.
  const local = sendedContactRequests.findOne({ targetPersonId });
  return local
    ? [...requests.filter((request) => !sameId(request.targetPersonId, targetPersonId)), local]
    : requests;
}

export const syncUserReceivedContactRequests = syncContactRequests(
  'receivedContactRequests',
  contactRequestApi.received,
  replayContactAnswer,
);
export const syncUserSendedContactRequests = syncContactRequests(
  'sendedContactRequests',
  contactRequestApi.sended,
  replayContactRequest,
);

/**
 * Threads are merged one by one instead of replacing the collection, so a thread missing from the
 * response stays.
 */
export const syncUserDiscussions = singleRequestSync(
  'discussionThreads',
  (rm, _repository, since) => discussionThreadApi.me(rm, since),
  async (threads, repository) => {
    const { discussionThreads } = repository;
    let hasChanged = false;
    for (const thread of threads) {
      const { id } = thread;
      // The empty unread state is given only to a new thread. For a known one it would wipe the
      // unread mark and last message that the message sync keeps.
      const isKnown = discussionThreads.findOne({ id });
      const unread = { hasUnread: false, lastMessage: null, lastMessageDate: null };
      if (discussionThreads.merge({ ...(isKnown ? {} : unread), id, thread })) hasChanged = true;
    }
    if (hasChanged) await repository.save();
    return hasChanged;
  },
);

export function replayDismissal(
  notifications: Notification[],
  { type, payload }: AppQueueMessage,
): Notification[] {
  if (type !== 'dismissnotification') return notifications;
  // Dismissing drops the notification from the list, where ids must match exactly, including their
  // case.
  return notifications.filter(({ id }) => id !== payload.notificationId);
}

export const syncUserNotifications = singleRequestSync(
  'notifications',
  (rm, { eventId }) => withUnsentActions(eventId, () => notificationApi.me(rm), replayDismissal),
  async (notifications, repository) => {
    // Notifications have a database of their own, which is saved separately from the repository.
    const notificationsDb = await getNotifications(repository.eventId, repository.userId);
    const hasChanged = replaceAll(notificationsDb.notifications, notifications);
    // Derived from the stored notifications after the replacement, so this line must follow it.
    repository.unreadNotifications = unread(notificationsDb);
    if (hasChanged) await notificationsDb.save();
    return hasChanged;
  },
);
