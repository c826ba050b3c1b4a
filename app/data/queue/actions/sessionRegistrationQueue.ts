import { renderToast } from '#app/components/overlays/renderToast.ts';
import { registrationErrorCodes, sessionApi } from '#app/data/endpoints/sessionApi.ts';
import { getI18nResource } from '#app/data/getI18nResource.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { RegisteredSession } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { isRejection } from '../actionQueue.ts';
import { notifyUserDataChanged, queueAction, requireUser } from '../queueAction.ts';
import { queueHandlers, type SendContext } from '../queueHandlers.ts';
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

const refusals: Record<number, string> = {
  [registrationErrorCodes.sessionFull]: 'sessions.action.errorsessionfull',
  [registrationErrorCodes.timeslotTaken]: 'sessions.action.errortimeslotfull',
};

/** The user may have chosen the session hours ago, on another page, so the message names it. */
async function withdraw(sessionId: string, textKey: string, { data, dispatch, getState }: SendContext) {
  const { translate, translateBag } = getI18nResource(getState());
  const title = translateBag(getState().event.data?.sessions.findOne({ id: sessionId })?.title);
  renderToast(translate(textKey), 'error', title || undefined);
  if (data) await setRegistration(dispatch, data, sessionId, 'Deleted');
}

export const handlers = queueHandlers({
  registertosession: {
    send: async (rm, { sessionId }, context) => {
      try {
        const { code } = (await sessionApi.registerToSession(rm, sessionId)) ?? {};
        const textKey = code === undefined ? undefined : refusals[code];
        if (textKey) return () => withdraw(sessionId, textKey, context);
      } catch (error) {
        if (isRejection(error)) await withdraw(sessionId, 'sessions.action.errorunknown', context);
        throw error;
      }
    },
  },
  unregistertosession: {
    send: (rm, { sessionId }) => sessionApi.unregisterToSession(rm, sessionId),
  },
});
