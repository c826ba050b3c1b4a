import { eventInstant, isOver } from '#app/helpers/eventTime.ts';
import { textIn } from '#app/helpers/texts/textIn.ts';
import { firstSlotStart } from '#app/lists/filters/recordCache.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { DateText, EventDetail, Person, Session } from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';
import { entityFilter, type Language } from './entityFilter.ts';
import { refersTo, resolveStubs, type Stubs } from './relations.ts';
import { sortableTime } from './sortableTime.ts';
import { byText } from './textOrder.ts';

export { getSessionSurvey } from '#app/data/storage/surveyAnswersDb.ts';
export { getSessionSpeakers } from './speakersData.ts';

/** Which sessions a user sees, and in which order. Every selection returns a new list. */

/** Stands in for the current time. */
type ReferenceDate = DateText | Date | null | undefined;

type TimeZone = EventDetail['timeZone'] | null;

/** Whether the person is in the session's audience. A visitor only sees unrestricted sessions. */
export function isAllowed(
  { forKinds }: Pick<Session, 'forKinds'>,
  person: Pick<Person, 'kinds'> | null | undefined,
): boolean {
  return !forKinds?.length || Boolean(person?.kinds?.some((kind) => forKinds.includes(kind)));
}

/** Returns a comparator: sessions with a start first, by start, then the others by title. */
export function sortSessionsByDate({ currentLanguageCode }: Language): (a: Session, b: Session) => number {
  const byTitle = byText<Session>(({ title }) => textIn(title, currentLanguageCode));
  return (a, b) => {
    const first = a.timeslots?.[0]?.startDate;
    const second = b.timeslots?.[0]?.startDate;
    if (first && second) return sortableTime(first) - sortableTime(second);
    if (first) return -3;
    return second ? 3 : byTitle(a, b);
  };
}

const zoneOf = ({ eventDetail }: EventRepository): TimeZone => eventDetail.data[0]?.timeZone;

/**
 * The sessions that the user may see, by date. `showAll` keeps those that are over in the event's time zone, which is
 * needed otherwise.
 */
export function getComingSessions(
  i18n: Language,
  user: UserState,
  sessions: readonly Session[],
  showAll: boolean | undefined,
  referenceDate: ReferenceDate | undefined,
  timeZone: TimeZone,
): Session[] {
  const now = referenceDate ? eventInstant(referenceDate, timeZone) : Date.now();
  const compare = sortSessionsByDate(i18n);
  // Lists sort at every keystroke, so starts are read once per session, not parsed at each comparison.
  return sessions
    .filter(
      (session) =>
        isAllowed(session, user.currentUser?.detail) &&
        (showAll || !isOver(session.timeslots?.[0]?.endDate, timeZone, now)),
    )
    .map((session) => ({ session, start: firstSlotStart(session)?.instant }))
    .sort((a, b) => (a.start && b.start ? a.start - b.start : compare(a.session, b.session)))
    .map(({ session }) => session);
}

/** @public Other builds call it. */
export function getThemeSessions(
  i18n: Language,
  user: UserState,
  themeId: string,
  data: EventRepository,
  onlyComing = false,
  referenceDate?: ReferenceDate,
): Session[] {
  const sessions = data.sessions.data.filter(({ eventThemes }) => refersTo(eventThemes, themeId));
  return getComingSessions(i18n, user, sessions, !onlyComing, referenceDate, zoneOf(data));
}

/** The result is in date order, not in the stubs' order. */
export function getSessionsByIds(
  i18n: Language,
  user: UserState,
  stubs: Stubs,
  data: EventRepository,
  onlyComing = false,
  referenceDate?: ReferenceDate,
): Session[] {
  return getComingSessions(
    i18n,
    user,
    resolveStubs(stubs, data.sessions),
    !onlyComing,
    referenceDate,
    zoneOf(data),
  );
}

export const filterSessions = entityFilter(
  (data) => data.sessions.data,
  (matches, user, i18n) => getComingSessions(i18n, user, matches, true, undefined, undefined),
);
