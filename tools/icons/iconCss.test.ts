/*
 * Checks the icon lists against the installed lucide pictures, and the search for icon names in
 * source code.
 */
import { expect, it } from 'vitest';
import { deferredNames, iconCss, iconsUsedIn, startupNames } from './iconCss.ts';

// A misspelt lucide name fails here, because iconCss throws when it can't read the picture.
it('has an image for every listed icon', () => {
  const names = [...startupNames, ...deferredNames];
  expect(iconCss(names).match(/\.velmar-/g)).toHaveLength(names.length);
});

it.each([
  ['a lucide name', '"icon velmar-squirrel"', ['squirrel']],
  ['an alias, once', '"velmar-pdf" "velmar-pdf"', ['pdf']],
  ['no icon of the first page', '"velmar-menu"', []],
  ['no other class', '"velmar-items velmar-input"', []],
])('finds %s in source code', (_name, code, expected) => {
  expect(iconsUsedIn(code)).toEqual(expected);
});
