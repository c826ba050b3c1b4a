/*
 * Makes requests for the app's files fail, by aborting them or answering 404, and checks that the
 * visitor gets a retry, a reload or a clear message instead of a dead page. Routes set on a page
 * or its context decide what fails, and lifting them stands for the network's return. Two further
 * cases alter the browser before the app loads, to show the message for old browsers.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { button, phone, startJourney } from './browser.ts';

/** Files of the app that cannot be fetched. The devices prefetch nothing, as early in a visit. */
const journey = startJourney();

/**
 * The link may occur more than once, so only a visible one is clicked.
 */
const openProgramme = (page: Page) =>
  page.getByRole('link', { name: 'Programme' }).filter({ visible: true }).first().click();
const sessions = (page: Page) => page.locator('.allsessionspage a[href*="/session/"]').first();

it('offers a retry for a page, a modal and a part of an item whose code is missing', async () => {
  const page = await journey.open('/');
  const missing = new Set<string>();
  // Reads the set at each request, so adding or clearing a name changes what fails without another
  // route.
  const isMissing = (url: URL) => [...missing].some((name) => url.pathname.includes(name));
  await page.route(isMissing, (route) => route.abort());
  const retry = button(page, 'Retry');

  missing.add('/assets/module.sessions');
  await openProgramme(page);
  await retry.waitFor();
  missing.clear();
  // These two must be missing before the page that uses them comes up, or they might be loaded by
  // the time they are needed.
  missing.add('/assets/AppUserMessage').add('/assets/module.mapwize');
  await retry.click();
  await sessions(page).waitFor();

  await page.locator('.velmar-item button[aria-label="Add to my agenda"]').first().click();
  const modal = page.getByRole('dialog');
  await button(modal, 'Retry').waitFor();
  // The map's code stays missing, for the part of the session's page that is tried next.
  missing.delete('/assets/AppUserMessage');
  await button(modal, 'Retry').click();
  // Nobody has signed in, so the modal, once loaded, asks for that.
  await page.getByRole('heading', { name: 'Please log in' }).waitFor();
  await page.keyboard.press('Escape');
  await modal.waitFor({ state: 'detached' });

  await sessions(page).click();
  await retry.waitFor();
  missing.clear();
  await retry.click();
  await page.getByText('Show on the map').waitFor();
});

it('connects to the hub although the network was lost just after the first page', async () => {
  const device = await journey.newDevice();
  // Only the first request is aborted, so a second attempt gets through.
  const failed = new Promise<void>((resolve) =>
    device.route('**/assets/hubConnection-*.js', (route) => route.abort().then(resolve), { times: 1 }),
  );
  const page = await device.newPage();
  // Listening starts before the page loads. The connection counts once the app has sent its
  // `joinevent` message, not when the socket opens.
  const joined = page
    .waitForEvent('websocket')
    .then((socket) =>
      socket.waitForEvent('framesent', ({ payload }) => String(payload).includes('"joinevent"')),
    );
  await page.goto(journey.sandbox.url);
  await failed;
  await joined;
});

it('opens a page whose files an update has replaced, by reloading once', async () => {
  const page = await journey.open('/');
  // Otherwise a file that the home page still asks for may reload it before the tap.
  await page.waitForLoadState('networkidle');
  // Counts the main frame's navigations from here on, so the first load is not included.
  let loads = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) loads++;
  });
  // All assets are gone until the page has been reloaded, after which they are served as usual.
  await page.route('**/assets/*', (route) => (loads > 0 ? route.continue() : route.fulfill({ status: 404 })));
  // Playwright asks the route added last first, so this file is served even while the other assets
  // answer 404. The index below names it, a script the running page does not have.
  await page.route('**/assets/newer.js', (route) => route.fulfill({ body: '' }));
  await page.route('**/index.html', (route) => route.fulfill({ body: '<script src="./assets/newer.js">' }));
  await openProgramme(page);
  await sessions(page).waitFor();
  // More than one load would mean that the app kept on reloading.
  expect(loads).toBe(1);
});

it.each(['assets/index-*.js', 'assets/react-*.js', 'assets/app-*.css', 'config.js'])(
  'says that the app cannot start without %s, and starts on a retry',
  async (file) => {
    const page = await (await journey.newDevice()).newPage();
    await page.route(`**/${file}`, (route) => route.abort());
    // Goes on as soon as the document arrives, without waiting for the load of a page that lacks a
    // file.
    await page.goto(`${journey.sandbox.url}/sessions`, { waitUntil: 'commit' });
    await page.getByText('The app could not be loaded.').waitFor();
    await page.unroute(`**/${file}`);
    await button(page, 'Retry').click();
    await sessions(page).waitFor();
  },
);

// These functions run in the page before its own scripts, so the app already meets the altered
// browser. They are sent as text and can use nothing from outside.
it.each([
  [
    'without relative colours',
    () => {
      const { supports } = CSS;
      CSS.supports = (property: string, value?: string) =>
        !value?.includes('from') && supports(property, value ?? '');
    },
  ],
  [
    'that is Chrome 121',
    () =>
      Object.defineProperty(navigator, 'userAgent', { value: 'Mozilla/5.0 Chrome/121.0.0.0 Safari/537.36' }),
  ],
])('tells a browser %s in its language what the app needs', async (_name, makeOld) => {
  // The device's language is French, so the message must be too.
  const page = await (await journey.newDevice(phone, 'fr-FR')).newPage();
  await page.addInitScript(makeOld);
  await page.goto(journey.sandbox.url);
  await page.getByText(/^Ce navigateur est trop ancien .* Safari 16\.4, Chrome 122, Firefox 128/).waitFor();
  expect(await page.locator('#appsplash').innerText()).toBe('');
});
