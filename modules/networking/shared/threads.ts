import { eventInstant } from '#app/helpers/eventTime.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { personSearch } from '#app/helpers/texts/searchText.ts';
import type { UserRepository } from '#app/types/database.ts';
import type { DiscussionThread, Person } from '#app/types/records.ts';

type TimeZone = string | undefined;

// The device dates what the user has just sent in UTC, the platform by the event's clocks.
const timeOf = (date: string | null | undefined, timeZone: TimeZone): number =>
  eventInstant(date ?? '', timeZone) || 0;

const latestActivity = ({ lastMessageDate, thread }: DiscussionThread, timeZone: TimeZone) =>
  Math.max(timeOf(lastMessageDate, timeZone), timeOf(thread?.creationDate, timeZone));

const participantsOf = ({ thread }: DiscussionThread): Person[] => thread?.participants ?? [];

/** The most recently active private thread with a person. A thread that a third person reads is never returned. */
export function findThreadWith(
  userData: Pick<UserRepository, 'discussionThreads'>,
  personId: string,
  timeZone: TimeZone,
): DiscussionThread | undefined {
  return userData.discussionThreads.data
    .filter((thread) => {
      const participants = participantsOf(thread);
      return participants.length === 2 && participants.some(({ id }) => sameId(id, personId));
    })
    .sort((a, b) => latestActivity(b, timeZone) - latestActivity(a, timeZone))[0];
}

export const otherParticipants = (thread: DiscussionThread, userId: string | undefined): Person[] =>
  participantsOf(thread).filter(({ id }) => !sameId(id, userId));

/** "Ada Byron - Engines Ltd, Bo Lind": everyone in the thread but the user, or `nobody` if no one is left. */
export function participantNames(
  thread: DiscussionThread,
  userId: string | undefined,
  { withCompany = false, nobody = '' } = {},
): string {
  const names = otherParticipants(thread, userId)
    .map((person) => fullName(person) + (withCompany && person.company ? ` - ${person.company}` : ''))
    .filter(Boolean)
    .join(', ');
  return names || (thread.thread?.participants ? nobody : '');
}

export interface ThreadListOptions {
  /** Keeps the threads with a participant whose name contains it, ignoring case and accents. */
  filter?: string | undefined;
  /** The person whose name the filter skips. */
  ignoredId?: string | undefined;
  /** Threads without a message come last by default. */
  undatedFirst?: boolean | undefined;
  /** The event's. */
  timeZone?: TimeZone;
}

/** Filters threads and sorts them by their last message, newest first. */
export function listThreads(
  threads: readonly DiscussionThread[],
  { filter, ignoredId, undatedFirst, timeZone }: ThreadListOptions = {},
): DiscussionThread[] {
  const isNamed = personSearch(filter ?? '');
  const undated = undatedFirst ? Number.MAX_SAFE_INTEGER : 0;
  return threads
    .filter(
      (thread) => !filter?.trim() || otherParticipants(thread, ignoredId).some((person) => isNamed(person)),
    )
    .map((thread) => ({ thread, time: timeOf(thread.lastMessageDate, timeZone) || undated }))
    .sort((a, b) => b.time - a.time)
    .map(({ thread }) => thread);
}
