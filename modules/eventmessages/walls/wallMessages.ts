import type { EventMessage } from '#app/types/records.ts';
import { mayBeShown } from '../publishedMessages.ts';

/** Which messages the wall of columns knows, and which of them its moving window selects. */

export type Messages = readonly EventMessage[];

export type IsWithdrawn = (message: EventMessage) => boolean;

/** The messages of `newList` whose id is not in `oldList`. */
export function getNewMessages(oldList: Messages | undefined, newList: Messages | undefined): Messages {
  if (!oldList || !newList) return newList ?? [];
  const known = new Set(oldList.map(({ id }) => id));
  return newList.filter(({ id }) => !known.has(id));
}

/** Keeps the list's identity when no message is withdrawn. */
const without = (list: Messages, isWithdrawn: IsWithdrawn): Messages =>
  list.some(isWithdrawn) ? list.filter((message) => !isWithdrawn(message)) : list;

export interface PolledMessages {
  messages: Messages;
  isWithdrawn: IsWithdrawn;
}

/** Only an unseen message replaces the list; a withdrawn one leaves it. `size` is the page size of the request. */
export function applyPoll(kept: Messages, response: Messages, size: number): PolledMessages {
  const shown = response.filter(mayBeShown);
  const verdicts = new Map(response.map((message) => [message.id, !mayBeShown(message)]));
  // A message that is missing from a full page may just have moved to the next one.
  const isComplete = response.length < size;
  const isWithdrawn: IsWithdrawn = ({ id }) => verdicts.get(id) ?? isComplete;
  return {
    messages: getNewMessages(kept, shown).length > 0 ? shown : without(kept, isWithdrawn),
    isWithdrawn,
  };
}

export interface MessageWindow {
  messages: Messages;
  offset: number;
  selection: Messages;
}

const windowAt = (offset: number, list: Messages, size: number): Messages =>
  list.length <= size ? list : [...list, ...list].slice(offset % list.length).slice(0, size);

export const openWindow = (messages: Messages, size: number): MessageWindow => ({
  messages,
  offset: 0,
  selection: windowAt(0, messages, size),
});

export function moveWindow({ messages, offset }: MessageWindow, size: number): MessageWindow {
  const next = offset + 1 < messages.length ? offset + 1 : 0;
  return { messages, offset: next, selection: windowAt(next, messages, size) };
}

/** New messages join the selection at once, wherever the window is. */
export function feedWindow(
  before: MessageWindow,
  { messages, isWithdrawn }: PolledMessages,
  size: number,
): MessageWindow {
  if (before.selection.length === 0) return openWindow(messages, size);
  const current = without(windowAt(before.offset, before.messages, size), isWithdrawn);
  return { ...before, messages, selection: [...current, ...getNewMessages(before.messages, messages)] };
}
