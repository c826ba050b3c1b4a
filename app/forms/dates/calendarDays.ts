import type { Dayjs } from 'dayjs';
import type { DatePickerProps, DatePickerType, DateRange } from './datePickerTypes.ts';

/** The six weeks shown for the month of `value`. Every day keeps the time of `value`. */
export function calendarWeeks(value: Dayjs, startsOnMonday: boolean): Dayjs[][] {
  // A month that starts on a Sunday never starts the grid.
  const leadingDays = (value.date(1).day() || 7) - (startsOnMonday ? 1 : 0);
  return Array.from({ length: 6 }, (_, week) =>
    Array.from({ length: 7 }, (_, day) => value.date(1 - leadingDays + week * 7 + day)),
  );
}

export const includesDay = (days: readonly Dayjs[] | undefined, day: Dayjs): boolean =>
  days?.some((candidate) => candidate.isSame(day, 'day')) ?? false;

export function isDayEnabled(
  day: Dayjs,
  { minDate, maxDate, excludeDates }: DateRange & Pick<DatePickerProps, 'excludeDates'>,
): boolean {
  if (!minDate && !maxDate) return true;
  return !(includesDay(excludeDates, day) || minDate?.isAfter(day, 'day') || maxDate?.isBefore(day, 'day'));
}

/** A range only counts when it has both bounds, which it includes. */
export function isInRange(value: Dayjs, type: DatePickerType, { minDate, maxDate }: DateRange): boolean {
  if (!minDate || !maxDate) return true;
  const unit = type === 'date' ? 'day' : undefined;
  return !value.isBefore(minDate, unit) && !value.isAfter(maxDate, unit);
}
