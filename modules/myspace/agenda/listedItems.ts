import type { Dayjs } from 'dayjs';
import type { EventState, UserState } from '#app/types/state.ts';
import { type AgendaItem, getAgendaItems } from '#modules/agenda/shared/agendaItems.ts';
import { meetingTime, withDaysOf } from '#modules/agenda/shared/schedule.ts';
import type { MySpaceAgendaSettings } from '../mySpaceTypes.ts';

/** The part of the user's agenda that the module lists on a day, or on all days. */
export const listedItems = (
  day: Dayjs | undefined,
  event: EventState,
  user: UserState,
  { filter, dontShowSessions, dontShowMeetings, showCanceledMeeting }: MySpaceAgendaSettings,
): AgendaItem[] =>
  getAgendaItems(day, event, user, filter, dontShowSessions, dontShowMeetings, showCanceledMeeting);

/** The given days, and the others on which the module lists something. */
export function listedDays(
  days: readonly Dayjs[],
  event: EventState,
  user: UserState,
  settings: MySpaceAgendaSettings,
): Dayjs[] {
  const starts = listedItems(undefined, event, user, settings).flatMap(
    (item) => (item.type === 'meeting' ? meetingTime(item.meeting) : item)?.startDate ?? [],
  );
  return withDaysOf(starts, days);
}
