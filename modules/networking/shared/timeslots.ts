import dayjs, { type Dayjs } from 'dayjs';
import { getMoment } from '#app/components/labels/dates.ts';
import { eventClockText } from '#app/helpers/eventTime.ts';
import type { I18nState } from '#app/types/texts.ts';
import type { TimeSpan } from './extendedFields.ts';

/** The slot's start on the event's clocks. The slot itself keeps the dates that the platform has written. */
export const slotStart = ({ startDate }: OpenSpan, timeZone: string | undefined): Dayjs =>
  dayjs(eventClockText(startDate, timeZone));

/** A session or a meeting may have no end. */
type OpenSpan = Pick<TimeSpan, 'startDate'> & Partial<TimeSpan>;

/** "2:30 PM - 3:00 PM" */
export function slotTimes(
  i18n: I18nState,
  { startDate, endDate }: OpenSpan,
  timeZone: string | undefined,
): string {
  return [startDate, endDate]
    .flatMap((date) => (date ? getMoment(i18n, eventClockText(date, timeZone)).format('LT') : []))
    .join(' - ');
}

/** "June 3, 2019 2:30 PM - 3:00 PM" */
export const slotText = (i18n: I18nState, slot: OpenSpan, timeZone: string | undefined): string =>
  `${getMoment(i18n, slotStart(slot, timeZone)).format('LL')} ${slotTimes(i18n, slot, timeZone)}`;

/** The same for two slots of the same instants, however their dates are written. */
export const slotKey = ({ startDate, endDate }: TimeSpan): string =>
  dayjs(startDate).toISOString() + dayjs(endDate).toISOString();

/** Adds the keys, and leaves out slots without a start. */
export const withSlotKeys = <Slot extends TimeSpan>(slots: readonly Slot[]): (Slot & { key: string })[] =>
  slots.filter(({ startDate }) => startDate).map((slot) => ({ ...slot, key: slotKey(slot) }));
