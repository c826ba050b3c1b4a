import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { breakPlatform, signInFromPrompt, startJourney, waitForApp } from '../browser.ts';
import { fakeCamera } from './fakeCamera.ts';

const journey = startJourney({}, fakeCamera().args);

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const pending = (page: Page, count: number) => button(page, `${count} pending item(s)`);

type ScanWindow = Window & { decoder?: Worker };

/** Scans badges and validates their forms. The texts come in as the worker's responses, which is quicker than video. */
async function scan(page: Page, badges: string[]): Promise<void> {
  await page.evaluate(() => {
    window.Worker = class extends Worker {
      constructor(...args: ConstructorParameters<typeof Worker>) {
        super(...args);
        (window as ScanWindow).decoder = this;
      }
    };
  });
  await button(page, 'Scan attendee').click();
  await page.waitForFunction(() => (window as ScanWindow).decoder);
  await page.evaluate(async (texts) => {
    const validated = new Set<Element>();
    const newButton = () =>
      [...document.querySelectorAll<HTMLElement>('.partnerscanmodal footer button')].find(
        (one) => !validated.has(one),
      );
    for (const result of texts) {
      (window as ScanWindow).decoder?.dispatchEvent(
        new MessageEvent('message', { data: { result: { result } } }),
      );
      while (!newButton()) await new Promise((resolve) => setTimeout(resolve));
      const validate = newButton()!;
      const before = document.querySelector('.actionqueuestatus')?.textContent;
      validated.add(validate);
      while (document.querySelector('.actionqueuestatus')?.textContent === before) {
        validate.click();
        await new Promise((resolve) => setTimeout(resolve));
      }
    }
  }, badges);
}

test('200 offline scans, with reloads, a sign-out and refused tokens in between, become 200 leads', async () => {
  const { sandbox } = journey;
  const badges = Array.from({ length: 200 }, (_none, index) => `visitor-${index}`);
  const arrived = () =>
    sandbox.platform
      .event('rive-neuve')!
      .all('scan')
      .map(({ badgeId }) => String(badgeId))
      .filter((id) => badges.includes(id));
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

  failScans({ status: 401 });
  await scan(page, badges.slice(100));
  await expect.poll(() => sandbox.requests.some(({ status }) => status === 401)).toBe(true);
  expect(arrived()).toEqual([]);

  sandbox.faults.length = 0;
  await page.reload();
  await pending(page, 0).waitFor({ timeout: 60_000 });
  await expect.poll(arrived).toEqual(badges);
  const accepted = sandbox.requests.filter(
    ({ url, status }) => /scans\/[^/]+\/front$/.test(url) && status === 200,
  );
  expect(accepted).toHaveLength(200);
  await expect.poll(() => page.locator('.leaditem.pending').count()).toBe(0);
}, 300_000);
