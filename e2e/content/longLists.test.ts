/*
 * Checks that a list of 1500 sessions renders only a part of them, yet returns to the same place
 * after a visit to a session and after a reload. A place is the id and the top of the first item
 * on the screen. `placeAt` scrolls and measures it, and the test compares the last one with what
 * it finds later.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { signInFromPrompt, startJourney, waitForApp } from '../browser.ts';
import { platformWithLongList } from './longList.ts';

const sessions = 1500;
const journey = startJourney({ platform: platformWithLongList(sessions) });

const items = (page: Page) => page.locator('.listlayout .velmar-item');

/** The first item that begins on the screen, and how far down. */
const place = (page: Page) =>
  page.evaluate(() => {
    const tops = [...document.querySelectorAll('.listlayout .velmar-item:has(h3)')].map((item) => ({
      id: item.id,
      top: Math.round(item.getBoundingClientRect().top),
    }));
    // Undefined while no heading's item begins between 150 pixels and the bottom of the window,
    // which is what `placeAt` polls for.
    return tops.find(({ top }) => top > 150 && top < innerHeight);
  });

/** Scrolls to a share of the page's height, and waits until the items there are rendered. */
async function placeAt(page: Page, share: number) {
  await page.locator('.app-page').evaluate((list, to) => list.scrollTo(0, to * list.scrollHeight), share);
  await expect.poll(() => place(page)).toBeTruthy();
  // Items rendered late can still shift the others, so the place is measured after a pause.
  await page.waitForTimeout(500);
  return place(page);
}

test.each([undefined, 'night-council'])('a page of any length keeps its place (event: %s)', async (event) => {
  journey.sandbox.setUp.event = event;
  const page = await journey.open('/en/sessions');
  if (event) await signInFromPrompt(page, 'Camille');
  await items(page).locator('a').first().waitFor();
  const places = [];
  for (const share of [0.2, 0.7, 0.98, 0.5]) places.push(await placeAt(page, share));
  // Four different ids prove that each scroll really led elsewhere.
  expect(new Set(places.map((one) => one?.id)).size).toBe(4);
  expect(await items(page).count()).toBeLessThan(500);

  const left = places.at(-1);
  // Browsers round a scroll position to device pixels.
  const isBack = async () => {
    const now = await place(page);
    return now?.id === left?.id && Math.abs((now?.top ?? 0) - (left?.top ?? 0)) <= 1;
  };
  // An attribute selector takes ids that `#` would need escaped, such as those with a leading
  // digit.
  await page.locator(`[id="${left?.id}"] h3`).click();
  await page.locator('.listlayout').waitFor({ state: 'detached' });
  await page.goBack();
  await expect.poll(isBack).toBe(true);
  await page.reload();
  await waitForApp(page);
  await expect.poll(isBack).toBe(true);

  // Print needs the whole list, so this event must bring all 1500 headings into the document.
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')));
  expect(await items(page).locator('h3').count()).toBe(sessions);
});
