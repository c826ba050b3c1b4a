/*
 * Answers meeting requests and sends meeting feedback. Each action updates the local data first
 * and returns a message with `earlier`, the state before the change, which the handlers use to
 * respect what has happened on the server since. Accepting and declining rely on shared helpers
 * that set the meeting's status, mark the request in its discussion and check for a newer decision
 * before sending. Feedback is merged with the server's record, and the response then replaces the
 * temporary local one.
 */
import { feedbackSource, meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { storeFeedback } from '#app/data/storage/storeFeedback.ts';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { mergeOver } from '#app/helpers/records/mergeChanges.ts';
import { textSeparators } from '#app/helpers/records/mergeTexts.ts';
import type { MeetingFeedbackRecord } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { actionQueue } from '../appActionQueue.ts';
import { correlationIds } from '../correlationIds.ts';
import { mergeLate, readFirst } from '../lateMessages.ts';
import { queueAction, requireUser } from '../queueAction.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { AppQueueMessage } from '../queueMessages.ts';
import {
  acceptRequestAs,
  answerFields,
  answerRequest,
  markRequestAnswered,
  setMeetingStatus,
} from './meetingAnswers.ts';

export const acceptMeetingRequest = acceptRequestAs('meeting-acceptmeetingrequest');

/**
 * The local answer is set in two places: on the meeting, which also yields `earlier`, and on the
 * request in its discussion. The `userId` in the returned context is needed later, when
 * `answerRequest` looks up the user's own entry in the server's meeting.
 */
export async function declineMeetingRequest(
  _dispatch: AppDispatch,
  getState: GetState,
  threadId: string,
  messageId: string,
  requestedMeetingId: string,
  reason?: string | null,
): Promise<AppQueueMessage<'meeting-declinemeetingrequest'>> {
  const earlier = setMeetingStatus(requireUser(getState).data, requestedMeetingId, 'Declined');
  const context = await markRequestAnswered(getState, threadId, messageId);
  return {
    type: 'meeting-declinemeetingrequest',
    payload: { ...context, requestedMeetingId, reason, earlier },
    ...answerFields(getState, threadId, messageId, requestedMeetingId),
  };
}

/** `earlier` is what the form was opened with. */
export async function queueMeetingFeedbackMessage(
  _dispatch: AppDispatch,
  getState: GetState,
  feedback: MeetingFeedbackRecord,
  earlier?: MeetingFeedbackRecord,
): Promise<AppQueueMessage<'sendmeetingfeedback'>> {
  const { eventId, detail, data } = requireUser(getState);
  const stored = data.meetingfeedbacks.findOne({ meetingPersonId: feedback.meetingPersonId });
  // Combines three versions: what the form was opened with, what the user has entered and what is
  // stored by now.
  storeFeedback(data.meetingfeedbacks, mergeOver(earlier, feedback, stored));
  // Not awaited; `saveDatabase` logs a failure.
  data.save().catch(() => {});
  // Gives 'MeetingFeedback-X1' for the exhibitor 'X1' and plain 'MeetingFeedback' without an
  // exhibitor, because `filter` drops the missing part before the join.
  const templateName = ['MeetingFeedback', feedback.exhibitorId].filter(Boolean).join('-');
  const texts = textSeparators(findFieldTemplate(getState().event.data, templateName)?.template.fields);
  // The payload holds the feedback as entered, not the local merge, because the handler merges it
  // again with the server's record.
  return {
    type: 'sendmeetingfeedback',
    payload: { userId: detail.id, eventId, feedback, earlier, texts },
    correlationid: correlationIds.meetingFeedback(feedback.id),
  };
}

export const meetingActions = {
  acceptMeetingRequest: queueAction(acceptMeetingRequest, ['meeting', 'accept']),
  declineMeetingRequest: queueAction(declineMeetingRequest, ['meeting', 'decline']),
  sendMeetingFeedback: queueAction(queueMeetingFeedbackMessage, ['meetingfeedback', 'send']),
};

/**
 * For an acceptance, `earlier` is taken out of the payload, as it serves the check and not the
 * request. An acceptance without a meeting id is sent with an empty one.
 */
export const handlers = queueHandlers({
  'meeting-acceptmeetingrequest': {
    send: answerRequest((rm, { earlier, threadId, messageId, ...acceptance }) =>
      meetingApi.acceptMeetingRequestV3(rm, acceptance.requestedMeetingId ?? '', {
        ...acceptance,
        // None if the request was not made in a discussion.
        threadId: threadId || undefined,
        messageId: messageId || undefined,
      }),
    ),
    flags: ['syncUser', 'syncMeetings'],
  },
  'meeting-declinemeetingrequest': {
    send: answerRequest((rm, { requestedMeetingId, reason }) =>
      meetingApi.declineMeetingRequestV3(rm, requestedMeetingId, reason ?? null),
    ),
    flags: ['syncUser'],
  },
  sendmeetingfeedback: {
    send: readFirst(
      async (rm, { feedback: { exhibitorId, meetingPersonId = '' }, earlier }) => {
        const expression = { name: 'meetingPersonId', op: 'eq', val: meetingPersonId };
        // Without `earlier` nothing is requested, and the second step gets undefined as `latest`.
        const known = earlier && (await feedbackSource(rm, exhibitorId).query({ expression }));
        return known?.find((record) => sameId(record.meetingPersonId, meetingPersonId));
      },
      async (rm, { feedback, earlier, texts }, latest, context) => {
        const { exhibitorId, meetingPersonId = '', tempId } = feedback;
        const merged = await mergeLate({ changed: feedback, earlier, texts }, latest, context);
        // The exhibitor decides the endpoint, as it does for the query in the first step.
        const stored = await (exhibitorId
          ? meetingApi.sendExhibitorMeetingFeedback(rm, exhibitorId, meetingPersonId, merged)
          : meetingApi.sendMeetingFeedback(rm, meetingPersonId, merged));
        // Returned instead of run here, because it must wait until this message has left the
        // queue. Otherwise the check below would find the message's own correlation id and take it
        // for a newer rating.
        return async () => {
          const { data } = context;
          // If a newer rating is still queued, it stays in the local data until its own response arrives.
          const isSuperseded = actionQueue.queue.some(
            ({ correlationid }) => correlationid === correlationIds.meetingFeedback(feedback.id),
          );
          // Feedback without a `tempId` has no temporary record to replace.
          if (!tempId || !data || isSuperseded) return;
          // The response may have another id, so without this removal the temporary record could
          // remain beside it.
          data.meetingfeedbacks.removeWhere(({ id }) => id === tempId);
          storeFeedback(data.meetingfeedbacks, stored);
          await data.save();
        };
      },
    ),
    flags: ['refreshUserData'],
  },
});
