import { describe, expect, test } from 'vitest';
import { signInFromPrompt, startJourney } from '../browser.ts';
import { pagesOfTemplates, TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

const options = { timeout: TOUR_TIMEOUT_MS };

describe('the public event', () => {
  const journey = startJourney();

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
        await page.waitForFunction(() => window.velmar?.userStatus?.().userid);
      },
    });
    expect(problems).toEqual([]);
  });
});

describe('the private event', () => {
  const journey = startJourney({ setUp: { event: 'night-council' } });

  test('every page holds for a guest, and a link leads to each', options, async () => {
    const { problems, visited } = await takeTour(journey, {
      async prepare(page) {
        await signInFromPrompt(page, 'Camille');
        await page.locator('.homepage').waitFor();
      },
    });
    expect(problems).toEqual([]);
    const expected = [...pagesOfTemplates(journey, 'night-council'), '/contacts', '/chat', '/myprofile'];
    expect(expected.filter((path) => !visited.includes(path))).toEqual([]);
  });
});

describe('the root website', () => {
  const journey = startJourney({ setUp: { website: true } });

  test('every page holds', options, async () => {
    const { problems, visited } = await takeTour(journey, { exits: ['/rive-neuve', '/night-council'] });
    expect(problems).toEqual([]);
    expect(visited).toEqual(['/', '/content/about']);
  });
});
