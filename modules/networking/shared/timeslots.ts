import dayjs from 'dayjs';
import { getMoment } from '#app/components/labels/dates.ts';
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
