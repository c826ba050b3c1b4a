import type { EventMessage } from '#app/types/records.ts';
import { sortableTime } from '#modules/content/shared/sortableTime.ts';
import { type MessageOptions, mayBeShown } from '../publishedMessages.ts';

/** Which messages the wall of columns knows, and in which order. */

export type Messages = readonly EventMessage[];

export interface PolledMessages {
  /** The first one comes first. */
  messages: Messages;
  isWithdrawn(message: EventMessage): boolean;
}

/** The messages of `newList` whose id is not in `oldList`. */
export function getNewMessages(oldList: Messages | undefined, newList: Messages | undefined): Messages {
  if (!oldList || !newList) return newList ?? [];
  const known = new Set(oldList.map(({ id }) => id));
  return newList.filter(({ id }) => !known.has(id));
}

/** `size` is the page size of the request. */
export function readPoll(response: Messages, size: number): PolledMessages {
  const verdicts = new Map(response.map((message) => [message.id, !mayBeShown(message)]));
  // A message that is missing from a full page may just have moved to the next one.
  const isComplete = response.length < size;
  return {
    messages: response.filter(mayBeShown),
    isWithdrawn: ({ id }) => verdicts.get(id) ?? isComplete,
  };
}

/** What a still wall may show: the published messages, then those on screen that have only moved out of the page. */
export const onStillWall = (shown: Messages, { messages, isWithdrawn }: PolledMessages): Messages => [
  ...messages,
  ...getNewMessages(messages, shown).filter((message) => !isWithdrawn(message)),
];

/** The newest message first, unless the organiser's query has an order of its own. */
export function inWallOrder(messages: Messages, options: MessageOptions | null | undefined): Messages {
  if (options?.order?.length) return messages;
  const time = ({ messageDate }: EventMessage) => sortableTime(String(messageDate)) || 0;
  return messages.toSorted((a, b) => time(b) - time(a));
}
