import { dataPort } from '#app/data/dataPort.ts';
import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { guid } from '#app/helpers/utils.ts';
import type { ContactRequestStatus, Person } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { statusOf } from '../actionQueue.ts';
import { actor, announceChange, asAuthor, queueAction } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

export async function addContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  targetPerson: Person,
  text: string,
): Promise<AppQueueMessage<'addcontactrequest'>> {
  const { eventId, detail, data } = actor(getState);
  const tempId = guid();
  const date = new Date().toISOString();
  // In the place of an earlier request to the same person, if there is one.
  data.sendedContactRequests.replace({
    creationDate: date,
    targetPersonId: targetPerson.id,
    targetPerson,
    personId: detail.id,
    person: asAuthor(detail),
    status: 'Requested',
    text,
    $tempId: tempId,
    $transient: date,
  });
  announceChange(dispatch);
  return {
    type: 'addcontactrequest',
    payload: { eventId, tempId, targetPersonId: targetPerson.id, message: text, date },
  };
}

/** Nothing to send when the request isn't known here. */
async function answerContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  senderUserId: string,
  status: ContactRequestStatus,
): Promise<{ eventId: string; senderUserId: string } | undefined> {
  const { eventId, data } = actor(getState);
  const request = data.receivedContactRequests.findOne({ personId: senderUserId });
  if (!request) return undefined;
  data.receivedContactRequests.update(
    Object.assign(request, { status, $transient: new Date().toISOString() }),
  );
  await data.save();
  announceChange(dispatch);
  return { eventId, senderUserId };
}

export async function acceptContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  senderUserId: string,
): Promise<AppQueueMessage<'acceptcontactrequest'> | undefined> {
  const payload = await answerContactRequest(dispatch, getState, senderUserId, 'Accepted');
  return payload && { type: 'acceptcontactrequest', payload };
}

export async function declineContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  senderUserId: string,
): Promise<AppQueueMessage<'declinecontactrequest'> | undefined> {
  const payload = await answerContactRequest(dispatch, getState, senderUserId, 'Declined');
  return payload && { type: 'declinecontactrequest', payload };
}

export const contactRequestActions = {
  addContactRequest: queueAction(addContactRequest, ['contactrequest', 'add']),
  acceptContactRequest: queueAction(acceptContactRequest, ['contactrequest', 'accept']),
  declineContactRequest: queueAction(declineContactRequest, ['contactrequest', 'decline']),
};

export const handlers = queueHandlers({
  addcontactrequest: {
    send: async (rm, request, { data, flags, dispatch, getState }) => {
      const { tempId, targetPersonId, message, date } = request;
      const removeTemporary = () =>
        data?.sendedContactRequests.removeWhere(({ $tempId }) => $tempId === tempId);

      const created = await contactRequestApi.add(rm, targetPersonId, message, date).catch((error) => {
        // Without an answer nothing changes: views that drew again would start the next vain run.
        if (statusOf(error)) {
          removeTemporary();
          flags.refreshUserData = true;
        }
        throw error;
      });
      return async () => {
        removeTemporary();
        data?.sendedContactRequests.replace(created);
        const isContactAtOnce = getState().event.detail?.configuration?.networking?.dontRequireContactRequest;
        if (isContactAtOnce) dispatch(dataPort.get().syncCurrentUser());
        await data?.save();
      };
    },
    flags: ['refreshUserData'],
  },
  acceptcontactrequest: {
    send: (rm, { senderUserId }) => contactRequestApi.accept(rm, senderUserId),
    flags: ['syncUser'],
  },
  declinecontactrequest: {
    send: (rm, { senderUserId }) => contactRequestApi.decline(rm, senderUserId),
    flags: ['syncUser'],
  },
});
