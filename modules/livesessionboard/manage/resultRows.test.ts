/*
 * Checks that choices without answers still get a row, and that a percentage has a decimal only
 * when there are answers to divide.
 */
import { expect, it } from 'vitest';
import { choiceRows } from './resultRows.ts';

it.each([
  [undefined, ['0: 0', '0: 0']],
  [{ total: 3 }, ['0: 0', '0: 0']],
  [{ total: 0, answers: {} }, ['0: 0', '0: 0']],
  [{ total: 3, answers: { b: { total: 1 } } }, ['0: 0.0', '1: 33.3']],
])('counts and percentages of %j', (result, expected) => {
  const rows = choiceRows([{ id: 'a' }, { id: 'b' }], result);
  expect(rows.map(({ count, percent }) => `${count}: ${percent}`)).toEqual(expected);
});
