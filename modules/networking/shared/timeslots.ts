import dayjs from 'dayjs';
import { getMoment } from '#app/components/labels/dates.ts';
import type { Meeting } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { TimeSpan } from './extendedFields.ts';

/** "2:30 PM - 3:00 PM" */
export const slotTimes = (i18n: I18nState, { startDate, endDate }: TimeSpan): string =>
  `${getMoment(i18n, startDate).format('LT')} - ${getMoment(i18n, endDate).format('LT')}`;

/** "June 3, 2019 2:30 PM - 3:00 PM" */
export const slotText = (i18n: I18nState, slot: TimeSpan): string =>
  `${getMoment(i18n, slot.startDate).format('LL')} ${slotTimes(i18n, slot)}`;

/** The same for two slots of the same instants, however their dates are written. */
export const slotKey = ({ startDate, endDate }: TimeSpan): string =>
  dayjs(startDate).toISOString() + dayjs(endDate).toISOString();

/** A meeting's first slot overrides its own dates and location. */
export function whenAndWhere(meeting: Meeting): Partial<TimeSpan> & { place: string } {
  const slot = meeting.timeslots?.[0];
  const { startDate, endDate } = slot ?? meeting;
  return { startDate, endDate, place: slot?.roomName || meeting.location || '' };
}
