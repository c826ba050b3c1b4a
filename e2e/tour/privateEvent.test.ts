/*
 * Tours the private event as a guest and requires its template pages and three personal ones to
 * have been visited.
 */
import { expect, test } from 'vitest';
import { signInFromPrompt, startJourney } from '../browser.ts';
import { pagesOfTemplates, TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

const journey = startJourney({ setUp: { event: 'night-council' } });

test(
  'every page holds for a guest, and a link leads to each',
  async () => {
    const { problems, visited } = await takeTour(journey, {
      async prepare(page) {
        await signInFromPrompt(page, 'Camille');
        // Signing in must have led to the home page before the tour starts looking for links.
        await page.locator('.homepage').waitFor();
      },
    });
    expect(problems).toEqual([]);
    const expected = [...pagesOfTemplates(journey, 'night-council'), '/contacts', '/chat', '/myprofile'];
    expect(expected.filter((path) => !visited.includes(path))).toEqual([]);
  },
  TOUR_TIMEOUT_MS,
);
