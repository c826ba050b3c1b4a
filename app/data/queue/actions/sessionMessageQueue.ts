/*
 * Queues a message to a session and sends it later: the action turns its arguments into a plain
 * queue message, and the handler for the same type passes that payload on to the session message
 * API. Nothing is stored on the device, so the payload has to carry all that the request needs.
 */
import { sessionMessageApi } from '#app/data/endpoints/sessionMessageApi.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { currentEventId, queueAction } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

export async function sendSessionMessage(
  _dispatch: AppDispatch,
  getState: GetState,
  sessionId: string,
  date: Date,
  message: string,
  replyToId?: string | null,
): Promise<AppQueueMessage<'sendSessionMessage'>> {
  return {
    type: 'sendSessionMessage',
    payload: {
      eventId: currentEventId(getState),
      sessionId,
      date: date.toISOString(),
      message,
      replyToId,
    },
    about: getState().event.data?.sessions.findOne({ id: sessionId })?.title,
  };
}

export const sessionMessageActions = {
  sendSessionMessage: queueAction(sendSessionMessage, ['sendSessionMessage', 'add']),
};

export const handlers = queueHandlers({
  sendSessionMessage: {
    // An omitted `replyToId` is undefined and is passed on as null.
    send: (rm, { sessionId, message, date, replyToId }) =>
      sessionMessageApi.sendSessionMessage(rm, sessionId, message, date, replyToId ?? null),
    flags: ['syncEvent'],
  },
});
