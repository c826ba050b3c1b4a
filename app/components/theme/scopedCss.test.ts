/*
 * Checks that the condition lands at the end of each selector but before a pseudo-element, and
 * that commas and colons in brackets, strings and escapes don't split one.
 */
import { expect, it } from 'vitest';
import { narrowSelectors } from './scopedCss.ts';

it.each([
  ['a', 'a:in'],
  ['a > b.c, d', 'a > b.c:in, d:in'],
  ['a::before, ::after', 'a:in::before, :in::after'],
  [':is(a, b::before) c:not(d, e)', ':is(a, b::before) c:not(d, e):in'],
  [String.raw`[x="),\"::"], .a\,b\:\:c`, String.raw`[x="),\"::"]:in, .a\,b\:\:c:in`],
])('narrows %s', (selectors, expected) => {
  expect(narrowSelectors(selectors, ':in')).toBe(expected);
});
