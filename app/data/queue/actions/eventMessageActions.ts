/*
 * Queues a message for the current event and defines how it is sent later. The action turns its
 * arguments into a plain payload, and the handler registered under the same type hands that
 * payload to the API and names the syncs that are to follow.
 */
import { eventMessageApi } from '#app/data/endpoints/eventMessageApi.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { currentEventId, queueAction } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

/** Nothing is written locally: the message appears with the sync of the messages that follows the queue run. */
export async function sendEventMessage(
  _dispatch: AppDispatch,
  getState: GetState,
  message: string | null,
  picture?: unknown,
  replyToId?: string | null,
  additionalProperties?: OpenRecord | null,
): Promise<AppQueueMessage<'sendEventMessage'>> {
  return {
    type: 'sendEventMessage',
    payload: { eventId: currentEventId(getState), message, picture, replyToId, additionalProperties },
  };
}

export const eventMessageActions = {
  sendEventMessage: queueAction(sendEventMessage, ['sendEventMessage', 'add']),
};

export const handlers = queueHandlers({
  sendEventMessage: {
    // `eventId` stays in the payload but isn't passed on here, so the request itself must be made
    // through an `rm` that fits the event.
    send: (rm, { message, picture, replyToId, additionalProperties }) =>
      eventMessageApi.addEventMessageLite(rm, message, picture, replyToId, additionalProperties),
    flags: ['syncEvent', 'syncEventMessages'],
  },
});
