/** The sessions of the three days: when, where, with whom. */
import type { Entity } from '../model.ts';
import { type Calendar, later } from './calendar.ts';
import type { Exhibitor } from './exhibitors.ts';
import type { Media, Picture } from './media.ts';
import type { Person } from './people.ts';
import { guid, randomFor } from './random.ts';
import { moreSubjects, moreTowns, type SessionRow, sessionsTable } from './sessionsTable.ts';
import { type Bag, bag, joined } from './text.ts';
import { themes } from './themes.ts';

/**
 * The keys are the format names used in the session rows. session() looks them up without a check,
 * so a new format needs an entry here first.
 */
export const formats: Record<string, Bag> = {
  keynote: bag('Keynote', 'Conférence d’ouverture'),
  plenary: bag('All together', 'Tous ensemble'),
  talk: bag('Talk', 'Conférence'),
  panel: bag('Panel', 'Table ronde'),
  workshop: bag('Workshop', 'Atelier'),
  visit: bag('Out of doors', 'Hors les murs'),
};

/**
 * The welcome quay must stay last, because stagePlaceId() leaves out the final entry by position.
 * The literal types also limit which rooms a slot may name.
 */
export const rooms = [
  'La Nef',
  'L’Agora',
  'Le Belvédère',
  'L’Atelier',
  'Le Studio',
  'Quai d’accueil',
] as const;

/** The place of a stage on the indoor map. The welcome quay and the numbered rooms are not on it. */
export const stagePlaceId = (room: string): string | undefined =>
  rooms.slice(0, -1).some((stage) => stage === room) ? guid(`place:${room}`) : undefined;

/** Only workshops and visits have a quota. */
const places: Record<string, number> = { workshop: 24, visit: 18 };

interface Slot {
  start: string;
  minutes: number;
  rooms: (typeof rooms)[number][];
}

const four: Slot['rooms'] = ['L’Agora', 'Le Belvédère', 'L’Atelier', 'Le Studio'];
/**
 * The order carries meaning: planTable() fills the seats from first to last, and planMore() takes
 * entries 1 to 4 by position for its parallel sessions.
 */
const slots: Slot[] = [
  { start: '09:30', minutes: 45, rooms: ['La Nef'] },
  { start: '10:45', minutes: 45, rooms: four },
  { start: '11:45', minutes: 45, rooms: four },
  { start: '14:00', minutes: 45, rooms: four },
  { start: '15:00', minutes: 60, rooms: four },
  { start: '16:30', minutes: 45, rooms: ['L’Agora', 'Le Studio'] },
  { start: '17:30', minutes: 45, rooms: ['La Nef'] },
];
/**
 * One seat per slot and room, which makes 1 + 4 * 4 + 2 + 1 = 20 a day. Row 0 of a day opens in La
 * Nef at 09:30, and row 5 is in L’Agora at 11:45.
 */
const seats = slots.flatMap((slot) => slot.rooms.map((room) => ({ ...slot, room })));

export interface Session extends Entity {
  title: Bag;
  description: Bag;
  format: string;
  theme: string;
  /** Format and theme in one line, displayed above the title. */
  kicker: Bag;
  byline: string;
  spoken: string;
  picture: Picture;
  timeslots: {
    id: string;
    startDate: string;
    endDate: string;
    room: { id: string; name: string; mapwizeid?: string };
  }[];
  speakers: { id: string }[];
  exhibitors: { id: string }[];
  eventThemes: { id: string }[];
  isForAllAttendees: boolean;
  quota: number | null;
  registered: number;
  placesAvailable: number | null;
}

/**
 * The step between the table and a finished session. It holds the Person objects themselves, not
 * just ids, because createSessions() reads their company and adds links to them.
 */
export interface Planned {
  key: string;
  row: SessionRow;
  day: number;
  start: string;
  minutes: number;
  room: string;
  speakers: Person[];
}

/**
 * Countries whose speakers give their session in English. Only the first speaker's country is
 * looked up, and a session without speakers counts as 'fr', hence French.
 */
const englishSpeaking = new Set([
  'nl',
  'no',
  'in',
  'es',
  'it',
  'gh',
  'pt',
  'dk',
  'pl',
  'sg',
  'gb',
  'cl',
  'de',
  'fi',
]);

function planTable(count: number, speakers: Person[]): Planned[] {
  // The rows name their speakers by first name, searched among the first 40 people only. If two of
  // those share a first name, the later one wins; a name that isn't found is dropped from the
  // session.
  const byFirstname = new Map(speakers.slice(0, 40).map((speaker) => [speaker.firstname, speaker]));
  return sessionsTable
    .flatMap((rows, day) =>
      rows.map((row, index) => {
        // Rows take seats by position, so a day can hold at most 20. A further row would find no
        // seat, and reading its start would throw.
        const { start, minutes, room } = seats[index]!;
        return {
          key: `${day + 1}-${index + 1}`,
          row,
          day,
          start,
          minutes,
          room: row.format === 'visit' ? 'Quai d’accueil' : room,
          speakers: row.speakers.flatMap((name) => byFirstname.get(name) ?? []),
        };
      }),
    )
    .slice(0, count);
}

/** Generated sessions run in parallel with the hand-written ones, in numbered rooms of twelve sessions each. */
function planMore(count: number, speakers: Person[]): Planned[] {
  const parallel = slots.slice(1, 5);
  return Array.from({ length: Math.max(0, count) }, (_, index) => {
    // Seeding by index keeps the sessions already generated the same when a larger count is
    // requested, as long as the speakers don't change.
    const random = randomFor(`session:more-${index}`);
    const subject = moreSubjects[index % moreSubjects.length]!;
    const town = moreTowns[Math.floor(index / moreSubjects.length) % moreTowns.length]!;
    // Subjects turn fastest, then towns, then parts, so no title repeats. With 10 subjects and 5
    // towns, index 57 would give subject 7, town 0 and part 2.
    const part = Math.floor(index / (moreSubjects.length * moreTowns.length)) + 1;
    // Four starts on three days make the twelve sessions of a room, so none overlap there. Index
    // 17 starts at 11:45 on day 1 (17 / 4 gives 4, and 4 % 3 is 1) in Salle 2.
    const { start, minutes } = parallel[index % parallel.length]!;
    const title = {
      en: `${subject.title.en} in ${town}${part > 1 ? `, part ${part}` : ''}`,
      fr: `${subject.title.fr} à ${town}${part > 1 ? `, volet ${part}` : ''}`,
    };
    return {
      key: `more-${index + 1}`,
      row: {
        format: random.pick(['talk', 'talk', 'panel', 'workshop']),
        theme: subject.theme,
        speakers: [],
        title,
        description: bag(
          `What ${town} tried, what it cost and what the neighbours say about it two summers later.`,
          `Ce que ${town} a essayé, ce que cela a coûté et ce qu’en disent les voisins deux étés plus tard.`,
        ),
      },
      day: Math.floor(index / parallel.length) % 3,
      start,
      minutes,
      room: `Salle ${Math.floor(index / 12) + 1}`,
      speakers: speakers.length ? [...new Set([random.pick(speakers), random.pick(speakers)])] : [],
    };
  });
}

function session(
  { key, row, day, start, minutes, room, speakers }: Planned,
  calendar: Calendar,
  pictures: Map<string, Picture>,
): Session {
  const theme = themes.find((candidate) => candidate.key === row.theme)!;
  const quota = places[row.format] ?? null;
  // Never exceeds the quota, so placesAvailable can't fall below 0: a workshop gets 6 to 24 people
  // and keeps 18 to 0 places. Formats without a quota draw from 40 to 180.
  const registered = randomFor(`registered:${key}`).int(quota ? 6 : 40, quota ?? 180);
  return {
    id: guid(`session:${key}`),
    title: row.title,
    description: row.description,
    format: row.format,
    theme: row.theme,
    kicker: joined([formats[row.format]!, theme.title], ' · '),
    byline: speakers.map(({ firstname, lastname }) => `${firstname} ${lastname}`).join(', '),
    spoken: englishSpeaking.has(speakers[0]?.country ?? 'fr') ? 'en' : 'fr',
    picture: pictures.get(row.theme)!,
    timeslots: [
      {
        id: guid(`timeslot:${key}`),
        startDate: calendar.at(day, start),
        endDate: calendar.at(day, later(start, minutes)),
        room: { id: guid(`room:${room}`), name: room, mapwizeid: stagePlaceId(room) },
      },
    ],
    speakers: speakers.map(({ id }) => ({ id })),
    exhibitors: [],
    eventThemes: [{ id: guid(`eventtheme:${row.theme}`) }],
    isForAllAttendees: row.format === 'keynote' || row.format === 'plenary',
    quota,
    registered,
    placesAvailable: quota === null ? null : quota - registered,
  };
}

/** Creates the sessions and links them to their speakers, and to the exhibitors who employ those speakers. */
export function createSessions(
  planned: Planned[],
  exhibitors: Exhibitor[],
  calendar: Calendar,
  pictures: Map<string, Picture>,
): Session[] {
  // Speakers know their employer by company name only, so the names must match exactly. Companies
  // that don't exhibit are skipped below.
  const employers = new Map(exhibitors.map((exhibitor) => [exhibitor.name, exhibitor]));
  return planned.map((plan) => {
    const created = session(plan, calendar, pictures);
    // Changes the person passed in. Running this twice on the same people would list each session
    // twice.
    for (const speaker of plan.speakers) speaker.sessions.push({ id: created.id });
    // The set links an employer once, even when several of its people speak in the same session.
    for (const name of new Set(plan.speakers.map(({ company }) => company))) {
      const employer = employers.get(name);
      if (!employer) continue;
      employer.sessions.push({ id: created.id });
      created.exhibitors.push({ id: employer.id });
    }
    return created;
  });
}

/** The hand-written programme, truncated or padded to the requested number of sessions. */
export function plan(count: number, speakers: Person[]): Planned[] {
  const handWritten = planTable(count, speakers);
  // When the table already covers the count, the difference is 0 and planMore() returns nothing.
  // If the table gave 50 rows for a count of 60, it would add 10.
  return [...handWritten, ...planMore(count - handWritten.length, speakers)];
}

export interface EventTheme extends Entity {
  key: string;
  title: Bag;
  description: Bag;
  colour: string;
  picture: Picture;
  sessions: { id: string }[];
  exhibitors: { id: string }[];
  showInNetworking: boolean;
  networkingdomains: string[];
}

/**
 * Takes finished sessions, since it finds the members of a theme by reading their eventThemes.
 */
export function eventThemes(
  sessions: Session[],
  exhibitors: Exhibitor[],
  pictures: Map<string, Picture>,
): EventTheme[] {
  return themes.map(({ key, title, description, colour, domains }) => {
    // Must be built from the same text as in session(), or the comparison below would match no
    // session.
    const id = guid(`eventtheme:${key}`);
    const about = (record: { eventThemes: { id: string }[] }) =>
      record.eventThemes.some((theme) => theme.id === id);
    return {
      id,
      key,
      title,
      description,
      colour,
      picture: pictures.get(key)!,
      sessions: sessions.filter(about).map((record) => ({ id: record.id })),
      exhibitors: exhibitors.filter(about).map((record) => ({ id: record.id })),
      showInNetworking: true,
      networkingdomains: domains,
    };
  });
}

/**
 * Build this map before the sessions and event themes: both read it by theme key and assume that
 * an entry exists.
 */
export const themePictures = (
  media: Media,
  render: (theme: (typeof themes)[number]) => string,
): Map<string, Picture> =>
  new Map(themes.map((theme) => [theme.key, media.add(`themes/${theme.key}.svg`, () => render(theme))]));
