import dayjs, { type Dayjs } from 'dayjs';
import type { AvailableTimeslot } from '#app/data/endpoints/timeslotApi.ts';
import { eventInstant, eventWallClock } from '#app/helpers/eventTime.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { guid } from '#app/helpers/utils.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { MeetingTimeslot } from '../../shared/extendedFields.ts';

/**
 * The event's start, or the next quarter of an hour once the event is on, as wall-clock time in the event's zone.
 * Null when the event is over.
 */
export function earliestStart(event: EventDetail | null | undefined, now = Date.now()): Dayjs | null {
  const { startDate, endDate, timeZone } = event ?? {};
  if (!startDate) return null;
  if (now < eventInstant(startDate, timeZone)) return eventWallClock(startDate, timeZone);
  const local = eventWallClock(new Date(now).toISOString(), timeZone);
  const next = local.startOf('minute').add(15 - (local.minute() % 15), 'minute');
  return endDate && next.isAfter(eventWallClock(endDate, timeZone)) ? null : next;
}

const dateWithoutTimezone = 'YYYY[-]MM[-]DD[T]HH[:]mm[:]ss';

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
  return ids.some((id) => sameId(id, userId))
    ? { state: 1, textKey: 'meetingrequest.timeslots.participantunavailable' }
    : { state: 1, textKey: 'meetingrequest.timeslots.unavailable' };
}
