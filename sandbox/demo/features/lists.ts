/** The lists of sessions, speakers and exhibitors: the current generation at the fair, the older one at the council. */
import type { Entity } from '../../model.ts';
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { defineField } from '../fields.ts';
import { guid, randomFor } from '../random.ts';
import { longDate } from '../templates/items.ts';
import { bloc, type Config, content, menuEntry, page, titled } from '../templates/parts.ts';
import { type Bag, bag } from '../text.ts';

/**
 * Builds the list pages for sessions, speakers and exhibitors in two sets, one for each event,
 * from shared pieces: this helper wraps one content in one bloc and one page, and `sessionList`,
 * `speakerList` and `exhibitorList` hold the search and display options that both sets spread. The
 * `feature` then adds the fields and the entity values that the filters, sorting and grouping
 * read, so a filter and its field must change together. The content's id defaults to the type plus
 * `-content`, and the bloc's id is the type itself.
 */
const listPage = (title: Bag, type: string, properties: Config, id = `${type}-content`): Config =>
  page(title, [bloc(type, [content(id, type, properties, titled(title))])]);

const programme = bag('Programme', 'Programme');
const speakers = bag('Speakers', 'Intervenants');
const exhibitors = bag('Exhibitors', 'Exposants');
const partners = bag('Partners', 'Partenaires');

/** Filters through links from a theme's page only. */
const themeLinks = {
  name: 'eventThemes',
  fromEntities: 'eventthemes',
  mapping: { id: 'id', label: ['title'] },
  label: bag('Theme', 'Thème'),
  isHidden: true,
};

/**
 * Takes its choices from the speakers' entities and labels each with first name and last name. It
 * filters on the session's `speakers` field, which `relation` declares for both events.
 */
const bySpeaker = {
  name: 'speakers',
  fromEntities: 'speakers',
  mapping: { id: 'id', label: ['firstname', 'lastname'] },
  label: bag('Speaker', 'Intervenant'),
};

/**
 * Shared by both programmes. The council's spreads it and adds a select box with its own default
 * text.
 */
const byDay = { name: 'day', type: 'timeslotdays', label: bag('Day', 'Jour') };

/**
 * Holds what the two programmes have in common. The filters are a parameter because the events do
 * not have the same fields: `audience` and `recorded` are declared for the main event only.
 */
const sessionList = (searchablefields: Config[]): Config => ({
  template: 'sessionitem',
  pagerPosition: 'bottom',
  itemslabel: bag('sessions', 'sessions'),
  templateProperties: { canClickSpeakers: true, canClickEventThemes: true },
  filters: {
    textsearch: ['title', 'byline', 'description'],
    textsearchPlaceholder: bag('Search the programme', 'Chercher une session'),
    searchablefields,
  },
});

const speakerList: Config = {
  template: 'speakeritem',
  pagerPosition: 'bottom',
  itemslabel: bag('speakers', 'intervenants'),
  filters: {
    textsearch: ['firstname', 'lastname', 'company'],
    textsearchPlaceholder: bag('Search the speakers', 'Chercher une personne'),
    searchablefields: [{ name: 'country', isExpanded: true }],
  },
};

/**
 * `filters` is a nested object, so a page that spread this and then set `filters` itself would
 * lose the text search. Passing the filter fields as an argument avoids that.
 */
const exhibitorList = (searchablefields: Config[]): Config => ({
  template: 'exhibitoritem',
  pagerPosition: 'bottom',
  itemslabel: bag('exhibitors', 'exposants'),
  filters: {
    textsearch: ['name', 'tagline', 'description'],
    textsearchPlaceholder: bag('Search the exhibitors', 'Chercher un exposant'),
    searchablefields,
  },
});

/**
 * The exhibitors are sorted by `rank`, a number that `main` writes on each of them, and grouped by
 * `level` in the order given here. That order must agree with `levelRanks`. The same labels name
 * the groups and, for the last one, the page itself.
 */
const fairPages = {
  allsessions: listPage(programme, 'sessionslist', {
    ...sessionList([
      { name: 'theme', isExpanded: true },
      { name: 'format' },
      { name: 'audience' },
      { name: 'spoken' },
      bySpeaker,
      byDay,
      { name: 'hours', type: 'timeslothour', label: bag('Hours', 'Horaires') },
      { name: 'recorded', defaultText: bag('Any', 'Peu importe') },
      themeLinks,
    ]),
    itemsLayout: { default: 'col1', L: 'col2' },
    groupBy: [
      {
        name: 'timeslots',
        notSetLabel: bag('At any time', 'À toute heure'),
        display: { type: 'day', format: longDate },
      },
    ],
    groupByOptions: { showAsTabs: true },
  }),
  allspeakers: listPage(speakers, 'speakerslist', {
    ...speakerList,
    itemsLayout: { default: 'col2', XS: 'col3', S: 'col4' },
  }),
  allexhibitors: listPage(exhibitors, 'exhibitorslist', {
    ...exhibitorList([{ name: 'level', isExpanded: true }, { name: 'activity' }, themeLinks]),
    sort: { propName: 'rank' },
    groupBy: [
      {
        name: 'level',
        order: [
          { key: 'major', labels: bag('Major partners', 'Grands partenaires') },
          { key: 'partner', labels: partners },
          { key: 'exhibitor', labels: exhibitors },
        ],
      },
    ],
  }),
};

/**
 * Grouping uses the start of the first timeslot, cut down to its day: sessions at 09:00 and 14:30
 * on one date fall into the same group, whereas without `startOfDay` each time would make its own.
 * Later timeslots of a session play no part in it.
 */
const councilPages = {
  allsessions: listPage(
    programme,
    'allsessions',
    {
      ...sessionList([
        { ...byDay, display: { type: 'select' }, defaultText: bag('Both days', 'Les deux jours') },
        { name: 'format', isExpanded: true },
        bySpeaker,
        themeLinks,
      ]),
      pageSize: 6,
      itemsLayout: 'col1',
      groupBy: [{ name: 'timeslots[0].startDate', date: { startOfDay: true, format: longDate } }],
    },
    // Session items look for this id to offer their calendar export.
    'sessionssearch',
  ),
  allspeakers: listPage(speakers, 'allspeakers', {
    ...speakerList,
    itemsLayout: { default: 'col2', XS: 'col3', S: 'col4' },
  }),
  allexhibitors: listPage(exhibitors, 'allexhibitors', {
    ...exhibitorList([{ name: 'level', isExpanded: true }, themeLinks]),
    pageSize: 6,
  }),
};

/**
 * The keys are the values stored on sessions and the bags are their labels. `sessionFacets` draws
 * from these keys, and `nightWalk` names `everyone` literally, so renaming a key means changing it
 * there too.
 */
const audiences = {
  everyone: bag('Everyone', 'Tout public'),
  elected: bag('Elected officials', 'Élus'),
  planners: bag('Planners and engineers', 'Urbanistes et ingénieurs'),
  students: bag('Students', 'Étudiants'),
};

/** Links such as "sessions?eventThemes=<id>" only filter on fields of the field template. */
const relation = (key: string, labels: Bag) => defineField(key, 'entitylist', labels, { isStatic: true });

/**
 * Returns a partial record that adds two values to an existing session by its id. A `talk` counts
 * as recorded, a `workshop` does not. The audience is drawn with a generator keyed by the
 * session's id, so it does not depend on the session's place in the programme.
 */
function sessionFacets({ id, format }: DemoEvent['sessions'][number]): Entity {
  const random = randomFor(`facets:${id}`);
  return {
    id,
    recorded: ['keynote', 'plenary', 'talk'].includes(format),
    audience: random.some(Object.keys(audiences), random.int(1, 2)),
  };
}

/** It runs past midnight, so the day filter finds it on both days. */
function nightWalk({ sessions: [model], calendar }: DemoEvent): Entity[] {
  // The night walk is a variation on the first session, so an event without sessions gets none.
  if (!model) return [];
  const room = { id: guid('room:Quai d’accueil'), name: 'Quai d’accueil' };
  // From 23:00 on day 0 to 01:00 on day 1, which matches the two hours in the description.
  const hours = { startDate: calendar.at(0, '23:00'), endDate: calendar.at(1, '01:00') };
  // The first session fills in any property not listed here, so the lists below it must be emptied
  // explicitly: otherwise the walk would show that session's speakers and exhibitors. The new id
  // is what makes it a separate session instead of a change to the first.
  return [
    {
      ...model,
      id: guid('session:night-walk'),
      title: bag('The banks by lantern light', 'Les berges à la lanterne'),
      kicker: bag('Night walk', 'Marche de nuit'),
      description: bag(
        'Two hours along the river, to hear what the city sounds like once the traffic has gone to bed.',
        'Deux heures le long du fleuve, pour entendre la ville une fois la circulation couchée.',
      ),
      format: 'visit',
      byline: '',
      speakers: [],
      exhibitors: [],
      isForAllAttendees: false,
      recorded: false,
      audience: ['everyone'],
      timeslots: [{ id: guid('timeslot:night-walk'), ...hours, room }],
    },
  ];
}

/**
 * The position plus 1 is the rank: `major` gets 1, `partner` 2 and `exhibitor` 3. A level missing
 * from this array would get 0, from an `indexOf` of -1, and so sort before the major partners in
 * ascending order.
 */
const levelRanks = ['major', 'partner', 'exhibitor'];
const exhibitorsEntry = menuEntry(exhibitors, 'store', { target: 'allexhibitors' });

export const feature: DemoFeature = {
  both: () => ({
    fields: {
      Session: [relation('speakers', speakers), relation('eventThemes', bag('Themes', 'Thèmes'))],
      Exhibitor: [relation('eventThemes', bag('Themes', 'Thèmes'))],
    },
  }),
  // The fields for `audience` and `recorded` are declared next to the session values that fill
  // them. The night walk comes with both values already set, so it does not pass through
  // `sessionFacets`.
  main: (event) => ({
    pages: fairPages,
    fields: {
      Session: [
        defineField('audience', 'multiselectlist', bag('Audience', 'Public'), { values: audiences }),
        defineField('recorded', 'bool', bag('Recorded', 'Enregistrée')),
      ],
    },
    entities: {
      session: [...event.sessions.map(sessionFacets), ...nightWalk(event)],
      exhibitor: event.exhibitors.map(({ id, level }) => ({ id, rank: levelRanks.indexOf(level) + 1 })),
    },
  }),
  // Adds the exhibitors' menu entry here because the exhibitors feature adds its own for the main
  // event only.
  second: () => ({
    pages: councilPages,
    menuEntries: { mainmenu: [[40, exhibitorsEntry]], mainheader: [[40, exhibitorsEntry]] },
  }),
};
