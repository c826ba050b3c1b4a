/*
 * Tries the richer content blocks: a picture gallery, a welcome dialog, an indoor map and a badge
 * with a QR code. Animations are on in this journey, so accessibility checks are polled until a
 * transition has settled. The badge is checked by decoding the pixels on its canvas and comparing
 * the result with a link built from the sandbox's data.
 */
import jsQR from 'jsqr';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, desktop, signIn, startJourney, waitForApp } from '../browser.ts';

const journey = startJourney({ motion: true });

async function readQRCode(page: Page): Promise<string | undefined> {
  // Copies the pixels into a plain array to bring them from the page to the test. That is 260 ×
  // 260 × 4 = 270,400 values, four for each pixel, and the decoder must get the same width and
  // height to find the rows again.
  const pixels = await page
    .getByRole('img', { name: 'Badge' })
    .evaluate((canvas: HTMLCanvasElement) => [...canvas.getContext('2d')!.getImageData(0, 0, 260, 260).data]);
  return jsQR(Uint8ClampedArray.from(pixels), 260, 260)?.data;
}

it('steps through the gallery by touch and keyboard, and gives the focus back', async () => {
  const page = await journey.open('/content/pictures');
  const tile = page.getByRole('button', { name: 'The quay on opening day' });
  await tile.tap();
  const view = (position: number) => page.getByRole('dialog', { name: `Picture ${position} of 6` });
  await view(1).waitFor();
  // Going back from the first picture wraps round to the sixth. The swipe below goes the other
  // way, from the sixth to the first, so both ends are covered.
  await page.keyboard.press('ArrowLeft');
  await view(6).waitFor();

  const touch = await page.context().newCDPSession(page);
  for (const [type, x] of [
    ['touchStart', 300],
    ['touchMove', 200],
    ['touchMove', 100],
    ['touchEnd'],
  ] as const) {
    // The protocol wants an empty list of points when the finger lifts, which is why the last step
    // has no x. The constant y keeps the swipe level.
    await touch.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y: 300 }] : [] });
  }
  await view(1).waitFor();
  await expect.poll(() => seriousA11yViolations(page)).toEqual([]);

  await page.keyboard.press('Escape');
  await view(1).waitFor({ state: 'detached' });
  // Nothing is focused by the test itself. Enter reopens the picture only if closing it gave the
  // focus back to its tile.
  await page.keyboard.press('Enter');
  await view(1).waitFor();
});

it('stays on the page when the back button closes the gallery', async () => {
  // Starts on the home page, so that the history holds an earlier page to which a wrong step back
  // would lead.
  const page = await journey.open('/', { viewport: desktop });
  await page.getByRole('button', { name: 'Open the menu' }).click();
  await page.getByRole('link', { name: 'In pictures' }).click();
  await page.getByRole('link', { name: 'YouTube' }).waitFor();
  await page.getByRole('button', { name: 'The quay on opening day' }).click();
  await page.locator('.blocpicturegaleryfull.active').waitFor({ state: 'attached' });
  // Called in the page, because `goBack` would wait for a navigation, and here only the gallery
  // should close.
  await page.evaluate(() => history.back());
  await page.locator('.blocpicturegaleryfull').waitFor({ state: 'detached' });
  expect(page.url()).toMatch(/content\/pictures$/);
});

it('welcomes a device once, and runs the organiser’s script', async () => {
  const page = await journey.open('/content/first-visit');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect.poll(() => seriousA11yViolations(page)).toEqual([]);
  await page.getByRole('dialog').getByRole('button', { name: 'See the programme' }).click();
  await page.waitForURL(/sessions/);
  await page.goto(`${journey.sandbox.url}/content/first-visit`);
  await page
    .locator('.bloc-plugin')
    .getByText(/\d:\d\d/)
    .waitFor();
  // `count()` doesn't wait, so this comes after the script has written its time; by then the page
  // has had its chance to show the dialog.
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('leads from the indoor map to an exhibitor, and back to its stand', async () => {
  const page = await journey.open('/');
  const openMap = async () => {
    await page.getByRole('button', { name: 'Open the menu' }).click();
    await page.getByText('Find a stand').click();
  };
  await page.route('**/media/venues/*', (route) => route.abort());
  await openMap();
  await page.getByText('Please check your internet connection').waitFor();
  // The map is opened again in the same page, so a failed load must not be remembered.
  await page.unrouteAll();
  await openMap();
  await page.getByRole('button', { name: /^A2 / }).click();
  await page.getByRole('button', { name: 'Information' }).click();
  await page.waitForURL(/partners\/./);
  await page.getByRole('button', { name: 'Show on the map' }).click();
  // The stand has to be selected on the map, not merely present.
  await page.getByRole('button', { name: /^A2 /, pressed: true }).waitFor();
});

it('shows the badge link as a QR code after a sign-in, and on a start without the platform', async () => {
  const page = await journey.open('/content/badge');
  await signIn(page, 'Camille');
  const event = journey.sandbox.platform.events[0]!;
  const { badgeId } = event.get('person', camille)!;
  const link = `http://badge.example.com/e/${event.detail.id}/${badgeId}`;
  expect(await readQRCode(page)).toBe(link);

  breakPlatform(journey.sandbox, { status: 503 });
  await page.reload();
  await waitForApp(page);
  // Nothing can come from the platform now, so the same link has to come from what the device has
  // kept.
  expect(await readQRCode(page)).toBe(link);
});
