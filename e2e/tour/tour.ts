/** Follows every link of the app and inspects each kind of page, in both languages and at both widths. */

import type { Page } from 'playwright-core';
import { seriousA11yViolations } from '../accessibility.ts';
import { desktop, type Journey, phone, waitForApp } from '../browser.ts';
import { installProbe } from './pageProbe.ts';
import { isNew } from './sharedMemory.ts';

export interface Tour {
  /** Each problem with the page, language and width at which it first showed. */
  problems: string[];
  /** The kinds of page that were reached, without language and ids: "/session/:id". */
  visited: string[];
}

interface TourOptions {
  /** Signs a user in. */
  prepare?: (page: Page) => Promise<void>;
  /** Paths that are reached from outside the app, such as the links of mails. */
  entrances?: string[];
  /** Paths at which the tour would leave its subject, and that it does not open. */
  exits?: string[];
}

export const TOUR_TIMEOUT_MS = 480_000;

/** What browsers call a good cumulative layout shift. */
const MAX_SHIFT = 0.1;

/** The narrowest phone. */
const narrow = { width: 320, height: 640 };

const keyOrPlaceholder = /^[a-z][\w-]*(\.[\w-]+)+$|\{\w+\}|\b(undefined|NaN|Invalid Date)\b|\[object /i;
const fileOrHost = /\.(svg|png|jpg|pdf|xlsx|docx|pptx|zip|example)$/;

const kindOf = (path: string) => path.replace(/[?#].*/, '').replace(/[\da-f]{8}-[\da-f-]{27}/g, ':id') || '/';

/** Resize observers report with the next frame, and the browser a layout shift. */
const nextFrame = (page: Page) =>
  page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))));

async function settle(page: Page): Promise<void> {
  await nextFrame(page);
  await page
    .waitForFunction(() => !window.probe.activity(), null, { polling: 25 })
    .catch(async () => {
      throw new Error(`${page.url()} keeps ${await page.evaluate(() => window.probe.activity())}`);
    });
}

/** The widths at which axe has audited the header and the menu, which a user has on every page. */
const auditedWidths = new Set<number | undefined>();

async function auditPage(page: Page, structure: string): Promise<string[]> {
  const width = page.viewportSize()?.width;
  const isFirst = !auditedWidths.has(width);
  if (!isNew('structure', structure) && !isFirst) return [];
  auditedWidths.add(width);
  return seriousA11yViolations(page, isFirst ? [] : ['.app-header', '.appmenu']);
}

async function problemsOf(page: Page): Promise<string[]> {
  const seen = await page.evaluate(() => ({
    texts: window.probe.takeTexts(),
    failures: window.probe.failures(),
    overflows: window.probe.overflows(),
    hasTitle: window.probe.hasTitle(),
    shift: window.probe.shift(),
    structure: `${window.innerWidth} ${window.probe.structure()}`,
  }));
  return [
    ...seen.texts.filter((text) => keyOrPlaceholder.test(text) && !fileOrHost.test(text)),
    ...seen.failures,
    ...seen.overflows.map((container) => `${container} scrolls sideways`),
    ...(seen.hasTitle ? [] : ['no title is in view']),
    ...(seen.shift.distance > MAX_SHIFT
      ? [`the layout shifts by ${seen.shift.distance.toFixed(2)}, "${seen.shift.moved}" first`]
      : []),
    ...(await auditPage(page, seen.structure)),
  ];
}

/** The paths that the page links to, without their language. */
const linksOf = (page: Page) =>
  page
    // The second screen has a tab of its own, as files do, which are no pages.
    .locator('a[href^="/"]:not([target], [download]), a[href*="/livesessionwall/"]')
    .evaluateAll((links) => links.map((link) => link.getAttribute('href') ?? ''))
    .then((paths) => paths.map((path) => path.replace(/^\/(en|fr)\b/, '')));

export async function takeTour(
  journey: Journey,
  { prepare, entrances = [], exits = [] }: TourOptions = {},
): Promise<Tour> {
  const problems = new Map<string, string>();
  const device = await journey.newDevice();
  await device.addInitScript(installProbe);
  const page = await device.newPage();
  const report = (problem: string) => {
    if (!problems.has(problem))
      problems.set(problem, `${page.url()} at ${page.viewportSize()?.width} px: ${problem}`);
  };
  page.on('pageerror', (error) => report(`uncaught ${error}`));
  page.on('console', (message) => {
    if (message.type() === 'error') report(`${message.text()} ${message.location().url}`);
  });
  await page.goto(`${journey.sandbox.url}/en`);
  await waitForApp(page);
  await prepare?.(page);
  // Shows at every run what a page looks like before its data arrives, and whether it moves then.
  journey.sandbox.faults.push({ path: '/api/', delay: 150, times: 0 });

  const paths = new Map(['', ...entrances].map((path) => [kindOf(path), path]));
  async function open(language: string, path: string) {
    await nextFrame(page);
    await page.evaluate((to) => {
      window.probe.watchShift();
      window.velmar?.history?.push(to);
    }, `/${language}${path}`);
  }
  async function inspect() {
    await settle(page);
    for (const problem of await problemsOf(page)) report(problem);
    for (const link of await linksOf(page)) {
      if (!paths.has(kindOf(link)) && !exits.includes(link)) paths.set(kindOf(link), link);
    }
  }

  // The map grows while it is iterated. A page that another user has seen word for word is inspected only once.
  const newPaths: string[] = [];
  for (const path of paths.values()) {
    await page.setViewportSize(phone);
    await open('en', path);
    await inspect();
    if (!isNew('content', await page.evaluate(() => window.probe.content()))) continue;
    await page.setViewportSize(desktop);
    await inspect();
    newPaths.push(path);
  }
  for (const path of newPaths) {
    await page.setViewportSize(desktop);
    await open('fr', path);
    await inspect();
    await page.setViewportSize(phone);
    await inspect();
    await page.setViewportSize(narrow);
    await settle(page);
    for (const text of await page.evaluate(() => window.probe.cutTexts())) report(`"${text}" is cut off`);
  }
  return { problems: [...problems.values()], visited: [...paths.keys()] };
}

const routesByContentType: Record<string, string> = { contentpage: 'content', registration: 'registration' };

/** The paths of an event's content pages and registration pages. */
export const pagesOfTemplates = ({ sandbox }: Journey, event: string): string[] =>
  (sandbox.platform.event(event)?.templates ?? [])
    .filter(
      ({ application, contentType }) => application === 'companion' && contentType in routesByContentType,
    )
    .map(({ contentType, tinyUrl }) => `/${routesByContentType[contentType]}/${tinyUrl}`);
