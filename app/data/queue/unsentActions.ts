import { actionQueue } from './appActionQueue.ts';
import { type ActionQueueMessage, type AppQueueMessage, eventIdOf } from './queueMessages.ts';

/**
 * Fetches user data and replays the event's unsent actions on the response: those already in the queue, and
 * those queued while the request is in flight. Without this, a sync would revert the user's latest changes.
 */
export async function withUnsentActions<T>(
  eventId: string,
  request: () => Promise<T | null | undefined>,
  replay: (response: T, action: AppQueueMessage) => T,
): Promise<T | null | undefined> {
  const unsent: ActionQueueMessage[] = [...actionQueue.queue];
  const stopListening = actionQueue.queueAdd$.subscribe((message) => unsent.push(message));
  try {
    const response = await request();
    if (response == null) return response;
    // The cast is safe: only queue actions enqueue messages, and their payloads are typed.
    const actions = unsent as AppQueueMessage[];
    return actions.filter(({ payload }) => eventIdOf(payload) === eventId).reduce(replay, response);
  } finally {
    stopListening();
  }
}
