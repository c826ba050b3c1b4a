/*
 * Checks the way from stored preferences to sections and back. One set of sections, built from
 * deliberately untidy data, serves the first two tests; the last one feeds in malformed
 * preferences.
 */
import { expect, it } from 'vitest';
import { getPreferencesSections, sectionToPrefs } from './networkingPreferenceHelpers.ts';

const named = (key: string, en: string) => ({ key, labels: { en } });
/**
 * The domain "gone" is not defined, and "iot" stands before "ai" although its label sorts after
 * it.
 */
const networkingDomains = {
  categories: [{ ...named('7', 'Tech'), domains: ['iot', 'gone', 'ai'] }],
  domains: [named('ai', 'AI'), named('iot', 'Things')],
};
const themeTemplate = { fields: [{ key: 'networkingdomains', valuesList: [named('rain', 'Rain')] }] };
const themes = [
  { id: 'untitled', title: { fr: 'Sans titre' } },
  { id: 'water', title: { en: 'Water' }, networkingdomains: ['rain'] },
  { id: 'air', title: { en: 'Air' }, networkingdomains: ['rain'] },
];
/**
 * The category id is a number where the category's key is text, the theme id differs in case from
 * "water", and the theme has no "propose" list. All of these still have to select their section.
 */
const preferences = {
  language: 'fr',
  domains: [{ categoryId: 7 as never, search: ['iot', 'ai'], propose: ['iot'] }],
  themes: [{ eventThemeId: 'WATER', search: ['rain'] }],
};
const sections = getPreferencesSections('en', { networkingDomains }, preferences, themeTemplate, themes);

it('orders categories and themes by label, and drops unknown values', () => {
  // The labels give the order Air, Tech, Water. The theme without an English title comes last;
  // sorted by its French one, it would stand before Tech. It names no domains, so it has no
  // values.
  expect(sections.map(({ key, selected, values }) => [key, selected, values?.map(({ key }) => key)])).toEqual(
    [
      ['air', false, ['rain']],
      ['7', true, ['ai', 'iot']],
      ['water', true, ['rain']],
      ['untitled', false, undefined],
    ],
  );
});

it('rebuilds the preferences from the selected sections, and keeps their other fields', () => {
  // Only the category stays selected, so the stored theme disappears and "themes" becomes null.
  // The ids in "search" come out in the order of the section's values, not in the stored one.
  const edited = sections.map((section) => ({ ...section, selected: section.key === '7' }));
  expect(sectionToPrefs(edited, preferences)).toEqual({
    language: 'fr',
    domains: [{ categoryId: '7', search: ['ai', 'iot'], propose: ['iot'] }],
    themes: null,
  });
});

it.each([{ domains: 'x', themes: {} }, { domains: [null], themes: [null, 3] }, 'text'])(
  'selects nothing for the malformed preferences %j',
  (malformed) => {
    const read = getPreferencesSections(
      'en',
      { networkingDomains },
      malformed as never,
      themeTemplate,
      themes,
    );
    // All four sections are still there; the unusable preferences only leave them unselected.
    expect(read.map(({ selected }) => selected)).toEqual([false, false, false, false]);
  },
);
