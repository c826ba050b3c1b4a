import { getLogger } from '#app/helpers/logging.ts';
import { idKey, sameId } from '#app/helpers/records/ids.ts';
import type { DiscussionMessagesDb, UserRepository } from '#app/types/database.ts';
import type { DiscussionMessage } from '#app/types/records.ts';
import { openShared, saveDatabase } from './databases.ts';

/** The messages of one discussion thread, in a database of their own. */
export async function getDiscussionMessages(
  userId: string,
  eventId: string,
  threadId: string,
): Promise<DiscussionMessagesDb> {
  const db = await openShared(`${userId}-${eventId}-${idKey(threadId)}`);
  const logger = getLogger('Data').context({ VMEvent: eventId });
  return {
    db,
    messages: db.addCollection<DiscussionMessage>('messages', 'id'),
    save: () => saveDatabase(db, logger, 'error saving discussion'),
  };
}

/**
 * Merges messages into their thread and returns whether any was new or different. The caller must save the user's
 * database, which stores the thread's last message.
 */
export async function appendMessages(
  userRepository: UserRepository,
  threadId: string,
  messages: readonly DiscussionMessage[],
  markUnread: boolean,
): Promise<boolean> {
  const last = messages.at(-1);
  if (!last) return false;
  const discussion = await getDiscussionMessages(userRepository.userId, userRepository.eventId, threadId);
  const hasNewFromOthers = messages.some(
    ({ id, person }) => !sameId(person?.id, userRepository.userId) && !discussion.messages.findOne({ id }),
  );
  const hasChanged = messages.map((message) => discussion.messages.merge(message)).includes(true);
  // A sync receives the latest messages again, and must not put them above one that is still being sent.
  if (!hasChanged && userRepository.discussionThreads.findOne({ id: threadId })?.lastMessage) return false;
  setLastMessage(userRepository, threadId, last, markUnread && hasNewFromOthers);
  await discussion.save();
  return hasChanged;
}

/** Removes the matching messages and returns whether there were any. The caller must save the user's database. */
export async function removeMessages(
  { userId, eventId, discussionThreads }: UserRepository,
  threadId: string,
  test: (message: DiscussionMessage) => boolean,
): Promise<boolean> {
  const { messages, save } = await getDiscussionMessages(userId, eventId, threadId);
  const countBefore = messages.count();
  messages.removeWhere(test);
  const thread = discussionThreads.findOne({ id: threadId });
  const hasTransient = messages.data.some(({ $transient }) => $transient);
  if (thread && hasTransient !== Boolean(thread.hasTransient))
    discussionThreads.upsert({ id: threadId, hasTransient });
  const previous = thread?.lastMessage;
  const wasLast = previous != null && test(previous);
  if (wasLast) {
    const lastMessage = messages.data.at(-1) ?? null;
    discussionThreads.upsert({
      id: threadId,
      lastMessage,
      lastMessageDate: lastMessage?.messageDate ?? null,
    });
  }
  if (messages.count() === countBefore) return wasLast;
  await save();
  return true;
}

export function setLastMessage(
  { discussionThreads }: UserRepository,
  threadId: string,
  message: DiscussionMessage,
  markUnread: boolean,
): void {
  const thread = discussionThreads.findOne({ id: threadId });
  discussionThreads.upsert({
    id: threadId,
    thread: thread?.thread ?? null,
    hasUnread: thread?.hasUnread || markUnread,
    ...(message.$transient && { hasTransient: true }),
    lastMessage: message,
    lastMessageDate: message.messageDate,
  });
}

export async function markAsRead(userRepository: UserRepository, threadId: string): Promise<void> {
  const thread = userRepository.discussionThreads.findOne({ id: threadId });
  if (!thread?.hasUnread) return;
  thread.hasUnread = false;
  userRepository.discussionThreads.update(thread);
  await userRepository.save();
}
