import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { replayOnMessages } from '#app/data/queue/actions/meetingAnswers.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { fetchWithUnsent, isQueuing } from '#app/data/queue/unsentActions.ts';
import {
  appendMessages,
  getDiscussionMessages,
  removeMessages,
} from '#app/data/storage/discussionMessagesDb.ts';
import { delay } from '#app/helpers/async/delay.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { idKey } from '#app/helpers/records/ids.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { DiscussionMessage } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { processCall } from './syncEngine.ts';
import type { UserCollectionSync } from './userSyncEngine.ts';

/** Local storage is synchronous: a full sync that stored all threads in one task would freeze the page. */
const threadsPerTask = 25;

interface ReceivedThread {
  id: string;
  received: DiscussionMessage[];
}

function groupByThread(messages: DiscussionMessage[]): Map<string, ReceivedThread> {
  const threads = new Map<string, ReceivedThread>();
  for (const message of messages) {
    const id = message.discussionThreadId ?? '';
    const thread = threads.get(idKey(id));
    if (thread) thread.received.push(message);
    else threads.set(idKey(id), { id, received: [message] });
  }
  return threads;
}

type MessageTest = (message: DiscussionMessage) => boolean;

/**
 * Matches the transient messages that no queue holds: another tab has sent them, or their response was lost.
 * They would show as "sending" for good, beside the server's copy.
 */
const orphanTest =
  (unsent: AppQueueMessage[]): MessageTest =>
  ({ id, $transient }) => {
    // A message that has just been written may not be queued yet.
    if (!$transient || isQueuing()) return false;
    const held = [...unsent, ...actionQueue.queue, ...actionQueue.deadqueue] as AppQueueMessage[];
    return !held.some(({ type, payload }) => type === 'senddiscussionthreadmessage' && payload.tempId === id);
  };

/**
 * Finds the messages that an organiser has deleted. They are missing from a response with the whole history. As that may
 * leave out old messages too, the server is asked for the thread itself.
 */
async function findDeleted(
  rm: RequestManagers,
  { userId, eventId }: UserRepository,
  threadId: string,
  received: readonly DiscussionMessage[],
): Promise<Set<string>> {
  const { messages } = await getDiscussionMessages(userId, eventId, threadId);
  const missing = new Set(messages.data.flatMap(({ id, $transient }) => ($transient ? [] : idKey(id))));
  for (const { id } of received) missing.delete(idKey(id));
  if (missing.size === 0) return missing;
  try {
    const thread = await discussionThreadApi.threadmessages(rm, threadId);
    for (const { id } of thread) missing.delete(idKey(id));
    return missing;
  } catch (error) {
    getLogger('Data').warn(`cannot check the thread ${threadId} for deleted messages`, error);
    return new Set();
  }
}

export const syncUserRecentMessages: UserCollectionSync = async (
  rm,
  logger,
  _configuration,
  repository,
  force,
) => {
  const { discussionThreads } = repository;
  let hasChanged = false;
  let isHistory = false;
  let isOrphan: MessageTest = () => false;

  const fetch = async (since?: Date) => {
    const request = () => discussionThreadApi.recentmessages(rm, since);
    const { response, unsent } = await fetchWithUnsent(repository.eventId, request);
    isHistory = !since;
    isOrphan = orphanTest(unsent);
    return response && unsent.reduce(replayOnMessages, response);
  };

  const store = async (messages: DiscussionMessage[], lastSync?: Date) => {
    // The first sync fetches the history, which must not be marked as unread.
    const markUnread = lastSync !== undefined;
    const threads = groupByThread(messages);
    // A thread without new messages may hold orphans or deleted messages. Only a full sync opens all of them: another
    // tab may have stored its database without the mark.
    for (const { id, hasTransient } of discussionThreads.data) {
      if ((hasTransient || isHistory) && !threads.has(idKey(id)))
        threads.set(idKey(id), { id, received: [] });
    }
    const storeThread = async ({ id: threadId, received }: ReceivedThread) => {
      const hasNew = await appendMessages(repository, threadId, received, markUnread);
      const deleted = isHistory ? await findDeleted(rm, repository, threadId, received) : undefined;
      const isGone: MessageTest = (message) => isOrphan(message) || Boolean(deleted?.has(idKey(message.id)));
      return (await removeMessages(repository, threadId, isGone)) || hasNew;
    };
    const pending = [...threads.values()];
    while (pending.length > 0) {
      const changes = await Promise.all(pending.splice(0, threadsPerTask).map(storeThread));
      hasChanged ||= changes.includes(true);
      if (pending.length > 0) await delay();
    }
    if (hasChanged) await repository.save();
    return hasChanged;
  };

  await processCall(logger, repository, force, 'recentMessages', fetch, store);
  return hasChanged;
};
