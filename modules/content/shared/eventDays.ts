import dayjs, { type Dayjs } from 'dayjs';
import { eventClockText } from '#app/helpers/eventTime.ts';
import type { DateText, EventDetail, Session } from '#app/types/records.ts';
import { getDays, sortableTime } from './sortableTime.ts';

type Dates = Pick<EventDetail, 'startDate' | 'endDate' | 'timeZone'>;

/** The start of each day of the event. Its first and last session tell what the event itself leaves out. */
export function eventDays(detail: Dates | null | undefined, sessions: readonly Session[] = []): Dayjs[] {
  const { startDate, endDate, timeZone } = detail ?? {};
  const starts =
    startDate && endDate ? [] : sessions.flatMap(({ timeslots }) => timeslots?.[0]?.startDate ?? []);
  starts.sort((a, b) => sortableTime(a) - sortableTime(b));
  const first = startDate ?? starts[0];
  if (!first) return [];
  const dayOf = (date: DateText) => dayjs(eventClockText(date, timeZone)).startOf('day');
  return getDays(dayOf(first), dayOf(endDate ?? starts.at(-1) ?? first));
}
