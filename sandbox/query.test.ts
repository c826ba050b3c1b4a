/*
 * Runs both query languages over plain records. The tables pair a filter with the answer it must
 * give for one shared record, and the last test puts selecting, sorting and paging together.
 */
import { describe, expect, it } from 'vitest';
import { expressionPredicate, meetsFilter, runEntityQuery } from './query.ts';

/**
 * Has one field for each kind of value that the operators treat differently: texts by language, a
 * list, a number, a file without a URL and a local date.
 */
const record = {
  id: 'a',
  title: { en: 'Opening keynote', fr: 'Ouverture' },
  tags: ['ai', 'city'],
  places: 3,
  picture: { url: null },
  validFrom: '2030-05-01T10:00:00',
  event: { startDate: '2030-05-02' },
};
/**
 * Made from local time, so that it lies two hours after `validFrom` in whatever time zone the
 * tests run.
 */
const localNoon = new Date('2030-05-01T12:00:00').toISOString();

describe('filter expressions', () => {
  it.each([
    [{ name: 'places', op: 'eq', val: '3' }, true],
    [{ name: 'missing', op: 'gt', val: 0 }, false],
    [{ name: 'ValidFrom', op: 'lt', val: localNoon }, true],
    [{ name: 'title', op: 'contains', val: 'KEYNOTE' }, true],
    [{ name: 'tags', op: 'some', val: ['none', 'city'] }, true],
    [{ name: 'event.startDate', op: 'gt', val: { name: 'validFrom' } }, true],
    [{ and: [{ name: 'tags', op: 'all', val: ['ai'] }, { not: { name: 'places', op: 'isnull' } }] }, true],
    [
      {
        or: [
          { name: 'places', op: 'gt', val: 5 },
          { name: 'tags', op: 'count', val: 1 },
        ],
      },
      false,
    ],
  ])('%j gives %s', (expression, expected) => {
    // In the last row, 3 is not above 5 and the two tags are not 1, so both branches of "or" fail.
    expect(expressionPredicate(expression)(record)).toBe(expected);
  });
});

describe('nested filters', () => {
  it.each([
    [{ id: 'a', event: { startDate: { $greaterThan: '2030-05-01' } } }, true],
    [{ $or: [{ places: { $lessThan: 2 } }, { tags: { $any: { $in: ['city'] } } }] }, true],
    [{ $not: { tags: 'ai' } }, false],
    [{ $meta: { path: 'url', $token: { picture: { $equal: null } } } }, true],
    [{ $meta: { lang: 'en', $token: { title: { $contains: 'keynote' } } } }, true],
  ])('%j gives %s', (filter, expected) => {
    expect(meetsFilter(record, filter)).toBe(expected);
  });

  it('return the selected properties of the requested page', () => {
    const records = [1, 2, 3].map((place) => ({ place, event: { place, secret: 1, title: 't' } }));
    // Descending order gives 3, 2, 1. Page 1 of size 2 starts at offset 2 and so holds just the 1,
    // while `totalCount` still counts all three.
    const query = {
      selects: { event: { $all: true, secret: false } },
      orders: [{ value: { event: { place: {} } }, desc: true }],
      page: { index: 1, size: 2 },
    };
    expect(runEntityQuery(records, query)).toEqual({
      data: [{ event: { place: 1, title: 't' } }],
      totalCount: 3,
    });
  });
});
