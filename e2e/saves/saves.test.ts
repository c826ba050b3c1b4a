/*
 * Runs the rows of the feature files against one sandbox. Both tests load the page and make its
 * change before `elsewhere` alters the record, so the page saves from an outdated copy. The first
 * puts refusals and broken responses into `faults`, which has to run empty as requests meet them;
 * the second holds a save back on the device until the record has changed.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { breakPlatform, phone, signedInPages, startJourney, unsentActions, waitForApp } from '../browser.ts';
import { lateSaves } from './lateSaves.ts';
import { liveSaves } from './live.ts';
import { meetingSaves } from './meetings.ts';
import { ownSettings } from './ownSettings.ts';
import { registrationSaves } from './registration.ts';
import type { SaveCase } from './saveCase.ts';
import { selections } from './selections.ts';
import { surveys } from './surveys.ts';
import { workspaceSaves } from './workspace.ts';

const journey = startJourney({ keepDevices: true });

const pageOf = signedInPages(journey);

/** Opens the row's page and makes its change. */
async function edit({ user, viewport, path, edit: makeChange }: SaveCase): Promise<Page> {
  const page = await pageOf(user);
  await page.setViewportSize(viewport ?? phone);
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
  await makeChange(page);
  return page;
}

/**
 * The faults do not take the browser itself offline, so the event is sent by hand to make the app
 * try its queued saves again.
 */
const reconnect = (page: Page) => page.evaluate(() => dispatchEvent(new Event('online')));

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
  const page = await edit(row);
  row.elsewhere(event);
  // Two refusals in turn, each met by a save of its own. An empty fault list proves that the
  // request was sent before the message is looked for.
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
  // Here the platform carries out the request but the page gets a 504, so the record is right
  // while the page cannot know it.
  if (losesResponse)
    journey.sandbox.faults.push({ path: row.request!, method: 'POST', status: 504, isProcessed: true });
  await row.save?.(page);
  if (row.reading) {
    await expect.poll(() => journey.sandbox.faults).toEqual([]);
    await reconnect(page);
  }
  await expect.poll(() => row.stored(event)).toMatchObject(row.expected as object);
  if (!losesResponse) return;
  await expect.poll(() => journey.sandbox.faults).toEqual([]);
  // `count` does not wait, so the page must have finished its work before the absence of the
  // message means anything.
  await page.locator('[aria-busy=true]').first().waitFor({ state: 'detached' });
  expect(await page.getByText(/check your connection/).count()).toBe(0);
});

test.each(lateSaves)('$what that arrives late leaves what was decided since', async (row) => {
  const event = journey.sandbox.platform.events[0]!;
  const page = await edit(row);
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await row.save(page);
  await expect.poll(() => unsentActions(page)).not.toEqual([]);
  row.elsewhere(event);
  journey.sandbox.faults.length = 0;
  // Moves the page's clock 300,000 ms, or five minutes, ahead, so the queued save is sent well
  // after it was made.
  await page.clock.setSystemTime(Date.now() + 300_000);
  await reconnect(page);
  await expect.poll(() => unsentActions(page)).toEqual([]);
  expect(row.stored(event)).toMatchObject(row.expected as object);
});
