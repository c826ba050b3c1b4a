/*
 * Searches the event from the teaser, the header and a direct address, and checks where the search
 * runs: in a worker, or in the page when the worker's script fails or the shell is iOS. Faults and
 * blocked routes are set up before the search that has to cope with them. The results are waited
 * for by their text.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, desktop, startJourney } from '../browser.ts';
import { installFakeShell } from '../phoneShell.ts';
import { searchFromHeader } from './searchSteps.ts';

const journey = startJourney();

/**
 * Two search pages can exist during a transition, and the one on its way out must not answer for
 * the new one.
 */
const searchPage = (page: Page) => page.locator('.globalsearchpage:not(.pagestransition-exit)');
const hit = (page: Page, text: string) =>
  searchPage(page).locator('.search-results a', { hasText: text }).first();

test('with the platform cut off, a worker finds a speaker by sound, and their sessions', async () => {
  const page = await journey.open('/', { viewport: desktop });
  breakPlatform(journey.sandbox, { connection: 'cut' });
  // Typing alone starts the worker, so the wait has to begin before the field is filled.
  const worker = page.waitForEvent('worker');
  await page.locator('.bloc-teasersearch').getByRole('searchbox').fill('Deshcar');
  expect((await worker).url()).toMatch(/\/lib\/workers\/globalsearch-[\w-]+\.js$/);
  await page.keyboard.press('Enter');
  await searchPage(page).locator('.session-item', { hasText: 'Deshkar' }).first().waitFor();
  // Typing and then submitting must share one worker.
  expect(page.workers()).toHaveLength(1);

  await page.getByRole('button', { name: 'Speakers 1' }).press('Enter');
  await hit(page, 'Rohan Deshkar').waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);

  await searchFromHeader(page, 'river');
  await page.getByRole('button', { name: /^Exhibitors \d/ }).click();
  const exhibitor = searchPage(page).locator('.exhibitor-item a').first();
  await exhibitor.click();
  await page.waitForURL(/\/partners\//);
  await page.goBack();
  // Waits out the transition, so that the steps below deal with a single page.
  await expect.poll(() => page.locator('.pagestransition-exit').count()).toBe(0);
  await exhibitor.waitFor();
  await searchPage(page).getByRole('searchbox').fill('xylophone');
  await page.keyboard.press('Enter');
  await page.getByText('No results for your search').waitFor();
});

test('the page searches by itself when the worker’s script cannot be loaded', async () => {
  const device = await journey.newDevice(undefined, 'fr-FR');
  // Blocked before the page opens, or the script could already be loaded.
  await device.route('**/lib/workers/*', (route) => route.abort());
  const page = await journey.open('/search?searchterm=riviere', { device });
  await hit(page, 'La rivière était là avant nous').waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
});

test.each([
  ['Android', 1],
  ['iOS', 0],
] as const)('the %s shell searches with %i worker', async (platform, workers) => {
  const device = await journey.newDevice();
  await installFakeShell(device, platform, 'http:');
  const page = await journey.open('/', { device });
  await searchFromHeader(page, 'river');
  await hit(page, 'The river was here').waitFor();
  expect(page.workers()).toHaveLength(workers);
});
