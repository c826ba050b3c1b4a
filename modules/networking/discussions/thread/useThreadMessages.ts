import { getDiscussionMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { useUserData } from '#app/data/storage/useLocalData.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { useAppSelector, useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { DiscussionMessage } from '#app/types/records.ts';

/** Stays the same when the server confirms a message and gives it its id. */
export const messageKey = ({ $tempId, id }: DiscussionMessage): string => $tempId ?? id;

const isCopy = (a: DiscussionMessage, b: DiscussionMessage) =>
  sameId(a.person?.id, b.person?.id) && a.text === b.text;

/**
 * Sorts by the time of writing, but no later than the server's date: a clock that is ahead would keep its
 * messages below all replies.
 *
 * A message is listed once, although a sync may fetch it before its confirmation comes, and the queue sends it
 * again if that never comes.
 */
export function oldestFirst(
  messages: readonly DiscussionMessage[],
  timeZone: string | undefined,
): DiscussionMessage[] {
  const timeOf = (date = '') => eventInstant(date, timeZone) || Number.MAX_SAFE_INTEGER;
  const byWriting = new Map<number, DiscussionMessage>();
  const entries: { message: DiscussionMessage; time: number }[] = [];
  for (const message of messages) {
    const written = timeOf(message.userMessageDate);
    const earlier = byWriting.get(written);
    if (earlier && isCopy(earlier, message)) continue;
    if (message.userMessageDate) byWriting.set(written, message);
    entries.push({ message, time: Math.min(written, timeOf(message.messageDate)) });
  }
  return entries.sort((a, b) => a.time - b.time).map(({ message }) => message);
}

/** A thread's messages, oldest first: undefined while its database opens, and empty if that fails. */
export function useThreadMessages(threadId: string): DiscussionMessage[] | undefined {
  const userData = useAppSelector(({ user }) => user.currentUser?.data);
  const { value: db, status } = useAsync(
    async () => userData && getDiscussionMessages(userData.userId, userData.eventId, threadId),
    [userData, threadId],
    { keepPrevious: true },
  );
  const timeZone = useEventTimeZone();
  const messages = useUserData(() => db && oldestFirst(db.messages.data, timeZone), [db, timeZone]);
  return messages ?? (status === 'error' ? [] : undefined);
}
