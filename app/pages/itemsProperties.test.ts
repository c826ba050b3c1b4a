/*
 * Checks which alignment getItemsProperties picks for a set of active breakpoints.
 */
import { expect, it } from 'vitest';
import { getItemsProperties } from './itemsProperties.ts';

const upToM = ['XXXXS', 'XXXS', 'XXS', 'XS', 'S', 'M'];
const perState = { default: 'left', S: 'center', L: 'right' };

// 'XXS' counts as active even when the states are null, so the third row gives 'center'. In the
// fourth, L is inactive and there is no default: the result is 'ukn', and the template's 'center'
// is not used.
it.each([
  [upToM, perState, 'center'],
  [null, perState, 'left'],
  [null, { default: 'left', XXS: 'center' }, 'center'],
  [upToM, { L: 'right' }, 'ukn'],
  [upToM, 'right', 'right'],
  [upToM, undefined, 'center'],
])('active breakpoints %j with %j align the items %s', (states, itemsAlign, expected) => {
  const template = { itemsAlign: 'center' };
  expect(getItemsProperties(states, { itemsAlign }, template, 'left').itemsAlign).toBe(expected);
});
