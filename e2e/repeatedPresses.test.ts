/*
 * Checks that repeated presses on a list act on one item per press, though the next item moves
 * into the place of the one that left. One test sends the second half of a double click after the
 * first item has gone; the other taps the same spot again and again.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, signIn, startJourney, waitForApp } from './browser.ts';

const journey = startJourney();

const nextDay = (page: Page) => button(page, 'Next day').click();

interface List {
  user: string;
  path: string;
  items: string;
  /** The button that takes its item out of the list. */
  name: string;
  open?: (page: Page) => Promise<void>;
}

test.each<List>([
  { user: 'Camille', path: 'me/networking/invitations', items: '.contactrequest-item', name: 'Accept' },
  { user: 'Camille', path: 'me/networking/invitations', items: '.contactrequest-item', name: 'Decline' },
  {
    user: 'Camille',
    path: 'me/agenda',
    items: '.myagenda-item:not(.meeting)',
    name: 'Remove from my agenda',
    open: nextDay,
  },
  { user: 'Camille', path: 'myagenda', items: '.velmar-item', name: 'Remove from my agenda', open: nextDay },
])('a double click on "$name" in $path is for one item only', async ({ user, path, items, name, open }) => {
  const page = await journey.open('/en');
  await signIn(page, user);
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
  await open?.(page);
  const buttons = button(page.locator(items), name).filter({ visible: true });
  // With a single item, nothing would move under the pointer and the test would prove nothing.
  await expect.poll(() => buttons.count()).toBeGreaterThan(1);
  // The handle stays with the pressed button, while a locator would go on to the next item's once
  // this one is gone.
  const pressed = await buttons.first().elementHandle();
  await pressed?.click();
  await expect.poll(() => pressed?.isVisible()).toBe(false);
  const left = await buttons.count();
  // The next item has moved under the pointer.
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  await button(page, 'Open the menu').click();
  expect(await buttons.count()).toBe(left);
});

test('a tap for each item goes through a list, and the page behind the closed dialog can be pressed at once', async () => {
  const page = await journey.open('/en');
  await signIn(page, 'Camille');
  await button(page, /^Notifications/).tap();
  const dismiss = page.locator('.notificationitem .dismiss');
  await dismiss.first().waitFor();
  const { x, y } = (await dismiss.first().boundingBox())!;
  // Counts down to one: of three notifications, two are dismissed and the last stays.
  for (let left = (await dismiss.count()) - 1; left > 0; left--) {
    await page.touchscreen.tap(x + 20, y + 20);
    await page.waitForTimeout(300);
    await expect.poll(() => dismiss.count()).toBe(left);
  }
  await page.locator('.notifcenter .close').tap();
  // Half a second leaves little time for a closing dialog that still covers the page.
  await button(page, 'Open the menu').tap({ timeout: 500 });
});
