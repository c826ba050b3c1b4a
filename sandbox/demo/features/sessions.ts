/** The programme: session lists and details, registrations and questions. */
import type { Entity } from '../../model.ts';
import { dayName, daysOf, sessionsOfDay } from '../eventDays.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { camille, ines, judith, messageAuthor, noe } from '../people.ts';
import type { Session } from '../programme.ts';
import { guid, randomFor } from '../random.ts';
import { detailPage } from '../templates/details.ts';
import { themeColourStyles, timeFormat } from '../templates/items.ts';
import { filterField, sessionList } from '../templates/lists.ts';
import {
  action,
  type Bloc,
  background,
  bloc,
  type Config,
  field,
  group,
  menuEntry,
  node,
  optionalField,
  page,
  titled,
} from '../templates/parts.ts';
import { actionsOf, blocOrStandIn, programmeByDay, relatedSessions } from '../templates/standIns.ts';
import { bag, same } from '../text.ts';

const sessionsEntry = menuEntry(bag('Programme', 'Programme'), 'calendar', { target: 'allsessions' });

/** Lists of a single day name the day in their title, so their items leave it out. */
export const sessionItem = (withDay: boolean): Config => ({
  itemsLayout: { default: 'col1', M: 'col2' },
  itemsAlign: 'left',
  template: group(
    'div',
    'session',
    [
      group('div', 'session-when', [
        ...(withDay
          ? [optionalField('span', 'session-day', 'timeslots[0].startDate', { dateFormat: 'ddd D' })]
          : []),
        optionalField('strong', 'session-start', 'timeslots[0].startDate', { dateFormat: timeFormat }),
        optionalField('span', 'session-room', 'timeslots[0].room.name'),
      ]),
      group('div', 'session-what', [
        optionalField('span', 'session-kicker', 'kicker'),
        node('h3', 'session-title', { fields: [field('title')] }),
        optionalField('p', 'session-byline', 'byline'),
      ]),
    ],
    { dynamicClasses: [{ name: 'theme', prefix: 'theme-' }] },
  ),
  customCSS: `${themeColourStyles}
##contentid .velmar-item { display: flex; }
##contentid .session { flex: 1; display: flex; min-height: 112px; overflow: hidden; border-radius: 14px; background: #fff; color: #17181c; text-align: left; text-decoration: none; box-shadow: 0 1px 2px rgba(23, 24, 28, .08); transition: box-shadow .2s, transform .2s; }
##contentid a.session:hover { transform: translateY(-2px); box-shadow: 0 8px 22px rgba(23, 24, 28, .12); }
##contentid .session-when { flex: 0 0 clamp(100px, 5rem, 34%); min-width: 0; display: flex; flex-direction: column; gap: 3px; padding: 16px 8px 16px 14px; box-sizing: border-box; background: var(--tint); }
##contentid .session-start { font-size: 1.0625rem; line-height: 1.25; font-weight: 900; white-space: nowrap; }
##contentid .session-day { font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .session-day::first-letter { text-transform: uppercase; }
##contentid .session-room { font-size: .8125rem; line-height: 1.3; }
##contentid .session-what { flex: 1; min-width: 0; padding: 15px 16px 16px; }
##contentid .session-kicker { display: block; margin-bottom: 4px; font-size: .8125rem; font-weight: 700; color: var(--tone); }
##contentid .session-title { margin: 0; font-size: 1.125rem; line-height: 1.28; font-weight: 900; text-wrap: balance; }
##contentid .session-byline { margin: 6px 0 0; font-size: .875rem; line-height: 1.35; color: #5a5f6b; }`,
});

const allsessions = (event: DemoEvent): Config =>
  page(
    bag('Programme', 'Programme'),
    blocOrStandIn(
      'module.sessions',
      'sessionslist',
      {
        template: 'sessionitem',
        filters: {
          textsearch: ['title', 'byline', 'description'],
          textsearchPlaceholder: bag('Search the programme', 'Chercher dans le programme'),
          searchablefields: [
            filterField('timeslotday', 'timeslotdays'),
            filterField('theme'),
            filterField('format'),
            filterField('spoken'),
          ],
        },
      },
      () => programmeByDay(event),
      titled(bag('Programme', 'Programme')),
    ),
  );

const sessiondetail = detailPage(
  'session',
  ['title'],
  [
    background('detail-picture', 'picture'),
    optionalField('p', 'detail-kicker', 'kicker'),
    node('h1', 'detail-title', { fields: [field('title')] }),
    node('p', 'detail-facts', {
      fields: [
        field('timeslots[0].startDate', { dateFormat: `dddd D MMMM, ${timeFormat}` }),
        { text: same('–') },
        field('timeslots[0].endDate', { dateFormat: timeFormat }),
      ],
    }),
    optionalField('p', 'detail-place', 'timeslots[0].room.name'),
    optionalField('p', 'detail-text', 'description'),
  ],
  [],
);

/** The rooms where one session of each slot takes place. */
const mainRooms = new Set<string>(['La Nef', 'L’Agora', 'Quai d’accueil', 'La Salle haute']);

/** The current day's highlights; the first day's before the event, the last day's after it. */
const today = (event: DemoEvent): Bloc => {
  const days = daysOf(event);
  return bloc(
    'today',
    days.map((date, index) =>
      sessionList(
        `today-${index + 1}`,
        sessionsOfDay(event, date)
          .filter(({ timeslots }) => mainRooms.has(timeslots[0]!.room.name))
          .slice(0, 8),
        {
          ...titled(bag('Highlights of the day', 'Les temps forts du jour'), { preTitle: dayName(date) }),
          scheduled: { start: index ? date : null, end: days[index + 1] ?? null },
          actions: [action(bag('Whole programme', 'Tout le programme'), { target: 'allsessions' })],
          template: 'sessionofday',
        },
      ),
    ),
    { themePreset: 'lightgreybloc' },
  );
};

const overlaps = (a: Session, b: Session) => {
  const [first, second] = [a.timeslots[0]!, b.timeslots[0]!];
  return first.startDate < second.endDate && second.startDate < first.endDate;
};

/** A random agenda without overlapping sessions. */
function agendaOf(owner: string, sessions: Session[]): Entity[] {
  const random = randomFor(`agenda:${owner}`);
  const chosen: Session[] = [];
  for (const session of sessions) {
    if (session.isForAllAttendees || !random.chance(0.3)) continue;
    if (!chosen.some((other) => overlaps(other, session))) chosen.push(session);
    if (chosen.length === 12) break;
  }
  return chosen.map((session) => ({
    id: guid(`agenda:${owner}:${session.id}`),
    sessionId: session.id,
    personId: owner,
    status: 'Active',
    participationDate: null,
  }));
}

const questions: [session: number, text: string, likes: number][] = [
  [0, 'Que sont devenus les poissons pendant les travaux ?', 24],
  [0, 'How did you pay for the first hundred metres?', 31],
  [0, 'Et les caves du boulevard ?', 12],
  [1, 'Who cleans the steps after high tide?', 9],
  [2, 'Les élèves ont-ils gardé un morceau d’asphalte en souvenir ?', 17],
];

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
    pages: { allsessions: allsessions(event), sessiondetail },
    itemTemplates: { sessionitem: sessionItem(true), sessionofday: sessionItem(false) },
    blocs: {
      home: [[20, today(event)]],
      persondetail: [
        [10, ...relatedSessions('person-sessions', event.sessions, 'speakers', bag('Sessions', 'Sessions'))],
      ],
      exhibitordetail: [
        [
          10,
          ...relatedSessions(
            'exhibitor-sessions',
            event.sessions,
            'exhibitors',
            bag('On stage', 'Sur scène'),
          ),
        ],
      ],
      eventthemedetail: [
        [
          10,
          ...relatedSessions('theme-sessions', event.sessions, 'eventThemes', bag('Sessions', 'Sessions')),
        ],
      ],
    },
    detailNodes: { sessiondetail: [[10, ...actionsOf('module.commonteasers')]] },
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
  main: (event) => ({
    entities: {
      sessionperson: [camille, ines, noe, judith].flatMap((owner) => agendaOf(owner, event.sessions)),
      sessionmessage: sessionMessages(event),
    },
  }),
};
