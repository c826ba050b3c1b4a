import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { replayOnMessages } from '#app/data/queue/actions/meetingAnswers.ts';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import type { AppQueueMessage } from '#app/data/queue/queueMessages.ts';
import { fetchWithUnsent } from '#app/data/queue/unsentActions.ts';
import { appendMessages, removeMessages } from '#app/data/storage/discussionMessagesDb.ts';
import type { DiscussionMessage } from '#app/types/records.ts';
import { singleRequestSync } from './userSyncEngine.ts';

/** Local storage is synchronous: a full sync that stored all threads in one task would freeze the page. */
const threadsPerTask = 25;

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

/**
 * Matches the transient messages that no queue holds: another tab has sent them, or their response was lost.
 * They would show as "sending" for good, beside the server's copy.
 */
function orphanTest(unsent: AppQueueMessage[], requestedAt: string) {
  const held = new Set(
    [...unsent, ...(actionQueue.deadqueue as AppQueueMessage[])].map(({ type, payload }) =>
      type === 'senddiscussionthreadmessage' ? payload.tempId : undefined,
    ),
  );
  // A message written after the request may not be queued yet.
  return ({ id, $transient }: DiscussionMessage) =>
    Boolean($transient && $transient <= requestedAt && !held.has(id));
}

export const syncUserRecentMessages = singleRequestSync(
  'recentMessages',
  async (rm, { eventId }, since) => {
    const requestedAt = new Date().toISOString();
    const { response, unsent } = await fetchWithUnsent(eventId, () =>
      discussionThreadApi.recentmessages(rm, since),
    );
    return (
      response && {
        messages: unsent.reduce(replayOnMessages, response),
        isOrphan: orphanTest(unsent, requestedAt),
      }
    );
  },
  async ({ messages, isOrphan }, repository, since) => {
    // The first sync fetches the history, which must not be marked as unread.
    const markUnread = since !== undefined;
    const threads = groupByThread(messages);
    // A thread without new messages may hold orphans too.
    for (const { id, hasTransient } of repository.discussionThreads.data) {
      if (hasTransient && !threads.has(id)) threads.set(id, []);
    }
    const store = async ([threadId, threadMessages]: [string, DiscussionMessage[]]) => {
      await appendMessages(repository, threadId, threadMessages, markUnread);
      return removeMessages(repository, threadId, isOrphan);
    };
    const pending = [...threads];
    const removals: boolean[] = [];
    while (pending.length > 0) {
      removals.push(...(await Promise.all(pending.splice(0, threadsPerTask).map(store))));
      if (pending.length > 0) await new Promise((resolve) => setTimeout(resolve));
    }
    await repository.save();
    return messages.length > 0 || removals.includes(true);
  },
);
