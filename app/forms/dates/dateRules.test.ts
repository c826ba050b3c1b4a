/*
 * Checks the rules behind the date picker without rendering it: reading typed texts, laying out
 * the calendar, limiting days and ranges, and changing hours and minutes. Apart from the calendar
 * layouts, the cases build on 12 May 2019, so the results do not depend on the current day. The
 * French locale has to be imported because dayjs comes with English only.
 */
import 'dayjs/locale/fr';
import dayjs from 'dayjs';
import { expect, it } from 'vitest';
import { calendarWeeks, isDayEnabled, isInRange } from './calendarDays.ts';
import { hoursText, meridiemOf, stepHours, stepMinutes, withMeridiem, withTypedHours } from './clock.ts';
import { parseDateText } from './dateText.ts';

const at = (time: string) => dayjs(`2019-05-12T${time}`);
const may = (day: number, time = '00:00') => at(time).date(day);

// A suffix matters only up to 12, so "15:00 PM" stays 15:00. "5/6/1990" is read on the second
// attempt, as "05/06/1990". In "4 février 2020 9h30" only the hour gets a zero, because the day
// stands beside its month's name. A single minute digit is never filled up, so "14:3" is refused.
it.each([
  ['time', 'en', '9:05', '2019-05-12 09:05'],
  ['time', 'en', '9:05 pm', '2019-05-12 21:05'],
  ['time', 'en', '12:35 PM', '2019-05-12 12:35'],
  ['time', 'en', '12:05AM', '2019-05-12 00:05'],
  ['time', 'en', '15:00 PM', '2019-05-12 15:00'],
  ['time', 'fr', '12:05', '2019-05-12 12:05'],
  ['time', 'fr', '9h30', '2019-05-12 09:30'],
  ['time', 'en', '24:00', undefined],
  ['time', 'en', '9:5', undefined],
  ['date', 'en', '03/04/2020', '2020-03-04 00:00'],
  ['date', 'fr', '03/04/2020', '2020-04-03 00:00'],
  ['date', 'fr', '5/6/1990', '1990-06-05 00:00'],
  ['date', 'fr', '\u200b03/04/2020\u00a0', '2020-04-03 00:00'],
  ['date', 'fr', '31/02/2020', undefined],
  ['date', 'fr', '03/04/20', undefined],
  ['datetime', 'en', 'March 4, 2020 12:30 PM', '2020-03-04 12:30'],
  ['datetime', 'fr', '4 février 2020 14:05', '2020-02-04 14:05'],
  ['datetime', 'fr', '4 février 2020 9h30', '2020-02-04 09:30'],
  ['datetime', 'fr', '14 février 2020 14:3', undefined],
  ['datetime', 'fr', '4 février 2020', undefined],
] as const)('reads the %s typed in %s as "%s"', (type, locale, text, expected) => {
  // A typed time takes its day from this 12 May, while a typed date takes only the locale and
  // starts at midnight.
  expect(parseDateText(text, type, at('10:00').locale(locale))?.format('YYYY-MM-DD HH:mm')).toBe(expected);
});

// September 2019 begins on a Sunday, which counts as day 7, so its grid opens with a week that
// starts on 25 August. April begins on a Monday, so with weeks from Monday the grid opens with 1
// April itself.
it.each([
  ['2019-06-15', false, '05-26', '07-06'],
  ['2019-06-15', true, '05-27', '07-07'],
  ['2019-09-30', false, '08-25', '10-05'],
  ['2019-09-30', true, '08-26', '10-06'],
  ['2019-04-10', false, '03-31', '05-11'],
  ['2019-04-10', true, '04-01', '05-12'],
])('lays out the month of %s (from Monday: %s) from %s to %s', (day, startsOnMonday, first, last) => {
  const days = calendarWeeks(dayjs(`${day}T14:05`), startsOnMonday).flat();
  // Index 41 is the last of 6 × 7 cells. The 14:05 proves that the cells keep the time of the
  // given value.
  expect([days[0], days[41]].map((cell) => cell?.format('MM-DD HH:mm'))).toEqual([
    `${first} 14:05`,
    `${last} 14:05`,
  ]);
});

it('enables the days of the range except the excluded ones', () => {
  // The cells are at 12:00, so 10 May lies before the minimum and 13 May after the maximum by
  // time. Both are still enabled, because the bounds are compared by day.
  const rules = { minDate: may(10, '18:00'), maxDate: may(13, '08:00'), excludeDates: [may(12)] };
  const enabled = calendarWeeks(at('12:00'), true)
    .flat()
    .filter((day) => isDayEnabled(day, rules));
  expect(enabled.map((day) => day.date())).toEqual([10, 11, 13]);
});

it('checks a range only when it has both bounds, by day for a date', () => {
  // `may(10)` is midnight, nine hours before the minimum: inside the range by day, outside it by
  // time.
  const range = { minDate: may(10, '09:00'), maxDate: may(20) };
  expect(isInRange(may(10), 'date', range)).toBe(true);
  expect(isInRange(may(10), 'datetime', range)).toBe(false);
  expect(isInRange(may(21), 'date', range)).toBe(false);
  expect(isInRange(may(1), 'date', { minDate: may(10) })).toBe(true);
});

it.each([
  ['00:05', '00 AM'],
  ['12:30', '12 PM'],
  ['13:00', '1 PM'],
])('shows the hour of %s as %s', (time, expected) => {
  expect(`${hoursText(at(time), true)} ${meridiemOf(at(time))}`).toBe(expected);
});

// For 3 typed at 18:00, the afternoon adds 12 and gives 15:00. Minute steps land on multiples, so
// from 7 a step of 5 goes down to 5 and not to 2.
it.each([
  ['AM at noon', withMeridiem(at('12:30'), 'AM'), '00:30'],
  ['PM at noon', withMeridiem(at('12:30'), 'PM'), '12:30'],
  ['PM at midnight', withMeridiem(at('00:30'), 'PM'), '12:30'],
  ['12 typed in the afternoon', withTypedHours(at('15:00'), 12, true), '12:00'],
  ['3 typed in the afternoon', withTypedHours(at('18:00'), 3, true), '15:00'],
  ['3 typed on a 24-hour clock', withTypedHours(at('18:00'), 3, false), '03:00'],
  ['24 typed', withTypedHours(at('18:00'), 24, true), '00:00'],
  ['an hour after 23', stepHours(at('23:10'), 1), '00:10'],
  ['a step up from 50', stepMinutes(at('10:50'), 1, 15), '10:00'],
  ['a step down from 0', stepMinutes(at('10:00'), -1, 15), '10:45'],
  ['a step down from 7', stepMinutes(at('10:07'), -1, 5), '10:05'],
])('stays on the same day for %s', (_name, value, expected) => {
  // The day is part of the comparison, so a step that ran over into 11 or 13 May would fail.
  expect(value.format('DD HH:mm')).toBe(`12 ${expected}`);
});
