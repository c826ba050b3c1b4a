import { registrationErrorCodes, sessionApi } from '#app/data/endpoints/sessionApi.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RegisteredSession } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { notifyUserDataChanged, queueAction, requireUser } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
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
  if (!stored && status === 'Deleted') return;
  if (stored) data.registeredSessions.update(Object.assign(stored, { status }));
  else data.registeredSessions.insert({ ...identity, status });
  await data.save();
  notifyUserDataChanged(dispatch);
}

const message = (
  type: RegistrationMessage['type'],
  eventId: string,
  sessionId: string,
): RegistrationMessage => ({
  type,
  payload: { eventId, sessionId },
  correlationid: `sessionregistration-${sessionId}`,
});

export async function register(dispatch: AppDispatch, getState: GetState, sessionId: string) {
  const { eventId, data } = requireUser(getState);
  await setRegistration(dispatch, data, sessionId, 'Active');
  return message('registertosession', eventId, sessionId);
}

export async function unregister(dispatch: AppDispatch, getState: GetState, sessionId: string) {
  const { eventId, data } = requireUser(getState);
  await setRegistration(dispatch, data, sessionId, 'Deleted');
  return message('unregistertosession', eventId, sessionId);
}

export const sessionActions = {
  register: queueAction(register, ['session', 'register', (sessionId) => sessionId]),
  unregister: queueAction(unregister, ['session', 'unregister', (sessionId) => sessionId]),
};

export const handlers = queueHandlers({
  registertosession: {
    send: async (rm, { sessionId }, { data, dispatch }) => {
      const response = await sessionApi.registerToSession(rm, sessionId);
      const isRejected = Object.values<unknown>(registrationErrorCodes).includes(response?.code);
      if (isRejected && data) return () => setRegistration(dispatch, data, sessionId, 'Deleted');
    },
  },
  unregistertosession: {
    send: (rm, { sessionId }) => sessionApi.unregisterToSession(rm, sessionId),
  },
});
