import { expect, it } from 'vitest';
import { searchConditions } from '#app/data/filters/searchConditions.ts';
import { expressionPredicate } from '#sandbox/query.ts';
import { personSearch } from './searchText.ts';

const zoe = { firstname: 'Zoë Mei-Lin', lastname: 'O’Brannagh Løvås', company: 'Acier  d’Avant' };

/** Whether the person is found among the app's own records, and by a server that compares the texts as they are. */
it.each([
  ['', true, true],
  ['Zoë ', true, true],
  [' ZOË', true, true],
  ['Zoe\u0308', true, true],
  ['Zoë  O’Brannagh', true, true],
  ['mei lin', true, true],
  ['Zoë-Mei Løvås', true, true],
  ["zoë o'bran", true, true],
  ['o’brannagh løvås zoë', true, true],
  ['(Zoë O`Brannagh). ', true, true],
  ['Zo\u200bë', true, true],
  ['O’Brannagh Løvås, Zoë', true, true],
  ['zoe lovas', true, false],
  ["lovas zoe acier d'avant", true, false],
  ["acier d'avant", true, false],
  ['Zoë Kervadou', false, false],
  ['100%', false, false],
])('"%s" finds someone here: %s, on a server: %s', (typed, isFoundHere, isFoundThere) => {
  const conditions = searchConditions(['firstname', 'lastname', 'company'], typed);
  const test = expressionPredicate(conditions.length > 0 ? { or: conditions } : undefined);
  expect([personSearch(typed)(zoe, zoe.company), test(zoe)]).toEqual([isFoundHere, isFoundThere]);
});
