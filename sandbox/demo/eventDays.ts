/*
 * Turns an event's day numbers and date strings into bilingual texts and picks out the sessions of
 * one day. `daysOf` yields one date string for each day, and such a string suits both `dayName`,
 * for a heading, and `sessionsOfDay`, for the list below it. Formatting sets no time zone, so
 * printed dates follow that of the running process.
 */
import type { Calendar } from './calendar.ts';
import type { DemoEvent } from './feature.ts';
import type { Session } from './programme.ts';
import type { Bag } from './text.ts';

/** The date range of an event: "26 – 28 December". */
export const datesOf = (calendar: Calendar, firstDay: number, count: number): Bag => {
  // The last day counts, so `firstDay` 0 with `count` 3 spans day 0 to day 2. With a `count` of 1
  // both ends are the same day and a single date is printed.
  const dates = (language: string) =>
    new Intl.DateTimeFormat(language, { day: 'numeric', month: 'long' }).formatRange(
      new Date(calendar.at(firstDay)),
      new Date(calendar.at(firstDay + count - 1)),
    );
  return { en: dates('en-GB'), fr: dates('fr-FR') };
};

export const dayName = (date: string): Bag => {
  // `as const` keeps the literal types that `DateTimeFormat` requires; plain strings would not
  // compile.
  const options = { weekday: 'long', day: 'numeric', month: 'long' } as const;
  const name = (language: string) => {
    const text = new Intl.DateTimeFormat(language, options).format(new Date(date));
    // French weekday names are lower case: "samedi 26 décembre" becomes "Samedi 26 décembre".
    return text.charAt(0).toUpperCase() + text.slice(1);
  };
  return { en: name('en-GB'), fr: name('fr-FR') };
};

/**
 * A session needs at least one timeslot: the `!` only quiets the compiler, and an empty list
 * throws here.
 */
const startOf = ({ timeslots }: Session) => timeslots[0]!.startDate;

/**
 * Days are compared as text, by the ten characters of "YYYY-MM-DD", without converting time zones.
 * `filter` returns a new array, so sorting in place leaves the event's own list untouched, and
 * sessions with equal starts keep their order.
 */
export const sessionsOfDay = ({ sessions }: DemoEvent, date: string) =>
  sessions
    .filter((session) => startOf(session).startsWith(date.slice(0, 10)))
    .sort((a, b) => Number(startOf(a) > startOf(b)) - Number(startOf(a) < startOf(b)));

/** Midnight of each day of the event. */
export const daysOf = ({ calendar, firstDay, days }: DemoEvent): string[] =>
  Array.from({ length: days }, (_, day) => calendar.at(firstDay + day));
