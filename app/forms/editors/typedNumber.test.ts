/*
 * Checks which text a number input gets for a typed or pasted one, in English and in French. The
 * two differ in a single row, '1,234', because '0,125' can't be a group of thousands.
 */
import { expect, it } from 'vitest';
import { typedNumber } from './typedNumber.ts';

it.each([
  ['7', '7', '7'],
  [',', '.', '.'],
  ['-12,5', '-12.5', '-12.5'],
  ['12.50', '12.50', '12.50'],
  ['1 234,5', '1234.5', '1234.5'],
  ['1\u202f234\u00a0567', '1234567', '1234567'],
  ["1'234.50", '1234.50', '1234.50'],
  ['1,234.5', '1234.5', '1234.5'],
  ['1.234,5', '1234.5', '1234.5'],
  ['1,234,567', '1234567', '1234567'],
  ['1,234', '1234', '1.234'],
  ['0,125', '0.125', '0.125'],
])('"%s" is %s in English and %s in French', (text, english, french) => {
  expect([typedNumber(text, 'en'), typedNumber(text, 'fr')]).toEqual([english, french]);
});
