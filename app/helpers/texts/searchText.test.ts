/*
 * Runs typed texts through the searches and compares what they find. The first table sends each
 * text through personSearch and through searchConditions, whose result expressionPredicate turns
 * into a test of the same person. The second runs textSearch over titles and personSearch over
 * people, and expects exactly one match or none.
 */
import { expect, it } from 'vitest';
import { searchConditions } from '#app/data/filters/searchConditions.ts';
import { expressionPredicate } from '#sandbox/query.ts';
import { personSearch, textSearch } from './searchText.ts';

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
  ["lovas zoe acier d'avant", false, false],
  ["acier d'avant", true, false],
  ['Zoë Kervadou', false, false],
  ['100%', false, false],
])('"%s" finds someone here: %s, on a server: %s', (typed, isFoundHere, isFoundThere) => {
  const conditions = searchConditions(['firstname', 'lastname', 'company'], typed);
  // An empty list of conditions is passed as undefined rather than as an empty "or".
  const test = expressionPredicate(conditions.length > 0 ? { or: conditions } : undefined);
  // The company is an extra text, not a name. "lovas zoe acier d'avant" therefore fails: no text
  // contains it whole, and "acier" begins no word of the names.
  expect([personSearch(typed)(zoe, zoe.company), test(zoe)]).toEqual([isFoundHere, isFoundThere]);
});

const titles = [
  'The night the water came',
  'Night air belongs to everyone',
  'A forest in town',
  'Rain-garden at C-12',
  '“Keynote”: ‘water’ | C++ & web 2.0 (hall 2)',
];
/**
 * The slash divides first from last name for the split below.
 */
const people = ['Mary Ann/Smith', 'Jean Pierre/Lefèvre', 'Na/Li', 'Elina/Nassar', 'Siân/O’Hara (Bell)'];

it.each([
  ['The night', titles[0]],
  ['a FOREST ', titles[2]],
  ['a-12', ''],
  ['c 12', titles[3]],
  ['the  rain garden', ''],
  ['Rain‑Garden', titles[3]],
  ['keynote water c', titles[4]],
  ['...Web 2.0/hall 2. ', titles[4]],
  ['c+', titles[4]],
  ['Mary Smith', people[0]],
  ['Lefèvre Jean-Pierre', people[1]],
  ['M. A. Smith', people[0]],
  ['Li Na', people[2]],
  ['bell sian', people[4]],
  ['hara sian', people[4]],
  ['ary mith', ''],
])('"%s" finds "%s"', (typed, expected) => {
  const [isTitle, isPerson] = [textSearch(typed), personSearch(typed)];
  const found = [
    ...titles.filter((title) => isTitle(title, 'A text beside the title')),
    ...people.filter((name) => {
      // Names are folded separately, so "Li Na" can't match across "Elina" and "Nassar".
      const [firstname, lastname] = name.split('/');
      return isPerson({ firstname, lastname }, 'A company');
    }),
  ];
  // A second match would lengthen the joined string, and no match gives "".
  expect(found.join()).toBe(expected);
});
