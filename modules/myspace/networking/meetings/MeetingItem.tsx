/*
 * Renders the card of one meeting request, from its sender down to the user's possible answers. An
 * exhibitor found in the event data heads the card, and otherwise the owner among the participants
 * does. Whoever heads the card is left out of the participants below, as is the current user. The
 * props then go on unchanged to MeetingItemActions, which decides what the user can do.
 */
import './MeetingItem.css';
import { ReadMore } from '#app/components/content/ReadMore.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { useEventData } from '#app/data/storage/useLocalData.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { isPerson } from '#app/helpers/records/participants.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { cssUrl } from '#app/helpers/urls/urls.ts';
import { getPictureUrl, type PictureValue } from '#app/pages/items/parts/ItemTemplatePicture.tsx';
import type { Exhibitor, MeetingPerson } from '#app/types/records.ts';
import { PersonLine } from '../PersonLine.tsx';
import { MeetingItemActions, type MeetingItemProps } from './MeetingItemActions.tsx';
import { meetingStatuses, ownerOf } from './meetingRules.ts';

/** Who asks for a meeting, what about and with whom, and the user's answer. */
export function MeetingItem(props: MeetingItemProps) {
  const { title, description, meetingCreationDate, meetingPersons, exhibitorId } = props.meeting;
  const userId = useAppSelector(({ user }) => user.currentUser?.detail.id);
  // Gives undefined both without an exhibitor id and when the event data has no such exhibitor. In
  // either case the card falls back to the owner.
  const exhibitor = useEventData(
    (data) => (exhibitorId ? data.exhibitors.findOne({ id: exhibitorId }) : undefined),
    [exhibitorId],
  );
  // Left undefined when an exhibitor heads the card, so that the owner remains among the
  // participants.
  const shownOwner = exhibitor ? undefined : ownerOf(props.meeting);
  // The owner is excluded by object identity, so ownerOf has to return the very entry of
  // meetingPersons. With an owner, the user and one guest, only the guest is left; under an
  // exhibitor header, the owner and the guest are.
  const others = meetingPersons?.filter((entry) => entry !== shownOwner && !isPerson(entry, userId)) ?? [];
  return (
    <div className="card meeting-item bloc-lightborder">
      {exhibitor && <ExhibitorHeader exhibitor={exhibitor} />}
      {shownOwner?.person && (
        <PersonLine person={shownOwner.person}>
          <div className="company bloc-lighttext">{shownOwner.person.company}</div>
        </PersonLine>
      )}
      {(exhibitor || shownOwner?.person) && <hr />}
      <div className="about">
        {meetingCreationDate && (
          <div className="requestedat bloc-lighttext">
            <AppTextLabel i18n="networking.meetings.requestedat" /> :{' '}
            <DisplayDate date={meetingCreationDate} />
          </div>
        )}
        {title && <h3 className="title">{title}</h3>}
        {description && <ReadMore text={description} />}
      </div>
      {others.length > 0 && <Participants participants={others} />}
      <MeetingItemActions {...props} />
    </div>
  );
}

/**
 * The logo is a background image, which has no alternative text of its own, so the role and label
 * give it the exhibitor's name. Without a picture URL the name is shown as text.
 */
function ExhibitorHeader({ exhibitor: { name, logo } }: { exhibitor: Exhibitor }) {
  const url = getPictureUrl(logo as PictureValue);
  if (!url) return <div className="exhibitor-name">{name}</div>;
  return <div className="logo" role="img" aria-label={name} style={{ backgroundImage: cssUrl(url) }} />;
}

/**
 * Lists people with their company and answer, and marks the owner with a class. An entry without a
 * person record gives no line. The status is matched to meetingStatuses regardless of case, so
 * "accepted" finds "Accepted"; an unknown or missing status leaves the label without a text key.
 */
function Participants({ participants }: { participants: readonly MeetingPerson[] }) {
  return (
    <div className="participants">
      <AppTextLabel
        className="caption"
        i18n={
          participants.length > 1 ? 'networking.meetings.participants' : 'networking.meetings.participant'
        }
      />
      {participants.map(
        ({ id, person, isOwner, status }) =>
          person && (
            <PersonLine key={id} person={person} className={classNames('participant', isOwner && 'owner')}>
              <div className="company bloc-lighttext">{person.company}</div>
              <AppTextLabel
                className="status bloc-accent"
                i18n={
                  meetingStatuses.find((known) => known.status.toLowerCase() === status?.toLowerCase())
                    ?.textKey
                }
              />
            </PersonLine>
          ),
      )}
    </div>
  );
}
