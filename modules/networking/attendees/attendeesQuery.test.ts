/*
 * Checks how configured filters and the typed text become the query's expression, with order and
 * paging the same in every case.
 */
import { expect, it } from 'vitest';
import { type AttendeeFilters, getAttendeesQuery } from './attendeesQuery.ts';

const contains = (name: string) => ({ name, op: 'contains', val: '100%' });

// Search fields are joined by "or" and need a text. A configured list is joined by "and", without
// the prefix `person.`.
it.each<[AttendeeFilters, string, unknown]>([
  [{ textsearch: ['lastname', 'company'] }, '100%', { or: [contains('lastname'), contains('company')] }],
  [{ textsearch: ['lastname'] }, '', undefined],
  [{}, '100%', undefined],
  [[], '', undefined],
  [[contains('person.company'), contains('kinds')], '', { and: [contains('company'), contains('kinds')] }],
])('the filters %j with the text "%s"', (configured, searchtext, expression) => {
  expect(getAttendeesQuery({ currentPage: 2, pageSize: 60, filters: { searchtext } }, configured)).toEqual({
    order: [{ by: 'lastname', desc: false }],
    page: { size: 60, returnTotalCount: true, index: 2 },
    expression,
  });
});
