/*
 * Looks up both a discussion and an exhibitor in the local data and renders whichever is found,
 * the exhibitor first. When neither is stored, nothing is rendered and the form around it still
 * works.
 */
import { useEventData, useUserData } from '#app/data/storage/useLocalData.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import { otherParticipants } from '../../shared/threads.ts';

interface MeetingPartnerProps {
  threadId: string | undefined;
  exhibitorId: string | undefined;
}

/** Whom the user is about to meet: the others of a discussion, or an exhibitor. */
export function MeetingPartner({ threadId, exhibitorId }: MeetingPartnerProps) {
  const people = useUserData(
    ({ discussionThreads, userId }) => {
      const thread = discussionThreads.data.find(({ thread }) => thread?.id === threadId);
      // Undefined for an unknown discussion, which the optional chaining in the render below
      // accepts.
      return thread && otherParticipants(thread, userId);
    },
    [threadId],
  );
  // Runs even when there is a discussion, because hooks must be called on every render.
  const exhibitor = useEventData(({ exhibitors }) => exhibitors.findOne({ id: exhibitorId }), [exhibitorId]);
  if (exhibitor) return <h4 className="meetingpartner">{exhibitor.name}</h4>;
  return people?.map((person) => (
    <div key={person.id} className="meetingpartner">
      <PersonBubble person={person} />
      <div>
        <h4>{fullName(person)}</h4>
        <p className="bloc-lighttext">{[person.jobTitle, person.company].filter(Boolean).join(', ')}</p>
      </div>
    </div>
  ));
}
