/*
 * Records contact requests and the answers to them on the device, and sends them to the platform
 * later. An action changes the local records first, marks them with `$transient` and returns the
 * message to queue; the handler of the same type then makes the API call from the payload alone. A
 * new request is found again by its temporary id, while an answer carries the status held before,
 * for the check in `unlessOverruled`.
 */
import { dataPort } from '#app/data/dataPort.ts';
import { contactRequestApi } from '#app/data/endpoints/contactRequestApi.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { guid } from '#app/helpers/utils.ts';
import type { ContactRequest, ContactRequestStatus, Person } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { statusOf } from '../actionQueue.ts';
import { contactOrder } from '../correlationIds.ts';
import { heldBefore, unlessOverruled } from '../lateMessages.ts';
import { asAuthor, notifyUserDataChanged, queueAction, requireUser } from '../queueAction.ts';
import { queueHandlers, type SendContext } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

export async function addContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  targetPerson: Person,
  text: string,
): Promise<AppQueueMessage<'addcontactrequest'>> {
  const { eventId, detail, data } = requireUser(getState);
  const tempId = guid();
  // One moment serves as the creation date, the `$transient` mark and the date sent, so the three
  // agree however late the message goes out.
  const date = new Date().toISOString();
  // Replaces any earlier request to the same person.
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
  notifyUserDataChanged(dispatch);
  // Otherwise a reload while offline would offer to ask again. `saveDatabase` logs a failure.
  await data.save().catch(() => {});
  // The ordering fields come from the event and the other person, here and in the answers alike,
  // so messages about one person get them from the same pair of ids.
  return {
    type: 'addcontactrequest',
    payload: { eventId, tempId, targetPersonId: targetPerson.id, message: text, date },
    ...contactOrder(eventId, targetPerson.id),
    about: fullName(targetPerson),
  };
}

/** Returns undefined, so that nothing is queued, if the request is not in the local data. */
async function answerContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  senderUserId: string,
  status: ContactRequestStatus,
): Promise<Omit<AppQueueMessage<'acceptcontactrequest'>, 'type'> | undefined> {
  const { eventId, data } = requireUser(getState);
  const request = data.receivedContactRequests.findOne({ personId: senderUserId });
  if (!request) return undefined;
  // Has to run before the update, because `Object.assign` changes `request` itself. For a request
  // that is 'Requested' and gets accepted, this compares 'Requested' with 'Accepted'; one step
  // later both would be 'Accepted'.
  const earlier = heldBefore(request.status, status);
  data.receivedContactRequests.update(
    Object.assign(request, { status, $transient: new Date().toISOString() }),
  );
  // Unlike in `addContactRequest`, a failed save rejects the action, so no message is returned.
  await data.save();
  notifyUserDataChanged(dispatch);
  return {
    payload: { eventId, senderUserId, earlier },
    ...contactOrder(eventId, senderUserId),
    about: request.person && fullName(request.person),
  };
}

export async function acceptContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  senderUserId: string,
): Promise<AppQueueMessage<'acceptcontactrequest'> | undefined> {
  const answer = await answerContactRequest(dispatch, getState, senderUserId, 'Accepted');
  // Passes undefined on when the request was not found; otherwise adds the type, which the shared
  // function leaves out.
  return answer && { type: 'acceptcontactrequest', ...answer };
}

export async function declineContactRequest(
  dispatch: AppDispatch,
  getState: GetState,
  senderUserId: string,
): Promise<AppQueueMessage<'declinecontactrequest'> | undefined> {
  const answer = await answerContactRequest(dispatch, getState, senderUserId, 'Declined');
  return answer && { type: 'declinecontactrequest', ...answer };
}

export const contactRequestActions = {
  addContactRequest: queueAction(addContactRequest, ['contactrequest', 'add']),
  acceptContactRequest: queueAction(acceptContactRequest, ['contactrequest', 'accept']),
  declineContactRequest: queueAction(declineContactRequest, ['contactrequest', 'decline']),
};

const day = 86_400_000;

/**
 * Looks up the request as the platform has it now. The date passed is one day before the answer
 * was made: for an answer of 10 May, 12:00, it is 9 May, 12:00.
 */
async function readRequest(
  rm: RequestManagers,
  { senderUserId }: { senderUserId: string },
  { madeAt }: SendContext,
) {
  // An earlier answer is none to compare with. The device's clock may be wrong.
  const requests = await contactRequestApi.received(rm, new Date(madeAt - day));
  // Wrapping and flattening lets a single request, an array or an empty result go through the same
  // search; `?.` skips the empty entry that the last one leaves.
  return [requests].flat().find((request) => sameId(request?.personId, senderUserId));
}

/**
 * Picks the field from which `earlier` was taken too, so that the same kind of value is compared.
 */
const statusOfRequest = ({ status }: ContactRequest) => status;

export const handlers = queueHandlers({
  addcontactrequest: {
    send: async (rm, request, { data, flags, dispatch, getState }) => {
      const { tempId, targetPersonId, message, date } = request;
      // Matches the temporary id and not the person, so a newer request to the same person, which
      // has another id, stays. `data` may be missing, and then nothing is removed.
      const removeTemporary = () =>
        data?.sendedContactRequests.removeWhere(({ $tempId }) => $tempId === tempId);

      const created = await contactRequestApi.add(rm, targetPersonId, message, date).catch((error) => {
        // Changes nothing on a network error: the re-render would start another run, which would fail too.
        if (statusOf(error)) {
          removeTemporary();
          flags.refreshUserData = true;
        }
        // Thrown again in both cases, so that the failure reaches the caller and the steps for a
        // successful send are not returned.
        throw error;
      });
      return async () => {
        // The temporary record goes first, as the created one comes from the platform and need not
        // carry the `$tempId` by which the other is found.
        removeTemporary();
        data?.sendedContactRequests.replace(created);
        const isAutoAccepted = getState().event.detail?.configuration?.networking?.dontRequireContactRequest;
        // Without a need for approval, the request may already have changed the user's contacts,
        // so the user is synchronised. This is not awaited, and the save below does not wait for
        // it.
        if (isAutoAccepted) dispatch(dataPort.get().syncCurrentUser());
        await data?.save();
      };
    },
    flags: ['refreshUserData'],
  },
  acceptcontactrequest: {
    send: unlessOverruled(readRequest, statusOfRequest, (rm, { senderUserId }) =>
      contactRequestApi.accept(rm, senderUserId),
    ),
    flags: ['syncUser'],
  },
  declinecontactrequest: {
    send: unlessOverruled(readRequest, statusOfRequest, (rm, { senderUserId }) =>
      contactRequestApi.decline(rm, senderUserId),
    ),
    flags: ['syncUser'],
  },
});
