/*
 * Starts the app in many situations: normally, with slow downloads, late fonts or a failing
 * server, at a given URL, and inside a phone shell. Whatever shapes the first load, such as held
 * routes, faults and init scripts, is put in place before the page is opened. From then on the
 * tests wait for what a user would see.
 */
import { chromium, type Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { findChromium } from '../tools/setup.mjs';
import { desktop, phone, startJourney, waitForApp } from './browser.ts';
import { bundleApp, shellArgs } from './phoneShell.ts';

const journey = startJourney({ motion: true });

const heading = (page: Page) => page.getByRole('heading', { name: 'Rive Neuve' }).first();

/** The page itself, not the one that is leaving. */
const shown = (page: Page, name: string) => page.locator(`.${name}:not(.pagestransition-exit)`).waitFor();

it.each([phone, desktop])(
  'opens the event at $width px without console warnings or errors',
  async (viewport) => {
    const device = await journey.newDevice(viewport);
    const lines: string[] = [];
    // Both listeners sit on the device before its page exists, so messages from the very start are
    // caught too.
    device.on('console', (message) => lines.push(message.text()));
    device.on('weberror', (failure) => lines.push(String(failure.error())));
    const page = await journey.open('/', { device });
    await heading(page).waitFor();
    expect(await page.evaluate(() => document.body.scrollWidth <= window.innerWidth)).toBe(true);
    expect(lines.filter((line) => !line.includes('[Info]'))).toEqual([]);
    // Runs inside the page, so it can't use variables from here. Inline styles have no address and
    // drop out, which makes the last item the last linked sheet.
    const linkedSheets = () => [...document.styleSheets].flatMap(({ href }) => href ?? []);
    // An installation's own styles apply over those of the modules too.
    expect((await page.evaluate(linkedSheets)).at(-1)).toMatch(/\/assets\/styles\/override\.css$/);
  },
);

it("on a first visit, signs in while the app downloads and loads the home page's modules during the sync", async () => {
  const page = await (await journey.newDevice()).newPage();
  const requested: string[] = [];
  page.on('request', (request) => requested.push(request.url()));
  /** Holds a download back until another one has started. */
  const hold = (url: RegExp, other: RegExp) => {
    // The wait begins when hold is called, before the page is opened, so an early request isn't
    // missed.
    const started = page.waitForRequest(other);
    return page.route(url, (route) => started.then(() => route.continue()));
  };
  // The app's script arrives only after a token has been requested. If signing in needed that
  // script, both would wait for each other and the test would time out.
  await hold(/\/assets\/app-[\w-]+\.js/, /\/identity\/.*\/token/);
  await hold(/\/session\/front\/query/, /\/assets\/teasers-/);
  // Returns as soon as the document starts to arrive. The load event would have to wait for the
  // script held back above.
  await page.goto(journey.sandbox.url, { waitUntil: 'commit' });
  await heading(page).waitFor();
  expect(requested.filter((url) => url.includes('/auth?'))).toHaveLength(1);
});

it('keeps the lines of a page where they are when the fonts arrive late', async ({ skip }) => {
  const device = await journey.newDevice(desktop);
  let sendFonts = () => {};
  // A promise runs its function at once, so sendFonts is the real resolver before anything can
  // call it.
  const fontsMayCome = new Promise<void>((resolve) => (sendFonts = resolve));
  await device.route('**/*.woff2', (route) => fontsMayCome.then(() => route.continue()));
  const page = await journey.open('/en/sessions', { device });
  await page.locator('.velmar-item a').nth(5).waitFor();
  const hasStandIn = await page.evaluate(async () => {
    const faces = await document.fonts.load('1em "Lato Stand-in"').catch(() => []);
    return faces.length > 0;
  });
  if (!hasStandIn) skip('this machine has neither Arial nor Liberation Sans');
  // The page has settled by then.
  await page.waitForTimeout(1000);
  // Not awaited yet: the page must be measuring and asking for the fonts before they are let
  // through.
  const shift = page.evaluate(async () => {
    let sum = 0;
    new PerformanceObserver((list) => {
      // Adds up the shifts: 0.01 and 0.005 make 0.015, which stays under the limit of 0.02.
      for (const entry of list.getEntries()) sum += (entry as PerformanceEntry & { value: number }).value;
    }).observe({ type: 'layout-shift' });
    await Promise.all([400, 700, 900].map((weight) => document.fonts.load(`${weight} 1em Lato`)));
    // Leaves half a second after the last font for shifts to happen and be reported.
    await new Promise((resolve) => setTimeout(resolve, 500));
    return sum;
  });
  sendFonts();
  expect(await shift).toBeLessThan(0.02);
});

it('shows a failed start with a retry button, which then works', async () => {
  const device = await journey.newDevice();
  const page = await device.newPage();
  journey.sandbox.faults.push({ path: '/detail', status: 500, times: 0 });
  await page.goto(journey.sandbox.url);
  const retry = page.getByRole('button', { name: 'Réessayer' });
  await retry.waitFor();
  expect(await page.locator('#appsplash .message').innerText()).not.toBe('');
  // The server works again from here, so the retry has to succeed without a reload by the test.
  journey.sandbox.faults.splice(0);
  await retry.click();
  await waitForApp(page);
  await heading(page).waitFor();
});

it('opens the page that a URL names, again after a reload, and goes back', async () => {
  const page = await journey.open('/sessions');
  await shown(page, 'allsessionspage');
  await page.reload();
  await shown(page, 'allsessionspage');
  await page.locator('a[href*="/session/"]').first().click();
  await shown(page, 'sessiondetailpage');
  await page.goBack();
  await shown(page, 'allsessionspage');
  expect(new URL(page.url()).pathname).toBe('/sessions');
});

it('shows "not found" when any event can open and the URL names none', async () => {
  const { sandbox } = journey;
  const { setUp } = sandbox;
  sandbox.setUp = { anyEvent: true };
  const page = await (await journey.newDevice()).newPage();
  await page.goto(sandbox.url);
  // Put back as soon as the page has loaded, because the journey's other tests use the same
  // sandbox.
  sandbox.setUp = setUp;
  await page.getByRole('heading', { name: 'Page not found' }).waitFor();
});

it('starts from the files of a phone shell, once the device is ready', async () => {
  // The shell's arguments apply when a browser is launched, and the journey above was started
  // without them, so this test brings its own browser.
  const browser = await chromium.launch({ executablePath: findChromium(), args: shellArgs });
  onTestFinished(() => browser.close());
  const page = await browser.newPage({ viewport: phone });
  await page.addInitScript(() => {
    globalThis.phoneShell = { platformId: 'ios', plugins: {} };
  });
  await page.goto(await bundleApp(journey.sandbox));
  // Gives the app time to start too early. It must still show the static splash screen, as the
  // device hasn't reported ready.
  await page.waitForTimeout(500);
  expect(await page.locator('.staticsplash').count()).toBe(1);
  await page.evaluate(() => document.dispatchEvent(new Event('deviceready')));
  await page.locator('#appsplash .datasplashscreen').waitFor();
  expect(await page.evaluate(() => document.documentElement.className)).toContain('shell-ios');
});

it.each([
  ['an outdated browser', 'Chrome/119', 'This browser is too old', ''],
  ['a missing file', 'Chrome/200', 'The app could not be loaded', '**/assets/app-*.js'],
])('a phone shell uncovers the message about %s', async (_what, userAgent, text, missing) => {
  const device = await journey.newDevice();
  await device.addInitScript((agent) => {
    Object.defineProperty(navigator, 'userAgent', { value: agent });
    // Hiding the splash screen leaves a mark on the body. The final locator looks inside that
    // mark, so it needs both the message and the uncovering.
    const splashScreen = { hide: () => document.body.setAttribute('id', 'uncovered') };
    globalThis.phoneShell = { platformId: 'android', plugins: { splashScreen } };
    // The event is sent by the test's own script, so it comes even when the app's file is missing.
    addEventListener('load', () => document.dispatchEvent(new Event('deviceready')));
  }, userAgent);
  if (missing) await device.route(missing, (route) => route.abort());
  const page = await device.newPage();
  await page.goto(journey.sandbox.url);
  await page.locator('#uncovered').getByText(text).waitFor();
});
