/** The global search: its collections, its page, and a search box on the home page. */
import type { DemoFeature } from '../feature.ts';
import { bloc, content, header, page, titled } from '../templates/parts.ts';
import { bag } from '../text.ts';

/**
 * Builds the global search: which collections are indexed and with what weights, the page for the
 * results, and a teaser for the home page. The helper below expands a compact table, so `{ title:
 * 10 }` becomes `[{ key: 'title', weight: 10 }]`, in the order the fields are written. The page
 * and the configuration come from `both`, while the home teaser comes from `main`.
 */
const indexed = (weights: Record<string, number>) =>
  Object.entries(weights).map(([key, weight]) => ({ key, weight }));

/**
 * The `speakers` field of a session is written out after the spread because `indexed` yields just
 * a key and a weight, and this field also needs `linkTo`. The closing `map` adds `enabled: true`
 * last, so a new entry needs no flag, and an `enabled: false` written in an entry would be
 * overwritten.
 */
const collections = [
  {
    id: 'sessions',
    type: 'session',
    indexedFields: [
      ...indexed({ title: 10, kicker: 3, theme: 3, format: 3, description: 1 }),
      { key: 'speakers', weight: 1, linkTo: 'speaker' },
    ],
  },
  {
    id: 'speakers',
    type: 'speaker',
    indexedFields: indexed({ lastname: 10, firstname: 8, company: 4, jobTitle: 2 }),
  },
  {
    id: 'stands',
    type: 'exhibitor',
    label: bag('Exhibitors', 'Exposants'),
    indexedFields: indexed({ name: 10, tagline: 3, activity: 3, description: 1 }),
  },
  { type: 'eventtheme', indexedFields: indexed({ title: 10, description: 2 }) },
].map((collection) => ({ ...collection, enabled: true }));

const title = bag('Search', 'Recherche');

/** The results share a wide screen with the list of groups, so they have fewer columns than a full page. */
const customTemplates = {
  speakers: { template: 'speakeritem', itemsLayout: { default: 'col2', XS: 'col3', S: 'col4' } },
  stands: { template: 'exhibitoritem', itemsLayout: { default: 'col1', S: 'col2' } },
};

/**
 * The keys of `customTemplates` repeat the ids `speakers` and `stands` given in `collections`;
 * rename them together.
 */
const globalsearch = page(title, [
  bloc('globalsearch', [content('globalsearch-content', 'globalsearch', { customTemplates }, titled(title))]),
]);

const homeSearch = bloc('search', [
  content(
    'search-teaser',
    'teasersearch',
    {},
    {
      ...header(bag('What are you looking for?', 'Que cherchez-vous ?'), {
        description: bag(
          'A subject, a name, a stand: one word is enough.',
          'Un sujet, un nom, un stand : un mot suffit.',
        ),
      }),
      layout: { align: 'center' },
    },
  ),
]);

export const feature: DemoFeature = {
  both: () => ({
    pages: { globalsearch },
    configuration: { companion: { globalSearch: { enabled: true, collections } } },
  }),
  main: () => ({ blocs: { home: [[45, homeSearch]] } }),
};
