import { sameId } from '#app/helpers/records/ids.ts';
import { actionQueue } from './appActionQueue.ts';
import { currentVisit } from './currentVisit.ts';
import {
  type ActionQueueMessage,
  type AppQueueMessage,
  eventIdOf,
  type QueuedMessage,
} from './queueMessages.ts';

const actionsInProgress = new Set<Promise<unknown>>();

/** Runs an action, from its local write until it is queued. A sync waits for it before judging what is unsent. */
export function whileQueuing<T>(action: () => Promise<T>): Promise<T> {
  const running = action().finally(() => actionsInProgress.delete(running));
  actionsInProgress.add(running);
  return running;
}

/** Whether some action has written to the local data, but is not in the queue yet. */
export const isQueuing = (): boolean => actionsInProgress.size > 0;

// The cast is safe: only queue actions enqueue messages, and their payloads are typed. One that the platform has refused
// shows as not done, although it is tried again.
const ofEvent = (messages: Iterable<ActionQueueMessage>, eventId: string) =>
  [...messages].filter(
    ({ payload, isRefused }) => sameId(eventIdOf(payload), eventId) && !isRefused,
  ) as AppQueueMessage[];

/**
 * The actions that the platform has refused, for good or for now, oldest first. What an earlier visitor has written is
 * none of this one's business.
 */
export const getRefused = (): QueuedMessage[] =>
  [...actionQueue.deadqueue, ...actionQueue.queue.filter(({ isRefused }) => isRefused)].filter(
    ({ visit }) => !visit || visit === currentVisit(),
  );

/** The event's actions that wait in the queue. Resolves when no newer one is between its local write and the queue. */
export async function getUnsent(eventId: string): Promise<AppQueueMessage[]> {
  while (actionsInProgress.size > 0) await Promise.allSettled(actionsInProgress);
  return ofEvent(actionQueue.queue, eventId);
}

/**
 * Fetches user data, together with the event's actions that the response may not reflect: those already in the
 * queue, and those queued while the request is in flight.
 */
export async function fetchWithUnsent<T>(
  eventId: string,
  request: () => Promise<T>,
): Promise<{ response: T; unsent: AppQueueMessage[] }> {
  const messages = new Set<ActionQueueMessage>(actionQueue.queue);
  const stopListening = actionQueue.queueAdd$.subscribe((message) => messages.add(message));
  try {
    const response = await request();
    await Promise.allSettled(actionsInProgress);
    // The queue may have gained the messages of other tabs.
    for (const message of actionQueue.queue) messages.add(message);
    return { response, unsent: ofEvent(messages, eventId) };
  } finally {
    stopListening();
  }
}

/** Replays the unsent actions on the response. Without this, a sync would revert the user's latest changes. */
export async function withUnsentActions<T>(
  eventId: string,
  request: () => Promise<T | null | undefined>,
  replay: (response: T, action: AppQueueMessage) => T,
): Promise<T | null | undefined> {
  const { response, unsent } = await fetchWithUnsent(eventId, request);
  return response == null ? response : unsent.reduce<T>(replay, response);
}
