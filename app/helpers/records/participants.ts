import type { MeetingPerson } from '#app/types/records.ts';
import { sameId } from './ids.ts';

/** The person's own record comes only if a request expands it. */
export const personIdOf = ({ person, personId }: MeetingPerson): string => person?.id ?? personId;

export const isPerson = (participant: MeetingPerson, personId: string | undefined): boolean =>
  sameId(personIdOf(participant), personId);
