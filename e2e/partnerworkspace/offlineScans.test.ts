import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { breakPlatform, button, signInFromPrompt, startJourney, waitForApp } from '../browser.ts';
import { openScanner, type ScanWindow } from './openScanner.ts';

const journey = startJourney();

const pending = (page: Page, count: number) => button(page, `Waiting to be sent: ${count}`);

/** Scans badges and validates their forms. */
async function scan(page: Page, badges: string[]): Promise<void> {
  await openScanner(page);
  await page.evaluate(async (texts) => {
    const nextTask = () => new Promise((resolve) => setTimeout(resolve));
    const queueStatus = () => document.querySelector('.actionqueuestatus')?.textContent;
    // Hundreds of modals that fade in and out need not be painted.
    document.body.style.display = 'none';
    for (const result of texts) {
      const before = queueStatus();
      (window as ScanWindow).decoder?.dispatchEvent(
        new MessageEvent('message', { data: { result: { result } } }),
      );
      while (queueStatus() === before) {
        document.querySelector<HTMLElement>('.partnerscanmodal:not(.dismiss) footer button')?.click();
        await nextTask();
      }
    }
    document.body.style.display = '';
  }, badges);
}

/** One press could fall into a run that is about to fail, and be ignored. */
const keepPressingSend = (page: Page) =>
  page.evaluate(() =>
    setInterval(() => document.querySelector<HTMLElement>('.btnprocessqueue')?.click(), 250),
  );

test('200 offline scans, with reloads, a sign-out and refused tokens in between, become 200 leads', async () => {
  const { sandbox } = journey;
  const badges = Array.from({ length: 200 }, (_none, index) => `visitor-${index}`);
  const arrived = () =>
    sandbox.platform
      .event('rive-neuve')!
      .all('scan')
      .map(({ badgeId }) => String(badgeId))
      .filter((id) => badges.includes(id));
  const sentScans = (status: number) =>
    sandbox.requests.filter(
      (request) => /scans\/[^/]+\/front$/.test(request.url) && request.status === status,
    );
  const failScans = (fault: { status: number } | { connection: 'cut' }) =>
    sandbox.faults.splice(0, sandbox.faults.length, { path: '/partnerscans/', times: 0, ...fault });
  const page = await journey.open('/scans');
  await signInFromPrompt(page, 'Noé');
  await page.locator('.leaditem').first().waitFor();

  breakPlatform(sandbox, { connection: 'cut' });
  for (const done of [50, 100]) {
    await scan(page, badges.slice(done - 50, done));
    await page.reload();
    await pending(page, done).waitFor();
  }

  failScans({ connection: 'cut' });
  await button(page, 'Open the menu').click();
  await Promise.all([page.waitForEvent('load'), button(page, 'Log out').click()]);
  await waitForApp(page);
  await page.goto(`${sandbox.url}/scans`);
  await signInFromPrompt(page, 'Noé');
  await pending(page, 100).waitFor();

  // No reload from here on. It could cut off a renewed token or the response to a scan, and the app would then
  // rightly sign the user out, or send the scan again.
  failScans({ status: 401 });
  await scan(page, badges.slice(100));
  await keepPressingSend(page);
  // Each run tries the old token and a renewed one, and reads the queue from storage again.
  await expect.poll(() => sentScans(401).length).toBeGreaterThanOrEqual(4);
  await pending(page, 200).waitFor();
  expect(arrived()).toEqual([]);

  sandbox.faults.length = 0;
  await pending(page, 0).waitFor({ timeout: 60_000 });
  // The one that was being sent when the platform came back may arrive last.
  expect(new Set(arrived())).toEqual(new Set(badges));
  expect(sentScans(200)).toHaveLength(200);
  await expect.poll(() => page.locator('.leaditem.pending').count()).toBe(0);
}, 240_000);
