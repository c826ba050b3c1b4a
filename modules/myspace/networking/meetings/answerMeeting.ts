/** The queued answers change the local meeting without announcing it, so the lists and badges are told here. */
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { meetingActions } from '#app/data/queue/actions/meetingActions.ts';
import { notifyUserDataChanged } from '#app/data/queue/queueAction.ts';
import type { Meeting } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { acceptRequest } from '#modules/networking/shared/acceptRequest.ts';
import type { MeetingTimeslot } from '#modules/networking/shared/extendedFields.ts';
import { DeclineMeetingReasonModal } from './DeclineMeetingReasonModal.tsx';
import { isBusinessMeeting, requestOf } from './meetingRules.ts';

/** A request that was not made in a discussion has no thread and no message. */
const idsOf = ({ discussionThreadId, fromMessageId, id }: Meeting) => ({
  threadId: discussionThreadId ?? '',
  messageId: fromMessageId ?? '',
  requestedMeetingId: id,
});

export const acceptMeeting =
  (meeting: Meeting, slot: MeetingTimeslot, exhibitorAccountId: string | null): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const request = requestOf(meeting);
    await dispatch(
      acceptRequest(meetingActions.acceptMeetingRequest, {
        ...idsOf(meeting),
        slot,
        location: request?.location,
        meetingKind: isBusinessMeeting(meeting) ? meeting.meetingKind : request?.meetingKind,
        exhibitorAccountId,
      }),
    );
    notifyUserDataChanged(dispatch);
  };

const askReason = () =>
  messageActions.showModal(
    DeclineMeetingReasonModal,
    'networking.meetings.declinemeetingreason.title',
    {},
    'declinemeetingmodal',
  );

/** A business meeting is declined only once the user has confirmed it with a reason, which may be empty. */
export const declineMeeting =
  (meeting: Meeting): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const reason = isBusinessMeeting(meeting) ? await dispatch(askReason()) : null;
    if (reason === undefined) return;
    const { threadId, messageId, requestedMeetingId } = idsOf(meeting);
    await dispatch(meetingActions.declineMeetingRequest(threadId, messageId, requestedMeetingId, reason));
    notifyUserDataChanged(dispatch);
  };
