/** `npm run screenshots`: takes the README's pictures from the demo. */
import { type Browser, chromium, type Page } from 'playwright-core';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { signIn } from '../e2e/browser.ts';
import { findChromium } from './setup.mjs';

/**
 * Relative, so the pictures land below the directory that the command is started from.
 */
const FOLDER = 'docs/screenshots';
const phone = { width: 390, height: 780 };
const desktop = { width: 1280, height: 720 };

/**
 * Each `browser.newPage` gets a context of its own, so the two people's sessions don't mix.
 */
async function signedIn(browser: Browser, sandbox: Sandbox, name: string, viewport: typeof phone) {
  const page = await browser.newPage({ viewport, locale: 'en-GB', reducedMotion: 'reduce' });
  await page.goto(`${sandbox.url}/en`);
  await signIn(page, name);
  return page;
}

/**
 * The path is resolved against the page's current URL, so the page must already be on the sandbox.
 * Returns base64, which `saveRow` embeds.
 */
async function capture(page: Page, path: string): Promise<string> {
  await page.goto(new URL(path, page.url()).href, { waitUntil: 'networkidle' });
  // Also satisfied when the splash element is absent.
  await page.locator('#appsplash .splash').waitFor({ state: 'hidden' });
  return (await page.screenshot({ animations: 'disabled' })).toString('base64');
}

/** Saves the pictures side by side. */
async function saveRow(browser: Browser, name: string, pictures: string[]): Promise<void> {
  const page = await browser.newPage();
  await page.setContent(`
    <style>
      div { display: inline-flex; gap: 24px; padding: 24px; background: #ece8de; }
      img { border-radius: 18px; }
    </style>
    <div>${pictures.map((picture) => `<img src="data:image/png;base64,${picture}">`).join('')}</div>`);
  // The inline box shrinks to its content, which crops the picture: four phones give 4 × 390 + 3 ×
  // 24 + 2 × 24 = 1680 pixels in width.
  await page.locator('div').screenshot({ path: `${FOLDER}/${name}.png` });
}

const sandbox = await startSandbox({ pages: 'built' });
const browser = await chromium.launch({ executablePath: findChromium() });
try {
  const attendee = await signedIn(browser, sandbox, 'Camille', phone);
  const pictures: string[] = [];
  // One page visits these in turn, and their order is the order from left to right.
  for (const path of ['/en', '/en/sessions', '/en/me/agenda', '/en/registration/tickets']) {
    pictures.push(await capture(attendee, path));
  }
  await saveRow(browser, 'phone', pictures);

  const exhibitor = await signedIn(browser, sandbox, 'Noé', desktop);
  // Waits for the first such link on the page reached after signing in, so no workspace path is
  // fixed here.
  const workspace = await exhibitor.locator('a[href*="/partner-workspace/"]').first().getAttribute('href');
  await saveRow(browser, 'workspace', [await capture(exhibitor, workspace ?? '')]);
} finally {
  // Runs after a failed capture too, so neither browser nor sandbox is left open.
  await browser.close();
  await sandbox.close();
}
