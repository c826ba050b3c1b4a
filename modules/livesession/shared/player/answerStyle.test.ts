/*
 * Checks the style that an item's own styles give to its answers.
 */
import { expect, it } from 'vitest';
import { answerStyle } from './answerStyle.ts';

// The dark #123456 brings white and the light #ffeeaa black; navy, not being hex, brings no
// background.
it.each([
  [undefined, {}],
  [{ style: { color: 'transparent' }, itemStyle: { fontWeight: 'bold' } }, { fontWeight: 'bold' }],
  [{ style: { color: '#123456' } }, { color: '#123456', backgroundColor: '#FFFFFF' }],
  [{ style: { color: '#ffeeaa' } }, { color: '#ffeeaa', backgroundColor: '#000000' }],
  [{ style: { color: 'navy' } }, { color: 'navy' }],
])('gives the answers of %j the style %j', (item, expected) => {
  expect(answerStyle(item)).toEqual(expected);
});
