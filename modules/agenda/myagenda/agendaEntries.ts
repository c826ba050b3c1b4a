import type { Dayjs } from 'dayjs';
import type { ListInputs } from '#app/lists/blocs/listFeature.ts';
import { getEntityPredicate } from '#app/lists/filters/entityFilterHelpers.ts';
import type { EntityListProperties } from '#app/lists/listTypes.ts';
import type { DateText, Meeting, Session } from '#app/types/records.ts';
import { getRegisteredSessions } from '../shared/agendaItems.ts';
import { eventDays, firstSlot, isOnDay, meetingTime, sortByStart, withDaysOf } from '../shared/schedule.ts';

/** One row of the user's agenda: a session or a meeting. */
export type UserAgendaEntry = {
  id: string;
  startDate: DateText;
  endDate: DateText | undefined;
  session?: Session;
  meeting?: Meeting;
};

export interface AgendaDays {
  /** One per page. Empty when all days are on one page. */
  days: Dayjs[];
  eventStartDate: Dayjs | undefined;
  eventEndDate: Dayjs | undefined;
}

type Inputs = ListInputs<EntityListProperties>;

/** The added sessions, and the meetings whatever their status. Undated ones are left out. */
function allEntries({ user: { currentUser }, data }: Inputs): UserAgendaEntry[] {
  const sessions = getRegisteredSessions(currentUser, data).map((session) => ({
    id: session.id,
    session,
    time: firstSlot(session),
  }));
  const meetings = (currentUser?.data.meetings.data ?? []).map((meeting) => ({
    id: meeting.id,
    meeting,
    time: meetingTime(meeting),
  }));
  return sortByStart(
    [...sessions, ...meetings].flatMap(({ time, ...entry }) =>
      time?.startDate ? { ...entry, startDate: time.startDate, endDate: time.endDate } : [],
    ),
  );
}

/**
 * The entries of the requested day, or of all days, whose sessions match the filters. A filter removes no day, or the
 * pages would change their days. A page beyond them is empty.
 */
export function computeAgendaPage(inputs: Inputs, showsAllDays = false) {
  const { event, data, currentPage, filters, fieldTemplate, properties } = inputs;
  const allDays = eventDays(event.detail, data.sessions.data);
  const entries = allEntries(inputs);
  const starts = entries.map(({ startDate }) => startDate);
  const days = showsAllDays ? [] : withDaysOf(starts, allDays);
  const day = days[currentPage];
  const isShown = day ? isOnDay(day) : () => showsAllDays;
  const matches = getEntityPredicate(filters, fieldTemplate, properties.filters);
  const items = entries.filter(
    ({ startDate, session }) => isShown(startDate) && (!session || matches(session)),
  );
  return {
    items,
    totalCount: items.length,
    pageCount: days.length,
    days,
    eventStartDate: allDays[0],
    eventEndDate: allDays.at(-1),
  };
}
