/*
 * Sends the tour through the app as two kinds of visitor, one who never signs in and one who signs
 * in from the menu, and expects no page to report a problem.
 */
import { expect, test } from 'vitest';
import { signInFromPrompt, startJourney } from '../browser.ts';
import { TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

const journey = startJourney();
const options = { timeout: TOUR_TIMEOUT_MS };

test('every page holds for a stranger', options, async () => {
  const { problems, visited } = await takeTour(journey, { entrances: ['/search', '/me', '/scans'] });
  expect(problems).toEqual([]);
  expect(visited).toEqual(expect.arrayContaining(['/session/:id', '/registration/tickets']));
});

test('every page holds for a user who is not registered', options, async () => {
  const { problems } = await takeTour(journey, {
    async prepare(page) {
      await page.getByRole('button', { name: 'Open the menu' }).click();
      await signInFromPrompt(page, 'Sacha');
      // The tour opens its first page right after this hook, so the app must know the user by
      // then.
      await page.waitForFunction(() => window.velmar?.userStatus?.().userid);
    },
  });
  expect(problems).toEqual([]);
});
