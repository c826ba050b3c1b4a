/*
 * Renders the participants of one side of a meeting as buttons that report the person's id, each
 * with a status tag. The two sides share the layout but differ in facts: attendees show their
 * company, team members their job title, whether they are optional, and an icon with their notes
 * once they have declined. StatusLabel is exported because the card also tags the meeting itself.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { nameOrMail } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { MeetingPerson } from '#app/types/records.ts';
import { statusText } from '../participants.ts';

interface MeetingPeopleProps {
  side: 'attendees' | 'team';
  /**
   * Entries without a person are skipped.
   */
  participants: readonly MeetingPerson[];
  onSelect(personId: string): void;
}

const captions = {
  attendees: 'businessmeetings.meetinglist.grid.column.head.attendee',
  team: 'businessmeetings.meetinglist.accounts.title',
};

/**
 * Keys are in lower case because StatusLabel lowers the status before the lookup. A status that is
 * not listed, such as canceled, still gets its tag but no tone.
 */
const statusTones: Record<string, string> = { accepted: 'success', requested: 'warning', declined: 'error' };

export function StatusLabel({ status }: { status: string | undefined }) {
  const texts = useI18nResource();
  if (!status) return null;
  return (
    <span className={classNames('status wrk-tag', statusTones[status.toLowerCase()])}>
      {statusText(texts, status)}
    </span>
  );
}

/** One side of a meeting on its card. */
export function MeetingPeople({ side, participants, onSelect }: MeetingPeopleProps) {
  // Leaves out the caption too when the side has nobody.
  if (participants.length === 0) return null;
  // Notes appear here only for the team; MeetingsListGridItem shows the attendees' reason for a
  // declined meeting.
  const isTeam = side === 'team';
  return (
    <div className={side}>
      <AppTextLabel component="div" className="caption bloc-lighttext" i18n={captions[side]} />
      {participants.map(
        ({ person, status, notes, isOptional }) =>
          person && (
            <button
              key={person.id}
              type="button"
              className="person plainbtn"
              onClick={() => onSelect(person.id)}
            >
              <span aria-hidden="true">
                <PersonBubble person={person} />
              </span>
              <span className="detail">
                <span className="name">{nameOrMail(person)}</span>
                <span className="fact bloc-lighttext">{isTeam ? person.jobTitle : person.company}</span>
                <span className="fact participation">
                  {isTeam && (
                    <AppTextLabel
                      className="bloc-lighttext"
                      i18n={`businessmeeting.meetinglist.account.${isOptional ? 'optional' : 'mandatory'}`}
                    />
                  )}
                  <StatusLabel status={status} />
                  {isTeam && status === 'Declined' && notes && (
                    <i className="velmar-chat" role="img" title={notes} />
                  )}
                </span>
              </span>
            </button>
          ),
      )}
    </div>
  );
}
