/*
 * Renders one meeting as a card with its time, room, title and participants. The time comes from
 * `meetingTime`, and `calledOffTextKey` decides from the meeting and the user whether the card
 * gets the `canceled` class. `CalledOff` receives the same two values to show the status. The card
 * keeps no state of its own and reports a click on the title through `onOpen`.
 */
import './MeetingCard.css';
import { getDisplayDateText } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { ellipsisizeString } from '#app/helpers/texts/text.ts';
import type { Meeting } from '#app/types/records.ts';
import { calledOffTextKey } from '../shared/agendaItems.ts';
import { CalledOff } from '../shared/CalledOff.tsx';
import { meetingTime, roomOf } from '../shared/schedule.ts';

interface MeetingCardProps {
  meeting: Meeting;
  userId: string | undefined;
  /**
   * Without it the title is plain text instead of a button.
   */
  onOpen?: ((meeting: Meeting) => void) | undefined;
}

/** A meeting in the user's agenda. */
export function MeetingCard({ meeting, userId, onOpen }: MeetingCardProps) {
  const { i18n } = useI18nResource();
  const time = meetingTime(meeting);
  // The room of the meeting's time comes first; `meeting.location` steps in only when that is null
  // or undefined.
  const room = roomOf(time) ?? meeting.location;
  const title = ellipsisizeString(meeting.title || 'Rendez-vous', 60, true);
  // Hides those who declined, in whatever letter case the status is written: "Declined" is
  // dropped, while a person without a status stays. A meeting without `meetingPersons` gives
  // undefined, which the optional call below turns into an empty list.
  const participants = meeting.meetingPersons?.filter(({ status }) => status?.toLowerCase() !== 'declined');
  return (
    <article
      className={classNames(
        'meeting-item clickable card bloc-defaultbg bloc-lightborder',
        calledOffTextKey(meeting, userId) && 'canceled',
      )}
    >
      <div className="sessionitemactions bloc-accent">
        <i className="velmar-networking" />
      </div>
      <h6 className="bloc-timeslots" role="none">
        <span className="bloc-accent">
          {[getDisplayDateText(time?.startDate, 'L LT', i18n), getDisplayDateText(time?.endDate, 'LT', i18n)]
            .filter(Boolean)
            .join(' - ')}
        </span>
        {room && <span className="bloc-lighttext"> | {room}</span>}
      </h6>
      <h3>
        {onOpen ? (
          <button type="button" className="plainbtn" onClick={() => onOpen(meeting)}>
            {title}
          </button>
        ) : (
          title
        )}
      </h3>
      <h6 className="bloc-lighttext bloc-speakers" role="none">
        <span className="sessionitemspeakers">
          {participants?.map(
            ({ id, person }) =>
              person && (
                <span key={id} className="speaker">
                  <span className="lastname">{fullName(person)}</span>
                </span>
              ),
          )}
        </span>
      </h6>
      <CalledOff meeting={meeting} userId={userId} />
    </article>
  );
}
