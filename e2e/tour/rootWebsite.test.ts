/*
 * Tours the root website, with the two events as exits, and expects exactly its two pages, in this
 * order and without any problems.
 */
import { expect, test } from 'vitest';
import { startJourney } from '../browser.ts';
import { TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

const journey = startJourney({ setUp: { website: true } });

test(
  'every page of the root website holds',
  async () => {
    const { problems, visited } = await takeTour(journey, { exits: ['/rive-neuve', '/night-council'] });
    expect(problems).toEqual([]);
    expect(visited).toEqual(['/', '/content/about']);
  },
  TOUR_TIMEOUT_MS,
);
