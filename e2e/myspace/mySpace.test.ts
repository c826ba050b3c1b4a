/*
 * Follows a user through their own pages, on a phone and on a wide screen, and checks that edits
 * are stored and that the browser's history and reloads lead where they should. `openAt` signs in
 * and then loads the wanted path, while `storedUser` reads the person straight from the sandbox,
 * past the interface. Both tests use the same sandbox and the same person.
 */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { desktop, phone, signIn, startJourney, waitForApp } from '../browser.ts';

const journey = startJourney();

const urlOf = (page: Page) => page.url().replace(journey.sandbox.url, '');
const menuEntry = (page: Page, name: string) => page.locator('.myspace-menu').getByRole('link', { name });
const storedUser = () => journey.sandbox.platform.events[0]?.get('person', camille);

async function openAt(path: string, viewport = phone): Promise<Page> {
  const page = await journey.open('/en', { viewport });
  await signIn(page, 'Camille');
  await page.goto(journey.sandbox.url + path);
  await waitForApp(page);
  return page;
}

/** While the page fades in, its texts have little contrast. */
const expectAccessible = (page: Page) => expect.poll(() => seriousA11yViolations(page)).toEqual([]);

test('on a phone the user edits their profile, then reads a discussion without dead history entries', async () => {
  // The explicit `null` stands in when the person has no preferences yet, so that putting this
  // copy back overwrites the ones set here.
  const unedited = { notificationPreferences: null, ...storedUser() };
  // Runs even if the test fails, so the next one finds the person as before.
  onTestFinished(() => void journey.sandbox.platform.events[0]?.put('person', unedited));
  const page = await openAt('/en/me');
  await page.getByRole('button', { name: 'Edit: My profile' }).tap();
  // The tags must come back as plain characters. Taken as markup, the field's text would read
  // "Quai Nord" and the wait below would fail.
  await page.getByLabel('Organisation').fill('<b>Quai</b> Nord');
  // The first save is refused, and the second must succeed with the form still open and filled in.
  journey.sandbox.faults.push({ path: 'me/details', status: 500 });
  // Awaited from before the tap, so the refusal cannot slip by.
  const refusal = page.waitForResponse((response) => response.status() === 500);
  await page.getByRole('button', { name: 'Save' }).tap();
  await refusal;
  await page.getByRole('button', { name: 'Save' }).tap();
  await page.locator('.userprofilemodal').waitFor({ state: 'detached' });
  await page.locator('.field-company', { hasText: '<b>Quai</b> Nord' }).waitFor();
  await page.getByRole('button', { name: 'Edit: My interests' }).tap();
  await page.getByRole('button', { name: "I'm looking for: Rainwater" }).tap();
  await page.getByRole('button', { name: 'Save' }).tap();
  await page.locator('.networkingpreferencesmodal').waitFor({ state: 'detached' });
  await page.locator('.personpreferences .search', { hasText: 'Rainwater' }).waitFor();
  await page.getByText('Receive notifications by email').tap();
  await expect.poll(storedUser).toMatchObject({
    company: '<b>Quai</b> Nord',
    notificationPreferences: { allowMailAlerts: false },
  });
  await expectAccessible(page);

  const menu = page.locator('.myspace-menu');
  await expect.poll(() => menu.evaluate(({ style }) => style.position)).toBe('fixed');
  // The fixed menu must begin at the same height as the page.
  expect((await menu.boundingBox())?.y).toBe((await page.locator('.mepage').boundingBox())?.y);

  const scroller = page.locator('.mepagewrapper');
  const scrollTop = () => scroller.evaluate((element) => element.scrollTop);
  const place = await scrollTop();
  // At the very top, a restored scroll position could not be told from a lost one.
  expect(place).toBeGreaterThan(0);

  await menuEntry(page, 'My messages').tap();
  await page.locator('.discussion', { hasText: 'Judith' }).tap();
  await page.waitForURL('**/me/messages?discussion=*');
  await page.locator('.currentthread-header').getByRole('button', { name: 'Close' }).tap();
  await page.waitForURL('**/me/messages');
  await page.locator('.currentthread').waitFor({ state: 'detached' });
  await expectAccessible(page);
  // A single step back must lead to the profile. Had opening and closing the discussion left
  // entries behind, it would lead to one of those.
  await page.goBack();
  await page.locator('.myspace-profile').waitFor();
  expect(urlOf(page)).toBe('/en/me');
  // A precision of -1 allows a difference of less than 5 pixels.
  await expect.poll(scrollTop).toBeCloseTo(place, -1);

  await menuEntry(page, 'Networking').tap();
  await page.locator('.myspace-networking').getByRole('link', { name: 'Invitations' }).tap();
  await page.waitForURL('**/me/networking/invitations');
  await menuEntry(page, 'My agenda').tap();
  await page.locator('.myspace-tabview.myspace-agenda').waitFor();
});

test('on a wide screen the URL names the discussion, across back and reload', async () => {
  const page = await openAt('/en/me/messages', desktop);
  // With room for both list and discussion, one opens without a click and gets into the address.
  await page.waitForURL('**/me/messages?discussion=*');
  const title = page.locator('.currentthread .title');
  const newest = await title.textContent();
  await page.locator('.discussion').nth(1).click();
  // The title changes a little after the click, so it is polled before the second one is read.
  await expect.poll(() => title.textContent()).not.toBe(newest);
  const second = await title.textContent();
  // Choosing the entry of the page one is already on must not lose the open discussion, which the
  // reload then confirms.
  await menuEntry(page, 'My messages').click();
  await page.reload();
  await waitForApp(page);
  expect(await title.textContent()).toBe(second);
  await expectAccessible(page);
  // One step back reaches the first discussion, so neither the menu nor the reload has added an
  // entry.
  await page.goBack();
  await expect.poll(() => title.textContent()).toBe(newest);
});
