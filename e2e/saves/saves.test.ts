import { expect, test } from 'vitest';
import { signIn, startJourney, waitForApp } from '../browser.ts';
import { liveSaves } from './live.ts';
import { ownSettings } from './ownSettings.ts';
import { surveys } from './surveys.ts';

const journey = startJourney();

/** All saves of the app. A new one gets its row, in the file of its feature. */
test.each([...ownSettings, ...surveys, ...liveSaves])(
  '$what keeps what has changed elsewhere meanwhile',
  async (row) => {
    const event = journey.sandbox.platform.events[0]!;
    const page = await journey.open('/en', { viewport: row.viewport });
    await signIn(page, row.user);
    await page.goto(`${journey.sandbox.url}/en/${row.path}`);
    await waitForApp(page);
    await row.edit(page);
    row.elsewhere(event);
    await row.save?.(page);
    await expect.poll(() => row.stored(event)).toMatchObject(row.expected as object);
  },
);
