/*
 * Edits a step's look in the board's full-screen preview by keyboard, saves it, and reads the
 * result back from the rendered page after a reload.
 */
import { expect, test } from 'vitest';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import { seriousA11yViolations } from './accessibility.ts';
import { desktop, signIn, startJourney, waitForApp } from './browser.ts';
import { callLive } from './liveCalls.ts';

const journey = startJourney();

test('a speaker restyles the second screen from the full-screen preview, and the changes are saved', async () => {
  // The board previews the steps of a live that does not run, so it is stopped first.
  await callLive(journey.sandbox, liveIds.opening, 'POST stop');
  const page = await journey.open('/', { viewport: desktop });
  await signIn(page, 'Inès');
  await page.goto(`${journey.sandbox.url}/livesessionboard/${liveIds.opening}`);
  await page.getByRole('button', { name: /Trajet/ }).click();
  await page.getByRole('tab', { name: 'Second screen' }).click();
  await page.getByRole('button', { name: 'Full screen' }).click();
  // Modals stack up here, so the last one not being dismissed is the one in use. It is looked up
  // anew at each press.
  const dialog = page.locator('.popover-shell:not(.dismiss)').last();
  const press = (name: string) => dialog.getByRole('button', { name, exact: true }).first().press('Enter');

  // Two modals pass each key down and back up, which must not move the caret.
  await press('Advanced');
  const cssClass = page.getByLabel('Custom CSS class');
  // "we" is typed, the caret steps back before the "e", and "id" goes in between, which makes
  // "wide". A caret that jumped to the end would give "weid".
  for (const key of ['w', 'e', 'ArrowLeft', 'i', 'd']) await cssClass.press(key);
  expect(await cssClass.inputValue()).toBe('wide');
  await press('Close');

  await press('Edit');
  await press('Style');
  await press('text color');
  await dialog.getByRole('textbox').fill('#ffcc00');
  await press('Save');
  await dialog.getByRole('group', { name: 'margin' }).getByLabel('Left').click();
  await page.keyboard.type('12px');
  expect(await seriousA11yViolations(page)).toEqual([]);
  await press('Save');
  await press('Close');

  // Awaited from before the click, so that a quick response is not missed, and reloading starts
  // only after it.
  const saved = page.waitForResponse(/\/update\//);
  await page.getByRole('main').getByRole('button', { name: 'Save' }).click();
  await saved;
  await page.reload();
  await waitForApp(page);
  // Finds something only if both the class and the margin were saved. The colour `#ffcc00` is then
  // read as 255, 204, 0.
  const question = page.locator('.stepdisplayframe .wide [style*="margin-left: 12px"]');
  expect(await question.evaluate((element) => getComputedStyle(element).color)).toBe('rgb(255, 204, 0)');
});
