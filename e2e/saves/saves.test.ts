import { expect, test } from 'vitest';
import { phone, signedInPages, startJourney, waitForApp } from '../browser.ts';
import { liveSaves } from './live.ts';
import { meetingSaves } from './meetings.ts';
import { ownSettings } from './ownSettings.ts';
import { registrationSaves } from './registration.ts';
import { selections } from './selections.ts';
import { surveys } from './surveys.ts';
import { workspaceSaves } from './workspace.ts';

const journey = startJourney({ keepDevices: true });

const pageOf = signedInPages(journey);

/** All saves of the app, refused at first where their form waits for the response. A new one gets its row, in the file of its feature. */
test.each([
  ...ownSettings,
  ...surveys,
  ...liveSaves,
  ...meetingSaves,
  ...selections,
  ...workspaceSaves,
  ...registrationSaves,
])('$what keeps what has changed elsewhere meanwhile', async (row) => {
  const event = journey.sandbox.platform.events[0]!;
  const page = await pageOf(row.user);
  await page.setViewportSize(row.viewport ?? phone);
  await page.goto(`${journey.sandbox.url}/en/${row.path}`);
  await waitForApp(page);
  await row.edit(page);
  row.elsewhere(event);
  for (const status of row.request ? [400, 409] : []) {
    journey.sandbox.faults.push({ path: row.request!, method: 'POST', status });
    await row.save?.(page);
    await expect.poll(() => journey.sandbox.faults).toEqual([]);
    await page
      .getByText(row.refusal ?? 'Your changes have not been saved.')
      .first()
      .waitFor();
  }
  if (row.reading) journey.sandbox.faults.push({ path: row.reading, connection: 'cutBody' });
  const losesResponse = row.request && !row.sendsFile;
  if (losesResponse)
    journey.sandbox.faults.push({ path: row.request!, method: 'POST', status: 504, isProcessed: true });
  await row.save?.(page);
  if (row.reading) {
    await expect.poll(() => journey.sandbox.faults).toEqual([]);
    await page.evaluate(() => dispatchEvent(new Event('online')));
  }
  await expect.poll(() => row.stored(event)).toMatchObject(row.expected as object);
  if (!losesResponse) return;
  await expect.poll(() => journey.sandbox.faults).toEqual([]);
  await page.locator('[aria-busy=true]').first().waitFor({ state: 'detached' });
  expect(await page.getByText(/check your connection/).count()).toBe(0);
});
