/*
 * Drives the app in a real browser against a sandbox platform, to check how consent to networking,
 * profile edits and contact requests travel from the screen to the server. The tests share one
 * journey, so a hook resets its request log and its event before each of them. A test then
 * prepares the platform or a fault, opens a page through `openAs`, acts on it, and compares the
 * screen or the stored person with what is expected.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { camille, personId } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import {
  breakPlatform,
  button,
  desktop,
  phone,
  signInFromPrompt,
  startJourney,
  unsentActions,
} from '../browser.ts';

const journey = startJourney();
const newcomer = personId('gwenaelle');

/**
 * Looks in the event that the sandbox is set to at the time of the call, so a test that changes
 * `setUp.event` also changes where this reads.
 */
const stored = (id: string) =>
  journey.sandbox.platform.event(journey.sandbox.setUp.event ?? '')?.get('person', id);

beforeEach(() => {
  const { requests, setUp } = journey.sandbox;
  // Empties the array in place, because the sandbox keeps a reference to this same array.
  requests.length = 0;
  setUp.event = 'rive-neuve';
});

/** Opens a page that requires a user, and signs in from its prompt. */
async function openAs(name: string, path: string, viewport = phone): Promise<Page> {
  const page = await journey.open(path, { viewport });
  await signInFromPrompt(page, name);
  return page;
}

test('a newcomer joins networking, completes their profile and picks their interests', async () => {
  const page = await openAs('Gwenaëlle', '/en/me');
  await button(page, 'Join networking').click();
  // An empty last name has to hold the wizard at this step: the error is awaited before a valid
  // name is filled in.
  await page.getByLabel('Last name').fill('');
  await button(page, 'Next').click();
  await page.locator('.entityfield.has-error').waitFor();
  await page.getByLabel('Last name').fill('Kervadou-Roy');
  await page.locator('input[type=file]').setInputFiles({
    name: 'me.svg',
    mimeType: 'image/svg+xml',
    buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg"/>'),
  });
  await button(page, 'me.svg').waitFor();
  await button(page, 'Next').click();

  await page.getByRole('combobox', { name: /interests/ }).fill('water');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await button(page, "I'm offering: Rainwater").click();
  // The suggestions have to be gone before the accessibility check, which would otherwise examine
  // a page that is still changing.
  await page.getByRole('listbox').waitFor({ state: 'detached' });
  expect(await seriousA11yViolations(page)).toEqual([]);
  await button(page, 'Next').click();
  await page.locator('.onboarding-end button').click();
  await page.waitForURL('**/me/networking');
  // Polled, because the URL can change before the platform has stored everything. The interest was
  // picked as an offer, so 'rain' belongs in `propose` while `search` stays empty.
  await expect
    .poll(() => stored(newcomer))
    .toMatchObject({
      allowNetworking: true,
      lastname: 'Kervadou-Roy',
      photo: { name: 'me.svg' },
      preferences: { themes: [{ search: [], propose: ['rain'] }] },
    });
});

test('the attendee list under the wizard fills once the server has the consent', async () => {
  // Puts the consent back to undecided, whatever an earlier test stored for the same newcomer:
  // null is no answer, true a consent and false a refusal.
  journey.sandbox.platform.event('rive-neuve')?.put('person', { id: newcomer, allowNetworking: null });
  const page = await openAs('Gwenaëlle', '/en/attendees');
  await button(page.locator('.networkingonboarding'), 'Join networking').click();
  await page.locator('.networkingonboarding .btnclose').click();
  // The index starts at 0, so this needs at least eleven attendees in the list.
  await page.locator('.attendee-item').nth(10).waitFor();
});

test('a refusal that could not be sent reaches the server at the next start', async () => {
  journey.sandbox.platform.event('rive-neuve')?.put('person', { id: newcomer, allowNetworking: null });
  journey.sandbox.faults.push({ path: 'allownetworking', connection: 'cut', times: 0 });
  const page = await openAs('Gwenaëlle', '/en/contacts');
  await button(page, 'No, thanks').click();
  // The refusal must be in the queue on the device before the reload, or the restart would have
  // nothing to send.
  await expect.poll(() => unsentActions(page)).not.toEqual([]);
  await page.locator('.networkingteaser').waitFor();

  journey.sandbox.faults.length = 0;
  await page.reload();
  await expect.poll(() => stored(newcomer)?.allowNetworking).toBe(false);
});

test('a consent to which a proxy lets no response through is not sent in circles', async () => {
  journey.sandbox.platform.event('rive-neuve')?.put('person', { id: newcomer, allowNetworking: null });
  journey.sandbox.faults.push({ path: 'allownetworking', connection: 'cut', times: 0 });
  const page = await openAs('Gwenaëlle', '/en/me');
  // Drops the requests made by opening the page and signing in, so that only those that follow the
  // consent are counted.
  journey.sandbox.requests.length = 0;
  await button(page, 'Join networking').click();
  const syncs = () =>
    journey.sandbox.requests.filter(({ url }) => url.includes('fastcontactrecommandations'));
  // Without a first sync to wait for, the upper limit below would also be met by an app that had
  // not reacted yet.
  await expect.poll(syncs).not.toEqual([]);
  // No condition can be awaited for requests that should not come, so this gives a loop five
  // seconds to show itself. Up to three syncs are accepted.
  await page.waitForTimeout(5000);
  expect(syncs().length).toBeLessThan(4);
});

test('a profile that could not be saved stays in the form, and is saved at the next try', async () => {
  // Replaces the event that the hook has just set, and must come before the page is opened.
  journey.sandbox.setUp.event = 'night-council';
  const page = await openAs('Camille', '/en/myprofile', desktop);
  // The tags are part of the typed text, and the last expectation wants them stored exactly so,
  // neither removed nor escaped.
  await page.getByLabel('Organisation').fill('Belle-Anse <b>Métropole</b>');
  expect(await seriousA11yViolations(page)).toEqual([]);
  const save = page.locator('.userprofiledetail [data-role=submit]');
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await save.click();
  await page.getByText('You need an internet connection').waitFor();

  journey.sandbox.faults.length = 0;
  // The field is not filled in again, so this can only send what the form has kept.
  await save.click();
  await page.locator('[data-role=submit].velmar-checked').waitFor();
  expect(stored(camille)?.company).toBe('Belle-Anse <b>Métropole</b>');
});

test('the older contacts page accepts an invitation, and keeps a search when the layout changes', async () => {
  journey.sandbox.setUp.event = 'night-council';
  const page = await openAs('Camille', '/en/contacts');
  await page.getByRole('searchbox', { name: 'Find an attendee' }).fill('judith');
  await page.locator('.searchresult').getByText('Judith Lavergnolle').waitFor();
  await page.getByRole('tab', { name: /^Invitations/ }).click();
  // Read before accepting, as the name identifies the same person in the steps that follow,
  // whichever request comes first.
  const sender = await page.locator('.contactrequest .name').first().innerText();
  await button(page, `Accept ${sender}`).click();
  await button(page, 'Pending').click();
  await button(page, 'Accepted').click();
  await page.locator('.contactrequest').getByText(sender).waitFor();

  // The page is resized without a reload or a new search, so the result below has to come from the
  // state that the phone layout had.
  await page.setViewportSize(desktop);
  await page.locator('.maincontent-desktop .searchresult').getByText('Judith Lavergnolle').waitFor();
  await page.locator('.mycontacts').getByText(sender).waitFor();
  await expect.poll(() => seriousA11yViolations(page)).toEqual([]);
});
