import dayjs, { type Dayjs } from 'dayjs';
import type { DateText, Meeting, Timeslot } from '#app/types/records.ts';
import { eventDays } from '#modules/content/shared/eventDays.ts';
import { getDays, sortableTime } from '#modules/content/shared/sortableTime.ts';

export { eventDays, getDays };

/** When and where things happen. Days are calendar days of the device's time zone. */

/** Only the first time slot of a session or a meeting counts. */
export const firstSlot = ({ timeslots }: { timeslots?: Timeslot[] | null }): Timeslot | undefined =>
  timeslots?.[0];

export const roomOf = (slot: Timeslot | undefined): string | undefined => slot?.roomName || slot?.room?.name;

/** The meeting's first time slot, or else its own dates when it has both. */
export function meetingTime(meeting: Meeting): Timeslot | undefined {
  const { startDate, endDate } = meeting;
  return firstSlot(meeting) ?? (startDate && endDate ? { startDate, endDate } : undefined);
}

export const meetingPlace = (meeting: Meeting): string | undefined =>
  meeting.location || roomOf(firstSlot(meeting));

/** Adds the days of these dates to the event's, such as the eve with a speakers' dinner. */
export function withDaysOf(dates: readonly DateText[], days: readonly Dayjs[]): Dayjs[] {
  const others = dates.map((date) => dayjs(sortableTime(date)).startOf('day')).filter((day) => day.isValid());
  const byDate = new Map([...others, ...days].map((day) => [day.format('YYYY-MM-DD'), day]));
  return [...byDate.values()].sort((a, b) => a.valueOf() - b.valueOf());
}

/** Returns a copy ordered by start, to the minute. Ties keep their order, and entries without a start come first. */
export function sortByStart<T extends { startDate?: DateText | null | undefined }>(
  entries: readonly T[],
): T[] {
  return entries
    .map((entry) => ({ entry, minute: Math.floor(sortableTime(entry.startDate ?? '') / 60_000) || 0 }))
    .sort((a, b) => a.minute - b.minute)
    .map(({ entry }) => entry);
}

/** Returns a test for dates on the day. */
export function isOnDay(day: Dayjs): (date: DateText | undefined) => boolean {
  const [from, to] = [day.startOf('day').valueOf(), day.endOf('day').valueOf()];
  return (date) => {
    const time = sortableTime(date ?? '');
    return time >= from && time <= to;
  };
}
