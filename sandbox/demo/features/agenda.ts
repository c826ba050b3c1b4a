/** The programme by day, the user's own agenda, and the calendar links. */
import type { Entity } from '../../model.ts';
import { toIsoDate } from '../calendar.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { camille, ines, judith, noe } from '../people.ts';
import { guid } from '../random.ts';
import { longDate, themeColourStyles, timeFormat } from '../templates/items.ts';
import {
  action,
  bloc,
  type Config,
  content,
  field,
  group,
  menuEntry,
  node,
  optionalField,
  page,
  titled,
} from '../templates/parts.ts';
import { type Bag, bag } from '../text.ts';

/**
 * Both the title of the programme page and the label of its menu entry, so the two cannot drift
 * apart.
 */
const dayByDay = bag('Day by day', 'Jour par jour');
const atAGlance = bag('At a glance', 'En un coup d’œil');
/**
 * Used for the page title, the heading of the content and the menu entry of the agenda, in the
 * main event and the second one alike.
 */
const myAgenda = bag('My agenda', 'Mon agenda');
const saveTheDate = bag('Save the date', 'Retenir la date');
const sessionsToCalendar = action(bag('Add to my calendar', 'Ajouter à mon calendrier'), {
  action: 'addSessionsToCalendar',
});

/** What the organiser adds to the sessions of a day of the fair. */
function fairDay({ calendar }: DemoEvent, day: number): Config {
  // Turns two times of day into dates on the given day, so the items below state only hours.
  // `more` is spread last: it can add keys, as the session picker does with its id and button
  // label, and would also replace one of the five standard keys if it repeated its name.
  const entry = (
    kind: string,
    from: string,
    to: string,
    title: Bag,
    description: Bag,
    more: Config = {},
  ) => ({
    kind,
    title,
    description,
    startDate: calendar.at(day, from),
    endDate: calendar.at(day, to),
    ...more,
  });
  // biome-ignore format: the texts of an entry on one line each
  const items = [
    entry('Static', '08:30', '09:30',
      bag('The blue doors open at 8:30', 'Les portes bleues ouvrent à 8 h 30'),
      bag('Badges at the <b>welcome quay</b>, coffee by the river.', 'Badges au <b>quai d’accueil</b>, café côté fleuve.')),
    entry('Break', '12:30', '14:00',
      bag('Lunch', 'Déjeuner'),
      bag('Six kitchens, between the stands and the river.', 'Six cuisines, entre les stands et le fleuve.')),
    entry('SessionPicker', '14:00', '14:45',
      bag('Your choice after lunch', 'Votre choix après le déjeuner'),
      bag('Four rooms at the same time: pick yours.', 'Quatre salles à la même heure : à vous de choisir.'),
      { id: `afternoon-${day + 1}`, buttonLabel: bag('Choose a session', 'Choisir une session') }),
    entry('Break', '16:00', '16:30',
      bag('Tea', 'Goûter'),
      bag('On the terrace, weather permitting.', 'Sur la terrasse, si le temps le permet.')),
  ];
  // `day` counts from 0, since the caller passes array indexes, but the picker's id counts from 1:
  // day 0 gets 'afternoon-1'. The items all lie between the opening hours given here, 08:30 to
  // 19:00, so an earlier or later item calls for a look at these two values as well.
  return {
    day: calendar.at(day),
    openingStart: calendar.at(day, '08:30'),
    openingEnd: calendar.at(day, '19:00'),
    items,
  };
}

/** A session in the programme, whose frame already shows the time. */
const programmeSession: Config = {
  template: group(
    'div',
    'slot',
    [
      node('h3', 'slot-title', { fields: [field('title')] }),
      group('p', 'slot-facts bloc-lighttext', [
        optionalField('strong', 'slot-room', 'timeslots[0].room.name'),
        optionalField('span', 'slot-byline', 'byline'),
      ]),
    ],
    { dynamicClasses: [{ name: 'theme', prefix: 'theme-' }] },
  ),
  customCSS: `${themeColourStyles}
##contentid .slot-title { font-size: 1.125rem; line-height: 1.3; font-weight: 900; text-wrap: pretty; }
##contentid .slot-facts { margin-top: 4px; font-size: .875rem; }
##contentid .slot-room::before { content: ''; display: inline-block; width: 8px; height: 8px; margin-right: 6px; border-radius: 50%; background: var(--tone); }
##contentid .slot-byline::before { content: ' · '; }`,
};

/** A row of the agenda in the user's space. */
const agendaitem: Config = {
  template: group('div', 'agendarow card', [
    group('p', 'agendarow-facts', [
      node('strong', 'bloc-accent', { fields: [field('startDate', { dateFormat: timeFormat })] }),
      optionalField('span', 'agendarow-place bloc-lighttext', 'location'),
    ]),
    node('h3', 'agendarow-title', { fields: [field('title')] }),
    group('p', 'agendarow-persons bloc-lighttext', [
      { type: 'agendaitempersons', properties: { showCompany: true } },
    ]),
    { type: 'agendaitemactions', properties: { lightButton: true } },
  ]),
  customCSS: `##contentid .agendarow { display: grid; grid-template-columns: minmax(0, 1fr); gap: 6px; padding: 14px 16px; }
##contentid .agendarow p { margin: 0; font-size: .875rem; }
##contentid .agendarow :is(p, div):empty { display: none; }
##contentid .agendarow-place::before { content: ' · '; }
##contentid .agendarow-title { font-size: 1.125rem; font-weight: 900; text-wrap: pretty; }
##contentid .agendarow .agendaitem-actions { margin-top: 6px; }`,
};

/**
 * Shared frame of the two programme pages. `properties` is spread after the default date and time
 * formats, so a caller can replace either; the title is used for both the page and its content,
 * and the actions sit beside that title.
 */
const programmePage = (title: Bag, properties: Config, actions: Config[]): Config =>
  page(title, [
    bloc(
      'eventagenda',
      [
        content(
          'eventagenda-content',
          'eventagenda',
          { dayFormat: longDate, timeFormat, ...properties },
          { ...titled(title), actions },
        ),
      ],
      { themePreset: 'whitebloc' },
    ),
  ]);

/**
 * The two events differ only in `properties`: the main one groups by time slot and names a session
 * template, the second passes an empty object and keeps just the default formats. The first action
 * leads to the page registered under the key `glance`.
 */
const eventagenda = (properties: Config) =>
  programmePage(dayByDay, properties, [action(atAGlance, { content: 'glance' }), sessionsToCalendar]);

/**
 * Built once and given to both events, as it depends on neither. The name 'programmesession' must
 * stay equal to the key under which `both` registers the template.
 */
const glance = programmePage(
  atAGlance,
  { isInlineCalendar: true, disableGroupItemsByHour: true, sessiontemplate: 'programmesession' },
  [action(saveTheDate, { action: 'addEventToCalendar' })],
);

/**
 * `type` does three jobs: it is the id of the bloc, the kind of content and the start of the
 * content's id, so 'myagenda' gives 'myagenda-content'. `properties` comes last and can therefore
 * replace the template or the layout as well as add filters.
 */
const agenda = (type: string, properties: Config): Config =>
  page(myAgenda, [
    bloc(type, [
      content(
        `${type}-content`,
        type,
        { template: 'sessionofday', itemsLayout: 'col1', ...properties },
        titled(myAgenda),
      ),
    ]),
  ]);

/** Camille's meetings in the less usual states. Each person is an id and a status. */
function meetings({ calendar, attendees }: DemoEvent): Entity[] {
  // Skips the first five attendees and takes the sixth and seventh as partners. The event must
  // have at least seven; with fewer, one of these is undefined and its meeting would hold a person
  // without an id.
  const [first, second] = attendees.slice(5).map(({ id }) => id);
  // biome-ignore format: one meeting a line
  const planned = [
    { title: 'Trois cours d’école, un seul marché', status: 'Accepted', day: 1, from: '10:15', to: '10:40', room: 'Café du quai', people: [[first, 'Canceled'], [camille, 'Accepted'], [judith, 'Accepted']] },
    { title: 'Visite de l’entrepôt', status: 'Canceled', day: 1, from: '16:00', to: '16:25', room: 'Quai d’accueil', people: [[noe, 'Canceled'], [camille, 'Accepted']] },
    { title: 'Bancs et fontaines', status: 'Declined', day: 2, from: '12:40', to: '13:00', room: 'Le Belvédère', people: [[second, 'Accepted'], [camille, 'Declined']] },
    { title: 'Dernier café avant le train', status: 'Accepted', day: 2, from: '18:20', to: '18:50', people: [[ines, 'Accepted'], [camille, 'Accepted']] },
  ];
  // The first person listed becomes the owner, so the order inside `people` matters. A person's
  // own status is kept apart from that of the meeting: in the second row the meeting is cancelled
  // while camille still stands as accepted. Ids are made from the title, so each title must be
  // unique. The last row has no room and gets an empty list of timeslots, yet keeps its start and
  // end dates.
  return planned.map(({ title, status, day, from, to, room, people }) => {
    const slot = { startDate: calendar.at(day, from), endDate: calendar.at(day, to) };
    return {
      id: guid(`meeting:${title}`),
      title,
      status,
      ...slot,
      timeslots: room ? [{ key: guid(`meeting-slot:${title}`), ...slot, roomName: room }] : [],
      meetingCreationDate: toIsoDate(calendar.at(-3, '11:00')),
      meetingPersons: people.map(([personId, ownStatus], index) => ({
        id: guid(`meeting-person:${title}:${index}`),
        personId,
        status: ownStatus,
        isOwner: index === 0,
        exhibitorAccountId: null,
      })),
    };
  });
}

/**
 * One entry object, placed in the main menu and the page footer of both events.
 */
const dayByDayEntry = menuEntry(dayByDay, 'clock', { target: 'eventagenda' });
/**
 * A function because the target differs: 'me/agenda' in the main event, 'agenda' in the second.
 */
const agendaEntry = (target: string) => menuEntry(myAgenda, 'calendar-check', { target });

export const feature: DemoFeature = {
  // Holds what the two events share. The key `programmesession` is all lower case, unlike the
  // constant, because the pages refer to the template by that string.
  both: () => ({
    contentPages: { glance },
    itemTemplates: { programmesession: programmeSession, agendaitem },
    menuEntries: { mainmenu: [[22, dayByDayEntry]], pagefooter: [[22, dayByDayEntry]] },
    configuration: { networking: { hasMeetings: true } },
  }),
  // `Array.from` calls `fairDay` once for each day with the index as its day, so an event of three
  // days gets days 0, 1 and 2, each with the same four items at its own dates.
  main: (event) => ({
    // The main menu has its link to the user's own space.
    menuEntries: { mainfooter: [[25, agendaEntry('me/agenda')]] },
    pages: {
      eventagenda: eventagenda({ groupByTimeSlot: true, sessiontemplate: 'programmesession' }),
      agenda: agenda('myagenda', {
        filters: {
          textsearch: ['title', 'byline'],
          textsearchPlaceholder: bag('Search my sessions', 'Chercher une session'),
          searchablefields: [{ name: 'theme' }],
        },
      }),
    },
    configTemplates: {
      'event-agenda': { days: Array.from({ length: event.days }, (_, day) => fairDay(event, day)) },
    },
    entities: { meeting: meetings(event) },
  }),
  // The organiser adds nothing to the days here, hence the empty list. The agenda is filled
  // instead with one record for each talk or panel, linking it to camille; sessions of other
  // formats are left out. Person and session both go into the id, so two sessions never share the
  // same seed.
  second: ({ sessions }) => ({
    menuEntries: {
      mainfooter: [[25, agendaEntry('agenda')]],
      personal: [[20, agendaEntry('agenda')]],
    },
    pages: {
      eventagenda: eventagenda({}),
      agenda: agenda('agenda', { filters: { textsearch: ['title', 'byline'] } }),
    },
    configTemplates: { 'event-agenda': { days: [] } },
    entities: {
      sessionperson: sessions
        .filter(({ format }) => format === 'talk' || format === 'panel')
        .map(({ id }) => ({
          id: guid(`agenda:${camille}:${id}`),
          sessionId: id,
          personId: camille,
          status: 'Active',
        })),
    },
  }),
};
