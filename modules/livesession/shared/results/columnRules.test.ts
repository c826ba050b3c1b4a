/*
 * Checks the column rule with one row for each way it can turn out.
 */
import { expect, it } from 'vitest';
import { hasRoomForColumns } from './columnRules.ts';

// Five columns in 20 em leave 20 / 5 / 0.45, about 8.9 characters a line, so four lines hold 35.
it.each([
  ['short titles on a phone', 5, 'By train', 20, true],
  ['long titles on a phone', 5, 'By the last train of the evening, with a bike', 20, false],
  ['long titles on a wide screen', 5, 'By the last train of the evening', 43, true],
  ['a word that is longer than a column is wide', 8, 'Internationalisation', 43, false],
  ['more columns than anyone can compare', 11, 'A', 43, false],
])('%s', (_name, count, title, width, expected) => {
  expect(hasRoomForColumns(Array(count).fill(title), width)).toBe(expected);
});
