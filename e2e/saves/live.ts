/*
 * Describes edits of one live session on its board, each paired with another change made directly
 * in the store. An entry holds the edit, the other change, the save and the result in which both
 * hold. The entries share the user, page and refusal text through a spread, and read the store
 * through two small helpers.
 */
import { defaultItemColors } from '#modules/livesession/shared/stepDocuments.ts';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import type { StoredLive } from '#sandbox/live/liveState.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button, desktop } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const id = liveIds.workshop;
const board = {
  user: 'Inès',
  path: `livesessionboard/${id}`,
  viewport: desktop,
  refusal: 'That was not accepted.',
};
const liveOf = (event: EventStore) => event.get('livesession', id) as unknown as StoredLive;
const stepsOf = (event: EventStore) => liveOf(event).liveSessionSteps!;

export const liveSaves: SaveCase[] = [
  {
    ...board,
    what: "a live's settings",
    request: '/update',
    async edit(page) {
      await button(page, 'Live settings').click();
      await page.getByLabel('Title').fill('Edited here');
      await page.getByRole('tab', { name: 'Second screen' }).click();
      await page.getByLabel('Custom CSS class').fill('here');
    },
    // Touches other fields than the edit does, even inside secondScreen, where the page sets the
    // CSS class and this change the background; the result must have both.
    elsewhere: (event) =>
      event.put('livesession', {
        id,
        secondScreenPwd: '5678',
        allowAnonymous: true,
        secondScreen: { ...liveOf(event).secondScreen, backgroundImage: 'https://elsewhere.example/' },
      }),
    save: (page) => button(page, 'Save').click(),
    stored: liveOf,
    expected: {
      title: 'Edited here',
      secondScreenPwd: '5678',
      allowAnonymous: true,
      secondScreen: { customCSSClass: 'here', backgroundImage: 'https://elsewhere.example/' },
    },
  },
  {
    ...board,
    what: 'a step',
    request: '/update/',
    async edit(page) {
      await button(page, /^Step 1/).click();
      // The English text alone is edited, so the French "Oui" of the same choice has to survive.
      await page.getByLabel('Choice 1 en').fill('Sure');
    },
    elsewhere(event) {
      const [poll, ...others] = stepsOf(event);
      // The gap in the pattern skips the second choice, so the other change removes it and keeps
      // the first and third.
      const [yes, , noIdea] = poll!.template!.items!;
      const items = [yes!, { ...noIdea!, color: 'navy' }];
      // Colors go by position: two items are left, so there are two colors.
      const template = { ...poll!.template, items, itemsColors: [defaultItemColors[0]!, 'navy'] };
      event.put('livesession', {
        id,
        liveSessionSteps: [{ ...poll!, title: 'Renamed', template }, ...others],
      });
    },
    save: (page) => button(page, 'Save').click(),
    stored: (event) => stepsOf(event)[0],
    expected: {
      title: 'Renamed',
      template: {
        items: [{ title: { en: 'Sure', fr: 'Oui' } }, { title: { en: 'No idea' } }],
        itemsColors: [defaultItemColors[0], 'navy'],
      },
    },
  },
  {
    ...board,
    what: 'the order of the steps',
    async edit(page) {
      await button(page, 'Add a step').click();
      await button(page, /^open question/i).click();
      await button(page, /^Step 2/).waitFor();
    },
    elsewhere: (event) =>
      event.put('livesession', {
        id,
        liveSessionSteps: [{ id: 'added', stepKind: 'Display', title: 'Added' }, ...stepsOf(event)],
      }),
    // The page has the closed question, then the new open one; moving the first down swaps them.
    // The step added elsewhere stays in front, which gives the three kinds below in their order.
    save: (page) => button(page, 'Move down').first().click(),
    stored: (event) => stepsOf(event).map(({ stepKind }) => stepKind),
    expected: ['Display', 'OpenTextQuestion', 'ClosedQuestion'],
  },
];
