import { getDiscussionMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { useAsync } from '#app/helpers/useAsync.ts';
import type { DiscussionMessage } from '#app/types/records.ts';

/** Stays the same when the server confirms a message and gives it its id. */
export const messageKey = ({ $tempId, id }: DiscussionMessage): string => $tempId ?? id;

export function oldestFirst(messages: readonly DiscussionMessage[]): DiscussionMessage[] {
  return messages
    .map((message) => ({
      message,
      time: Date.parse(message.userMessageDate ?? message.messageDate ?? '') || 0,
    }))
    .sort((a, b) => a.time - b.time)
    .map(({ message }) => message);
}

/** A thread's messages, oldest first: undefined while its database opens, and empty if that fails. */
export function useThreadMessages(threadId: string): DiscussionMessage[] | undefined {
  const userData = useAppSelector(({ user }) => user.currentUser?.data);
  const { value: db, status } = useAsync(
    async () => userData && getDiscussionMessages(userData.userId, userData.eventId, threadId),
    [userData, threadId],
    { keepPrevious: true },
  );
  const messages = useUserData(() => db && oldestFirst(db.messages.data), [db]);
  return messages ?? (status === 'error' ? [] : undefined);
}
