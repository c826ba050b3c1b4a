/*
 * Describes a correction to meeting feedback that Camille has already sent, while the stored
 * record gets another comment. Her second choice, `partly`, must end up beside the comment from
 * elsewhere, although her own form still holds the first comment, "Short".
 */
import { expect } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button, unsentActions } from '../browser.ts';
import type { SaveCase } from './saveCase.ts';

const title = 'Le coude de la rivière';
const myFeedback = (event: EventStore) =>
  event.all('meetingfeedback').find(({ personId }) => personId === camille);

export const meetingSaves: SaveCase[] = [
  {
    what: 'the feedback on a meeting',
    reading: 'meetingfeedback/front/query',
    user: 'Camille',
    path: 'myagenda',
    async edit(page) {
      await button(page, title).tap();
      await button(page, 'Evaluate').tap();
      await page.getByLabel('Was it useful?').selectOption('Yes');
      await page.getByLabel('Comment').fill('Short');
      await button(page, 'Confirm').tap();
      // The first feedback has to reach the platform before the row goes on; otherwise
      // `myFeedback` finds nothing and `elsewhere` has no record to extend.
      await expect.poll(() => unsentActions(page)).toEqual([]);
      await button(page, 'Evaluate').tap();
      await page.getByLabel('Was it useful?').selectOption('Partly');
    },
    elsewhere: (event) =>
      event.put('meetingfeedback', { ...myFeedback(event), comment: 'All that was said' }),
    save: (page) => button(page, 'Confirm').tap(),
    stored: myFeedback,
    expected: { useful: 'partly', comment: 'All that was said' },
  },
];
