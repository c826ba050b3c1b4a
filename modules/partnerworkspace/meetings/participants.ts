/** Who takes part in an exhibitor's meeting, and on which side. */
import { sameId } from '#app/helpers/records/ids.ts';
import type { Meeting, MeetingPerson } from '#app/types/records.ts';
import type { I18nResource } from '#app/types/texts.ts';

const isTeamMember = (participant: MeetingPerson, exhibitorId: string): boolean =>
  Boolean(participant.exhibitorAccountId) && sameId(participant.exhibitorAccount?.exhibitorId, exhibitorId);

/** An attendee has asked for the meeting, and the exhibitor has not responded yet. */
export function awaitsExhibitor({ status, meetingPersons }: Meeting, exhibitorId: string): boolean {
  const owner = meetingPersons?.find(({ isOwner }) => isOwner);
  return status === 'Requested' && owner !== undefined && !isTeamMember(owner, exhibitorId);
}

/** The person with whom the exhibitor has the meeting. */
export const mainAttendee = ({ meetingPersons }: Meeting, exhibitorId: string): MeetingPerson | undefined =>
  meetingPersons?.find((participant) => !participant.isOptional && !isTeamMember(participant, exhibitorId));

function byLastname({ person: a }: MeetingPerson, { person: b }: MeetingPerson): number {
  if (!a?.lastname || !b?.lastname) return 0;
  return Number(a.lastname > b.lastname) - Number(a.lastname < b.lastname);
}

const mandatoryFirst = (a: MeetingPerson, b: MeetingPerson) =>
  Number(Boolean(a.isOptional)) - Number(Boolean(b.isOptional));

/** The two sides of a meeting, each in display order. */
export function sidesOf({ meetingPersons }: Meeting, exhibitorId: string) {
  const all = meetingPersons ?? [];
  return {
    attendees: all.filter((participant) => !isTeamMember(participant, exhibitorId)).sort(byLastname),
    team: all
      .filter((participant) => isTeamMember(participant, exhibitorId))
      .sort((a, b) => mandatoryFirst(a, b) || byLastname(a, b)),
  };
}

/** A status that this version doesn't know keeps the platform's own word. */
export const statusText = ({ translate }: Pick<I18nResource, 'translate'>, status: string): string =>
  translate(`businessmeeting.meetinglist.grid.${status.toLowerCase()}`, undefined, status);
