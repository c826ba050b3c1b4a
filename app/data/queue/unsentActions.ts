import { actionQueue } from './appActionQueue.ts';
import { type ActionQueueMessage, type AppQueueMessage, eventIdOf } from './queueMessages.ts';

/**
 * Asks the server for a person's data in an event, and repeats on the answer what they have done since the server
 * last heard of them: what still waits in the queue, and what they do until the answer is there. Otherwise a sync
 * would undo their latest choice on the screen.
 */
export async function withUnsent<T>(
  eventId: string,
  ask: () => Promise<T | null | undefined>,
  repeat: (answer: T, action: AppQueueMessage) => T,
): Promise<T | null | undefined> {
  const unsent: ActionQueueMessage[] = [...actionQueue.queue];
  const stopListening = actionQueue.queueAdd$.subscribe((message) => unsent.push(message));
  try {
    const answer = await ask();
    if (answer == null) return answer;
    // Only the queue actions write messages, each with the payload of its type.
    const actions = unsent as AppQueueMessage[];
    return actions.filter(({ payload }) => eventIdOf(payload) === eventId).reduce(repeat, answer);
  } finally {
    stopListening();
  }
}
