/*
 * Checks the filters of a list: which records a filter set keeps, how it travels through a URL and
 * back, and how records are sorted. The round trips run from `getFiltersAsUrlParams` through the
 * query string to `getFiltersFromUrlParams`, and one of them ends in the predicate again. The
 * sessions and field definitions at the top are shared and are not changed.
 */
import { expect, test } from 'vitest';
import { stringifyQuery } from '#app/helpers/urls/queryString.ts';
import {
  type EntityFilterSet,
  getEntityPredicate,
  getFiltersAsUrlParams,
  getFiltersFromUrlParams,
  parseQuery,
  sortEntities,
} from './entityFilterHelpers.ts';

/**
 * The fields `group` and `page` bear the names of a list's own query keys. A link with
 * `page=2&group=a` must not turn into filters.
 */
const fields = {
  entityName: 'Session',
  template: {
    fields: [
      { key: 'track', type: 'SelectList' },
      { key: 'level', type: 'MultiSelectList' },
      { key: 'recorded', type: 'Bool' },
      { key: 'group', type: 'SelectList' },
      { key: 'page', type: 'SelectList' },
    ],
  },
};
const schema = {
  textsearch: ['title'],
  searchablefields: [{ name: 'speakers', fromEntities: 'speakers', mapping: { id: 'id' } }],
};
/**
 * The times carry no zone and are therefore local, like the dates that the tests build with `new
 * Date(2026, 4, 5)`, where month 4 is May.
 */
const slot = (start: string, end: string) => [{ startDate: `2026-05-${start}`, endDate: `2026-05-${end}` }];
/**
 * The times sit on the limits: `early` starts a minute before 9:00 and ends a minute after 18:00,
 * so it fails both filters that `talk` just passes. `night` crosses midnight and belongs to two
 * days. The titles are a language map, a string and an array, and `bare` has no values at all.
 */
const sessions = [
  {
    id: 'talk',
    title: { fr: 'Évènement', en: 'Gathering' },
    timeslots: slot('05T09:00', '05T18:00'),
    track: 'a',
    level: ['1', '2'],
    recorded: true,
    speakers: [{ id: 7 }],
  },
  {
    id: 'early',
    title: 'Run',
    timeslots: slot('05T08:59', '05T18:01'),
    track: 'b',
    recorded: false,
    speakers: [],
  },
  {
    id: 'night',
    title: ['Party'],
    timeslots: slot('05T23:00', '06T01:00'),
    track: 'c',
    level: ['3'],
    speakers: [],
  },
  { id: 'bare' },
];

// Two letters do not filter yet; `EVE` finds `Évènement`, as case and accents are ignored.
// `mentgath` would match if the two languages were joined without a break. An end of 00:00 means
// the end of the day. Values of one field are alternatives, while different fields must all match:
// `talk` has level 2 but the wrong track. A missing `recorded` is not false. For speakers, an
// empty array fails, whereas a record without the property is kept.
test.each<[EntityFilterSet, string]>([
  [{ searchtext: 'ev' }, 'talk early night bare'],
  [{ searchtext: 'EVE' }, 'talk'],
  [{ searchtext: 'part' }, 'night'],
  [{ searchtext: 'mentgath' }, ''],
  [{ timeslotday: 'all' }, 'talk early night bare'],
  [{ timeslotday: '2026-05-05' }, 'talk early night'],
  [{ timeslotday: [new Date(2026, 4, 6)] }, 'night'],
  [{ timeslottimefrom: { hours: 9, minutes: 0 }, timeslottimeto: null }, 'talk night'],
  [{ timeslottimeto: { hours: '18', minutes: '00' } }, 'talk'],
  [{ timeslottimeto: { hours: '00', minutes: '00' } }, 'talk early'],
  [{ timeslottimefrom: { hours: 22, minutes: 0 }, timeslottimeto: { hours: 2, minutes: 0 } }, 'night'],
  [{ timeslottime: { hours: 0, minutes: 30 } }, 'night'],
  [{ timeslottime: { hours: 12, minutes: 0 } }, 'talk early'],
  [{ TRACK: 'a+b' }, 'talk early'],
  [{ track: 'empty' }, 'talk early night'],
  [{ level: ['2', '3'], track: ['c'] }, 'night'],
  [{ recorded: false }, 'early'],
  [{ recorded: 'empty', unknown: 'x' }, 'talk early night bare'],
  [{ speakers: '7+8' }, 'talk bare'],
])('%j keeps "%s"', (filters, ids) => {
  const kept = sessions.filter(getEntityPredicate(filters, fields, schema));
  expect(kept.map(({ id }) => id).join(' ')).toBe(ids);
});

test('a session without an end counts on the day on which it starts', () => {
  const onDay = (timeslotday: string) =>
    getEntityPredicate({ timeslotday })({ timeslots: [{ startDate: '2026-05-05T09:00' }] });
  expect([onDay('2026-05-04'), onDay('2026-05-05'), onDay('2026-05-06')]).toEqual([false, true, false]);
});

test('a record that was changed in place is searched by its new text', () => {
  const record = { title: 'Before' };
  // The same predicate sees the same object twice, so search text remembered per record without
  // checking for changes would fail here.
  const matches = getEntityPredicate({ searchtext: 'after' }, fields, schema);
  expect(matches(record)).toBe(false);
  record.title = 'After';
  expect(matches(record)).toBe(true);
});

test('a filter set survives the URL, encoded twice', () => {
  const search = stringifyQuery(
    getFiltersAsUrlParams({
      searchtext: '100% c++',
      track: ['a', 'r&d'],
      level: ['1', '2'],
      recorded: false,
      speakers: [],
      timeslotday: [new Date(2026, 4, 5)],
      timeslottimefrom: { hours: 9, minutes: 5 },
      timeslottimeto: null,
    }),
  );
  // The values are joined as `1+2`. The first encoding turns the plus into `%2B`, the second turns
  // its percent sign into `%25`, which gives `%252B`.
  expect(search).toContain('level=1%252B2');
  // Null and the empty array leave no trace. Without a `valuesList`, the `SelectList` value comes
  // back joined, the `MultiSelectList` one as an array. Hours and minutes return as strings
  // without padding.
  expect(getFiltersFromUrlParams(parseQuery(search), fields)).toEqual({
    searchtext: '100% c++',
    track: 'a+r&d',
    level: ['1', '2'],
    recorded: false,
    timeslotday: ['2026-05-05'],
    timeslottimefrom: { hours: '9', minutes: '5' },
  });
});

test.each(['SelectList', 'MultiSelectList'])('a key with "+" filters a %s, also after a reload', (type) => {
  const keys = ['C', 'C++', 'R+D', 'Go'];
  const template = {
    entityName: 'Session',
    template: { fields: [{ key: 'topic', type, valuesList: keys.map((key) => ({ key })) }] },
  };
  // The plus is also the separator, so the known keys in `valuesList` have to settle where one
  // value ends. `C` is not picked: reading `C++` as `C` would let it through.
  const picked = { topic: ['C++', 'R+D', 'Go'] };
  const reloaded = getFiltersFromUrlParams(
    parseQuery(stringifyQuery(getFiltersAsUrlParams(picked))),
    template,
  );
  expect(reloaded).toEqual(picked);
  const matches = getEntityPredicate(reloaded, template);
  expect(keys.filter((topic) => matches({ topic }))).toEqual(picked.topic);
});

// `soon` is no date and February 30 does not exist, so one day of three remains. The `100%25` is
// encoded once, which leaves a bare percent sign that a second decoding must survive.
test.each([
  ['page=2&group=a&speakers=7&timeslotday=all', {}],
  ['timeslotday=2026-05-05+soon+2026-02-30', { timeslotday: ['2026-05-05'] }],
  ['recorded=TRUE&searchtext=100%25', { recorded: true, searchtext: '100%' }],
  ['recorded=yes', { recorded: false }],
])('reads the link "%s"', (search, filters) => {
  expect(getFiltersFromUrlParams(parseQuery(search), fields)).toEqual(filters);
});

// Just the lower-case `desc` sorts downwards; `DESC` sorts upwards. Null stays last in both
// directions, and 10 follows 9 because numbers are not compared as text.
test.each([
  ['desc', [10, 9, 2, null]],
  ['DESC', [2, 9, 10, null]],
])('sorts with order "%s", missing values last', (order, expected) => {
  const records = [9, null, 10, 2].map((rank) => ({ ranks: [rank] }));
  expect(sortEntities(records, { propName: 'ranks[0]', order }).map(({ ranks }) => ranks[0])).toEqual(
    expected,
  );
});
