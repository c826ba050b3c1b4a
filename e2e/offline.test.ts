/*
 * Checks that the app starts from the data on the device when servers are slow, broken or out of
 * reach, and that a later sync updates what is shown. The tests fill a device by opening the app
 * once, then change the platform, hold requests or move the clock, and reload. `hold` keeps a sync
 * unfinished for as long as a test needs to look at the state before it.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { breakPlatform, startJourney, waitForApp } from './browser.ts';

const journey = startJourney();

/** Holds the requests matching a URL pattern until the returned function is called. */
async function hold(page: Page, urlPattern: string): Promise<() => void> {
  // The promise's executor runs at once, so this placeholder has been replaced by the real
  // resolver before it is returned.
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Requests that come after the release pass straight through, since the promise stays resolved.
  await page.route(urlPattern, (route) => released.then(() => route.continue()));
  return release;
}

const heading = (page: Page, name: unknown) => page.getByRole('heading', { name: String(name) }).first();

const event = () => journey.sandbox.platform.event('rive-neuve');
const records = (kind: string) => event()?.all(kind) ?? [];

test('a first start shows its progress, then the event', async () => {
  const page = await (await journey.newDevice()).newPage();
  // Set before the first navigation, so that the initial load stops partway and the progress bar
  // can be measured.
  const release = await hold(page, '**/speaker/front/query*');
  await page.goto(journey.sandbox.url);
  const bar = page.locator('#appsplash .progress');
  // The filled share of the bar: 120 pixels of a bar of 300 give 0.4. A bar without a child counts
  // as 0.
  const progress = () =>
    bar.evaluate((whole) => (whole.firstElementChild?.clientWidth ?? 0) / whole.clientWidth);
  await expect.poll(progress).toBeGreaterThan(0.3);
  expect(await progress()).toBeLessThan(1);
  expect(await heading(page, 'Rive Neuve').count()).toBe(0);
  release();
  await waitForApp(page);
  await heading(page, 'Rive Neuve').waitFor();
});

test.each([
  ['at once', { connection: 'cut' as const }, 0],
  ['at once', { connection: 'silent' as const }, 0],
  ['at once', { status: 503 }, 0],
  ['days later', { connection: 'silent' as const }, 3],
])(
  'opened again %s, with all servers failing with %o, the event opens from local data',
  async (_when, fault, days) => {
    const device = await journey.newDevice();
    const page = await journey.open('/', { device });
    breakPlatform(journey.sandbox, fault);
    // Installed before the reload, so that the app starts with the moved clock. Three days put it
    // 259,200,000 ms ahead.
    await device.clock.install({ time: Date.now() + days * 86_400_000 });
    await page.reload();
    await waitForApp(page);
    await page.getByRole('link', { name: 'Programme' }).filter({ visible: true }).first().click();
    await page.locator('.allsessionspage a[href*="/session/"]').first().click();
    await page.locator('.sessiondetailpage').getByRole('heading').first().waitFor();
  },
);

test.each([
  ['minutes', 20],
  ['hours', 30 * 60],
])('an event that is some %s old opens at once, and syncs in the background', async (_age, minutes) => {
  const id = records('session')[0]?.id;
  // Writes to the platform only, so an open page can learn the new title from nothing but a sync.
  const rename = (en: string) => event()?.put('session', { id, title: { en } });
  rename('By the river');
  const device = await journey.newDevice();
  const page = await journey.open(`/session/${id}`, { device });
  await heading(page, 'By the river').waitFor();
  rename('On the boat');

  await device.clock.install({ time: Date.now() + minutes * 60_000 });
  // Without this hold the sync could win the race, and the old title might be gone before it is
  // looked for.
  const release = await hold(page, '**/session/front/query*');
  await page.reload();
  await waitForApp(page);
  await heading(page, 'By the river').waitFor();
  release();
  await heading(page, 'On the boat').waitFor();
});

test('a forced sync that fails leaves the old data intact', async () => {
  const [first, second] = records('exhibitor');
  const page = await journey.open(`/exhibitor/${first?.id}`);
  await heading(page, first?.name).waitFor();
  journey.sandbox.faults.push({ path: '/exhibitor/front/query', status: 500 });
  // Listens before the sync is started, or its message could be missed. The pattern also accepts a
  // success, which then fails the expectation at once instead of by a timeout.
  const ended = page.waitForEvent('console', (message) => /Sync (OK|error)/.test(message.text()));
  await page.evaluate(() => window.velmar?.sync?.(true));
  expect((await ended).text()).toMatch('Sync error');

  // The second exhibitor was not opened before the failed sync, so its page shows whether the rest
  // of the data survived too.
  await page.evaluate((id) => window.velmar?.navigate?.(`exhibitor/${id}`), second?.id);
  await heading(page, second?.name).waitFor();
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await page.reload();
  await heading(page, second?.name).waitFor();
});
