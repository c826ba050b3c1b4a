/*
 * Gathers the sessions that the user added, those that concern them anyway and their meetings,
 * then turns them into one sorted list of agenda items. Added sessions are first cut by their
 * start, and the whole list is cut by its end at the last step.
 */
import { eventInstant, isOver } from '#app/helpers/eventTime.ts';
import type { EventRepository, UserRepository } from '#app/types/database.ts';
import {
  type AgendaItem,
  isMeetingCanceled,
  meetingItem,
  sessionItem,
} from '#modules/agenda/shared/agendaItems.ts';
import { firstSlot, meetingTime, sortByStart } from '#modules/agenda/shared/schedule.ts';
import { refersTo } from '#modules/content/shared/relations.ts';
import { isAllowed } from '#modules/content/shared/sessionHelpers.ts';

/** The user's sessions and meetings that are not over, in time order. An added session leaves once it starts. */
export function getComingAgendaItems(
  eventData: EventRepository,
  { userId, userDetail, registeredSessions, meetings }: UserRepository,
): AgendaItem[] {
  const now = Date.now();
  const timeZone = eventData.eventDetail.data[0]?.timeZone;
  // Dates are read in the time zone of the event. A missing date counts as not ahead.
  const isAhead = (date: string | undefined) => Boolean(date && eventInstant(date, timeZone) > now);
  const added = registeredSessions.data
    .filter(({ status }) => status === 'Active')
    .flatMap(({ sessionId }) => eventData.sessions.findOne({ id: sessionId }) ?? [])
    .filter((session) => isAhead(firstSlot(session)?.startDate));
  // Speakers get their own sessions without the permission check. These sessions are not cut by
  // their start, so one that is running stays.
  const included = eventData.sessions.data.filter(
    (session) =>
      refersTo(session.speakers, userId) ||
      (session.isForAllAttendees && isAllowed(session, userDetail.data[0])),
  );
  // The set removes a session that is both added and included. It compares references, which works
  // because both lists take their objects from the same collection.
  const items = [
    ...[...new Set([...added, ...included])].map((session) => sessionItem(session, eventData)),
    ...meetings.data
      .filter((meeting) => meetingTime(meeting) && !isMeetingCanceled(meeting, userId))
      .map((meeting) => meetingItem(meeting, userId)),
  ];
  return sortByStart(items.filter(({ startDate, endDate }) => startDate && !isOver(endDate, timeZone, now)));
}
