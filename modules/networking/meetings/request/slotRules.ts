import dayjs, { type Dayjs } from 'dayjs';
import type { AvailableTimeslot } from '#app/data/endpoints/timeslotApi.ts';
import { guid } from '#app/helpers/utils.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { MeetingTimeslot } from '../../shared/extendedFields.ts';

const dateWithoutTimezone = 'YYYY[-]MM[-]DD[T]HH[:]mm[:]ss';

/** The start of each calendar day of the event; at least one. */
export function eventDays(event: Pick<EventDetail, 'startDate' | 'endDate'> | null | undefined): Dayjs[] {
  const first = dayjs(event?.startDate ?? undefined).startOf('day');
  const more = event?.endDate ? dayjs(event.endDate).startOf('day').diff(first, 'day') : 0;
  return Array.from({ length: Math.max(more, 0) + 1 }, (_, index) => first.add(index, 'day'));
}

export const freeSlot = (start: Dayjs, minutes: number): MeetingTimeslot => ({
  key: guid(),
  startDate: start.format(dateWithoutTimezone),
  endDate: start.add(minutes, 'minute').format(dateWithoutTimezone),
});

export const byStart = (slots: readonly MeetingTimeslot[]): MeetingTimeslot[] =>
  slots.toSorted((a, b) => dayjs(a.startDate).diff(b.startDate));

/** State 0: both are free, or the server doesn't tell; 1: one of them is; 2: neither is. */
export function availability(
  { availablePersonIds: ids }: AvailableTimeslot,
  userId: string | undefined,
): { state: 0 | 1 | 2; textKey?: string } {
  if (!ids || ids.length === 2) return { state: 0 };
  if (ids.length === 0) return { state: 2, textKey: 'meetingrequest.timeslots.agendamismatch' };
  return ids.some((id) => id === userId)
    ? { state: 1, textKey: 'meetingrequest.timeslots.participantunavailable' }
    : { state: 1, textKey: 'meetingrequest.timeslots.unavailable' };
}
