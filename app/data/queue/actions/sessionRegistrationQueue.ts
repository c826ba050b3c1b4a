/*
 * Registers the user for a session or withdraws the registration, first in the user's stored data
 * and then through the queue. Both actions save the new status, announce the change and return a
 * message, and the handlers make the matching request later. The two message types share one
 * correlation id per session, so a registration and its withdrawal are sent in the order in which
 * they were made.
 */
import { registrationErrorCodes, sessionApi } from '#app/data/endpoints/sessionApi.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RegisteredSession } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { correlationIds } from '../correlationIds.ts';
import { currentEventId, notifyUserDataChanged, queueAction, requireUser } from '../queueAction.ts';
import { queueHandlers, Refusal } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

type RegistrationMessage = AppQueueMessage<'registertosession' | 'unregistertosession'>;

async function setRegistration(
  dispatch: AppDispatch,
  data: UserRepository,
  sessionId: string,
  status: RegisteredSession['status'],
): Promise<void> {
  const identity = { sessionId, personId: data.userId };
  const stored = data.registeredSessions.findOne(identity);
  // There is nothing to withdraw, so no 'Deleted' record is written. The caller still returns its
  // message.
  if (!stored && status === 'Deleted') return;
  // A withdrawn registration stays stored as 'Deleted'. Registering again therefore updates that
  // record and doesn't insert a second one for the same session and person.
  if (stored) data.registeredSessions.update(Object.assign(stored, { status }));
  else data.registeredSessions.insert({ ...identity, status });
  await data.save();
  notifyUserDataChanged(dispatch);
}

const message = (
  getState: GetState,
  type: RegistrationMessage['type'],
  sessionId: string,
): RegistrationMessage => ({
  type,
  payload: { eventId: currentEventId(getState), sessionId },
  correlationid: correlationIds.session(sessionId),
  about: getState().event.data?.sessions.findOne({ id: sessionId })?.title,
});

export async function register(dispatch: AppDispatch, getState: GetState, sessionId: string) {
  const { data } = requireUser(getState);
  await setRegistration(dispatch, data, sessionId, 'Active');
  return message(getState, 'registertosession', sessionId);
}

export async function unregister(dispatch: AppDispatch, getState: GetState, sessionId: string) {
  const { data } = requireUser(getState);
  await setRegistration(dispatch, data, sessionId, 'Deleted');
  return message(getState, 'unregistertosession', sessionId);
}

export const sessionActions = {
  register: queueAction(register, ['session', 'register', (sessionId) => sessionId]),
  unregister: queueAction(unregister, ['session', 'unregister', (sessionId) => sessionId]),
};

const refusals: Record<number, string> = {
  [registrationErrorCodes.sessionFull]: 'sessions.action.errorsessionfull',
  [registrationErrorCodes.timeslotTaken]: 'sessions.action.errortimeslotfull',
};

export const handlers = queueHandlers({
  registertosession: {
    send: async (rm, { sessionId }) => {
      const { code } = (await sessionApi.registerToSession(rm, sessionId)) ?? {};
      // Only the two codes in `refusals` become a `Refusal`. An empty response, a missing code or
      // another code passes without one.
      const textKey = code === undefined ? undefined : refusals[code];
      if (textKey) throw new Refusal(textKey);
    },
  },
  unregistertosession: {
    send: (rm, { sessionId }) => sessionApi.unregisterToSession(rm, sessionId),
  },
});
