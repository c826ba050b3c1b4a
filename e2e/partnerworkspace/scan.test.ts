/*
 * Badge scans are followed from the camera to the platform, through lost networks, reloads, a
 * refused camera and a second tab. The browser starts with a fake camera, which is given the film
 * of Camille's badge once, before the first test. Before each test the sandbox's request log and
 * her leads for Noé are emptied, so that the counts of sent scans and stored leads start at zero.
 * The camera's arguments have to exist before the journey starts, since they are passed to it.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { readSheet } from 'read-excel-file/node';
import { afterAll, beforeEach, expect, test } from 'vitest';
import { camille, noe } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, button, downloadFrom, signInFromPrompt, startJourney } from '../browser.ts';
import { fakeCamera } from './fakeCamera.ts';
import { filmBadge } from './filmBadge.ts';

/** Scanning with a real camera stream, which shows Camille's badge as her own app renders it. */

const camera = fakeCamera();
afterAll(camera.remove);
const journey = startJourney({ prefetch: true }, camera.args);

const event = () => journey.sandbox.platform.event('rive-neuve')!;
/**
 * Noé's leads on Camille alone, so the demo's other scans don't disturb the counts.
 */
const leads = () =>
  event()
    .all('scan')
    .filter(({ personId, ownerId }) => personId === camille && ownerId === noe);
/**
 * Counts successful requests only: an attempt that was refused or cut off isn't a sent scan.
 */
const sentScans = () =>
  journey.sandbox.requests.filter(({ url, status }) => /scans\/[^/]+\/front$/.test(url) && status === 200);
const pendingRows = (page: Page) => page.locator('.leaditem.pending');

/**
 * Set after the filming has succeeded, so if it fails, the next test tries again.
 */
let isFilmed = false;
beforeEach(async () => {
  // Emptied in place, because the sandbox goes on writing to this same array.
  journey.sandbox.requests.length = 0;
  for (const { id } of leads()) event().remove('scan', id);
  if (isFilmed) return;
  await filmBadge(journey, camera, 'Camille');
  isFilmed = true;
});

type CameraWindow = Window & { tracks?: MediaStreamTrack[] };

/** Returns a function that tells whether the light of the camera is on. */
async function watchCamera(page: Page) {
  // Has to run before the scanner opens, as it sees only streams that are requested later. A
  // reload discards the wrapper, and it must then be installed again.
  await page.evaluate(() => {
    // The browser's function throws when it is called without its `MediaDevices` object, hence the
    // `bind`.
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    const tracks: MediaStreamTrack[] = [];
    (window as CameraWindow).tracks = tracks;
    navigator.mediaDevices.getUserMedia = async (constraints) => {
      const stream = await open(constraints);
      tracks.push(...stream.getTracks());
      return stream;
    };
  });
  // One live track is enough for true. With tracks that have all ended, or none yet, the result is
  // false.
  return () =>
    page.evaluate(() => (window as CameraWindow).tracks?.some(({ readyState }) => readyState === 'live'));
}

async function openScanPage(device?: BrowserContext): Promise<Page> {
  const page = await journey.open('/scans', { device });
  await signInFromPrompt(page, 'Noé');
  await page.getByRole('heading', { name: 'My leads - Seconde Poutre' }).waitFor();
  await page.locator('.leaditem').first().waitFor();
  return page;
}

test('a badge scanned without a network stays pending across a reload, and arrives once with its answers', async () => {
  const device = await journey.newDevice();
  const loaded: string[] = [];
  device.on('requestfinished', (request) => loaded.push(request.url()));
  const page = await openScanPage(device);
  // The decoder's WebAssembly file must have arrived before the network goes, or there would be
  // nothing to read the badge with.
  await expect.poll(() => loaded.join(' ')).toContain('.wasm');
  const isLightOn = await watchCamera(page);
  expect(await seriousA11yViolations(page)).toEqual([]);

  await device.setOffline(true);
  await button(page, 'Scan attendee').click();
  await page.getByLabel('Notes').fill('Needs <b>oak</b> beams');
  expect(await isLightOn()).toBe(true);
  // The badge stays before the camera, and would open another form.
  await page.locator('.webscan-close').dispatchEvent('click');
  await expect.poll(isLightOn).toBe(false);
  await button(page, 'Confirm').click();
  await expect.poll(() => pendingRows(page).count()).toBe(1);

  // The platform is cut off before the device is back online. The page can then load again, but
  // the scan can't be sent, so the pending row after the reload must come from the device's
  // storage.
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await device.setOffline(false);
  await page.reload();
  await expect.poll(() => pendingRows(page).count()).toBe(1);

  journey.sandbox.faults.length = 0;
  // Not by its name: the run that follows start-up may have sent the scan already.
  await page.locator('.btnprocessqueue').click();
  await page.getByRole('button', { name: /Camille Rouvelange/ }).click();
  expect(await page.getByLabel('Notes').inputValue()).toBe('Needs <b>oak</b> beams');
  // Nothing pending, one successful request and one stored lead: the scan was neither lost nor
  // sent twice.
  expect([await pendingRows(page).count(), sentScans().length, leads().length]).toEqual([0, 1, 1]);

  await page.getByRole('dialog').getByLabel('Close').click();
  const download = await downloadFrom(button(page, 'Download'));
  const [headers, newest] = await readSheet(download.content);
  expect([headers?.[0], newest]).toEqual(['Scan date', expect.arrayContaining(['Camille'])]);

  // The browser's list of resources starts anew with each load, so it covers the time since the
  // reload. Scanning must not have fetched the workspace's module or its partner data.
  const files = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  expect(files.filter((url) => /module\.partnerworkspace|\/partner\/[^/]+\/front/.test(url))).toEqual([]);
});

test('Back closes the camera and stays on the page', async () => {
  const page = await openScanPage();
  await page.evaluate(() => {
    // A promise that never settles stands for a permission prompt that nobody answers, so Back has
    // to work while the camera is still opening.
    navigator.mediaDevices.getUserMedia = () => new Promise(() => {});
  });
  await button(page, 'Scan attendee').click();
  await page.locator('.webscan-close').waitFor();
  await page.goBack();
  await page.locator('.webscan-close').waitFor({ state: 'detached' });
  // This click works only if the page is still there and no layer of the scanner covers it.
  await button(page, 'Scan attendee').click();
});

test('a refused camera, leaving the page and an app that ends with the form open all lose nothing', async () => {
  const page = await openScanPage();
  await page.evaluate(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', 'NotAllowedError'));
  });
  // The second click would hit the scanner's layer if it stayed.
  await button(page, 'Scan attendee').click();
  await button(page, 'Scan attendee').click();

  // Also brings back the working camera, because the override above is lost with the page.
  await page.reload();
  await button(page, 'Scan attendee').click();
  await page.getByLabel('Notes').fill('Half a sentence');
  await page.getByLabel('Notes').blur();
  await page.reload();
  // "Confirm" was never pressed: the notes reached the platform from the form that was open when
  // the page was reloaded.
  await expect.poll(leads).toMatchObject([{ notes: 'Half a sentence' }]);

  const isLightOn = await watchCamera(page);
  await button(page, 'Scan attendee').click();
  await page.getByLabel('Notes').waitFor();
  // The event is dispatched directly, because the open form may cover the footer and block a
  // normal click.
  await page.locator('.mobile-footer').getByText('Programme').dispatchEvent('click');
  await expect.poll(isLightOn).toBe(false);
  // One scan from the form that the reload ended, and one from the form that was left through the
  // footer.
  await expect.poll(() => sentScans().length).toBe(2);
});

test('a second tab leaves a scan to the tab that shows its form, and takes it over when that tab is closed', async () => {
  const first = await openScanPage();
  // A page of the same context, so both tabs share one storage and thus the same waiting scan.
  const second = await first.context().newPage();
  async function scanThenOpenSecondTab() {
    await button(first, 'Scan attendee').click();
    await first.getByLabel('Notes').fill('Two tabs');
    await first.locator('.webscan-close').dispatchEvent('click');
    await second.goto(`${journey.sandbox.url}/scans`);
    await second.locator('.leaditem').first().waitFor();
  }

  await scanThenOpenSecondTab();
  await button(first, 'Confirm').click();
  await expect.poll(leads).toMatchObject([{ notes: 'Two tabs' }]);
  await button(first, 'Waiting to be sent: 0').waitFor();
  await first.locator('.partnerscanmodal').waitFor({ state: 'detached' });
  // One request although two tabs were open: the second didn't send the scan as well.
  expect(sentScans()).toHaveLength(1);

  await scanThenOpenSecondTab();
  await first.close();
  // The log isn't emptied between the two rounds, so 2 means one scan from each. The second can
  // only come from the tab that is left.
  await expect.poll(sentScans).toHaveLength(2);
});
