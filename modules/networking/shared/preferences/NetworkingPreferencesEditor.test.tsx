// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { click, fill, textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { NetworkingPreferencesEditor } from './NetworkingPreferencesEditor.tsx';

/**
 * Renders the editor with one section for the category, "Tech", and one for each title, with the
 * ids t0, t1 and so on. The theme "Hidden art" lacks showInNetworking and must not show up. The
 * preferences passed in never change, so the sections that a test sees come from the editor's own
 * state; their field "other" has to survive each change.
 */
async function renderEditor(titles: Record<string, string>[]) {
  const onChange = vi.fn();
  const eventthemes = titles.map((title, index) => ({ id: `t${index}`, title, showInNetworking: true }));
  const networkingDomains = {
    categories: [{ key: 'tech', labels: { en: 'Tech' }, domains: ['ai'] }],
    domains: [{ key: 'ai', labels: { en: 'AI' } }],
  };
  await renderInApp(
    (inputs) => <NetworkingPreferencesEditor {...inputs} preferences={{ other: 1 }} onChange={onChange} />,
    {
      event: { configuration: { networkingDomains } },
      eventData: { eventthemes: [...eventthemes, { id: 'hidden', title: { en: 'Hidden art' } }] },
    },
  );
  return onChange;
}

/**
 * Together with "Tech" these make six sections, the most that are listed without a search.
 */
const fiveThemes = ['A', 'B', 'C', 'D', 'Martial arts'].map((en) => ({ en }));

it('lists six sections, and remembers the choices of one that is switched off and on again', async () => {
  const onChange = await renderEditor(fiveThemes);
  const toggle = () => click(screen.getByRole('checkbox', { name: 'Tech' }));
  await toggle();
  await click(screen.getByRole('button', { name: "I'm offering: AI" }));
  await toggle();
  // With no section selected, both lists become null instead of empty arrays.
  expect(onChange).toHaveBeenLastCalledWith({ other: 1, domains: null, themes: null });
  await toggle();
  expect(onChange.mock.lastCall?.[0].domains).toEqual([{ categoryId: 'tech', search: [], propose: ['ai'] }]);
});

it('searches from seven sections on by the titles that it shows, and shows the picked ones as tags', async () => {
  // Eight sections in all. The sixth title has no English text and shows its French one, so "ART"
  // finds it; the seventh shows "Music", so its French title must not match.
  const onChange = await renderEditor([...fiveThemes, { fr: 'Art' }, { en: 'Music', fr: 'Art' }]);
  await fill(screen.getByRole('combobox'), 'ART');
  expect(textsOf('.sectionitem')).toEqual(['Martial arts', 'Art']);
  await click('.sectionitem');
  expect(textsOf('.theme-title')).toEqual(['Martial arts']);
  // The theme t4 is the fifth title. A picked theme is kept even while none of its values is
  // chosen.
  expect(onChange.mock.lastCall?.[0].themes).toEqual([{ eventThemeId: 't4', search: [], propose: [] }]);
  await click('.btnremovesection');
  expect(onChange.mock.lastCall?.[0].themes).toBeNull();
});
