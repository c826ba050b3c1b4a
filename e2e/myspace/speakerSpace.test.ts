/*
 * Walks the personal space as a speaker, from sending slides to unregistering, and checks outcomes
 * in the page as well as in the sandbox's records or request log. The tests sign in through the
 * same helper and then steer the network: they push faults that the sandbox applies, or hold
 * requests in the browser until a chosen moment. Held requests make the order of events certain,
 * which is what the checks on running uploads and late responses depend on.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { blobStorageOf } from '#sandbox/blobStorage.ts';
import { ines } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { signIn, startJourney } from '../browser.ts';

const journey = startJourney();

const event = () => journey.sandbox.platform.events[0]!;
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const posts = (path: RegExp) =>
  journey.sandbox.requests.filter(({ method, url }) => method === 'POST' && path.test(url));

async function openMySpace(): Promise<Page> {
  const page = await journey.open('/en');
  await signIn(page, 'Inès');
  await page.goto(`${journey.sandbox.url}/en/me`);
  return page;
}

it('lets a speaker send slides, open a document, edit a session and read its evaluations', async () => {
  const page = await openMySpace();
  const dialog = page.getByRole('dialog');
  await page.getByRole('link', { name: 'Speaker access' }).click();

  // Neither an untouched form nor one with a running upload may close the task.
  await button(page, /Send your slides/).click();
  await button(page, 'Save').click();
  await dialog.locator('.has-error').first().waitFor();
  const upload = withResolvers<void>();
  // Blob requests wait here until upload.resolve(), so the upload is still running when Save is
  // clicked.
  await page.route(/\/blob\//, (route) => upload.promise.then(() => route.continue()));
  const buffer = Buffer.from('Forty slides about pavements');
  await dialog.getByLabel('Slides').setInputFiles({ name: 'talk.pdf', mimeType: 'application/pdf', buffer });
  await button(page, 'Stop the upload').waitFor();
  await button(page, 'Save').click();
  upload.resolve();
  await page.getByText('Upload completed!').waitFor();
  // The lookahead skips paths that go on with query after answer/, so answer/query is ignored and
  // a save would count. Checking after the upload has ended covers both earlier clicks on Save.
  expect(posts(/answer\/(?!query)/)).toEqual([]);

  // Pushed without times, the fault hits one request: the first Save fails, and the second
  // succeeds with the same form.
  journey.sandbox.faults.push({ path: '/speakertask/', status: 500 });
  await button(page, 'Save').click();
  await dialog.getByText('Not saved.').waitFor();
  await button(page, 'Save').click();
  await button(page, /Send your slides.*Completed/).waitFor();
  const answer = event()
    .all('speakertaskanswer')
    .find(({ slides }) => slides);
  expect(answer).toMatchObject({ ratio: 'wide', slides: { name: 'talk.pdf' } });
  const [slot] = blobStorageOf(journey.sandbox.platform).slots.values();
  expect(slot?.blob?.body).toEqual(buffer);

  await button(page, /Send your slides/).click();
  await dialog.getByText('talk.pdf').waitFor();
  expect(await button(page, 'Save').count()).toBe(0);
  await button(page, 'Close').click();

  // A document that cannot be opened stays unread.
  journey.sandbox.faults.push({ path: '/speakerdocuments/', status: 403 });
  await button(page, /Speaker guide/).click();
  await page.getByText('Cannot load data.').waitFor();
  // The poll gives a tab opened for the refused document time to close.
  await expect.poll(() => page.context().pages().length).toBe(1);
  expect(posts(/setread/)).toEqual([]);
  const viewer = page.waitForEvent('popup');
  await button(page, /Speaker guide/).click();
  await (await viewer).getByText('30 minutes before your session').waitFor();
  await expect
    .poll(() =>
      event()
        .all('speakerdocument')
        .every(({ readDate }) => readDate),
    )
    .toBe(true);

  await button(page, 'Edit').first().click();
  // The link's name must hold the tags literally. A title rendered as markup would read
  // "Pavements, revisited" and leave the wait for the link to time out.
  await dialog.getByLabel('Title').first().fill('Pavements, <b>revisited</b>');
  await button(page, 'Save').click();
  await page.getByRole('link', { name: 'Pavements, <b>revisited</b>' }).waitFor();

  await button(page, /Evaluation/).click();
  await dialog.getByText('90.00%').waitFor();
  await dialog.getByRole('img', { name: /The case studies: 50%/ }).waitFor();
  await dialog.getByText('inspiring').waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
});

it('asks before it discards an answer, and copes with late responses', async () => {
  const page = await openMySpace();
  await page.getByRole('link', { name: 'Speaker access' }).click();
  // Stops matching requests in the browser, so the sandbox does not see them until the returned
  // function runs. That function listens before it releases and then waits for the whole body, so
  // its caller continues after the late response has arrived.
  async function hold(url: RegExp) {
    const { promise, resolve } = withResolvers<void>();
    await page.route(url, (route) => promise.then(() => route.continue()));
    return async () => {
      const response = page.waitForResponse(url);
      resolve();
      await (await response).finished();
    };
  }

  await button(page, /Tell us when you arrive/).click();
  const arrival = page.getByLabel('Train or flight');
  await arrival.fill('Night train');
  await page.keyboard.press('Escape');
  // A plain 'No' would match as a substring, as in Notifications, so the anchors ask for the whole
  // name.
  await button(page, /^No$/).click();
  await page.getByText('Leave without saving?').waitFor({ state: 'detached' });
  expect(await arrival.inputValue()).toBe('Night train');
  await page.evaluate(() => history.back());
  await button(page, /^Yes$/).click();
  await arrival.waitFor({ state: 'detached' });

  // The list shows a save that ends after its modal was closed.
  const releaseSave = await hold(/speakersessions\/[^/]+\/front\/[\da-f-]+$/);
  await button(page, 'Edit').first().click();
  await page.getByRole('dialog').getByLabel('Title').first().fill('Better late');
  await button(page, 'Save').click();
  await button(page, 'Close').click();
  const reloaded = page.waitForResponse(/speakersessions.*query/);
  await button(page, /^Yes$/).click();
  // This reload is answered while the save is still held, so it cannot contain the new title; the
  // link must come from what the page does after the release.
  await reloaded;
  await releaseSave();
  await page.getByRole('link', { name: 'Better late' }).waitFor();

  // An evaluation does not open over the tab that the user has moved on to.
  const releaseEvaluation = await hold(/\/evaluation$/);
  await button(page, /Evaluation/).click();
  await page.getByRole('link', { name: 'My profile' }).click();
  // Releasing the response before the tab has gone would not test a late one.
  await page.locator('.speakersessions').waitFor({ state: 'detached' });
  await releaseEvaluation();
  await page.getByRole('link', { name: 'Speaker access' }).click();
  await button(page, /Evaluation/).waitFor();
  expect(await page.locator('.appmodalsessionevaluation').count()).toBe(0);
});

it('unregisters the user from the event and from their sessions, although the response is lost', async () => {
  const page = await openMySpace();
  const dialog = page.getByRole('dialog');
  journey.sandbox.faults.push({ path: 'front/unregister', connection: 'cutBody' });
  await button(page, 'Unregister').click();
  // Both buttons carry the same name, so the confirmation is looked up inside the dialog.
  await dialog.getByRole('button', { name: 'Unregister' }).click();
  await dialog.getByText('You are now unregistered').waitFor();
  await page.locator('.myspace-profilemodule.unregister').waitFor({ state: 'detached' });
  expect(event().get('person', ines)?.isRegistered).toBe(false);
  expect(
    event()
      .all('sessionperson')
      .filter(({ personId }) => personId === ines),
  ).toEqual([]);
});
