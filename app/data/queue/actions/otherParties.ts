/*
 * Builds the text that tells whom a discussion or a meeting is with, from the user's local data
 * and without the user's own name.
 */
import { sameId } from '#app/helpers/records/ids.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { Person } from '#app/types/records.ts';

/**
 * Undefined without a list and empty if nobody else has a name. Both are falsy, so callers can
 * fall back with `||`.
 */
const namesOf = (people: (Person | null | undefined)[] | undefined, userId: string) =>
  people
    ?.flatMap((person) => (person && !sameId(person.id, userId) ? fullName(person) || [] : []))
    .join(', ');

/** The names of those with whom the user discusses. */
export const discussedWith = ({ discussionThreads, userId }: UserRepository, threadId: string) =>
  namesOf(discussionThreads.findOne({ id: threadId })?.thread?.participants, userId);

/** The names of those whom the user meets. */
export const metIn = ({ meetings, userId }: UserRepository, meetingId: string | null | undefined) =>
  namesOf(
    meetings.findOne({ id: meetingId ?? '' })?.meetingPersons?.map(({ person }) => person),
    userId,
  );
