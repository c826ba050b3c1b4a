/*
 * Runs the app under the Content-Security-Policy that the nginx recipe recommends, and checks that
 * its own features work while an organiser's inline script is blocked. The policy is read from the
 * recipe itself, so a change there is tested here. `applyPolicy` adds it to responses on the way
 * to the browser and hands back a list that fills up as the console reports violations. Each test
 * applies it before opening a page and reads the list after the steps that matter.
 */
import { readFileSync } from 'node:fs';
import type { BrowserContext } from 'playwright-core';
import { afterAll, expect, test } from 'vitest';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { buildFolder } from '#sandbox/pages.ts';
import { inlineScripts } from '../tools/inlineScripts.mjs';
import { button, desktop, downloadFrom, signIn, startJourney } from './browser.ts';
import { searchFromHeader } from './content/searchSteps.ts';
import { formPath, goToLastPage, sentBy } from './forms/formJourney.ts';
import { fakeCamera } from './partnerworkspace/fakeCamera.ts';
import { filmBadge } from './partnerworkspace/filmBadge.ts';

const camera = fakeCamera();
afterAll(camera.remove);
/**
 * The browser needs the camera's arguments at its start, so the camera is made first.
 */
const journey = startJourney({}, camera.args);

/** The Content-Security-Policy that `config/nginx.conf` sends, for this build. */
function recommendedPolicy(): string {
  const recipe = readFileSync(new URL('../config/nginx.conf', import.meta.url), 'utf8');
  const parts = [...recipe.matchAll(/set \$policy "(.*)";/g)].map(([, part = '']) => part);
  // Each `set` line builds on the one before: `a`, then `$policy; b`, gives `a; b`. A recipe
  // without such lines makes `reduce` throw, so the test can't go on with an empty policy.
  return parts
    .reduce((policy, part) => part.replace('$policy', policy))
    .replace('$inline_scripts', inlineScripts(buildFolder).join(' '));
}

/** Sends the policy with the app's pages and workers, and returns what it blocks. */
async function applyPolicy(device: BrowserContext): Promise<string[]> {
  // Returned while still empty and filled later by the listener, so callers must keep this same
  // array.
  const blocked: string[] = [];
  device.on('console', (message) => {
    if (/Content Security Policy/.test(message.text())) blocked.push(message.text());
  });
  const policy = recommendedPolicy();
  // Takes everything under `/oidc/` and `/lib/`, then paths without a dot that don't begin with a
  // listed prefix. So `/en/sessions` and `/lib/workers/search.js` get the policy, while
  // `/config.js` and `/api/event` don't.
  const isPage = ({ pathname }: URL) =>
    /^\/(oidc|lib)\//.test(pathname) || !/\.|^\/(api|identity|media|servertime|socket)/.test(pathname);
  await device.route(isPage, async (route) => {
    const response = await route.fetch();
    const headers = { ...response.headers(), 'content-security-policy': policy };
    await route.fulfill({ response, headers });
  });
  return blocked;
}

test('a form with a captcha is sent under the policy, also once the captcha was lost', async () => {
  const device = await journey.newDevice();
  const blocked = await applyPolicy(device);
  // The policy names the hosts of an installation.
  const service = 'https://recaptcha.example.com';
  // Keeps the sandbox's configuration and appends the captcha's address, so that the captcha is
  // loaded from another origin, as the policy expects.
  await device.route('**/config.js', async (route) => {
    const response = await route.fetch();
    await route.fulfill({
      response,
      body: `${await response.text()}\nvelmar.config.recaptchaUrl = '${service}';`,
    });
  });
  let losses = 1;
  // The first request fails, as `losses` goes from 1 to 0. Later ones are answered with the
  // sandbox's file at the same path.
  await device.route(/^https:\/\/recaptcha(-files)?\.example\.com\//, async (route) => {
    if (losses-- > 0) return route.abort();
    const { pathname } = new URL(route.request().url());
    return route.fulfill({ response: await route.fetch({ url: journey.sandbox.url + pathname }) });
  });
  const page = await journey.open(formPath, { device });
  await goToLastPage(page);
  await button(page, 'Retry').click();
  await button(page, 'I am not a robot').click();
  await page.getByLabel('Preferred day').fill('14/06/2031');
  await page.locator('[name=consent]').check();
  const { captcha } = await sentBy(page, () => page.locator('.validate').click());
  // Compared together, so that a failure shows the blocked messages beside the captcha.
  expect([captcha, blocked]).toEqual([expect.stringMatching(/^token/), []]);
});

test('the app works under the recommended Content-Security-Policy, which blocks organisers’ own scripts', async () => {
  await filmBadge(journey, camera, 'Camille');
  const device = await journey.newDevice(desktop);
  const blocked = await applyPolicy(device);
  const page = await journey.open('/en', { device });
  await signIn(page, 'Noé');
  const open = async (path: string, element: string) => {
    // Moves within the app, without loading a new document. If the app's history is missing,
    // nothing happens and the wait below times out.
    await page.evaluate((to) => window.velmar?.history?.push(to), `/en/${path}`);
    await page.locator(element).first().waitFor();
  };
  await searchFromHeader(page, 'brambles');
  await page.locator('.search-results').getByText('In defence of brambles').first().waitFor();

  const fontSheet = 'https://fonts.example.com/gifts.css';
  await device.route(fontSheet, (route) =>
    route.fulfill({
      contentType: 'text/css',
      headers: { 'access-control-allow-origin': '*' },
      body: '@font-face { font-family: Gifts; src: url(gifts.woff2) }',
    }),
  );
  // An import in an organiser's CSS reaches for another host. The sheet's font family among the
  // document's fonts shows that the sheet was let through; the font file itself need not load.
  const configuration = { customCSS: `@import "${fontSheet}";` };
  journey.sandbox.platform.event('rive-neuve')!.put('livesession', { id: liveIds.opening, configuration });
  await open(`livesession/${liveIds.opening}`, '.livesession-step');
  const fonts = () => page.evaluate(() => Array.from(document.fonts, ({ family }) => family));
  await expect.poll(fonts).toContain('Gifts');

  await open('me/agenda', '.mepage');
  await downloadFrom(button(page, 'Export to my calendar'));
  await open(`partner-workspace/${showcaseExhibitorId}/scans`, '.scanlist-item');
  await downloadFrom(button(page, 'Download'));
  await open('scans', '.leaditem');
  await button(page, 'Scan attendee').click();
  await page.getByLabel('Notes').waitFor();
  await button(page, 'Confirm').click();
  // Has to come before the next page, which adds a violation on purpose.
  expect(blocked).toEqual([]);

  await page.goto(`${journey.sandbox.url}/en/content/first-visit`);
  // One message only: the organiser's inline script is blocked, and nothing else on the page is.
  await expect.poll(() => blocked).toEqual([expect.stringContaining('inline script')]);
});
