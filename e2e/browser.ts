import { readFile } from 'node:fs/promises';
import { type Browser, type BrowserContext, chromium, type Locator, type Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, onTestFinished } from 'vitest';
import type { Fault } from '#sandbox/faults.ts';
import { type Sandbox, type SandboxOptions, startSandbox } from '#sandbox/server.ts';
import { findChromium } from '../tools/setup.mjs';

/** The viewports at which every journey must pass. */
export const phone = { width: 390, height: 844 };
export const desktop = { width: 1280, height: 800 };

export interface Journey {
  sandbox: Sandbox;
  /** A fresh browser context: nothing stored, nobody signed in. Closed when the test ends. */
  newDevice(viewport?: { width: number; height: number }, locale?: string): Promise<BrowserContext>;
  /** Opens a path on a new device and waits until the splash has left the page. */
  open(
    path?: string,
    options?: { viewport?: typeof phone; locale?: string; device?: BrowserContext },
  ): Promise<Page>;
}

/** Animations and prefetching take a third of a journey's CPU time, so they are on only where they matter. */
interface JourneyOptions extends SandboxOptions {
  /** Plays transitions and animations; otherwise the devices prefer reduced motion. */
  motion?: boolean;
  /** Keeps each device until the file's last test has ended, for tests that share them. */
  keepDevices?: boolean;
  /** Lets the app prefetch its modules, which a device needs before it loses its whole network. */
  prefetch?: boolean;
}

function hideModuleList(): void {
  addEventListener('DOMContentLoaded', () => document.querySelector('meta[name="module-files"]')?.remove());
}

/**
 * One local platform and one browser for the tests of a file, on the built app. Faults end with their test. A second try
 * gets a new platform and new devices, since the first may have saved what it types.
 */
export function startJourney(
  { motion, prefetch, keepDevices, ...options }: JourneyOptions = {},
  browserArgs: string[] = [],
): Journey {
  let browser: Browser;
  const startPlatform = () => startSandbox({ pages: 'built', untidy: process.env.UNTIDY, ...options });
  const journey = {
    async newDevice(viewport = phone, locale = 'en-GB') {
      const device = await browser.newContext({
        viewport,
        locale,
        hasTouch: viewport === phone,
        reducedMotion: motion ? 'no-preference' : 'reduce',
      });
      if (!keepDevices) onTestFinished(() => device.close());
      if (!prefetch) await device.addInitScript(hideModuleList);
      return device;
    },
    async open(path = '/', { viewport, locale, device } = {}) {
      const page = await (device ?? (await journey.newDevice(viewport, locale))).newPage();
      await page.goto(journey.sandbox.url + path);
      await waitForApp(page);
      return page;
    },
  } as Journey;

  beforeAll(async () => {
    [journey.sandbox, browser] = await Promise.all([
      startPlatform(),
      chromium.launch({ executablePath: findChromium(), args: browserArgs }),
    ]);
  });
  beforeEach(async ({ task }) => {
    if (!task.result?.retryCount) return;
    await Promise.all(browser.contexts().map((device) => device.close()));
    await journey.sandbox.close();
    journey.sandbox = await startPlatform();
  });
  afterEach(() => journey.sandbox.faults.splice(0));
  afterAll(async () => {
    await browser?.close();
    await journey.sandbox?.close();
  });
  return journey;
}

/** All times of all days are still to come, at any time of day. */
export const onTheDayBefore = { today: new Date(Date.now() + 86_400_000) };

/** Waits until start-up has ended and the splash is hidden. */
export const waitForApp = (page: Page) =>
  page.locator('#appsplash .splash.hidden').waitFor({ state: 'attached' });

/** The button with exactly this name. */
export const button = (scope: Page | Locator, name: string | RegExp) =>
  scope.getByRole('button', { name, exact: true });

export interface SavedFile {
  name: string;
  content: Buffer;
}

/** Clicks the element and returns the file that the browser downloads. */
export async function downloadFrom(trigger: Locator): Promise<SavedFile> {
  const [download] = await Promise.all([trigger.page().waitForEvent('download'), trigger.click()]);
  return { name: download.suggestedFilename(), content: await readFile(await download.path()) };
}

/** Makes every server fail, except the one that serves the app's own files. */
export function breakPlatform({ faults }: Sandbox, fault: Omit<Fault, 'path'>): void {
  const paths = ['/api', '/identity', '/servertime'];
  faults.push(...paths.map((path) => ({ path, times: 0, ...fault })));
}

/** The types of the user's actions that the platform has not accepted, refused ones included. */
export const unsentActions = (page: Page): Promise<string[]> =>
  page.evaluate(() =>
    Object.entries(localStorage)
      .filter(([key]) => key.startsWith('pendinguseractions-'))
      .map(([, message]) => JSON.parse(message).type),
  );

/** Signs one of the demo users in through the menu, in English. */
export async function signIn(page: Page, name: string): Promise<void> {
  await page.getByRole('button', { name: 'Open the menu' }).click();
  const popup = page.waitForEvent('popup');
  await page.locator('.appmenu').getByRole('button', { name: 'Log in' }).click();
  await (await popup).getByRole('button', { name }).click();
  await page.getByRole('button', { name: /^Notifications/ }).waitFor();
}

/** Signs one of the demo users in from the prompt of a page that requires a user, in English. */
export async function signInFromPrompt(page: Page, name: string): Promise<void> {
  const popup = page.waitForEvent('popup');
  await page
    .getByText(/^(Sign|Log) in$/)
    .filter({ visible: true })
    .first()
    .click();
  await (await popup).getByRole('button', { name }).click();
}

/** One signed-in page per user for all tests of a file (`keepDevices`), which saves most of their time. */
export function signedInPages(journey: Journey): (user: string) => Promise<Page> {
  const pages = new Map<string, Page>();
  return async (user) => {
    const known = pages.get(user);
    if (known && !known.isClosed()) return known;
    const page = await journey.open('/en');
    await signIn(page, user);
    // A test can end before the response has closed its form, which then asks whether to leave.
    page.on('dialog', (dialog) => dialog.accept());
    pages.set(user, page);
    return page;
  };
}
