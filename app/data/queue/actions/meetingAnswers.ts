import { getDiscussionMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { MeetingStatus } from '#app/types/records.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { actor } from '../queueAction.ts';
import type { AppQueueMessage } from '../queueMessages.ts';

/** What a person's answer to a meeting request changes on the device, wherever they give it. */

export function setMeetingStatus(
  data: UserRepository,
  meetingId: string | null | undefined,
  status: MeetingStatus,
): void {
  const meeting = meetingId ? data.meetings.findOne({ id: meetingId }) : undefined;
  if (!meeting) return;
  const meetingPersons = meeting.meetingPersons?.map((participant) =>
    (participant.person?.id ?? participant.personId) === data.userId
      ? { ...participant, status }
      : participant,
  );
  data.meetings.update(Object.assign(meeting, { status, meetingPersons }));
  // The answer doesn't wait for it; a failure is logged where databases are saved.
  data.save().catch(() => {});
}

/** The request's extended fields hold JSON text; a status of 1 in its payload shows it as answered. */
function answered(extendedFields: string): string {
  try {
    const fields = JSON.parse(extendedFields);
    return JSON.stringify({ ...fields, payload: { ...fields.payload, status: 1 } });
  } catch (error) {
    getLogger('Data').error('unreadable fields of a discussion message', error);
    return extendedFields;
  }
}

/** Only requests that came in a discussion have a message there. */
async function markAnswered(data: UserRepository, threadId: string, messageId: string): Promise<void> {
  if (!threadId) return;
  const thread = await getDiscussionMessages(data.userId, data.eventId, threadId);
  const message = thread.messages.findOne({ id: messageId });
  if (!message?.extendedFields) return;
  thread.messages.update(Object.assign(message, { extendedFields: answered(message.extendedFields) }));
  await thread.save();
}

/** Shows the request as answered in its discussion, and names what every answer names. */
export async function answerMessage(getState: GetState, threadId: string, messageId: string) {
  const { eventId, detail, data } = actor(getState);
  await markAnswered(data, threadId, messageId);
  return { userId: detail.id, eventId, threadId, messageId };
}

type AcceptanceType = 'acceptmeetingrequest' | 'meeting-acceptmeetingrequest';

/** Both ways to accept a request differ only in where the server is told. */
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
    setMeetingStatus(actor(getState).data, requestedMeetingId, 'Accepted');
    const answer = await answerMessage(getState, threadId, messageId);
    return {
      type,
      payload: {
        ...answer,
        requestedMeetingId,
        startDate,
        endDate,
        capacity,
        text,
        timeSlotNotAvailableText,
        location,
        meetingKind,
        exhibitorAccountId,
      },
    };
  };
