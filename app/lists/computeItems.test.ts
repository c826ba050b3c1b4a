/*
 * Checks how lists are grouped, cut into pages and given pager entries, for tabs as well as for
 * older lists. The tests share four items and one field template, which is inserted into the
 * event's data before they run. `tabs` passes them through `computeItems`, whose result is the
 * state object it writes into.
 */
import { expect, test, vi } from 'vitest';
import { fromJSON } from '#app/data/storage/localRepositories.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { I18nState } from '#app/types/texts.ts';
import { computeItems, pageOf } from './computeItems.ts';
import type { GroupBySpec } from './groups/groupTypes.ts';
import type { EntityListBlocState } from './listTypes.ts';
import { olderGroups } from './older/olderGroups.ts';
import { formatPager } from './pager/formatPager.ts';

const i18n = { currentLanguageCode: 'en', defaultlng: 'en' } as I18nState;
const data = fromJSON('event', '');
/**
 * `valuesList` names the track `a` alone, so the tracks `b` and `c` appear under their raw keys.
 */
const fieldTemplate = data.fieldtemplates.insert({
  entityName: 'Session',
  template: {
    fields: [
      { key: 'track', labels: { en: 'Track' }, valuesList: [{ key: 'a', labels: { en: 'Design' } }] },
      { key: 'recorded', type: 'Bool', labels: { en: 'Recorded' } },
      { key: 'company', type: 'Text', labels: { en: 'Company' } },
    ],
  },
});
const others = 'entitylist.groups.others';
const at = (startDate: string) => [{ startDate }];
/**
 * The order matters: tracks are found as b, none, a, c, which tells found order from sorted order.
 * `constructor` is also the name of an inherited object property, so a careless lookup would find
 * a group that is not there.
 */
const items: OpenRecord[] = [
  { track: 'b', company: '10', recorded: true, timeslots: at('2019-06-12T09:30') },
  { company: 'constructor', recorded: false, timeslots: [] },
  { track: 'a', company: '9', timeslots: at('2019-06-11T14:00') },
  { track: 'c', company: '9', timeslots: at('2019-06-12T09:00') },
];

/**
 * With one item per page, a group of two already spans two pages.
 */
function tabs(spec: GroupBySpec, asked: Partial<EntityListBlocState> = {}) {
  const state = { entityname: 'Session', currentPage: 0, pageSize: 1, ...asked };
  computeItems(state, { groupBy: [spec], groupByOptions: { showAsTabs: true } }, i18n, { data }, items);
  return state;
}

// Without an order, tracks stay as found. `desc` sorts by key, not label: Design has the key `a`
// and follows `b`. A list as `order` picks the groups: `z` matches nothing and is absent, while
// `c` joins the others. Slots at 09:30 and 09:00 on June 12 share the group 09:00.
test.each<[GroupBySpec, unknown[]]>([
  [{ name: 'track' }, ['b', others, 'Design', 'c']],
  [{ name: 'track', hideIfNotSet: true, labels: { en: 'In' } }, ['In b', 'In Design', 'In c']],
  [{ name: 'track', order: 'desc', notSetLabel: { en: 'None' } }, ['c', 'b', 'Design', 'None']],
  [{ name: 'track', order: [{ key: 'a', labels: { en: 'Art' } }, 'z', 'b'] }, ['b', 'Art', others]],
  [{ name: 'track', order: [] }, [others]],
  [{ name: 'recorded' }, ['Recorded', others]],
  [{ name: 'company' }, ['9', '10', 'constructor']],
  [{ name: 'timeslots', order: 'asc' }, [others, '2019-06-11 14:00', '2019-06-12 09:00']],
  [
    { name: 'timeslots', order: 'asc', hideIfNotSet: true, display: { type: 'day', format: 'LL' } },
    ['June 11, 2019', 'June 12, 2019'],
  ],
  [
    {
      name: 'timeslots',
      order: ['2019-06-11'],
      display: { type: 'day', format: [{ format: 'D' }, { content: '!' }] },
    },
    [[{ format: 'D', content: '11' }, { content: '!' }], others],
  ],
])('groups by %j', (spec, labels) => {
  expect([...(tabs(spec).grouped?.groupLabels.values() ?? [])]).toEqual(labels);
});

test('a malformed order leaves the groups as they were found', () => {
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The null entry voids the whole specification, `hideIfNotSet` included, so the key `$undefined`
  // remains.
  const { grouped } = tabs({ name: 'track', order: ['a', null as never], hideIfNotSet: true });
  expect(grouped?.groupedItemsKeys).toEqual(['b', '$undefined', 'a', 'c']);
  expect(logged).toHaveBeenCalledOnce();
  logged.mockRestore();
});

test('each tab is paged by itself, and a missing group falls back to the first', () => {
  const spec = { name: 'company', order: 'desc' };
  // Company 9 has the items at 2 and 3, so page index 1 holds the last. The outer `totalCount`
  // covers the tab, the one in `grouped` all items.
  expect(tabs(spec, { currentGroup: '9', currentPage: 1 })).toMatchObject({
    items: [items[3]],
    pageCount: 2,
    totalCount: 2,
    grouped: { totalCount: 4 },
  });
  // The first group in descending order has a single item, so page index 1 does not exist there
  // and becomes 0.
  expect(tabs(spec, { currentGroup: 'gone', currentPage: 1 })).toMatchObject({
    currentGroup: 'constructor',
    currentPage: 0,
  });
});

// 61 items at 60 per page make two pages, the second with one item. Index 2, a negative index and
// an empty list lead to page 0.
test.each([
  [61, 1, { currentPage: 1, pageCount: 2, length: 1 }],
  [61, 2, { currentPage: 0, pageCount: 2, length: 60 }],
  [61, -1, { currentPage: 0, pageCount: 2, length: 60 }],
  [0, 3, { currentPage: 0, pageCount: 0, length: 0 }],
])('of %i items, page %i', (count, currentPage, expected) => {
  const page = pageOf(Array(count).fill({}), { currentPage, pageSize: 60 });
  expect({ ...page, length: page.items.length }).toMatchObject(expected);
});

// Unlike tabs, older lists put the field's label before a translated value and the rest group
// last. `name` may be a path, and an unknown field gives no groups at all.
test.each<[GroupBySpec, string[] | undefined]>([
  [{ name: 'track' }, ['b', 'Track : Design', 'c', 'bloc.other']],
  [{ name: 'company' }, ['9', '10', 'constructor']],
  [{ name: 'recorded', hideIfNotSet: true }, ['Recorded']],
  [
    { name: 'timeslots[0].startDate', date: { startOfDay: true, format: 'MMM D' } },
    ['Jun 12', 'Jun 11', 'bloc.other'],
  ],
  [{ name: 'unknown' }, undefined],
])('an older list groups by %j', (spec, labels) => {
  expect(olderGroups(items, spec, fieldTemplate, i18n)?.map(({ label }) => label)).toEqual(labels);
});

// `current` counts from 0, the shown pages from 1: index 4 is page 5, with 3 to 6 around it. A
// fraction rounds up, so 2.5 pages become 3.
test.each([
  [20, 0, '1 2 … 20'],
  [20, 3, '2 3 4 5 … 20'],
  [20, 4, '1 … 3 4 5 6 … 20'],
  [20, 17, '1 … 16 17 18 19'],
  [20, 19, '1 … 18 19 20'],
  [9, 8, '1 2 3 4 5 6 7 8 9'],
  [2.5, 0, '1 2 3'],
])('the pager of %d pages at index %i', (pageCount, current, shown) => {
  const entries = formatPager(pageCount, current).map((page) => (typeof page === 'number' ? page + 1 : '…'));
  expect(entries.join(' ')).toBe(shown);
});
