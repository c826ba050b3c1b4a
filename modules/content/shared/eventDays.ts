import dayjs, { type Dayjs } from 'dayjs';
import { eventClockText } from '#app/helpers/eventTime.ts';
import type { DateText, EventDetail, Session } from '#app/types/records.ts';
import { getDays, sortableTime } from './sortableTime.ts';

type Dates = Pick<EventDetail, 'startDate' | 'endDate' | 'timeZone'>;

/** The start of each day of the event. Without an end, it lasts until the day of its last session. */
export function eventDays(detail: Dates | null | undefined, sessions: readonly Session[] = []): Dayjs[] {
  if (!detail?.startDate) return [];
  const { startDate, endDate, timeZone } = detail;
  const dayOf = (date: DateText) => dayjs(eventClockText(date, timeZone)).startOf('day');
  const starts = endDate ? [] : sessions.flatMap(({ timeslots }) => timeslots?.[0]?.startDate ?? []);
  const end = starts.reduce(
    (last, date) => (sortableTime(date) > sortableTime(last) ? date : last),
    startDate,
  );
  return getDays(dayOf(startDate), dayOf(endDate ?? end));
}
