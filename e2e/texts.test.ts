/*
 * Checks that the app's language and the visitor's answer about cookies take effect and last. The
 * language tests switch through the menu or the login page, then look for texts and dates, once
 * after a reload and once offline. The cookie test adds a tracker to the served configuration and
 * counts its script element from page to page. All share one sandbox, so the test that changes the
 * event it serves puts it back.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import type { CookieWarningConfiguration, EventDetail } from '#app/types/records.ts';
import { button, startJourney, waitForApp } from './browser.ts';

const journey = startJourney({ prefetch: true });

const event = () => journey.sandbox.platform.event('rive-neuve');

/**
 * Moves within the running app, without loading the page anew, so the state in memory is kept.
 */
const goTo = (page: Page, path: string) => page.evaluate((to) => window.velmar?.history?.push(to), path);

test('the event switches between French and English, with its dates', async () => {
  const id = event()?.all('session')[0]?.id;
  const timeslots = [{ startDate: '2030-05-02T10:00:00', endDate: '2030-05-02T11:00:00' }];
  event()?.put('session', { id, title: { en: 'The river', fr: 'La rivière' }, timeslots });
  const page = await journey.open(`/session/${id}`);
  // Waits for the title and the date first, because the lang attribute is read once, without
  // retrying.
  const shows = async (language: string, title: string, date: string) => {
    await page.getByRole('heading', { name: title }).first().waitFor();
    await page.getByText(date).first().waitFor();
    expect(await page.locator('html').getAttribute('lang')).toBe(language);
  };
  const switchTo = async (language: string) => {
    await page.locator('#burger-menu').click();
    await page.locator('.appmenu').getByRole('button', { name: language, exact: true }).click();
  };
  await shows('en', 'The river', 'Thursday 2 May');
  await switchTo('fr');
  await shows('fr', 'La rivière', 'jeudi 2 mai');
  // The address names no language, so French has to be remembered on the device.
  await page.reload();
  await shows('fr', 'La rivière', 'jeudi 2 mai');
  await switchTo('en');
  await shows('en', 'The river', 'Thursday 2 May');
});

test('a language chosen offline has its texts and its dates', async () => {
  const id = event()?.all('session')[0]?.id;
  const timeslots = [{ startDate: '2030-05-02T10:00:00', endDate: '2030-05-02T11:00:00' }];
  event()?.put('session', { id, timeslots });
  const device = await journey.newDevice();
  const fetched = new Set<string>();
  // Listens for finished requests, not started ones: a file still under way when the device goes
  // offline would be lost.
  device.on('requestfinished', (request) => fetched.add(request.url()));
  const page = await journey.open(`/session/${id}`, { device });
  // Both French files must have arrived before the connection goes. The pattern accepts a name
  // like /fr-abc.js but not /fr.js, and the set counts a repeated address once.
  await expect.poll(() => [...fetched].filter((url) => /\/fr-[^/]+\.js/.test(url)).length).toBe(2);

  await device.setOffline(true);
  await page.locator('#burger-menu').click();
  await page.locator('.appmenu').getByRole('button', { name: 'fr', exact: true }).click();
  await button(page, 'Ouvrir le menu').waitFor();
  await page.getByText('jeudi 2 mai').first().waitFor();
});

test('a French link to a private event opens its login page in French, with the other language', async () => {
  journey.sandbox.setUp.event = 'night-council';
  // Runs even when the test fails, so the later tests still get their usual event.
  onTestFinished(() => {
    journey.sandbox.setUp.event = 'rive-neuve';
  });
  const page = await journey.open('/fr');
  await button(page, 'Me connecter').waitFor();
  await button(page, 'en').click();
  await button(page, 'Log in').waitFor();
});

/** What a page that hosts the app adds to its configuration. */
const ownTracker = `;
velmar.tracking = { trackers: [{
  script: { id: 'visits', innerContent: 'window.visits = []' },
  trackPage: (path) => window.visits?.push(path),
}] };`;

/**
 * Lets the real configuration through and appends the tracker to it. The route must be in place
 * before the page opens, as the file is loaded with it.
 */
async function addTracker(device: BrowserContext): Promise<void> {
  await device.route('**/config.js', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()) + ownTracker });
  });
}

const cookiesWarning: CookieWarningConfiguration = {
  enabled: true,
  // Implicit consent must not override a refusal.
  implicitConsentEnabled: true,
  labels: { en: 'May we count your visit?' },
  actions: [
    { action: 'accept', label: { en: 'Fine' } },
    { action: 'deny', label: { en: 'No, thank you' } },
  ],
};

test.each([
  ['No, thank you', 0],
  ['Fine', 1],
])('after "%s" to cookies %i trackers run on later pages', async (answer, scripts) => {
  const { configuration } = (event()?.detail ?? {}) as Partial<EventDetail>;
  // Done before the page opens, so that the warning is part of the configuration it starts with.
  Object.assign(configuration?.companion ?? {}, { cookiesWarning });
  const device = await journey.newDevice();
  await addTracker(device);
  // Installed before the page opens, so that the app's timers can be run forward below.
  await device.clock.install();
  const page = await journey.open('/', { device });
  const tracker = page.locator('script#visits');
  // Nothing may be tracked before the visitor has answered.
  expect(await tracker.count()).toBe(0);
  await page.getByRole('button', { name: answer }).click();

  for (const path of ['speakers', 'sessions']) {
    await goTo(page, `/${path}`);
    await page.locator(`.all${path}page`).waitFor();
    // Gives a delayed tracker a second of the page's time to appear. Without it, a count of 0
    // could merely mean "not yet".
    await device.clock.runFor(1000);
    expect(await tracker.count()).toBe(scripts);
  }
  await page.reload();
  await waitForApp(page);
  // The loop ended on sessions, so the reload returns to that page.
  await page.locator('.allsessionspage').waitFor();
  expect(await tracker.count()).toBe(scripts);
  // The answer must outlive the reload: the warning stays away, and the count is still 0 or 1 as
  // chosen.
  expect(await page.getByText('May we count your visit?').count()).toBe(0);
});
