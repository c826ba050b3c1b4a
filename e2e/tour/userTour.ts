import { expect, test } from 'vitest';
import { signIn, startJourney } from '../browser.ts';
import { TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

/** The tour of one user. Each has a file of its own, since the tests of a file run one after the other. */
export function testUserTour(kind: string, name: string, ownPages: string[]): void {
  const journey = startJourney();
  test(
    `every page holds for ${kind}`,
    async () => {
      const { problems, visited } = await takeTour(journey, { prepare: (page) => signIn(page, name) });
      expect(problems).toEqual([]);
      expect(visited).toEqual(expect.arrayContaining(ownPages));
    },
    TOUR_TIMEOUT_MS,
  );
}
