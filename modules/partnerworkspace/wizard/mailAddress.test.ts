/*
 * Pins which spellings pass: accented or quoted local parts do, while doubled dots and one-letter
 * top-level domains don't.
 */
import { expect, it } from 'vitest';
import { isMailAddress } from './mailAddress.ts';

it.each([
  ['noé.c+fair@rive-neuve.example', true],
  ['"a b"@[10.0.0.1]', true],
  ['a@b.c', false],
  ['a..b@example.com', false],
  ['a b@example.com', false],
  ['a@example', false],
  ['', false],
])('takes %j for an address: %s', (text, isValid) => {
  expect(isMailAddress(text)).toBe(isValid);
});
