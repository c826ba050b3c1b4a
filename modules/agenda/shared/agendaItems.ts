import type { Dayjs } from 'dayjs';
import { getPredicate } from '#app/data/filters/filterExpressions.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { isPerson } from '#app/helpers/records/participants.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { FilterExpression } from '#app/types/filters.ts';
import type { DateText, Meeting, Person, Session } from '#app/types/records.ts';
import type { CurrentUser, EventState, UserState } from '#app/types/state.ts';
import type { Label } from '#app/types/texts.ts';
import { getRegisteredSessionIds } from '#modules/content/shared/registrations.ts';
import { refersTo, resolveStubs, toStubs } from '#modules/content/shared/relations.ts';
import { getSessionSpeakers, isAllowed } from '#modules/content/shared/sessionHelpers.ts';
import { firstSlot, isOnDay, meetingPlace, meetingTime, roomOf, sortByStart } from './schedule.ts';

/** @public Other builds import it from here. */
export { sortSessionsByDate } from '#modules/content/shared/sessionHelpers.ts';
/** @public Other builds import it from here. */
export { getDays } from './schedule.ts';

/** One entry of the user's day. */
export type AgendaItem = {
  id: string;
  title: Label | undefined;
  location: string | undefined;
  startDate: DateText | undefined;
  endDate: DateText | undefined;
  /** A session's speakers, or all participants of a meeting. */
  persons: Person[];
} & (
  | { type: 'session'; session: Session }
  /** `person` is the first participant other than the user. */
  | { type: 'meeting'; meeting: Meeting; person: Person | undefined }
);

/** The sessions that the user has added, without those that the event no longer has. */
export const getRegisteredSessions = (
  user: CurrentUser | null | undefined,
  data: EventRepository,
): Session[] => resolveStubs(toStubs([...getRegisteredSessionIds(user)]), data.sessions);

/** Whether the session is in the user's agenda without a registration, and so cannot be removed. */
export const isAlwaysInAgenda = (session: Session, userId: string | undefined): boolean =>
  Boolean(session.isForAllAttendees) || refersTo(session.speakers, userId);

/** A meeting is off when it was cancelled as a whole, by the user, or by everyone else. */
export function isMeetingCanceled({ status, meetingPersons }: Meeting, userId: string | undefined): boolean {
  const own = meetingPersons?.find((entry) => isPerson(entry, userId));
  const others = meetingPersons?.filter((entry) => entry !== own) ?? [];
  const haveOthersLeft = others.length > 0 && others.every((entry) => entry.status === 'Canceled');
  return status === 'Canceled' || own?.status === 'Canceled' || haveOthersLeft;
}

/** The text key of why the user is not expected at the meeting, if so. */
export function calledOffTextKey(meeting: Meeting, userId: string | undefined): string | undefined {
  const own = meeting.meetingPersons?.find((entry) => isPerson(entry, userId));
  if (meeting.status === 'Declined') return 'businessmeeting.meetinglist.grid.declined';
  if (isMeetingCanceled(meeting, userId)) return 'businessmeeting.meetinglist.grid.canceled';
  return own?.status === 'Declined' ? 'businessmeeting.meetinglist.grid.declined' : undefined;
}

export function sessionItem(session: Session, data: EventRepository): AgendaItem {
  const slot = firstSlot(session);
  return {
    type: 'session',
    id: session.id,
    title: session.title,
    location: roomOf(slot),
    startDate: slot?.startDate,
    endDate: slot?.endDate,
    persons: getSessionSpeakers(session, data),
    session,
  };
}

export function meetingItem(meeting: Meeting, userId: string): AgendaItem {
  const persons = meeting.meetingPersons?.flatMap(({ person }) => person ?? []) ?? [];
  return {
    type: 'meeting',
    id: meeting.id,
    title: meeting.title,
    location: meetingPlace(meeting),
    startDate: meeting.startDate || firstSlot(meeting)?.startDate,
    endDate: meeting.endDate || firstSlot(meeting)?.endDate,
    persons,
    person: persons.find(({ id }) => !sameId(id, userId)),
    meeting,
  };
}

/**
 * The user's sessions and meetings of one day, or of all days, in time order. A session that the user both speaks at
 * (or that is for everyone) and has added appears twice. The filter applies to sessions only.
 */
export function getAgendaItems(
  day: Dayjs | undefined,
  { data }: EventState,
  { currentUser }: UserState,
  filter?: readonly FilterExpression[] | null,
  skipSessions = false,
  skipMeetings = false,
  keepCanceled = false,
): AgendaItem[] {
  if (!data || !currentUser) return [];
  const { userId } = currentUser.data;
  const isToday = day ? isOnDay(day) : Boolean;
  const matches = getPredicate<Session>(filter);

  const sessions = skipSessions
    ? []
    : [
        ...data.sessions.data.filter((session) => isAlwaysInAgenda(session, userId)),
        ...getRegisteredSessions(currentUser, data),
      ].filter(
        (session) =>
          isToday(firstSlot(session)?.startDate) &&
          isAllowed(session, currentUser.detail) &&
          matches(session),
      );
  const meetings = skipMeetings
    ? []
    : currentUser.data.meetings.data.filter(
        (meeting) =>
          isToday(meetingTime(meeting)?.startDate) && (keepCanceled || !isMeetingCanceled(meeting, userId)),
      );

  return sortByStart([
    ...sessions.map((session) => sessionItem(session, data)),
    ...meetings.map((meeting) => meetingItem(meeting, userId)),
  ]);
}
