/*
 * Checks the three-way merge with a table of written cases, and then with generated values where
 * one side has changed nothing.
 */
import { expect, it } from 'vitest';
import { isSameValue, mergeChanges } from './mergeChanges.ts';

// Each row holds what was read, what the user made of it, what is stored now and the expected
// result. For the plain values, the user dropped a and added c while d was stored, so [a, b, d]
// becomes [b, c, d]. In the reordered list the user's order 2, 1 holds, and the stored newcomer 3
// goes behind 2, its predecessor there. In the last row B stands where the chart was but differs
// from it, so it is kept as a new item.
it.each([
  ['fields', { a: 1, b: 1 }, { a: 2, b: 1 }, { a: 1, b: 2 }, { a: 2, b: 2 }],
  [
    'the languages of a text',
    { t: { en: 'A' } },
    { t: { en: 'B' } },
    { t: { en: 'A', fr: 'C' } },
    { t: { en: 'B', fr: 'C' } },
  ],
  ['the same field: the own change wins', { a: 1 }, { a: 2 }, { a: 3 }, { a: 2 }],
  [
    'a field that was emptied elsewhere',
    { a: 1, b: 1 },
    { a: 1, b: 2 },
    { a: null, b: 1 },
    { a: null, b: 2 },
  ],
  ['a field that the form lacked', { b: 1 }, { b: 2 }, { a: 1, b: 1 }, { a: 1, b: 2 }],
  ['an untouched text that its editor reports as empty', { a: null }, { a: '' }, { a: 'New' }, { a: 'New' }],
  ['"No" instead of no answer', { a: null }, { a: false }, { a: true }, { a: false }],
  ['added and removed values', ['a', 'b'], ['b', 'c'], ['a', 'b', 'd'], ['b', 'c', 'd']],
  ['a list that was emptied here', { a: [1] }, { a: null }, { a: [1, 2] }, { a: [2] }],
  ['a list that was emptied elsewhere', { a: [1] }, { a: [1, 2] }, { a: null }, { a: [2] }],
  [
    'an added and a removed record',
    [{ id: 1 }, { id: 2 }],
    [{ id: 2 }],
    [{ id: 1 }, { id: 2 }, { id: 3 }],
    [{ id: 2 }, { id: 3 }],
  ],
  [
    'fields of the same record, in another order',
    [{ id: 1, a: 1, b: 1 }, { id: 2 }],
    [{ id: 2 }, { id: 1, a: 2, b: 1 }],
    [{ id: 1, a: 1, b: 2 }, { id: 2 }, { id: 3 }],
    [{ id: 2 }, { id: 3 }, { id: 1, a: 2, b: 2 }],
  ],
  [
    'a record whose id is written in other letters',
    [{ eventThemeId: 'AB', search: ['x'] }],
    [{ eventThemeId: 'ab', search: ['x', 'y'] }],
    [{ eventThemeId: 'AB', search: ['x', 'z'] }],
    [{ eventThemeId: 'ab', search: ['x', 'y', 'z'] }],
  ],
  [
    'a record that was removed while it was edited here',
    [{ key: 'q1', title: 'A' }, { key: 'q2' }],
    [{ key: 'q1', title: 'B' }, { key: 'q2' }],
    [],
    [{ key: 'q1', title: 'B' }],
  ],
  [
    'records without an identifier',
    [{ text: 'A', size: 1 }, { text: 'B' }],
    [{ text: 'C', size: 1 }, { text: 'B' }],
    [{ text: 'A', size: 2 }, { text: 'B' }, { text: 'D' }],
    [{ text: 'C', size: 2 }, { text: 'B' }, { text: 'D' }],
  ],
  [
    'a record without an identifier that was added where one was removed, also when the removal is sent again',
    [{ text: 'A' }, { chart: 1 }],
    [{ text: 'A' }],
    [{ text: 'A' }, { text: 'B' }],
    [{ text: 'A' }, { text: 'B' }],
  ],
])('merges %s', (_case, before, after, current, expected) => {
  expect(mergeChanges<unknown>(before, after, current)).toEqual(expected);
});

it('takes over one side where the other has changed nothing', () => {
  // A fixed seed gives the same values in each run, so a failing round can be repeated.
  let seed = 1;
  const random = (count: number) => {
    // The product stays far below 2 ** 53, so the arithmetic is exact.
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % count;
  };
  const pick = (values: readonly unknown[]) => values[random(values.length)];
  function generate(depth: number): unknown {
    const leaf = pick([null, '', 'a', 'b', 0, 1, true, false]);
    if (!depth || random(3) === 0) return leaf;
    const list = Array.from({ length: random(4) }, () => generate(depth - 1));
    // A record may get an id, by which the merge matches list items, or none. A key drawn twice
    // keeps its last value.
    return pick([list, Object.fromEntries(list.map((value) => [pick(['id', 'a', 'b', 'c']), value]))]);
  }
  for (let round = 0; round < 3000; round++) {
    const [before, changed] = [generate(3), generate(3)];
    // Compared with isSameValue, because the merge may return the other version where the two
    // differ only in how they are empty, such as null and an empty text.
    expect(isSameValue(mergeChanges(before, changed, before), changed)).toBe(true);
    expect(isSameValue(mergeChanges(before, before, changed), changed)).toBe(true);
  }
});
