/*
 * Sends discussion messages and the answers to meeting requests and invitations through the queue.
 * A message appears in its discussion at once under a temporary id; its handler later puts the
 * platform's id in place, and `removeRefusedMessage` takes the message out again. The answers mark
 * the request as answered on the device first, then return a payload built on the context from
 * that step, which the handlers pass to the timeslot API.
 */
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { timeslotApi } from '#app/data/endpoints/timeslotApi.ts';
import {
  getDiscussionMessages,
  removeMessages,
  setLastMessage,
} from '#app/data/storage/discussionMessagesDb.ts';
import { guid } from '#app/helpers/utils.ts';
import type { DiscussionMessage } from '#app/types/records.ts';
import type { AppDispatch, AppThunk, GetState } from '#app/types/state.ts';
import { asAuthor, notifyUserDataChanged, queueAction, requireUser } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';
import {
  acceptRequestAs,
  answerFields,
  answerInvitation,
  answerRequest,
  markRequestAnswered,
  setMeetingStatus,
} from './meetingAnswers.ts';
import { discussedWith } from './otherParties.ts';

export async function sendMessage(
  dispatch: AppDispatch,
  getState: GetState,
  threadId: string,
  text: string,
  fields?: string | null,
): Promise<AppQueueMessage<'senddiscussionthreadmessage'>> {
  const { eventId, detail, data } = requireUser(getState);
  // Used as the message's `id` and also sent in the payload. The handler and both removals find
  // the message by it.
  const tempId = guid();
  const date = new Date().toISOString();
  const message: DiscussionMessage = {
    id: tempId,
    $transient: date,
    $tempId: tempId,
    discussionThreadId: threadId,
    person: asAuthor(detail),
    userMessageDate: date,
    messageDate: date,
    text,
    extendedFields: fields,
  };
  // Loaded before anything is changed, so that a failure here leaves the local data as it was.
  const thread = await getDiscussionMessages(detail.id, eventId, threadId);
  thread.messages.insert(message);
  // The last message is kept in the user's data, apart from the thread, which is why two saves
  // follow.
  setLastMessage(data, threadId, message, false);
  // Shown before it is saved, which takes a noticeable time on a phone.
  notifyUserDataChanged(dispatch);
  // If either save fails, the message is taken out again and the error is thrown, so nothing is
  // returned for the queue. An error in the removal is swallowed, so the caller gets the one from
  // the save.
  try {
    await data.save();
    await thread.save();
  } catch (error) {
    // `saveDatabase` logs a second failure.
    await removeMessages(data, threadId, ({ id }) => id === tempId).catch(() => {});
    notifyUserDataChanged(dispatch);
    throw error;
  }
  // The payload names the user and the event because the handler opens the thread with them and
  // not with whoever is signed in when it runs.
  return {
    type: 'senddiscussionthreadmessage',
    payload: { tempId, userId: detail.id, eventId, threadId, text, date, fields },
    about: discussedWith(data, threadId),
  };
}

/** Removes a message that the platform has refused from its discussion on this device. */
export const removeRefusedMessage =
  ({ payload }: AppQueueMessage<'senddiscussionthreadmessage'>): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { data } = requireUser(getState);
    // Matches the temporary id only. Once the handler has stored the message under the platform's
    // id, this finds nothing to remove.
    await removeMessages(data, payload.threadId, ({ id }) => id === payload.tempId);
    notifyUserDataChanged(dispatch);
    await data.save();
  };

/** Meeting requests are sent as discussion messages, so this action has no payload. */
export async function addMeetingRequest(): Promise<AppQueueMessage<'addmeetingrequest'>> {
  return { type: 'addmeetingrequest', payload: null };
}

export const acceptMeetingRequest = acceptRequestAs('acceptmeetingrequest');

export async function declineMeetingRequest(
  _dispatch: AppDispatch,
  getState: GetState,
  threadId: string,
  messageId: string,
  requestedMeetingId?: string | null,
  text?: string | null,
): Promise<AppQueueMessage<'declinemeetingrequest'>> {
  // Changes the meeting's status and returns the value that travels as `earlier`. The invitation
  // answers do not set a status here and send null instead.
  const earlier = setMeetingStatus(requireUser(getState).data, requestedMeetingId, 'Declined');
  const context = await markRequestAnswered(getState, threadId, messageId);
  return {
    type: 'declinemeetingrequest',
    payload: { ...context, requestedMeetingId, text, earlier },
    ...answerFields(getState, threadId, messageId, requestedMeetingId),
  };
}

/**
 * Takes `text` before `meetingId`, while `declineMeetingRequest` takes the meeting's id first. Two
 * plain strings passed in the wrong order would still compile.
 */
export async function acceptMeetingInvitation(
  _dispatch: AppDispatch,
  getState: GetState,
  threadId: string,
  messageId: string,
  text: string | null | undefined,
  meetingId: string,
  exhibitorAccountId?: string | null,
): Promise<AppQueueMessage<'acceptmeetinginvitation'>> {
  const context = await markRequestAnswered(getState, threadId, messageId);
  return {
    type: 'acceptmeetinginvitation',
    payload: { ...context, text, meetingId, exhibitorAccountId, earlier: null },
    ...answerFields(getState, threadId, messageId, meetingId),
  };
}

export async function declineMeetingInvitation(
  _dispatch: AppDispatch,
  getState: GetState,
  threadId: string,
  messageId: string,
  text: string | null | undefined,
  meetingId: string,
): Promise<AppQueueMessage<'declinemeetinginvitation'>> {
  // Awaited before the message is built, since its result supplies part of the payload.
  const context = await markRequestAnswered(getState, threadId, messageId);
  return {
    type: 'declinemeetinginvitation',
    payload: { ...context, meetingId, text, earlier: null },
    ...answerFields(getState, threadId, messageId, meetingId),
  };
}

/**
 * Answers to requests and to invitations share the same pairs of words, so only the message types
 * tell them apart.
 */
export const discussionThreadActions = {
  sendMessage: queueAction(sendMessage, ['message', 'send']),
  acceptMeetingRequest: queueAction(acceptMeetingRequest, ['meeting', 'accept']),
  declineMeetingRequest: queueAction(declineMeetingRequest, ['meeting', 'decline']),
  acceptMeetingInvitation: queueAction(acceptMeetingInvitation, ['meeting', 'accept']),
  declineMeetingInvitation: queueAction(declineMeetingInvitation, ['meeting', 'decline']),
};

export const handlers = queueHandlers({
  senddiscussionthreadmessage: {
    send: async (rm, { userId, eventId, threadId, tempId, text, date, fields }, { flags }) => {
      // The result may be empty, in which case the message keeps its temporary id below.
      const id = await discussionThreadApi.sendmessage(rm, threadId, text, date, fields);
      return async () => {
        // Opens the thread again rather than relying on the one from `sendMessage`, because the
        // message may be sent long after that call has ended.
        const thread = await getDiscussionMessages(userId, eventId, threadId);
        const temporary = thread.messages.findOne({ id: tempId });
        // The message may have been removed in the meantime. It is not put back then, and no
        // refresh is requested.
        if (!temporary) return;
        // Leaves out `$transient`, as the message is no longer waiting, but keeps `$tempId`.
        const { $transient, ...message } = temporary;
        // The id can change, so storing the new version alone would leave the old one beside it.
        // With the temporary id "t1" and the returned id "m7", "t1" is removed and "m7" stored;
        // with no returned id, "t1" is stored again without its mark.
        thread.messages.remove(temporary);
        thread.messages.replace({ ...message, id: id ?? tempId });
        // Set before the save, so the refresh stays requested even if saving the thread fails.
        flags.refreshUserData = true;
        await thread.save();
      };
    },
  },
  addmeetingrequest: { send: async () => undefined },
  acceptmeetingrequest: {
    send: answerRequest(timeslotApi.acceptMeetingRequest),
    flags: ['syncUser', 'syncMeetings'],
  },
  declinemeetingrequest: {
    send: answerRequest((rm, { requestedMeetingId, threadId, messageId, text }) =>
      timeslotApi.declineMeetingRequest(rm, requestedMeetingId, threadId, messageId, text),
    ),
    flags: ['syncUser', 'syncMeetings'],
  },
  acceptmeetinginvitation: {
    send: answerInvitation((rm, { threadId, messageId, text, meetingId, exhibitorAccountId }) =>
      timeslotApi.acceptMeetingInvitation(rm, threadId, messageId, text, meetingId, exhibitorAccountId),
    ),
    flags: ['syncUser', 'syncMeetings'],
  },
  declinemeetinginvitation: {
    send: answerInvitation((rm, { threadId, messageId, text, meetingId }) =>
      timeslotApi.declineMeetingInvitation(rm, threadId, messageId, text, meetingId),
    ),
    flags: ['syncUser'],
  },
});
