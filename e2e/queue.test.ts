import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { guid } from '#sandbox/demo/random.ts';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { breakPlatform, button, signIn, startJourney, unsentActions } from './browser.ts';

/** The action queue on a real browser's storage and locks. Dismissing a notification is the sample action. */

const journey = startJourney({ prefetch: true });

beforeEach(() => {
  journey.sandbox.requests.length = 0;
});

const bell = (page: Page) => button(page, /^Notifications/);
const announced = (page: Page, count: number) =>
  button(page, new RegExp(`^Notifications\\D*${count || ''}$`)).waitFor();

const event = () => journey.sandbox.platform.event('rive-neuve');
const dismissals = () => journey.sandbox.requests.filter(({ url }) => url.includes('/notification/dismiss/'));
const camille = () =>
  journey.sandbox.platform.accounts.find(({ name }) => name.startsWith('Camille'))?.personId;
const unread = () =>
  event()
    ?.all('notification')
    .filter(({ personId, dismissed }) => personId === camille() && !dismissed);

/** Replaces Camille's notifications with three new ones, and signs her in. */
async function openWithNotifications(): Promise<Page> {
  for (const { id } of unread() ?? []) event()?.remove('notification', id);
  for (const message of ['One', 'Two', 'Three'])
    event()?.put('notification', { personId: camille(), message });
  const page = await journey.open();
  await signIn(page, 'Camille');
  await announced(page, 3);
  return page;
}

const queuedCount = async (page: Page) => (await unsentActions(page)).length;

test('the tabs that stay send what a closed tab left, once', async () => {
  const closing = await openWithNotifications();
  const device = closing.context();
  const staying = [await journey.open('/', { device }), await journey.open('/', { device })];
  for (const page of staying) await announced(page, 3);
  await device.setOffline(true);
  await bell(closing).click();
  await button(closing, 'Clear all').click();
  await expect.poll(() => queuedCount(closing)).toBe(3);
  await closing.close();

  await device.setOffline(false);
  for (const page of staying) await announced(page, 0);
  await expect.poll(() => Promise.all(staying.map(queuedCount))).toEqual([0, 0]);
  expect(dismissals()).toHaveLength(3);
});

test('what a proxy blocks holds back nothing else, and waits until a gateway with its own pages is gone', async () => {
  const page = await openWithNotifications();
  const blocked = unread()?.[0]?.id;
  journey.sandbox.faults.push({ path: `/dismiss/${blocked}`, connection: 'cut', times: 0 });
  await bell(page).click();
  await button(page, 'Clear all').click();
  await expect.poll(() => unread()?.map(({ id }) => id)).toEqual([blocked]);

  journey.sandbox.faults.length = 0;
  breakPlatform(journey.sandbox, { status: 404, isWebPage: true });
  await page.reload();
  await expect.poll(() => dismissals().at(-1)?.status).toBe(404);
  expect(await unsentActions(page)).toEqual(['dismissnotification']);
  journey.sandbox.faults.length = 0;
  await page.reload();
  await expect.poll(() => unread()).toEqual([]);
});

const fillLocalStorage = (page: Page) =>
  page.evaluate(() => {
    for (let size = 2 ** 22, index = 0; size >= 1; index += 1) {
      try {
        localStorage.setItem(`filler ${index}`, 'x'.repeat(size));
      } catch {
        size /= 2;
      }
    }
  });

test('with local storage full, an action survives a restart', async () => {
  const page = await openWithNotifications();
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await bell(page).click();
  await fillLocalStorage(page);
  await button(page, 'Clear all').click();
  await expect.poll(() => queuedCount(page)).toBe(3);
  await page.goto('about:blank');
  journey.sandbox.faults.length = 0;
  await page.goto(journey.sandbox.url);
  await expect.poll(() => unread()).toEqual([]);
});

test('an action that the device cannot store is reported and undone', async () => {
  const page = await openWithNotifications();
  await page.evaluate(() => {
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (key, text) {
      if (key.startsWith('pendinguseractions-')) throw new DOMException('', 'QuotaExceededError');
      setItem.call(this, key, text);
    };
  });
  await bell(page).click();
  await button(page, 'Clear all').click();
  await page.getByText("this device's storage is full").waitFor();
  await announced(page, 3);
  expect(dismissals()).toEqual([]);
});

test('sessions added offline in two tabs show in both, also after a reload, and are sent once', async () => {
  const talks = [sessionCases.withoutQuota, guid('session:3-14')];
  const first = await journey.open(`/session/${talks[0]}`);
  await signIn(first, 'Camille');
  const second = await journey.open(`/session/${talks[1]}`, { device: first.context() });
  await bell(second).waitFor();
  const action = (page: Page, name: string) => page.locator('.detail-actions').getByRole('button', { name });
  breakPlatform(journey.sandbox, { connection: 'cut' });
  for (const page of [first, second]) {
    await action(page, 'Add to my agenda').click();
    await action(page, 'Remove from my agenda').waitFor();
  }
  // Each tab also opens the other one's session.
  for (const [index, page] of [second, first].entries()) {
    await page.evaluate((path) => window.velmar?.navigate?.(path), `session/${talks[index]}`);
    await page.waitForURL(`**/${talks[index]}`);
    await action(page, 'Remove from my agenda').last().waitFor();
    await page.reload();
    await action(page, 'Remove from my agenda').waitFor();
  }

  journey.sandbox.faults.length = 0;
  for (const page of [first, second]) await page.evaluate(() => dispatchEvent(new Event('online')));
  const sent = () =>
    journey.sandbox.requests.filter(({ url, status }) => url.endsWith('/register') && status === 200);
  await expect
    .poll(() =>
      sent()
        .map(({ url }) => talks.findIndex((id) => url.includes(id)))
        .sort(),
    )
    .toEqual([0, 1]);
});

test('a message that a visitor wrote without the platform is sent once they have signed in', async () => {
  const page = await journey.open('/content/guestbook');
  journey.sandbox.faults.push({ path: 'eventmessage/front', method: 'POST', connection: 'cut', times: 0 });
  await page.getByRole('textbox', { name: 'Your message' }).fill('Before the sign-in');
  await button(page, 'Send').click();
  await expect.poll(() => queuedCount(page)).toBe(1);
  await signIn(page, 'Camille');
  journey.sandbox.faults.length = 0;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  const posted = () =>
    event()
      ?.all('eventmessage')
      .filter(({ text }) => text === 'Before the sign-in');
  await expect.poll(posted).toMatchObject([{ personId: camille() }]);
  await expect.poll(() => queuedCount(page)).toBe(0);
});
