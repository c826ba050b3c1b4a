import type { Dayjs } from 'dayjs';

/** Rules of the time panel. None of them leaves the value's day. */

export type Meridiem = 'AM' | 'PM';

export const meridiemOf = (value: Dayjs): Meridiem => (value.hour() < 12 ? 'AM' : 'PM');

/** Converts a typed hour to 0–23. Hours above 12 are unambiguous and stay as typed. */
export function hourOfDay(typed: number, meridiem: Meridiem | undefined): number {
  if (!meridiem || typed > 12) return typed;
  return (typed % 12) + (meridiem === 'PM' ? 12 : 0);
}

export const withMeridiem = (value: Dayjs, meridiem: Meridiem): Dayjs =>
  value.hour(hourOfDay(value.hour() % 12, meridiem));

export function hoursText(value: Dayjs, hasMeridiem: boolean): string {
  const hour = value.hour();
  if (hour === 0) return '00';
  return String(hasMeridiem && hour > 12 ? hour - 12 : hour);
}

export const withTypedHours = (value: Dayjs, typed: number, hasMeridiem: boolean): Dayjs =>
  value.hour(typed > 23 ? 0 : hourOfDay(typed, hasMeridiem ? meridiemOf(value) : undefined));

export const withTypedMinutes = (value: Dayjs, typed: number): Dayjs => value.minute(typed > 59 ? 0 : typed);

export const stepHours = (value: Dayjs, direction: 1 | -1): Dayjs =>
  value.hour((value.hour() + direction + 24) % 24);

/** Moves to the next or previous multiple of `step`, wrapping within the hour. */
export function stepMinutes(value: Dayjs, direction: 1 | -1, step: number): Dayjs {
  let minute = value.minute();
  do minute = (minute + direction + 60) % 60;
  while (minute % step > 0);
  return value.minute(minute);
}
