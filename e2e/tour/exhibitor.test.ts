/*
 * Tours the app as an exhibitor, with the search page as an additional entrance, and requires
 * every expected page to have been visited.
 */
import { expect, test } from 'vitest';
import { signIn, startJourney } from '../browser.ts';
import { pagesOfTemplates, TOUR_TIMEOUT_MS, takeTour } from './tour.ts';

const journey = startJourney();

const workspacePages =
  'profile contacts tasks docs scans meetings partnerbusinessmeetings sessions invitations discountcodes';

test(
  'every page holds for an exhibitor, and a link leads to each',
  async () => {
    const { problems, visited } = await takeTour(journey, {
      prepare: (page) => signIn(page, 'Noé'),
      entrances: ['/search'],
    });
    expect(problems).toEqual([]);
    // Each word of workspacePages becomes a path: "tasks" gives /partner-workspace/:id/tasks.
    const expected = [
      ...pagesOfTemplates(journey, 'rive-neuve'),
      ...workspacePages.split(' ').map((page) => `/partner-workspace/:id/${page}`),
      '/partnerscan',
      '/livesession/:id',
      '/messageswall',
    ];
    // Comparing what is left with an empty list makes a failure name the missing paths.
    expect(expected.filter((path) => !visited.includes(path))).toEqual([]);
  },
  TOUR_TIMEOUT_MS,
);
