/** The programme: session lists and details, registrations and questions. */
import type { Entity } from '../../model.ts';
import { dayName, daysOf, sessionsOfDay } from '../eventDays.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { camille, ines, judith, messageAuthor, noe } from '../people.ts';
import type { Session } from '../programme.ts';
import { guid, randomFor } from '../random.ts';
import { sessionCaseRecords, sessionCases } from '../sessionCases.ts';
import { detailPage } from '../templates/details.ts';
import { longDate, timeFormat } from '../templates/items.ts';
import {
  action,
  type Bloc,
  bloc,
  content,
  field,
  icon,
  menuEntry,
  node,
  optionalField,
  picture,
  titled,
} from '../templates/parts.ts';
import {
  dayItem,
  messageItem,
  sessionCard,
  sessionCardProperties,
  sessionItem,
} from '../templates/sessionItems.ts';
import { idsOf, teaser } from '../templates/teasers.ts';
import { type Bag, bag, same } from '../text.ts';

/**
 * Assembles what the demo shows about sessions: the detail page, item templates, teasers for
 * several pages, menu entries and the records behind them. The blocs are built from the event
 * passed to `both` and `main`, so days and highlights follow its calendar. `main` adds the day
 * picker, the agendas of four people and the audience's questions. Agendas are drawn by chance but
 * keep two rules, no overlaps and at most twelve sessions, and leave the special cases of
 * `sessionCases` out of the draw.
 */
const sessionsEntry = menuEntry(bag('Programme', 'Programme'), 'calendar', { target: 'allsessions' });

/**
 * The facts line reads the first time slot alone: the start is printed with date and time, the end
 * with the time only, so a session is taken to end on the day it starts. `showIf` names
 * `timeslots` because both fields and the dash between them depend on it.
 */
const sessiondetail = detailPage(
  'session',
  ['title'],
  [
    picture('detail-picture', 'picture.url', icon('calendar')),
    optionalField('p', 'detail-kicker', 'kicker'),
    node('h1', 'detail-title', { fields: [field('title')] }),
    node('p', 'detail-facts', {
      showIf: ['timeslots'],
      fields: [
        field('timeslots[0].startDate', { dateFormat: `${longDate}, ${timeFormat}` }),
        { text: same('–') },
        field('timeslots[0].endDate', { dateFormat: timeFormat }),
      ],
    }),
    optionalField('p', 'detail-place', 'timeslots[0].room.name'),
    node('EntityActions', 'detail-actions', { actions: { favorites: { states: {} }, addtoagenda: {} } }),
    optionalField('p', 'detail-text', 'description'),
  ],
  [node('eventthemes', '', { title: bag('Theme', 'Thème') })],
);

/** The rooms where one session of each slot takes place. */
const mainRooms = new Set<string>(['La Nef', 'L’Agora', 'Quai d’accueil', 'La Salle haute']);

/** The current day's highlights; the first day's before the event, the last day's after it. */
const today = (event: DemoEvent): Bloc => {
  // One content is made for each day, and their schedules meet without a gap. With days A, B and C
  // the windows are null to B, B to C, and C to null. The null at either end is what keeps the
  // first day's highlights up before the event and the last day's after it. An event with a single
  // day gets null on both sides.
  const days = daysOf(event);
  return bloc(
    'today',
    days.map((date, index) =>
      content(
        `today-${index + 1}`,
        'teasersessions',
        {
          template: 'sessionofday',
          whitelist: idsOf(
            sessionsOfDay(event, date).filter(({ timeslots }) => mainRooms.has(timeslots[0]!.room.name)),
          ),
          showAllSessions: true,
          maxItems: 8,
        },
        {
          ...titled(bag('Highlights of the day', 'Les temps forts du jour'), { preTitle: dayName(date) }),
          scheduled: { start: index ? date : null, end: days[index + 1] ?? null },
          actions: [action(bag('Whole programme', 'Tout le programme'), { target: 'allsessions' })],
        },
      ),
    ),
    { themePreset: 'lightgreybloc' },
  );
};

const dayByDay = (event: DemoEvent): Bloc => {
  // The first ten characters of the date become the key, and the index starts at zero, so the
  // first day is labelled "Day 1". Two dates sharing those ten characters would collapse into one
  // key in `Object.fromEntries`, the later label winning.
  const days = daysOf(event).map((date, index) => [
    date.slice(0, 10),
    { text: bag(`Day ${index + 1}`, `Jour ${index + 1}`) },
  ]);
  const properties = { template: 'dayitem', days: Object.fromEntries(days) };
  return {
    ...teaser('days', 'teasersessionsbydays', bag('Pick a day', 'Choisissez un jour'), properties),
    themePreset: 'primarycolorbloc',
  };
};

/**
 * Shared by the person, exhibitor and theme pages, which differ in id and title alone. There is no
 * whitelist here, unlike in `today`, so the teaser itself names no sessions.
 */
const relatedSessions = (id: string, title: Bag): Bloc =>
  teaser(id, 'teasersessions', title, { ...sessionCardProperties, showAllSessions: true, maxItems: 60 });

/**
 * Both blocs are spread behind a single number in `feature`, so they share that number and keep
 * the order of this array.
 */
const aroundTheSession: Bloc[] = [
  bloc('session-questions', [
    content(
      'session-questions-list',
      'teasersessionmessages',
      { template: 'messageitem' },
      titled(bag('From the audience', 'Dans la salle')),
    ),
    content('session-questions-form', 'sendsessionmessage', {}),
  ]),
  teaser('session-recommended', 'recommendedsessions', bag('On the same theme', 'Sur le même thème'), {
    template: 'sessionitem',
    maxItems: 4,
  }),
];

/**
 * The comparison is strict on both sides, so sessions that merely touch are compatible:
 * 10:00–11:00 and 11:00–12:00 do not overlap, while 10:00–11:00 and 10:45–12:00 do. Only the first
 * time slot of each session counts, and the result is the same whichever session comes first.
 */
const overlaps = (a: Session, b: Session) => {
  const [first, second] = [a.timeslots[0]!, b.timeslots[0]!];
  return first.startDate < second.endDate && second.startDate < first.endDate;
};

/** A random agenda without overlapping sessions. */
function agendaOf(owner: string, sessions: Session[]): Entity[] {
  // The generator is keyed by the owner, so that the four agendas do not share one sequence of
  // draws.
  const random = randomFor(`agenda:${owner}`);
  const cases = new Set(Object.values(sessionCases));
  // This list is empty for everyone but Camille, whose attended session is placed in the agenda
  // without a draw.
  const attended = sessions.filter(({ id }) => owner === camille && id === sessionCases.attended);
  // A copy is needed: `chosen` grows in the loop, while `attended` is consulted again below to
  // decide who gets a participation date.
  const chosen = [...attended];
  for (const session of sessions) {
    // The tests run from left to right, so sessions for all attendees and special cases are
    // skipped before a draw is made. Moving `chance` to the front would spend draws on them too
    // and shift the results for the sessions after them.
    if (session.isForAllAttendees || cases.has(session.id) || !random.chance(0.3)) continue;
    // Earlier choices win: a drawn session that clashes with one already chosen is dropped, not
    // swapped. Since the attended session is there from the start, nothing drawn can displace it.
    if (!chosen.some((other) => overlaps(other, session))) chosen.push(session);
    // The limit of twelve includes the attended session. Testing for equality is enough because
    // the list grows by one at most on each pass.
    if (chosen.length === 12) break;
  }
  // The id combines owner and session, so two people can hold the same session without sharing a
  // record. A participation date is set when the session was attended and its end has passed by
  // the real clock; before that it stays null, as it does for drawn sessions.
  return chosen.map((session) => ({
    id: guid(`agenda:${owner}:${session.id}`),
    sessionId: session.id,
    personId: owner,
    status: 'Active',
    participationDate:
      attended.includes(session) && new Date(session.timeslots[0]!.endDate) < new Date()
        ? session.timeslots[0]!.startDate
        : null,
  }));
}

/**
 * The first number is a position in `event.sessions`, not an id, so reordering the programme moves
 * these questions to other sessions.
 */
const questions: [session: number, text: string, likes: number][] = [
  [0, 'Que sont devenus les poissons pendant les travaux ?', 24],
  [0, 'How did you pay for the first hundred metres?', 31],
  [0, 'Et les caves du boulevard ?', 12],
  [1, 'Who cleans the steps after high tide?', 9],
  [2, 'Les élèves ont-ils gardé un morceau d’asphalte en souvenir ?', 17],
];

/**
 * `flatMap` lets a question vanish by returning an empty list when the programme has no session at
 * its index. Ids use the position in `questions`, so a dropped question does not renumber the ones
 * after it.
 */
const sessionMessages = ({ calendar, attendees, sessions }: DemoEvent): Entity[] =>
  questions.flatMap(([index, text, likes], number) => {
    const session = sessions[index];
    if (!session) return [];
    return {
      id: guid(`question:${number}`),
      sessionId: session.id,
      personId: messageAuthor(attendees, number + 4),
      text,
      likes,
      date: calendar.at(-1, '20:00'),
    };
  });

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { sessiondetail },
    itemTemplates: {
      sessionitem: sessionItem(true),
      sessionofday: sessionItem(false),
      sessioncard: sessionCard,
      dayitem: dayItem,
      messageitem: messageItem,
    },
    blocs: {
      home: [[20, today(event)]],
      sessiondetail: [[30, ...aroundTheSession]],
      persondetail: [[10, relatedSessions('person-sessions', bag('Sessions', 'Sessions'))]],
      exhibitordetail: [[10, relatedSessions('exhibitor-sessions', bag('On stage', 'Sur scène'))]],
      eventthemedetail: [[10, relatedSessions('theme-sessions', bag('Sessions', 'Sessions'))]],
    },
    menuEntries: {
      mainmenu: [[20, sessionsEntry]],
      mainheader: [[20, sessionsEntry]],
      mainfooter: [[20, sessionsEntry]],
      pagefooter: [[20, sessionsEntry]],
    },
    configuration: {
      content: { hasSessions: true },
      companion: { useFavorites: true, sessionMessages: { allowAnonymous: false } },
    },
  }),
  // The special records are spread first, so a list named again below them would replace theirs
  // instead of being added to it.
  main: (event) => ({
    blocs: { home: [[25, dayByDay(event)]] },
    entities: {
      ...sessionCaseRecords(event),
      person: [{ id: judith, kinds: ['organiser', 'vip'] }],
      sessionperson: [camille, ines, noe, judith].flatMap((owner) => agendaOf(owner, event.sessions)),
      sessionmessage: sessionMessages(event),
    },
  }),
};
