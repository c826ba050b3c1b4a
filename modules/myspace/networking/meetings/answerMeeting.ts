/** The queued answers change the local meeting without announcing it, so the lists and badges are told here. */
import { actions as messageActions } from '#app/core/messages/userMessageService.ts';
import { meetingActions } from '#app/data/queue/actions/meetingActions.ts';
import { notifyUserDataChanged } from '#app/data/queue/queueAction.ts';
import type { Meeting } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import type { MeetingTimeslot } from '#modules/networking/shared/extendedFields.ts';
import { answerTexts } from '#modules/networking/shared/tradsMessage.ts';
import { DeclineMeetingReasonModal } from './DeclineMeetingReasonModal.tsx';
import { isBusinessMeeting, requestOf } from './meetingRules.ts';

/** A request that was not made in a discussion has no thread and no message. */
const idsOf = ({ discussionThreadId, fromMessageId, id }: Meeting) =>
  [discussionThreadId ?? '', fromMessageId ?? '', id] as const;

export const acceptMeeting =
  (meeting: Meeting, slot: MeetingTimeslot, exhibitorAccountId: string | null): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const request = requestOf(meeting);
    await dispatch(
      meetingActions.acceptMeetingRequest(
        ...idsOf(meeting),
        answerTexts.acceptRequest(slot),
        answerTexts.slotNotAvailable,
        slot.startDate,
        slot.endDate,
        slot.capacity,
        request?.location,
        isBusinessMeeting(meeting) ? meeting.meetingKind : request?.meetingKind,
        exhibitorAccountId,
      ),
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
    await dispatch(meetingActions.declineMeetingRequest(...idsOf(meeting), reason));
    notifyUserDataChanged(dispatch);
  };
