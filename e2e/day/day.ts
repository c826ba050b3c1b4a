/** One person's device for a day at the event: its network, its files, and what goes wrong on it. */

import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { BrowserContext, Page } from 'playwright-core';
import { expect } from 'vitest';
import { buildFolder } from '#sandbox/pages.ts';
import type { Sandbox } from '#sandbox/server.ts';
import type { EventStore } from '#sandbox/store.ts';
import {
  breakPlatform,
  button,
  downloadFrom,
  type Journey,
  type phone,
  type SavedFile,
  unsentActions,
  waitForApp,
} from '../browser.ts';
import { type Cut, outagesOf } from '../outages.ts';
import { bundleApp, installFakeShell, type ShellPlatform } from '../phoneShell.ts';

export interface Day {
  page: Page;
  sandbox: Sandbox;
  isInShell: boolean;
  /** The platform's records. */
  event: EventStore;
  /**
   * Cuts the network during the steps, then waits until the app has sent what it queued, without being told to.
   * A phone shell goes offline. A browser loses only the platform, since it needs the web server to reload.
   */
  offline(steps: () => Promise<unknown>): Promise<void>;
  /** Reloads the page, or restarts the shell's app, which then opens its home page. */
  restart(): Promise<void>;
  /** Presses a button and returns the file that it downloads, or hands to another app of the phone. */
  save(buttonName: string): Promise<SavedFile>;
  /** The app's own files that have loaded, as paths in the build. */
  loadedFiles: Set<string>;
  /** Uncaught errors, and the app's own files that did not load. */
  problems: string[];
}

/** Sessions of the first day can be evaluated and those of the last can be booked, at any time of day. */
export const onTheSecondDay = { today: new Date(Date.now() - 86_400_000) };

/** Test options: a day takes several times as long as other journeys. */
export const wholeDay = { timeout: 300_000 };

const appFile = /\/((assets|lib|scripts)\/.*|config\.js)$/;

/**
 * The browser looks ahead for the files of index.html at the root, as `<base>` tells it, before the page's first
 * script has removed that element in a phone shell. It then loads them from the right folder.
 */
const isLookAhead = (url: string) =>
  readFileSync(join(buildFolder, 'index.html'), 'utf8').includes(url.replace('file:///', '"./'));

function watch(device: BrowserContext): Pick<Day, 'loadedFiles' | 'problems'> {
  const loadedFiles = new Set<string>();
  const problems: string[] = [];
  device.on('weberror', (failure) => problems.push(`uncaught ${failure.error().stack}`));
  device.on('requestfailed', (request) => {
    const [url, reason] = [request.url(), request.failure()?.errorText];
    // A page that is left drops its downloads.
    if (reason === 'net::ERR_ABORTED') return;
    if (url.startsWith('file:') ? !isLookAhead(url) : appFile.test(url)) problems.push(`${url}: ${reason}`);
  });
  device.on('response', (response) => {
    const path = appFile.exec(response.url())?.[1];
    if (path && response.status() >= 400) problems.push(`${path}: status ${response.status()}`);
    else if (path) loadedFiles.add(path);
  });
  return { loadedFiles, problems };
}

const platformOutage =
  (sandbox: Sandbox): Cut =>
  async () => {
    breakPlatform(sandbox, { connection: 'cut' });
    return () => sandbox.faults.splice(0);
  };

export interface DayOptions {
  /** Runs the app from a phone shell's local files. */
  shell?: ShellPlatform;
  viewport?: typeof phone;
}

/** Opens the app's home page on a new device. */
export async function startDay(journey: Journey, { shell, viewport }: DayOptions = {}): Promise<Day> {
  const { sandbox } = journey;
  const device = await journey.newDevice(viewport);
  const watched = watch(device);
  const phoneShell = shell && (await installFakeShell(device, shell));
  const whileOffline = await outagesOf(device, shell ? undefined : platformOutage(sandbox));
  const page = await device.newPage();
  await page.goto(shell ? await bundleApp(sandbox) : sandbox.url);
  await waitForApp(page);

  // The platform cannot recognise a repeated write, so none may be under way when the network goes.
  const allSent = () => expect.poll(() => unsentActions(page)).toEqual([]);

  return {
    ...watched,
    page,
    sandbox,
    isInShell: Boolean(shell),
    event: sandbox.platform.event('rive-neuve')!,
    async offline(steps) {
      await allSent();
      await whileOffline(steps);
      await allSent();
    },
    async restart() {
      await page.reload();
      await waitForApp(page);
    },
    async save(buttonName) {
      const trigger = button(page, buttonName);
      if (!phoneShell) return downloadFrom(trigger);
      await trigger.click();
      await expect.poll(() => phoneShell.openedFiles).toHaveLength(1);
      return phoneShell.openedFiles.pop()!;
    },
  };
}

export async function openFromMenu(page: Page, name: string): Promise<void> {
  await button(page, 'Open the menu').click();
  await page.locator('.appmenu').getByRole('link', { name, exact: true }).first().click();
  await pageChange(page);
}

/** Waits until the previous page has left, so that only the new one is found. */
export const pageChange = (page: Page) =>
  page.locator('.pagestransition-exit').first().waitFor({ state: 'detached' });

/** The platform also takes queries, checks and exports by POST. */
const readOnly = /query|check|search|export|myleads|count$/i;

/**
 * The writes that the platform has accepted, in order, with ":id" for ids. Its records alone would hide a repeat
 * that replaces the first write.
 */
export const acceptedWrites = ({ requests }: Sandbox): string[] =>
  requests
    .filter(
      ({ method, url, status }) =>
        method !== 'GET' && url.startsWith('/api/') && status >= 200 && status < 300,
    )
    .map(({ url }) =>
      url.replace(/^\/api\/\w+\/[^/]+\/|\?.*/g, '').replace(/[\da-f]{8}-[\da-f-]{27}/g, ':id'),
    )
    .filter((path) => !readOnly.test(path));
