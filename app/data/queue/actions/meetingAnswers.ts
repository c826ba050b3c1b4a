import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { meetingApi } from '#app/data/endpoints/meetingApi.ts';
import { getDiscussionMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { isPerson } from '#app/helpers/records/participants.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { DiscussionMessage, Meeting, MeetingStatus, OpenRecord } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { correlationIds } from '../correlationIds.ts';
import { heldBefore, unlessOverruled } from '../lateMessages.ts';
import { requireUser } from '../queueAction.ts';
import type { Send } from '../queueHandlers.ts';
import type { AppQueueMessage, QueueMessageType } from '../queueMessages.ts';
import { discussedWith, metIn } from './otherParties.ts';

/**
 * Local updates for accepting or declining a meeting request, shared by the meeting and discussion actions.
 */

/** The message fields common to all answers. */
export function answerFields(
  getState: GetState,
  threadId: string,
  messageId: string,
  meetingId: string | null | undefined,
) {
  const { data } = requireUser(getState);
  return {
    // Keeps the answers to one meeting in order. A request in a discussion may not name its meeting.
    correlationid: correlationIds.meeting(meetingId || messageId),
    about: discussedWith(data, threadId) || metIn(data, meetingId),
  };
}

/** The user's own answer so far, unless the whole meeting is cancelled. Null without such a meeting. */
function answerIn(meeting: Meeting | null | undefined, userId: string): MeetingStatus | null {
  if (meeting?.status === 'Canceled') return 'Canceled';
  return meeting?.meetingPersons?.find((entry) => isPerson(entry, userId))?.status ?? null;
}

interface RequestAnswered {
  userId: string;
  requestedMeetingId?: string | null;
}

/** Sends the answer to a meeting request, unless the user or somebody else has decided otherwise since. */
export const answerRequest = <Payload extends RequestAnswered & { earlier?: unknown }>(
  send: Send<NoInfer<Payload>>,
): Send<Payload> =>
  unlessOverruled(
    async (rm, { requestedMeetingId }) => {
      const meetings = requestedMeetingId ? await meetingApi.me(rm) : [];
      return [meetings].flat().find((meeting) => sameId(meeting?.id, requestedMeetingId));
    },
    (meeting, { userId }) => answerIn(meeting, userId),
    send,
  );

function withStatus(meeting: Meeting, userId: string, status: MeetingStatus): Meeting {
  const meetingPersons = meeting.meetingPersons?.map((participant) =>
    isPerson(participant, userId) ? { ...participant, status } : participant,
  );
  return { ...meeting, status, meetingPersons };
}

/** Returns the user's earlier answer; undefined if this device doesn't know it. */
export function setMeetingStatus(
  data: UserRepository,
  meetingId: string | null | undefined,
  status: MeetingStatus,
): MeetingStatus | null | undefined {
  const meeting = meetingId ? data.meetings.findOne({ id: meetingId }) : undefined;
  if (!meeting) return undefined;
  const earlier = heldBefore(answerIn(meeting, data.userId), status);
  data.meetings.upsert(withStatus(meeting, data.userId, status));
  // Not awaited; `saveDatabase` logs a failure.
  data.save().catch(() => {});
  return earlier;
}

interface RequestFields extends OpenRecord {
  /** A `status` of 1 marks the request as answered. */
  payload?: OpenRecord | null;
}

/** `extendedFields` is JSON. */
function requestFields(extendedFields: string): RequestFields | null {
  try {
    return JSON.parse(extendedFields);
  } catch (error) {
    getLogger('Data').error('unreadable fields of a discussion message', error);
    return null;
  }
}

function withAnsweredStatus(extendedFields: string): string {
  const fields = requestFields(extendedFields);
  return fields ? JSON.stringify({ ...fields, payload: { ...fields.payload, status: 1 } }) : extendedFields;
}

/** The same for an invitation. Only its message tells that it was declined. */
export const answerInvitation = <Payload extends { threadId: string; messageId: string; earlier?: unknown }>(
  send: Send<NoInfer<Payload>>,
): Send<Payload> =>
  unlessOverruled(
    async (rm, { threadId, messageId }) => {
      const messages = await discussionThreadApi.threadmessages(rm, threadId);
      return [messages].flat().find((message) => message?.id === messageId);
    },
    ({ extendedFields }) => (extendedFields && requestFields(extendedFields)?.payload?.status) || null,
    send,
  );

/** Does nothing for a request that was not received in a discussion. */
async function markAnswered(data: UserRepository, threadId: string, messageId: string): Promise<void> {
  if (!threadId) return;
  const thread = await getDiscussionMessages(data.userId, data.eventId, threadId);
  const message = thread.messages.findOne({ id: messageId });
  if (!message?.extendedFields) return;
  thread.messages.update(
    Object.assign(message, { extendedFields: withAnsweredStatus(message.extendedFields) }),
  );
  await thread.save();
}

/** Marks the request as answered in its discussion, and returns the payload fields common to all answers. */
export async function markRequestAnswered(getState: GetState, threadId: string, messageId: string) {
  const { eventId, detail, data } = requireUser(getState);
  await markAnswered(data, threadId, messageId);
  return { userId: detail.id, eventId, threadId, messageId };
}

type AcceptanceType = 'acceptmeetingrequest' | 'meeting-acceptmeetingrequest';

/** Creates an accept action. The two message types differ only in their endpoint. */
export const acceptRequestAs =
  (type: AcceptanceType) =>
  async (
    _dispatch: AppDispatch,
    getState: GetState,
    threadId: string,
    messageId: string,
    requestedMeetingId: string | null | undefined,
    text: string | null | undefined,
    timeSlotNotAvailableText: string | null | undefined,
    startDate: string,
    endDate: string,
    capacity?: number | null,
    location?: string | null,
    meetingKind?: string | null,
    exhibitorAccountId?: string | null,
  ): Promise<AppQueueMessage<AcceptanceType>> => {
    const earlier = setMeetingStatus(requireUser(getState).data, requestedMeetingId, 'Accepted');
    const context = await markRequestAnswered(getState, threadId, messageId);
    return {
      type,
      payload: {
        ...context,
        requestedMeetingId,
        startDate,
        endDate,
        capacity,
        text,
        timeSlotNotAvailableText,
        location,
        meetingKind,
        exhibitorAccountId,
        earlier,
      },
      ...answerFields(getState, threadId, messageId, requestedMeetingId),
    };
  };

const statusAfter: Partial<Record<QueueMessageType, MeetingStatus>> = {
  acceptmeetingrequest: 'Accepted',
  'meeting-acceptmeetingrequest': 'Accepted',
  declinemeetingrequest: 'Declined',
  'meeting-declinemeetingrequest': 'Declined',
};

/** Replays an unsent answer on the meetings that a sync has received. */
export function replayOnMeetings(meetings: Meeting[], { type, payload }: AppQueueMessage): Meeting[] {
  const status = statusAfter[type];
  if (!status || !payload || !('requestedMeetingId' in payload)) return meetings;
  return meetings.map((meeting) =>
    sameId(meeting.id, payload.requestedMeetingId) ? withStatus(meeting, payload.userId, status) : meeting,
  );
}

/** Replays an unsent answer on the discussion messages that a sync has received. */
export function replayOnMessages(
  messages: DiscussionMessage[],
  { payload }: AppQueueMessage,
): DiscussionMessage[] {
  if (!payload || !('threadId' in payload && 'messageId' in payload)) return messages;
  return messages.map((message) =>
    message.id === payload.messageId && message.extendedFields
      ? { ...message, extendedFields: withAnsweredStatus(message.extendedFields) }
      : message,
  );
}
