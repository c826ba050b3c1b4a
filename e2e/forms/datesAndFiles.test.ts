/*
 * Exercises the upload, date and time fields of a form in a real browser. The upload tests inject
 * faults into the sandbox, expire its tokens or intercept requests, then check what the user sees
 * and what the storage holds. The last test fills the date fields by keyboard and compares the
 * entity that the form sends. All tests share one journey, and so one sandbox with its list of
 * faults and its storage.
 */
import { createHash, randomBytes } from 'node:crypto';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { blobStorageOf } from '#sandbox/blobStorage.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { button, desktop, downloadFrom, startJourney } from '../browser.ts';
import { formPath, goToLastPage, sentBy } from './formJourney.ts';

const journey = startJourney();

/**
 * Comparing hashes keeps a failure readable: it prints two short strings instead of 40 MB of
 * bytes.
 */
const digest = (bytes: Buffer) => createHash('sha256').update(bytes).digest('hex');
const storedBlob = (name: unknown) => blobStorageOf(journey.sandbox.platform).slots.get(String(name))?.blob;

async function fillMandatoryFields(page: Page) {
  await goToLastPage(page);
  await page.getByLabel('I accept').check();
  await button(page, 'I am not a robot').click();
}

async function press(page: Page, ...keys: string[]) {
  for (const key of keys) await page.keyboard.press(key);
}

/**
 * The "&" after "comp=block" keeps out requests with "comp=blocklist", so this counts the blocks
 * alone.
 */
const blockRequests = (status: number) =>
  journey.sandbox.requests.filter(
    (request) => request.url.includes('comp=block&') && request.status === status,
  );

/**
 * Each file gets a new folder, so it can keep its exact name, including a space. The folder is
 * removed when the current test finishes, so this must be called from within a test.
 */
function temporaryFile(name: string, content: Buffer): string {
  const folder = mkdtempSync(join(tmpdir(), 'upload-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  writeFileSync(join(folder, name), content);
  return join(folder, name);
}

it('uploads 40 MB byte for byte through a cut connection, a refused token and a pause', async () => {
  const { sandbox } = journey;
  const page = await journey.open(formPath, { viewport: desktop });
  await fillMandatoryFields(page);
  // Makes reading the whole file fail, so the upload has to work through slices or streams. A File
  // inherits these methods from Blob. Creating a FileReader fails as well, since an arrow function
  // cannot be used as a constructor.
  await page.evaluate(() => {
    const refuse = () => {
      throw new Error('the page read the file into memory');
    };
    Object.assign(Blob.prototype, { arrayBuffer: refuse, bytes: refuse, text: refuse });
    Object.assign(window, { FileReader: refuse });
  });
  const buffer = randomBytes(40 * 1024 * 1024);

  sandbox.faults.push({ path: '/blob/', isWebPage: true }, { path: '/blob/', connection: 'cut', times: 0 });
  await page.getByLabel('Handout').setInputFiles(temporaryFile('site plan.pdf', buffer));
  await page.getByText('The upload was interrupted.').waitFor();
  // The forced click skips the browser driver's own checks, such as whether the button is enabled.
  // The form must hold itself back while the upload is unfinished, and the check for
  // "registered/front" below proves that nothing was sent.
  await button(page, 'Confirm').click({ force: true });

  // The fourth block is held back until the user has paused, and its token expires meanwhile.
  const [fourthBlock, paused] = [withResolvers<void>(), withResolvers<void>()];
  const blocks = /comp=block&/;
  await page.route(blocks, async (route) => {
    if (blockRequests(201).length === 3) {
      fourthBlock.resolve();
      await paused.promise;
    }
    await route.continue();
  });
  // Empties the sandbox's own list in place, which ends the cut before the upload is resumed.
  sandbox.faults.splice(0);
  await button(page, 'Resume the upload').click();
  await fourthBlock.promise;
  // Three of ten blocks are stored: 3 / 10 gives 30 percent.
  await expect.poll(() => page.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('30');
  blobStorageOf(sandbox.platform).expireTokens();
  await button(page, 'Pause the upload').click();
  // The wait has to be set up before the held block is released, or the renewal's response could
  // arrive unnoticed.
  const renewal = page.waitForResponse('**/file/try-renew');
  paused.resolve();
  await renewal;
  await page.unroute(blocks);
  await page.getByText('Upload paused.').waitFor();
  await page.getByLabel('Preferred time').fill('9:05');
  expect(await seriousA11yViolations(page)).toEqual([]);
  // The fourth block was refused for its expired token and has not been sent again, because the
  // upload is paused. That leaves one refusal and still three accepted blocks.
  expect([blockRequests(403).length, blockRequests(201).length]).toEqual([1, 3]);
  expect(sandbox.requests.filter(({ url }) => url.includes('registered/front'))).toEqual([]);

  await button(page, 'Resume the upload').click();
  await page.getByText('Upload completed!').waitFor();
  const entity = await sentBy(page, () => button(page, 'Confirm').click());
  expect(entity).toMatchObject({
    captcha: expect.stringMatching(/^token/),
    start: expect.stringContaining('T09:05'),
  });
  // Three blocks before the pause and seven after it make ten, or 4 MB each for 40 MB. A block
  // sent again after it was accepted would raise the count.
  expect(blockRequests(201)).toHaveLength(10);
  // Without a stored blob the body falls back to an empty buffer, so the comparison fails with a
  // clear difference instead of an exception.
  const { body = Buffer.of(), ...properties } = storedBlob(entity.handout) ?? {};
  expect(digest(body)).toBe(digest(buffer));
  expect(properties).toEqual({
    type: 'application/pdf',
    disposition: 'inline; filename=site%20plan.pdf',
    name: 'site%20plan.pdf',
  });
});

it('stops an upload that gets no response, and opens the file that is uploaded next', async () => {
  const page = await journey.open(formPath);
  await goToLastPage(page);
  const notes = { name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('Bring a hammer') };
  journey.sandbox.faults.push({ path: '/blob/', connection: 'silent' });
  await page.getByLabel('Handout').setInputFiles(notes);
  // The list empties when a request has met the fault, so the upload is now waiting for a response
  // that will not come. The next upload then finds no fault in its way.
  await expect.poll(() => journey.sandbox.faults).toEqual([]);
  await button(page, 'Stop the upload').click();
  await page.getByText('Upload cancelled.').waitFor();

  await page.getByLabel('Handout').setInputFiles(notes);
  await page.getByText('Upload completed!').waitFor();
  // The token from the upload no longer works, so opening the file needs a new one.
  blobStorageOf(journey.sandbox.platform).expireTokens();
  const viewer = page.waitForEvent('popup');
  await button(page, 'notes.txt').click();
  await (await viewer).getByText('Bring a hammer').waitFor();
});

it('opens an uploaded file of any kind without leaving the form', async () => {
  const page = await journey.open(formPath);
  await goToLastPage(page);
  await page.getByLabel('Preferred time').fill('9:05');
  // Every upload has these same bytes, so only the name and the declared type differ between the
  // cases. The script in them reaches for the window that opened the file.
  const markup =
    '<svg xmlns="http://www.w3.org/2000/svg"><script>opener.document.title = "Mine"</script></svg>';
  const types = {
    mp3: 'audio/mpeg',
    json: 'application/json',
    html: 'text/html',
    svg: 'image/svg+xml',
    odd: '',
  };
  const upload = async (name: string, mimeType: string) => {
    await page.getByLabel('Handout').setInputFiles({ name, mimeType, buffer: Buffer.from(markup) });
    return button(page, name);
  };
  // Pressing the file's name has to download it under that name for each of these types, including
  // the empty one.
  for (const [extension, type] of Object.entries(types)) {
    const name = `sketch.${extension}`;
    expect((await downloadFrom(await upload(name, type))).name).toBe(name);
  }

  // Elsewhere a storage on a host of its own decides whether the file is saved or shown.
  await page.route('**/file/try-renew', (route) =>
    route.fulfill({ json: { url: 'http://storage.test/page' } }),
  );
  // The route is set on the context because the file opens in a new page, which a route on the
  // form's page would not cover.
  await page
    .context()
    .route('http://storage.test/**', (route) =>
      route.fulfill({ contentType: 'text/html', body: 'Log in here' }),
    );
  const opened = page.waitForEvent('popup');
  await (await upload('page.html', 'text/html')).click();
  await (await opened).getByText('Log in here').waitFor();
  // The opened page must have no link back to the form's window. The time that was entered earlier
  // then shows that the form was neither left nor reloaded.
  expect(await (await opened).evaluate(() => window.opener)).toBeNull();
  expect(await page.getByLabel('Preferred time').inputValue()).toBe('09:05');
});

it('picks a date, a time and both by keyboard alone', async () => {
  const page = await journey.open(formPath, { viewport: desktop, locale: 'en-US' });
  // The label and the focus must belong to the same element, so this waits until the focus has
  // arrived there.
  const focused = (name: string) => page.getByLabel(name).and(page.locator(':focus')).waitFor();
  await fillMandatoryFields(page);

  await page.getByLabel('Preferred day').focus();
  await page.keyboard.type('01/31/2031');
  await press(page, 'ArrowDown');
  await focused('January 31, 2031');
  expect(await seriousA11yViolations(page)).toEqual([]);
  // Tab stays in the dialog: it wraps to the toolbar, whose second button opens the years.
  await press(page, 'Tab', 'Tab', 'Enter', 'ArrowRight', 'Enter', 'ArrowRight', 'Enter');
  // The keys chose 2032, then February. January 31 has no counterpart there, so the day falls back
  // to the last one, the 29th in a leap year. ArrowRight then gives March 1 and ArrowDown, a week
  // later, March 8.
  await focused('February 29, 2032');
  await press(page, 'ArrowRight', 'ArrowDown', 'Enter');
  await focused('Preferred day');

  await press(page, 'Tab', 'Tab', 'Tab');
  // 12:35 PM must stay 12:35 and not become 00:35.
  await page.keyboard.type('12:35 PM');

  await press(page, 'Tab', 'Tab', 'Tab');
  await page.keyboard.type('March 7, 2032 11:50 PM');
  await press(page, 'ArrowDown');
  await focused('March 7, 2032');
  // PageUp goes back one month, from March 7 to February 7, and Enter moves on to the time.
  await press(page, 'PageUp', 'Enter');
  await focused('Hours');
  // One step up from 11 PM wraps to midnight without changing the date, and one step up from 50
  // minutes gives 55. The result is February 7 at 00:55.
  await press(page, 'ArrowUp', 'Tab', 'ArrowUp', 'Enter');
  await focused('Delivery');

  expect(await sentBy(page, () => button(page, 'Confirm').press('Enter'))).toMatchObject({
    day: '2032-03-08T00:00:00',
    start: expect.stringContaining('T12:35:'),
    delivery: '2032-02-07T00:55:00',
  });
});
