/*
 * Checks how `confineSelectors` rewrites selectors. In the expected texts, "@" stands for the
 * condition that an element is in the live, "^" for the one that it is the live's root, and
 * undefined for a selector that is refused as a whole.
 */
import { expect, it } from 'vitest';
import { confineSelectors } from './liveCss.ts';

it.each([
  ['a > b.c, d', 'a@ > b.c@, d@'],
  ['a::before, ::-webkit-scrollbar-thumb:hover', 'a@::before, @::-webkit-scrollbar-thumb:hover'],
  [':is(a, b) c:not(d > e):has(+ f)', ':is(a@, b@)@ c:not(d@ > e@):has(+ f@)@'],
  ['a:nth-child(2n+1 of b, c):nth-child(-n+3)', 'a:nth-child(2n+1 of b@, c@):nth-child(-n+3)@'],
  ['& > svg|a[href], *|*:lang("x)", en)', '&@ > svg|a[href]@, *|*:lang("x)", en)@'],
  [String.raw`[x="),\"::"] .a\,b\:\:c`, String.raw`[x="),\"::"]@ .a\,b\:\:c@`],
  [String.raw`#\31 23.é\  a`, String.raw`#\31 23.é\ @ a@`],
  ['body::before', ':not(body)^@::before'],
  ['html > body a, .html body', ':not(body)^@ a@, .html@ :not(body)^@'],
  [':host-context(a) b', undefined],
  ['::slotted(a)', undefined],
  [':is(:unknown(&), a)', undefined],
  ['a /* " */ b', undefined],
])('confines %s', (selectors, expected) => {
  const inLive = confineSelectors('*')?.slice(1) ?? '';
  // `body` becomes `:not(body)`, the root's condition and the live's condition, so cutting both
  // ends leaves the middle one.
  const liveRoot = confineSelectors('body')?.slice(':not(body)'.length, -inLive.length) ?? '';
  expect(confineSelectors(selectors)?.replaceAll(inLive, '@').replaceAll(liveRoot, '^')).toBe(expected);
});
