/*
 * Runs the selection of a bloc's items against one small fixture and compares the ids that remain,
 * so a case fails on a wrong item as well as on a wrong order. The table and the entity cases
 * share a helper that fixes the user, while the shuffle and several-key cases call the functions
 * directly.
 */
import { expect, it, vi } from 'vitest';
import { SortAndFilterItems, type SortAndFilterProperties, sortItems } from './SortAndFilterItems.ts';

/**
 * The null entry has to be dropped, `none` has only falsy values to sort or filter by, and `kind`
 * is a choice object in one item but a plain key in others.
 */
const items = [
  {
    id: 'b',
    title: { en: 'Boats', fr: 'Zones' },
    seats: 20,
    kind: { key: 'talk', label: 'Talk' },
    themes: ['x'],
  },
  null as never,
  { id: 'none', seats: 0, kind: '' },
  { id: 'a', title: { en: 'arches', fr: 'Arches' }, seats: 3, kind: 'talk', themes: ['y', 'z'] },
  { id: 'c', title: { en: 'Cranes' }, seats: 100, kind: 'visit', entity: { id: 's1' } },
];

/**
 * The spread turns a left-out `entity` into an empty object, so these calls do have a page entity.
 */
const selectIds = (properties: SortAndFilterProperties, entity?: object, code = 'en') =>
  SortAndFilterItems({ name: 'me' }, { currentLanguageCode: code }, items, properties, false, { ...entity })
    .map(({ id }) => id)
    .join(' ');

const byTitle = { propName: 'title' };

it.each<[string, SortAndFilterProperties, string]>([
  ['no options', {}, 'b none a c'],
  ['titles, those without one first', { sort: byTitle }, 'none a b c'],
  ['titles descending, those without one last', { sort: { ...byTitle, order: 'desc' } }, 'c b a none'],
  ['numbers as numbers', { sort: { propName: 'seats' } }, 'none a b c'],
  ['the first ones after sorting', { sort: byTitle, maxItems: 2 }, 'none a'],
  ['a value or the key of a choice', { filter: { propName: 'kind', value: 'talk' } }, 'b a'],
  ['an expression on the item', { filterexpr: [{ name: 'seats', op: 'gt', val: 10 }] }, 'b c'],
  ['an expression on the user', { filterexpr: [{ name: 'user.name', op: 'eq', val: 'you' }] }, ''],
  ['a list of sort keys, which blocs ignore', { sort: [byTitle] }, 'b none a c'],
])('selects by %s', (_name, properties, expected) => {
  expect(selectIds(properties)).toBe(expected);
});

it('sorts texts in the current language', () => {
  // `c` has no French title, so it ties with `none`, and the stable sort keeps their input order.
  expect(selectIds({ sort: byTitle }, {}, 'fr')).toBe('none c a b');
});

it('filters by the page’s entity instead of the expression', () => {
  const properties = {
    filterexpr: [{ name: 'seats', op: 'lt', val: 0 }],
    filterexprBinding: { fields: [{ name: 'entity.id' }] },
  };
  // The own `entity` of `c` overrides the item itself in the filter's scope, so `entity.id` reads
  // s1 there.
  expect(selectIds(properties, { id: 's1' })).toBe('c');
  // An entity without the value filters nothing out.
  expect(selectIds(properties, {})).toBe('b none a c');
  const related = { filterexprBinding: { fields: [{ name: 'entity.themes', op: 'all' }] } };
  expect(selectIds(related, { themes: ['x', 'q'] })).toBe('');
  const withoutEntity = SortAndFilterItems(null, { currentLanguageCode: 'en' }, items, properties);
  expect(withoutEntity).toEqual([]);
});

it('shuffles a copy, and only when there is no sort', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const i18n = { currentLanguageCode: 'en' };
  // A random number of 0 swaps the last open place with the first at each step: b none a c, c none
  // a b, a none c b, none a c b.
  expect(SortAndFilterItems(null, i18n, items, {}, true).map(({ id }) => id)).toEqual([
    'none',
    'a',
    'c',
    'b',
  ]);
  expect(SortAndFilterItems(null, i18n, items, { sort: byTitle }, true)[0]?.id).toBe('none');
  expect(items[0]?.id).toBe('b');
  expect(SortAndFilterItems(null, i18n, null, {})).toBeNull();
});

it('sorts by several keys in order of priority', () => {
  const people = ['b 2', 'a 2', 'b 1'].map((name) => ({ first: name[2], last: name[0], name }));
  // Keys are applied from last to first: `first` descending gives b 2, a 2, b 1, then the stable
  // sort by `last` keeps b 2 before b 1.
  const sorted = sortItems(people, 'en', [{ propName: 'last' }, { propName: 'first', order: 'desc' }]);
  expect(sorted.map(({ name }) => name)).toEqual(['a 2', 'b 2', 'b 1']);
});
