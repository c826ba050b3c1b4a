/*
 * Takes the tour once for each kind of user, signed in by name, all on one sandbox. A tour passes
 * if it reports no problems and has visited the pages particular to that user.
 */
import { expect, test } from 'vitest';
import { signIn, startJourney } from '../browser.ts';
import { TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

const journey = startJourney();

test.each([
  ['an attendee', 'Camille', ['/me/networking/meetings', '/attendees', '/myagenda', '/unregister']],
  ['a speaker', 'Inès', ['/livesessionboard/:id', '/livesessionwall/:id']],
  ['an organiser', 'Judith', ['/me']],
  ['a journalist without networking', 'Tristan', ['/me']],
])(
  'every page holds for %s',
  async (_kind, name, ownPages) => {
    const { problems, visited } = await takeTour(journey, { prepare: (page) => signIn(page, name) });
    expect(problems).toEqual([]);
    // Other visited pages are allowed; only a missing one fails.
    expect(visited).toEqual(expect.arrayContaining(ownPages));
  },
  TOUR_TIMEOUT_MS,
);
