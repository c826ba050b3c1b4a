/** What the pages of one event tell of, and the frames that they share. */
import type { Entity } from '../../model.ts';
import type { Calendar } from '../calendar.ts';
import type { Exhibitor } from '../exhibitors.ts';
import type { Picture } from '../media.ts';
import type { Person } from '../people.ts';
import type { EventTheme, Session } from '../programme.ts';
import type { Bag } from '../text.ts';
import { type Bloc, type Config, header } from './parts.ts';

export interface Subject {
  title: Bag;
  slogan: Bag;
  place: Bag;
  calendar: Calendar;
  firstDay: number;
  days: number;
  hero: Picture;
  sessions: Session[];
  speakers: Person[];
  exhibitors: Exhibitor[];
  themes: EventTheme[];
  /** What attendees write on the wall, with their authors. */
  messages: Entity[];
}

/** The dates of an event in words: "26 – 28 December". */
export const datesOf = (calendar: Calendar, firstDay: number, count: number): Bag => {
  const dates = (language: string) =>
    new Intl.DateTimeFormat(language, { day: 'numeric', month: 'long' }).formatRange(
      new Date(calendar.at(firstDay)),
      new Date(calendar.at(firstDay + count - 1)),
    );
  return { en: dates('en-GB'), fr: dates('fr-FR') };
};

export const dayName = (date: string): Bag => {
  const options = { weekday: 'long', day: 'numeric', month: 'long' } as const;
  const name = (language: string) => {
    const text = new Intl.DateTimeFormat(language, options).format(new Date(date));
    return text.charAt(0).toUpperCase() + text.slice(1);
  };
  return { en: name('en-GB'), fr: name('fr-FR') };
};

const startOf = ({ timeslots }: Session) => timeslots[0]!.startDate;

export const sessionsOfDay = ({ sessions }: Subject, date: string) =>
  sessions
    .filter((session) => startOf(session).startsWith(date.slice(0, 10)))
    .sort((a, b) => Number(startOf(a) > startOf(b)) - Number(startOf(a) < startOf(b)));

/** Midnight of each day of the event. */
export const daysOf = ({ calendar, firstDay, days }: Subject): string[] =>
  Array.from({ length: days }, (_, day) => calendar.at(firstDay + day));

export const page = (title: Bag, blocs: Bloc[], more: Config = {}): Config => ({
  metadata: { title },
  blocs,
  ...more,
});

/** A title on the left edge, where the eye goes down a list. */
export const titled = (title: Bag, more?: Record<string, Bag>): Config => ({
  ...header(title, more),
  layout: { align: 'left' },
});
