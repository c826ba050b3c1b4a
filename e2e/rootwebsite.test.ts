/*
 * Moves between a website's list of events and the events themselves, which open inside one
 * running app. Several tests read the app's user status to see that an event's user and id go when
 * it is left and return when it is opened again. Others cover languages, missing pages, failed
 * loads and visits without a network. They share one sandbox, so a test that alters an event's
 * data puts it back.
 */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { breakPlatform, button, desktop, phone, startJourney, waitForApp } from './browser.ts';
import { installFakeShell } from './phoneShell.ts';

const journey = startJourney({ motion: true, setUp: { website: true } });

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true }).first();
/** Uses the last match, because an exiting page stays in the DOM before the entering one. */
const pick = (page: Page, name: string) => page.locator('.event-item a', { hasText: name }).last().click();

/** The app's current user and event. */
const status = (page: Page) => page.evaluate(() => window.velmar?.userStatus?.());
/**
 * toEqual takes an undefined property as missing, so a status without these keys passes too, while
 * a leftover id fails.
 */
const emptyStatus = { customerid: undefined, eventid: undefined, userid: undefined };

async function signIn(page: Page, label: string, person: string): Promise<void> {
  const [popup] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByText(label, { exact: true }).filter({ visible: true }).first().click(),
  ]);
  await popup.locator('button.person', { hasText: person }).click();
}

const inEnglish = { path: '/', list: 'Our gatherings', night: 'Night Council', login: 'Log in' };
const inFrench = { path: '/fr', list: 'Nos rendez-vous', night: 'Conseil de nuit', login: 'Me connecter' };

test.each([
  ['a phone in English', phone, inEnglish],
  ['a desktop in French', desktop, inFrench],
])('on %s events open and close without leaving their user behind', async (_name, viewport, texts) => {
  const page = await journey.open(texts.path, { viewport });
  let loads = 0;
  // Listening starts after the first load, so the zero below means that opening events, signing in
  // and going back loaded no document in this page.
  page.on('load', () => loads++);
  await heading(page, texts.list).waitFor();
  await page.keyboard.press('Tab');
  expect(await page.evaluate(() => document.activeElement?.id)).toBe('burger-menu');

  await pick(page, texts.night);
  await page.getByText(texts.login, { exact: true }).filter({ visible: true }).first().waitFor();
  // Visitors see only the sign-in prompt once the list has exited.
  await expect.poll(() => page.getByRole('navigation').or(page.getByRole('link')).count()).toBe(0);
  await signIn(page, texts.login, 'Camille');
  await page.locator('.homepage .velmar-item').first().waitFor();
  expect((await status(page))?.userid).toBeTruthy();

  await page.goBack();
  await heading(page, texts.list).waitFor();
  expect(await status(page)).toEqual(emptyStatus);
  expect(await page.locator('.app-header').count()).toBe(1);

  await pick(page, 'Rive Neuve');
  await page.locator('.homepage .session-title').first().waitFor();
  await page.goBack();
  await heading(page, texts.list).waitFor();
  expect(loads).toBe(0);
});

test('on a phone without a back button, a protected event leads back to the list', async () => {
  const device = await journey.newDevice();
  await installFakeShell(device, 'iOS', 'http:');
  const page = await journey.open('/', { device });
  await pick(page, 'Night Council');
  await page.getByText('Log in', { exact: true }).filter({ visible: true }).first().waitFor();
  await page.getByRole('button', { name: 'Back' }).tap();
  await heading(page, 'Our gatherings').waitFor();
});

test('a removed event says so, and leads back to the list', async () => {
  const page = await (await journey.newDevice()).newPage();
  await page.goto(`${journey.sandbox.url}/last-years-summit`);
  const splash = page.locator('#appsplash');
  await splash.getByText('There is nothing here.').waitFor();
  await splash.getByRole('button', { name: 'Go to the home page' }).click();
  await heading(page, 'Our gatherings').waitFor();
  // Here the event exists and its page does not, so the button leads to the home of the event
  // rather than to the list.
  await page.evaluate(() => window.velmar?.history?.push('/rive-neuve/nowhere'));
  await page.getByRole('heading', { name: 'Page not found' }).waitFor();
  await page.getByRole('button', { name: 'Go to the home page' }).click();
  await page.locator('.homepage .session-title').first().waitFor();
});

test('an event keeps the language chosen on the website when its home is reloaded', async () => {
  const page = await journey.open('/fr');
  await pick(page, 'Rive Neuve');
  await heading(page, 'La rivière était là avant nous')
    .or(page.locator('.homepage .session-title').first())
    .waitFor();
  // The reload drops what the app held in memory, so the language has to come from something that
  // outlives it, such as the address or the browser's storage.
  await page.reload();
  await waitForApp(page);
  expect(await page.evaluate(() => document.documentElement.lang)).toBe('fr');
});

test('an event opens in its visitor’s language, which the website lacks', async () => {
  // Object() returns the very object it is given, loosely typed, so the assignment below changes
  // the sandbox's own settings.
  const settings = Object(journey.sandbox.platform.event('rive-neuve')?.detail.configuration).global;
  const { supportedLanguages } = settings;
  settings.supportedLanguages = ['en', 'de'];
  // Registered right after the change, so the languages come back even when a later step fails.
  onTestFinished(() => Object.assign(settings, { supportedLanguages }));
  // The address asks for English and the browser prefers German; the event, which now has German,
  // must follow the browser.
  const page = await journey.open('/en/', { locale: 'de-DE' });
  await pick(page, 'Rive Neuve');
  await page.locator('.homepage .session-title').first().waitFor();
  expect(await page.evaluate(() => document.documentElement.lang)).toBe('de');
});

test('switching events leaves no state of the first', async () => {
  const page = await journey.open('/rive-neuve/sessions', { viewport: desktop, locale: 'fr-FR' });
  await heading(page, 'La rivière était là avant nous').waitFor();
  const first = await status(page);
  await page.evaluate(() => window.velmar?.history?.push('/night-council'));
  await page.getByText('Me connecter', { exact: true }).filter({ visible: true }).first().waitFor();
  const second = journey.sandbox.platform.event('night-council')?.detail.id;
  await expect.poll(async () => (await status(page))?.eventid).toBe(second);
  // The exiting page would pass for the one that comes back.
  await heading(page, 'La rivière était là avant nous').waitFor({ state: 'detached' });
  await page.goBack();
  await heading(page, 'La rivière était là avant nous').waitFor();
  expect(await status(page)).toEqual(first);
});

test('an event stays open when the user leaves it and is back before its page has exited', async () => {
  const page = await journey.open('/rive-neuve/sessions');
  await heading(page, 'The river was here first').waitFor();
  const first = await status(page);
  // Each change of the event's id, from its return until well after the exit transition.
  const eventIds = await page.evaluate(async () => {
    const ids: (string | undefined)[] = [];
    window.velmar?.history?.push('/');
    // One frame lets the app begin to leave; waiting longer could let the exit finish, and the
    // case would be lost.
    await new Promise(requestAnimationFrame);
    window.velmar?.history?.push('/rive-neuve/sessions');
    // At 60 frames a second, 90 frames are 1.5 seconds.
    for (let frame = 0; frame < 90; frame += 1) {
      await new Promise(requestAnimationFrame);
      const id = window.velmar?.userStatus?.().eventid;
      // The last entry of an empty list is undefined, so frames before the first id add nothing.
      // The ids undefined, 7, 7, undefined, 7 are kept as 7, undefined, 7, and such a gap fails
      // the test.
      if (id !== ids.at(-1)) ids.push(id);
    }
    return ids;
  });
  expect(eventIds).not.toContain(undefined);
  await heading(page, 'The river was here first').waitFor();
  expect(await status(page)).toEqual(first);
});

test('an event without menus and a footer has none of the website’s either', async () => {
  const { templates = [] } = journey.sandbox.platform.event('rive-neuve') ?? {};
  // Holds the template objects themselves, so the second loop finds them again although their type
  // no longer passes this filter.
  const menus = templates.filter(({ contentType }) => contentType === 'menu');
  for (const menu of menus) menu.contentType = 'former menu';
  const page = await journey.open('/rive-neuve', { viewport: desktop });
  for (const menu of menus) menu.contentType = 'menu';
  await page.locator('.homepage .session-title').first().waitFor();
  expect(await page.getByText('About us').count()).toBe(0);
});

test('without the network, cached events open and the user can back out of the others', async () => {
  // This visit opens one event and not Night Council, so after the cut the first can come from the
  // cache and the second cannot.
  const page = await journey.open();
  await pick(page, 'Rive Neuve');
  await page.locator('.homepage .session-title').first().waitFor();
  await page.goBack();
  await heading(page, 'Our gatherings').waitFor();

  breakPlatform(journey.sandbox, { connection: 'cut' });
  await page.reload();
  await waitForApp(page);
  await pick(page, 'Night Council');
  await button(page, 'Réessayer').waitFor();
  await page.goBack();
  await waitForApp(page);
  await pick(page, 'Rive Neuve');
  await page.locator('.homepage .session-title').first().waitFor();
});

test('a failed load of the website module can be retried', async () => {
  const page = await (await journey.newDevice()).newPage();
  await page.route('**/module.rootwebsite-*.js', (route) => route.abort());
  await page.goto(journey.sandbox.url);
  const retry = page.getByRole('button', { name: 'Réessayer' });
  await retry.waitFor();
  await page.unroute('**/module.rootwebsite-*.js');
  // The retry has to request the module again after its first load failed, without a reload by the
  // test.
  await retry.click();
  await waitForApp(page);
  await heading(page, 'Our gatherings').waitFor();
});

test('on a first visit, events that cannot be loaded are asked for again when the network returns', async () => {
  // The fault stays through the first load and a retry, until splice() empties the list.
  journey.sandbox.faults.push({ path: 'websiteevent/query', times: 0, isWebPage: true });
  const page = await journey.open();
  const retry = button(page, 'Retry');
  // Pressed while the fault still holds, so the button must come back after a failed retry.
  await retry.click();
  await retry.waitFor();
  journey.sandbox.faults.splice(0);
  // Dispatched by hand, since the browser itself never lost its network. No button is pressed: the
  // event must start the load.
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await heading(page, 'Night Council').waitFor();
});

test('opened again, the website lists its events as they are now', async () => {
  const title = journey.sandbox.platform.event('night-council')?.detail.title;
  // Changes the title object in place, so the sandbox serves the new name at the next request.
  const rename = (en: string) => Object.assign(Object(title), { en });
  const page = await journey.open();
  await heading(page, 'Night Council').waitFor();
  // By now the browser has seen the old name; a list kept from the first visit would still show
  // it.
  rename('Council of the Night');
  await page.reload();
  await heading(page, 'Council of the Night')
    .waitFor({ timeout: 5_000 })
    .finally(() => rename('Night Council'));
});

test('the next day, on a network where requests hang, the website opens at once', async () => {
  const device = await journey.newDevice();
  const page = await journey.open('/', { device });
  await heading(page, 'Our gatherings').waitFor();
  breakPlatform(journey.sandbox, { connection: 'silent' });
  // The previous day's token has expired.
  await device.clock.install({ time: Date.now() + 30 * 3_600_000 });
  await page.reload();
  // Five seconds are the test's measure of "at once": an app that waited for the hanging requests
  // could exceed them.
  await heading(page, 'Our gatherings').waitFor({ timeout: 5_000 });
  await waitForApp(page);
});
