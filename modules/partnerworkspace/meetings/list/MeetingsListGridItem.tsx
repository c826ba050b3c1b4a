/*
 * Draws one meeting as a card: schedule and status at the top, then title and texts, the two sides
 * of participants, and the buttons that fit its kind and status. The card keeps no state of its
 * own; its buttons call the actions object it is given. Schedule takes its data from scheduleOf,
 * by which the list is also sorted, so the start shown is the one that was sorted by.
 */
import './MeetingsListGridItem.css';
import { ReadMore } from '#app/components/content/ReadMore.tsx';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { useEventTimeZone } from '#app/helpers/storeHooks.ts';
import type { Meeting } from '#app/types/records.ts';
import { slotTimes } from '#modules/networking/shared/timeslots.ts';
import { useWorkspace } from '../../shell/partnerContext.ts';
import { AttendeeAnswer } from '../AttendeeAnswer.tsx';
import { sidesOf } from '../participants.ts';
import { SendAgainMeetingButton } from '../SendAgainMeetingButton.tsx';
import type { MeetingActions } from '../useMeetingActions.ts';
import { MeetingPeople, StatusLabel } from './MeetingPeople.tsx';
import { scheduleOf } from './meetingListRules.ts';

export interface MeetingCardProps {
  meeting: Meeting;
  actions: MeetingActions;
  /** The meeting waits for the exhibitor's response. */
  displayAcceptAction?: boolean;
  /** A person's page offers a new request. */
  canContactBusinessMeeting?: boolean;
}

/** The card of one of an exhibitor's meetings. */
export function MeetingsListGridItem(props: MeetingCardProps) {
  const { meeting, actions, canContactBusinessMeeting = false } = props;
  const { id, status, meetingKind, title, description, meetingCreationDate } = meeting;
  const { exhibitorId } = useWorkspace();
  const { translate } = useI18nResource();
  const { attendees, team } = sidesOf(meeting, exhibitorId);
  // Takes the notes of the first attendee who left some, and only if the meeting as a whole is
  // declined. Otherwise the value is false or undefined, and no answer is drawn.
  const declineReason = status === 'Declined' && attendees.find(({ notes }) => notes)?.notes;
  const kind = meetingKind && translate(`partnerwrk.meeting.${meetingKind.toLowerCase()}`);
  // In the section of waiting requests the list does not set the flag, so false is passed along
  // with the person.
  const showPerson = (personId: string) => actions.showPerson(personId, canContactBusinessMeeting);
  return (
    <article id={`meeting-${id}`} className="partnermeeting wrk-panel bloc-lightbg">
      <header>
        <Schedule meeting={meeting} />
        <StatusLabel status={status} />
      </header>
      <div className="about">
        <h3 className="title">
          {kind && <span className="kind bloc-lighttext">{title ? `${kind} : ` : kind}</span>}
          {title}
        </h3>
        {description && <ReadMore text={description} />}
        {declineReason && <AttendeeAnswer notes={declineReason} />}
      </div>
      <div className="sides">
        <MeetingPeople side="attendees" participants={attendees} onSelect={showPerson} />
        <MeetingPeople side="team" participants={team} onSelect={showPerson} />
      </div>
      <footer>
        <Actions {...props} />
        {meetingCreationDate && (
          <div className="creationdate bloc-lighttext">
            <AppTextLabel i18n="businessmeeting.meetinglist.grid.creationdate" />
            <DisplayDate date={meetingCreationDate} format="calendar" />
          </div>
        )}
      </footer>
    </article>
  );
}

function Schedule({ meeting }: { meeting: Meeting }) {
  const { i18n } = useI18nResource();
  const timeZone = useEventTimeZone();
  // If there is a slot, its room is the only source of the place: a slot without a room shows no
  // place even if the meeting has a location.
  const { startDate, endDate, place } = scheduleOf(meeting);
  // Without a start, the end and the place are not shown either.
  if (!startDate) return null;
  return (
    <div className="schedule">
      <span>
        <i className="velmar-calendar" aria-hidden="true" /> <DisplayDate date={startDate} format="LL" />
      </span>
      <span>
        <i className="velmar-time" aria-hidden="true" /> {slotTimes(i18n, { startDate, endDate }, timeZone)}
      </span>
      {place && (
        <span>
          <i className="velmar-placeholder" aria-hidden="true" /> {place}
        </span>
      )}
    </div>
  );
}

/**
 * Which buttons appear depends on kind and status. An own request offers update, send again and
 * cancel while Requested, update and cancel once Accepted, and none of these when Declined or
 * Canceled. Meetings of another kind offer only cancel, while Requested or Accepted. Accept is
 * added where the list asks for it, and calls the same open action as update.
 */
function Actions({ meeting, actions, displayAcceptAction }: MeetingCardProps) {
  const { status, meetingKind } = meeting;
  // The kind is compared without regard to case, the statuses below exactly as written.
  const isOwnRequest = meetingKind?.toLowerCase() === 'businessmeeting';
  return (
    <div className="actions">
      {displayAcceptAction && (
        <AsyncButton onClick={() => actions.open(meeting)}>
          <i className="velmar-checked" aria-hidden="true" />
          <AppTextLabel i18n="actions.accept" />
        </AsyncButton>
      )}
      {isOwnRequest && status !== 'Canceled' && status !== 'Declined' && (
        <button type="button" className="lightbtn" onClick={() => actions.open(meeting)}>
          <i className="velmar-pencil" aria-hidden="true" />
          <AppTextLabel i18n="actions.update" />
        </button>
      )}
      {isOwnRequest && status === 'Requested' && (
        <SendAgainMeetingButton meeting={meeting} actions={actions} className="lightbtn" withIcon />
      )}
      {(status === 'Requested' || status === 'Accepted') && (
        <AsyncButton className="lightbtn" onClick={() => actions.cancel(meeting)}>
          <i className="velmar-dialog-cancel" aria-hidden="true" />
          <AppTextLabel i18n="actions.cancel" />
        </AsyncButton>
      )}
    </div>
  );
}
