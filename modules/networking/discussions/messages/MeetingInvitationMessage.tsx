/*
 * Shows where and when a meeting takes place and lets the invited person answer. The buttons
 * appear only on a received invitation without a status, so an answered one is left with its place
 * and time. Both answers carry the thread, the message and the meeting's id; accepting also passes
 * on the account chosen in AnswerButtons.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { discussionThreadActions } from '#app/data/queue/actions/discussionThreadActions.ts';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import { roomOf } from '#modules/agenda/shared/schedule.ts';
import type { MeetingInvitePayload } from '../../shared/extendedFields.ts';
import { slotText } from '../../shared/timeslots.ts';
import { answerTexts } from '../../shared/tradsMessage.ts';
import { AnswerButtons, type MessageContext } from './AnswerButtons.tsx';

const { acceptMeetingInvitation, declineMeetingInvitation } = discussionThreadActions;

/** An invitation to join an existing meeting. */
export function MeetingInvitationMessage(props: MessageContext & { payload: MeetingInvitePayload }) {
  const { threadId, id, isOwn, options, payload } = props;
  const { translate, i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  const { meeting, status } = payload;
  // Only the first slot counts. If there is one, place and dates both come from it; otherwise both
  // come from the meeting itself, so the two sources are not mixed.
  const slot = meeting.timeslots?.[0];
  const { startDate, endDate } = slot ?? meeting;
  // Either part may be missing and is filtered out before joining: a room "A1" without a start
  // date gives "A1", with no trailing comma.
  const line = [
    slot ? roomOf(slot) : meeting.location,
    startDate && slotText(i18n, { startDate, endDate }, timeZone),
  ];
  return (
    <div className="meetinginvitationmessage message-meeting">
      <div className="intro">
        <i className="velmar-calendar" aria-hidden="true" />
        {isOwn
          ? translate('discussionthreads.msg.meeting.invitation.sender')
          : translate('discussionthreads.msg.meeting.invitation.recipient')}
      </div>
      <div className="when">{line.filter(Boolean).join(', ')}</div>
      {!isOwn && !status && (
        <AnswerButtons
          hasExhibitorPicker={options.hasExhibitorPicker}
          accept={(accountId) =>
            acceptMeetingInvitation(threadId, id, answerTexts.acceptInvitation, meeting.id, accountId)
          }
          decline={() => declineMeetingInvitation(threadId, id, answerTexts.declineInvitation, meeting.id)}
        />
      )}
    </div>
  );
}
