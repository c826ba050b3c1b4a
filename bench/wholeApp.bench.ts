import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import { gzipSync } from 'node:zlib';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import { describe } from 'vitest';
import { type Sandbox, type SandboxOptions, startSandbox } from '#sandbox/server.ts';
import { platformWithLongList } from '../e2e/content/longList.ts';
import { compressFiles } from '../tools/compressFiles.mjs';
import { findChromium } from '../tools/setup.mjs';
import { benchOnce, buildApp, buildBarePage } from './browserBench.ts';
import { countSlowFrames, newPhone, ownedPhone, takeLongestTask, tap, visit } from './slowPhone.ts';

/** Start-up and navigation of the built app on a slow phone. Each figure is a median. */

const appFolder = buildApp('whole');
const bareFolder = buildBarePage();
await Promise.all([appFolder, bareFolder].map(compressFiles));

/** The splash is lifted, and the last bloc of the first screen has its links. */
const usableHome = 'body:has(#appsplash .splash.hidden) .dynamicpage-home .bloc-teasersessions .card-link';

const footerLink = (path: string) => `.mobile-footer a[href="/en${path}"]`;

/** A list page opens with its search box, tabs and empty item boxes, and fills those 100 ms later. */
const list = (name: string, bloc: string) => ({
  [name]: `${bloc} .velmar-item`,
  [`${name}, its items`]: `${bloc} .velmar-item a`,
});

/** Each step starts on the page of the previous one, and names what it waits for. */
const tour: [link: string, shown: Record<string, string>][] = [
  [footerLink('/sessions'), list('programme', '.bloc-sessionslist')],
  ['.app-page .card-link', { 'a session': '.dynamicpage-sessiondetail .bloc-entitydetail' }],
  [footerLink('/partners'), list('exhibitors', '.bloc-exhibitorslist')],
  [footerLink('/content/plan'), { 'a text page': '.dynamicpage-plan .bloc-htmlcontent' }],
  [footerLink(''), { home: usableHome }],
  ['.bottom-actions a[href="/en/speakers"]', list('speakers', '.bloc-speakerslist')],
];

/** Long enough for a page to render its last blocs, and for the previous page to leave. */
const settlingTime = 1500;

const median = (values: number[]) => Math.round(values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0);

/** Takes several figures several times, in turn, so that a busy machine slows them all alike. */
async function medians(rounds: number, measure: () => Promise<number[]>): Promise<number[]> {
  const samples: number[][] = [];
  while (samples.length < rounds) samples.push(await measure());
  return (samples[0] ?? []).map((_, figure) => median(samples.map((sample) => sample[figure] ?? 0)));
}

/** What the app is judged by. */
const results: Record<string, { 'bare page': string; app: string; goal: string }> = {};

/** Prints the table so far: Vitest runs no hook after the last benchmark. */
function report(name: string, app: string, goal: string, bare = ''): void {
  results[name] = { 'bare page': bare, app, goal };
  console.table(results);
}

const compareVisits = (name: string, [app = 0, bare = 0]: number[], goal: string) =>
  report(name, `${(app / bare).toFixed(1)} x (${app} ms)`, goal, `${bare} ms`);

/** All the script that the page loads before it starts: its entry, React and the app. */
function entrySize(folder: string): string {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const bytes = [...page.matchAll(/"\.?\/(assets\/[^"]+\.js)"/g)]
    .map(([, file = '']) => gzipSync(readFileSync(join(folder, file))).length)
    .reduce((sum, size) => sum + size);
  return `${(bytes / 1024).toFixed(1)} KB`;
}

interface Setting {
  browser: Browser;
  app: Sandbox;
  bare: Sandbox;
}

function benchInBrowser(name: string, options: SandboxOptions, run: (setting: Setting) => Promise<void>) {
  benchOnce(name, async () => {
    const [browser, app, bare] = await Promise.all([
      chromium.launch({ executablePath: findChromium() }),
      startSandbox({ pages: 'built', buildFolder: appFolder, ...options }),
      startSandbox({ pages: 'built', buildFolder: bareFolder }),
    ]);
    try {
      await run({ browser, app, bare });
    } finally {
      await Promise.all([browser, app, bare].map((opened) => opened.close()));
    }
  });
}

async function timeVisits(device: BrowserContext, { app, bare }: Setting): Promise<number[]> {
  const times: number[] = [];
  for (const [{ url }, selector] of [[app, usableHome] as const, [bare, 'h1'] as const]) {
    const { page, time } = await visit(device, url, selector);
    times.push(time);
    await page.close();
  }
  return times;
}

/** A phone that has opened the event at full speed: its data is stored and its modules are cached. */
async function usedPhone({ browser, app }: Setting, newDevice = newPhone): Promise<BrowserContext> {
  const device = await newDevice(browser);
  const page = await device.newPage();
  const lastModule = page.waitForResponse(/module\.me-/, { timeout: 120_000 });
  await page.goto(app.url);
  await lastModule;
  await page.close();
  return device;
}

async function timeTour(page: Page): Promise<number[]> {
  const times: number[] = [];
  for (const [link, shown] of tour) {
    await delay(settlingTime);
    times.push(...(await tap(page, link, Object.values(shown))));
  }
  return times;
}

/** Changes a session as its organiser would, and waits until the page has fetched and saved it. */
async function syncChange({ platform }: Sandbox, page: Page): Promise<void> {
  const [event] = platform.events;
  event?.put('session', { id: event.all('session')[0]?.id, changedAt: Date.now() });
  const synced = page.waitForEvent('console', (message) => message.text().includes('Sync OK'));
  await page.evaluate(() => window.velmar?.sync?.());
  await synced;
}

/** The time that the page needs to parse the event's records as one text. */
function timeParse({ platform }: Sandbox, page: Page): Promise<number> {
  const records = ['session', 'speaker', 'exhibitor'].map((kind) => platform.events[0]?.all(kind));
  return page.evaluate((text) => {
    const start = performance.now();
    JSON.parse(text);
    return performance.now() - start;
  }, JSON.stringify(records));
}

describe('the app on a slow phone', () => {
  benchInBrowser('first visit', {}, async (setting) => {
    console.log(`entry's script, gzipped: ${entrySize(appFolder)} (bare page: ${entrySize(bareFolder)})`);
    const times = await medians(3, async () => timeVisits(await newPhone(setting.browser), setting));
    compareVisits('first visit, page usable', times, '3.2 x');
  });

  benchInBrowser('later visit', {}, async (setting) => {
    const device = await usedPhone(setting, ownedPhone);
    try {
      // Browsers keep compiled scripts from the second or third run on.
      for (let visits = 0; visits < 3; visits++) await timeVisits(device, setting);
      compareVisits('later visit', await medians(5, () => timeVisits(device, setting)), '2.2 x');
    } finally {
      await device.close();
    }
  });

  benchInBrowser('taps', {}, async (setting) => {
    const { page } = await visit(await usedPhone(setting), setting.app.url, usableHome);
    const first = await timeTour(page);
    const later = await medians(3, () => timeTour(page));
    const figures = tour
      .flatMap(([, shown]) => Object.keys(shown))
      .map((name, index) => `  ${name}: ${later[index]} ms (${Math.round(first[index] ?? 0)} ms)`);
    console.log(['tap to the next page, its module at hand (and the first time):', ...figures].join('\n'));
  });

  benchInBrowser('a long list', { platform: platformWithLongList(1600) }, async (setting) => {
    const device = await usedPhone(setting);
    const [task = 0, frames = 0] = await medians(3, async () => {
      const { page } = await visit(device, setting.app.url, usableHome);
      await delay(2 * settlingTime);
      await takeLongestTask(page);
      await tap(page, footerLink('/sessions'), ['.bloc-sessionslist .velmar-item a']);
      await delay(settlingTime);
      const longest = await takeLongestTask(page);
      const slow = await countSlowFrames(page, '.app-page', 160);
      await page.close();
      return [longest, slow];
    });
    const name = 'a list page with 1,600 sessions';
    report(`${name}, longest task`, `${task} ms`, '100 ms');
    report(`${name}, frames over 50 ms`, `${frames} of 160`, '0');
  });

  benchInBrowser('5,000 sessions', { sessions: 5000 }, async (setting) => {
    const device = await usedPhone(setting);
    const [opening, save, parse] = await medians(3, async () => {
      const { page } = await visit(device, setting.app.url, usableHome);
      await delay(2 * settlingTime);
      const atOpening = await takeLongestTask(page);
      await syncChange(setting.app, page);
      await delay(settlingTime);
      const figures = [atOpening, await takeLongestTask(page), await timeParse(setting.app, page)];
      await page.close();
      return figures;
    });
    console.log(
      `with 5,000 sessions, longest task at opening: ${opening} ms (parse of the data: ${parse} ms); ` +
        `at a sync with its save: ${save || 'under 50'} ms`,
    );
  });
});
