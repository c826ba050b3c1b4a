import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { phone } from '../e2e/browser.ts';
import { findChromium } from '../tools/setup.mjs';

/** A cheap phone on a crowded network, with stopwatches that run inside its pages. All times are in milliseconds. */

const cpuSlowdown = 4;
/** 1.6 Mbit/s down and 750 kbit/s up, in bytes per second. */
const network = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 };

interface Stopwatches {
  /** Resolves with the time at which the first frame with a match for the selector has been rendered. */
  whenShown(selector: string): Promise<number>;
  /** What the current measurement waits for. */
  shown: Promise<number[]>;
  tappedAt: number;
  longTasks: number[];
}

declare const stopwatches: Stopwatches;

function installStopwatches(): void {
  const own: Stopwatches = {
    async whenShown(selector) {
      const deadline = performance.now() + 30_000;
      do {
        if ((await new Promise(requestAnimationFrame)) > deadline)
          throw new Error(`${selector} is not shown`);
      } while (!document.querySelector(selector));
      // A task of the highest priority runs right after the frame's style, layout and paint.
      return scheduler.postTask(() => performance.now(), { priority: 'user-blocking' });
    },
    shown: Promise.resolve([]),
    tappedAt: 0,
    longTasks: [],
  };
  addEventListener('pointerup', ({ timeStamp }) => Object.assign(own, { tappedAt: timeStamp }), true);
  new PerformanceObserver((tasks) => {
    own.longTasks.push(...tasks.getEntries().map(({ duration }) => duration));
  }).observe({ type: 'longtask' });
  Object.assign(window, { stopwatches: own });
}

function watchFor(selectors: string[]): void {
  stopwatches.shown = Promise.all(selectors.map(stopwatches.whenShown));
}

const settings = { viewport: phone, locale: 'en-GB', hasTouch: true };

/** A phone with nothing stored and nothing cached. */
export async function newPhone(browser: Browser): Promise<BrowserContext> {
  const device = await browser.newContext(settings);
  await device.addInitScript(installStopwatches);
  return device;
}

/** A phone whose browser keeps compiled scripts from one visit to the next, unlike the private windows of `newPhone`. */
export async function ownedPhone(): Promise<BrowserContext> {
  const profile = mkdtempSync(join(tmpdir(), 'slow-phone-'));
  const device = await chromium.launchPersistentContext(profile, {
    ...settings,
    executablePath: findChromium(),
  });
  await device.addInitScript(installStopwatches);
  return device;
}

/** Opens a URL in a new, slowed tab, and measures the time until the selector is shown. */
export async function visit(device: BrowserContext, url: string, selector: string) {
  const page = await device.newPage();
  await page.addInitScript(watchFor, [selector]);
  const session = await device.newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', network);
  await session.send('Emulation.setCPUThrottlingRate', { rate: cpuSlowdown });
  await page.goto(url, { waitUntil: 'commit' });
  const [time = 0] = await page.evaluate(() => stopwatches.shown);
  return { page, time };
}

/** Measures the time from lifting the finger off a link until each of the selectors is shown. */
export async function tap(page: Page, link: string, selectors: string[]): Promise<number[]> {
  const target = page.locator(link).first();
  await target.scrollIntoViewIfNeeded();
  await page.evaluate(watchFor, selectors);
  await target.tap();
  return page.evaluate(async () => (await stopwatches.shown).map((time) => time - stopwatches.tappedAt));
}

/** The longest task since the last call. Browsers only report tasks of 50 ms or more; returns 0 if none. */
export const takeLongestTask = (page: Page): Promise<number> =>
  page.evaluate(() => Math.max(0, ...stopwatches.longTasks.splice(0)));

/** Scrolls down for as many frames, and counts those that took more than 50 ms. */
export const countSlowFrames = (page: Page, scroller: string, frames: number): Promise<number> =>
  page.evaluate(
    async ([selector, count]) => {
      const element = document.querySelector(selector);
      if (!element) throw new Error(`${selector} is not there to scroll`);
      let slow = 0;
      let last = await new Promise(requestAnimationFrame);
      for (let frame = 0; frame < count; frame++) {
        element.scrollTop += 200;
        const now = await new Promise(requestAnimationFrame);
        if (now - last > 50) slow++;
        last = now;
      }
      if (element.scrollTop === 0) throw new Error(`${selector} doesn't scroll`);
      return slow;
    },
    [scroller, frames] as const,
  );
