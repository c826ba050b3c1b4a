/*
 * Checks what gets indexed, how hits are scored and which spellings find each other, on
 * collections built in memory. `index` turns plain records into an indexed collection with the
 * standard pipeline, and `search` hands such collections to `runSearch` with both pipelines, so no
 * worker takes part. Most expectations are written out by hand, while the last test compares
 * `runSearch` with `plainSearch` on generated records.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { EntityFieldTemplate, OpenRecord } from '#app/types/records.ts';
import { indexCollection } from './indexCollection.ts';
import { runSearch } from './runSearch.ts';
import { createPipelines } from './searchIndex.ts';
import type { IndexedCollection, SearchRequest } from './searchTypes.ts';
import { plainSearch } from './testPlainSearch.ts';

beforeEach(() => {
  for (const method of ['debug', 'time', 'timeEnd'] as const) vi.spyOn(console, method).mockReturnValue();
});

const pipelines = createPipelines('en');
const valuesList = [{ key: 'it', valuesList: [{ key: 'ds', labels: { en: 'Data Science' } }] }];
const fields: EntityFieldTemplate[] = [
  { key: 'title', type: 'Text' },
  { key: 'lastname', type: 'Text' },
  { key: 'description', type: 'MultilineText', isLocalizable: true },
  { key: 'track', type: 'SelectList', valuesList },
  { key: 'levels', type: 'MultiSelectList', valuesList },
];
/**
 * "notInTemplate" has no entry in `fields`, so its text must stay out of the index. The fields
 * added by `map` have no weight and count as 1.
 */
const indexedFields = [
  { key: 'title', weight: 10 },
  { key: 'lastname', weight: 5 },
  { key: 'speakers', weight: 1, linkTo: 'speaker' },
  ...['description', 'track', 'levels', 'notInTemplate'].map((key) => ({ key })),
];

/**
 * The id is the plural of the type, which tells the two apart: `linkTo: 'speaker'` matches by
 * type, while `from` lists the ids.
 */
const index = (type: string, items: OpenRecord[]) =>
  indexCollection(
    'en',
    { id: `${type}s`, type, indexedFields, items, template: { entityName: type, template: { fields } } },
    pipelines[0],
  );

const search = (collections: IndexedCollection[], searchterm: string, more?: Partial<SearchRequest>) =>
  runSearch({ id: 'r1', searchterm, ...more }, { eventid: 'e1', language: 'en', collections }, ...pipelines);

const example = () => [
  index('session', [
    { id: 'A', title: 'Data Science', speakers: [{ id: 'S1' }] },
    { id: 'B', title: 'Mobile Apps' },
    { id: 'C', title: 'Mobile Network' },
    { id: 'D', title: 'The art of data' },
  ]),
  index('speaker', [{ id: 'S1', lastname: 'Martin' }]),
];

// A stop word leaves an empty place in the phrase, hence the two spaces where "of" stood. The
// label of a list value becomes one token and no phrase, and a multi-select value that is not an
// array gives nothing.
test.each([
  [{ title: 'The art of data' }, ['0e', 'art', 'tata'], ['0e art  tata']],
  [{ description: { en: 'Phone', fr: 'Téléphone' } }, ['fone'], ['fone']],
  [{ description: { fr: 'Téléphone' }, notInTemplate: 'Phone' }, [], []],
  [{ track: 'ds' }, ['tata ssiense'], []],
  [{ track: 'gone', levels: ['gone', 'ds'] }, ['tata ssiense'], []],
  [{ levels: 'ds' }, [], []],
])('%j is indexed', (item, tokens, phrases) => {
  const [indexed] = index('session', [item]).indexedItems;
  expect([...indexed!.tokens.keys()]).toEqual(tokens);
  expect([...indexed!.rawdata.keys()]).toEqual(phrases);
});

test('every occurrence counts, with a weight of 1 for a field that has none', () => {
  const sessions = index('session', [{ title: 'Data data', description: { en: 'data' } }]);
  // Two occurrences in the title at weight 10 and one in the description at weight 1 make 21,
  // times 0.7 for an equal standard token: 14.7.
  expect(search([sessions], 'data')?.items[0]?.score).toBeCloseTo(0.7 * (2 * 10 + 1));
});

// "mobile network" gives C 5 * 2 * 10 = 100 for the phrase exactly as typed, and 17 for each word
// (10 raw, 7 standard): 134. With capitals the phrase differs from the indexed one and counts 2 *
// 2 / 3 * 10 = 13.33, which makes 47.33. "martin" gives A (0.5 + 0.3) * 5 = 4 through its speaker.
test.each([
  ['data', 'A 7, D 7'],
  ['data science', 'A 27.33, D 7'],
  ['mobile', 'B 17, C 17'],
  ['mobile network', 'C 134, B 17'],
  ['Mobile Network', 'C 47.33, B 17'],
  ['martin', 'S1 8.5, A 4'],
  ['art of data', 'D 24, A 9, S1 6.5'],
  ['the art', 'D 17, S1 6.5, A 2'],
  ['“martin”,', 'S1 8.5, A 4'],
  ['mob', 'B 13, C 13'],
  ['  ', ''],
  ['m', undefined],
])('"%s" finds %s', (term, expected) => {
  // The unary plus drops trailing zeros, so 7.00 reads "7". A term that is too short leaves `hits`
  // undefined, unlike the empty string of a search without hits.
  const hits = search(example(), term)?.items.map(({ item, score }) => `${item.id} ${+score.toFixed(2)}`);
  expect(hits?.join(', ')).toBe(expected);
});

test.each(["maîtrise d'oeuvre", 'maîtrise d’œuvre', 'ŒUVRE', 'Oeuvre'])(
  '"%s" is found in either spelling',
  (term) => {
    const sessions = index('session', [
      { id: 'A', title: 'Maîtrise d’œuvre' },
      { id: 'B', title: "Main d'oeuvre" },
    ]);
    // Sorting the ids leaves the ranking out of this test, as the two spellings need not score
    // alike.
    expect(
      search([sessions], term)
        ?.items.map(({ item }) => item.id)
        .sort(),
    ).toEqual(['A', 'B']);
  },
);

test.each(['strauss', 'STRAUẞ', 'ibrahim', 'елкина'])('"%s" is found in another spelling', (term) => {
  const people = ['Strauß', 'İbrahim', 'Ёлкина'].map((lastname) => ({ lastname }));
  expect(search([index('speaker', people)], term)?.items).toHaveLength(1);
});

// The parts must stand next to each other in the same order, so titles with one part or with the
// parts reversed stay out. "to-the" consists of stop words, which leaves no token to look up.
test.each([
  ['Jean-Pierre', 'Jean Pierre'],
  ['Pierre-Jean', undefined],
  ['rain‑garden,', 'The rain garden'],
  ['face-to-face', 'Face to face'],
  ['to-the', undefined],
])('"%s" with its hyphen finds "%s"', (term, expected) => {
  const titles = [
    'Jean Pierre',
    'Jean',
    'Pierre',
    'The rain garden',
    'Garden in the rain',
    'Face to face',
    'Face',
  ];
  const items = titles.map((title) => ({ title }));
  expect(search([index('session', items)], term)?.items.map(({ item }) => item.title)).toEqual(
    [expected].filter(Boolean),
  );
});

test('the collections with hits are listed in their own order', () => {
  // S1 scores higher than A here, yet "sessions" comes first, because `from` is gathered before
  // the hits are sorted by score.
  expect(search(example(), 'martin')?.from).toEqual(['sessions', 'speakers']);
  expect(search(example(), 'data')?.from).toEqual(['sessions']);
});

// Hiding D lets A move up, so hidden records must go before the limit is applied. An id hidden for
// speakers has no effect on a session with the same id.
test.each([
  [{}, ['D', 'S1']],
  [{ session: ['D'] }, ['A', 'S1']],
  [{ speaker: ['D'] }, ['D', 'S1']],
])('without %j, a collection contributes as many of its best hits as the request allows', (hidden, ids) => {
  const { items } = search(example(), 'art of data', { hidden, options: { maxItemsPerCollection: 1 } })!;
  expect(items.map(({ item }) => item.id)).toEqual(ids);
});

test('hits, order and scores equal those of a full scan, to the last digit', () => {
  const words = 'art martin Martine party data database of mobile automobile network work'.split(' ');
  let seed = 7;
  // A fixed seed gives the same records and terms on every run, so a failure can be repeated. The
  // product stays below 2^46, which a number holds exactly.
  const below = (limit: number) => {
    seed = (seed * 16807) % 2147483647;
    return seed % limit;
  };
  const list = <T>(length: number, make: (id: number) => T) => Array.from({ length }, (_, id) => make(id));
  const text = (most: number) => list(1 + below(most), () => words[below(words.length)]).join(' ');
  // With 150 sessions, the limit of 40 hits per collection can take effect. Stub ids run from 0 to
  // 24 but speakers only to 19, so some links lead to no record.
  const collections = [
    index(
      'session',
      list(150, (id) => ({
        id,
        title: text(3),
        description: { en: text(9) },
        speakers: list(below(4), () => ({ id: below(25) })),
      })),
    ),
    index(
      'speaker',
      list(20, (id) => ({ id, lastname: text(3) })),
    ),
  ];
  for (const term of list(100, () => text(3))) {
    expect(search(collections, term)?.items).toEqual(plainSearch(term, collections, ...pipelines));
  }
});
