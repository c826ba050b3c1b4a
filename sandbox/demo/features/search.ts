/** The global search. */
import type { DemoEvent, DemoFeature } from '../feature.ts';
import { type Bloc, bloc, type Config, content, page, titled } from '../templates/parts.ts';
import { blocOrStandIn, hasModule } from '../templates/standIns.ts';
import { type Bag, bag } from '../text.ts';

const indexed = (...fields: [key: string, weight: number][]) =>
  fields.map(([key, weight]) => ({ key, weight }));

const searchCollections = [
  {
    type: 'session',
    enabled: true,
    indexedFields: indexed(['title', 10], ['byline', 6], ['kicker', 3], ['description', 1]),
  },
  {
    type: 'speaker',
    enabled: true,
    indexedFields: indexed(['lastname', 10], ['firstname', 8], ['company', 4], ['jobTitle', 2]),
  },
  {
    type: 'exhibitor',
    enabled: true,
    indexedFields: indexed(['name', 10], ['tagline', 3], ['description', 1]),
  },
  { type: 'eventtheme', enabled: true, indexedFields: indexed(['title', 10], ['description', 2]) },
];

/** Stand-in for the search: links to the main lists. */
const shortcuts = (event: DemoEvent): Bloc[] => {
  const shortcut = (id: string, icon: string, title: Bag, text: Bag, target: string) => ({
    id,
    icon,
    title,
    text,
    $link: { target },
  });
  const count = (list: unknown[], en: string, fr: string) =>
    bag(`${list.length} ${en}`, `${list.length} ${fr}`);
  return [
    bloc('doors', [
      content(
        'doors-list',
        'itemslist',
        {
          template: 'card',
          items: [
            shortcut(
              'door-sessions',
              'calendar',
              bag('Programme', 'Programme'),
              count(event.sessions, 'sessions', 'sessions'),
              'allsessions',
            ),
            shortcut(
              'door-speakers',
              'mic',
              bag('Speakers', 'Intervenants'),
              count(event.speakers, 'people', 'personnes'),
              'allspeakers',
            ),
            shortcut(
              'door-exhibitors',
              'store',
              bag('Exhibitors', 'Exposants'),
              count(event.exhibitors, 'stands', 'stands'),
              'allexhibitors',
            ),
          ],
        },
        titled(bag('What are you looking for?', 'Que cherchez-vous ?')),
      ),
    ]),
  ];
};

const globalsearch = (event: DemoEvent): Config =>
  page(
    bag('Search', 'Recherche'),
    blocOrStandIn(
      'module.search',
      'globalsearch',
      {},
      () => shortcuts(event),
      titled(bag('Search', 'Recherche')),
    ),
  );

export const feature: DemoFeature = {
  both: (event) => ({
    pages: { globalsearch: globalsearch(event) },
    configuration: {
      companion: { globalSearch: { enabled: hasModule('module.search'), collections: searchCollections } },
    },
  }),
};
