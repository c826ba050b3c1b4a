import { expect, it, vi } from 'vitest';
import { SortAndFilterItems, type SortAndFilterProperties, sortItems } from './SortAndFilterItems.ts';

const items = [
  {
    id: 'b',
    title: { en: 'Boats', fr: 'Zones' },
    seats: 20,
    kind: { key: 'talk', label: 'Talk' },
    themes: ['x'],
  },
  { id: 'none', seats: 0, kind: '' },
  { id: 'a', title: { en: 'arches', fr: 'Arches' }, seats: 3, kind: 'talk', themes: ['y', 'z'] },
  { id: 'c', title: { en: 'Cranes' }, seats: 100, kind: 'visit', entity: { id: 's1' } },
];

const choose = (properties: SortAndFilterProperties, entity?: object, code = 'en') =>
  SortAndFilterItems({ name: 'me' }, { currentLanguageCode: code }, items, properties, false, { ...entity })
    .map(({ id }) => id)
    .join(' ');

const byTitle = { propName: 'title' };

it.each<[string, SortAndFilterProperties, string]>([
  ['nothing to do', {}, 'b none a c'],
  ['titles, those without one first', { sort: byTitle }, 'none a b c'],
  ['titles backwards, those without one last', { sort: { ...byTitle, order: 'desc' } }, 'c b a none'],
  ['numbers as numbers', { sort: { propName: 'seats' } }, 'none a b c'],
  ['the first ones after sorting', { sort: byTitle, maxItems: 2 }, 'none a'],
  ['a value or the key of a choice', { filter: { propName: 'kind', value: 'talk' } }, 'b a'],
  ['an expression on the item', { filterexpr: [{ name: 'seats', op: 'gt', val: 10 }] }, 'b c'],
  ['an expression on the reader', { filterexpr: [{ name: 'user.name', op: 'eq', val: 'you' }] }, ''],
  ['a list of sort keys, which blocs ignore', { sort: [byTitle] }, 'b none a c'],
])('chooses by %s', (_name, properties, expected) => {
  expect(choose(properties)).toBe(expected);
});

it('sorts texts by the language in force', () => {
  expect(choose({ sort: byTitle }, {}, 'fr')).toBe('none c a b');
});

it('narrows the list to what relates to the entity of the page, in the place of the expression', () => {
  const properties = {
    filterexpr: [{ name: 'seats', op: 'lt', val: 0 }],
    filterexprBinding: { fields: [{ name: 'entity.id' }] },
  };
  expect(choose(properties, { id: 's1' })).toBe('c');
  // An entity without the value narrows nothing.
  expect(choose(properties, {})).toBe('b none a c');
  const related = { filterexprBinding: { fields: [{ name: 'entity.themes', op: 'all' }] } };
  expect(choose(related, { themes: ['x', 'q'] })).toBe('');
  const alone = SortAndFilterItems(null, { currentLanguageCode: 'en' }, items, properties);
  expect(alone).toEqual([]);
});

it('shuffles a copy, and only where nothing sorts', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const i18n = { currentLanguageCode: 'en' };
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

it('sorts by several keys, the first one counting most', () => {
  const people = ['b 2', 'a 2', 'b 1'].map((name) => ({ first: name[2], last: name[0], name }));
  const sorted = sortItems(people, 'en', [{ propName: 'last' }, { propName: 'first', order: 'desc' }]);
  expect(sorted.map(({ name }) => name)).toEqual(['a 2', 'b 2', 'b 1']);
});
