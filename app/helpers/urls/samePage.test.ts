/*
 * Compares paths with "en" and "fr" supported; only the first segment naming one is dropped, so
 * "de" and a later "fr" still count.
 */
import { expect, it, onTestFinished } from 'vitest';
import { isSamePage, setPathLanguages } from './samePage.ts';

it.each([
  ['/demo/en/sessions', '/demo/fr/sessions', true],
  ['/demo/sessions', '/demo/fr/sessions', true],
  ['/demo', '/demo/fr/', true],
  ['/en/sessions', '/fr/sessions', true],
  ['/demo/en/sessions', '/demo/en/speakers', false],
  ['/demo/en/content/en', '/demo/en/content/fr', false],
  ['/demo/de/sessions', '/demo/fr/sessions', false],
])('%s and %s are one page: %s', (path, other, isSame) => {
  setPathLanguages(['en', 'fr']);
  // The language list is module state, so each row empties it again.
  onTestFinished(() => setPathLanguages(null));
  expect(isSamePage(path, other)).toBe(isSame);
});
