import type { discussionThreadActions } from '#app/data/queue/actions/discussionThreadActions.ts';
import type { meetingActions } from '#app/data/queue/actions/meetingActions.ts';
import type { MeetingTimeslot } from './extendedFields.ts';
import { answerTexts } from './tradsMessage.ts';

interface Acceptance {
  /** Both empty for a request that was not made in a discussion. */
  threadId: string;
  messageId: string;
  requestedMeetingId: string | null | undefined;
  slot: MeetingTimeslot;
  location: string | null | undefined;
  meetingKind: string | null | undefined;
  exhibitorAccountId: string | null;
}

type Accept =
  typeof discussionThreadActions.acceptMeetingRequest | typeof meetingActions.acceptMeetingRequest;

/** Accepts a meeting request at one of its slots, through the action of its kind of request. */
export const acceptRequest = (accept: Accept, { slot, ...request }: Acceptance): ReturnType<Accept> =>
  accept(
    request.threadId,
    request.messageId,
    request.requestedMeetingId,
    answerTexts.acceptRequest(slot),
    answerTexts.slotNotAvailable,
    slot.startDate,
    slot.endDate,
    slot.capacity,
    request.location,
    request.meetingKind,
    request.exhibitorAccountId,
  );
