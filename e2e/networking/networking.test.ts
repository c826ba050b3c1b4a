/*
 * Follows attendees who look for each other, ask for contact and join or stay out of networking,
 * partly with two signed-in pages open at once. The browser plays the users, while the fair's
 * stored records serve to prepare a person or to confirm what a request left behind. The event is
 * chosen before a page opens: the shared setup picks the fair, and the last test replaces it with
 * the private event.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { personId } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { button, desktop, signIn, signInFromPrompt, startJourney } from '../browser.ts';

const journey = startJourney();

beforeEach(() => {
  journey.sandbox.setUp.event = 'rive-neuve';
});

const fair = () => journey.sandbox.platform.event('rive-neuve')!;
const requestsFrom = (name: string) =>
  fair()
    .all('contactrequest')
    .filter((request) => request.personId === personId(name));

async function openAs(name: string, path: string, viewport?: typeof desktop): Promise<Page> {
  const page = await journey.open(path, viewport && { viewport });
  await signInFromPrompt(page, name);
  return page;
}

test('one attendee finds another and asks for contact; the other’s bell rings, and they are connected', async () => {
  const markup = '<h1>Poutre</h1><img src=x>';
  fair().put('person', { id: personId('noe'), company: markup });
  // Inès starts on page 3, where a search with a single hit would have nothing to show unless it
  // returns to the first page.
  const [ines, noe] = await Promise.all([
    openAs('Inès', '/attendees?page=3'),
    journey.open(`/attendee/${personId('ines')}`, { viewport: desktop }),
  ]);
  await signIn(noe, 'Noé');
  await ines.locator('.attendee-item').first().waitFor();
  // A bare percent sign is malformed in a URL, so this input must end in an empty result and not
  // in an error.
  await ines.getByRole('searchbox', { name: 'Name or organisation' }).fill('100%');
  await ines.getByText('No result').first().waitFor();
  await ines.getByRole('searchbox', { name: 'Name or organisation' }).fill('castelmarre');
  await ines.getByRole('link', { name: markup }).click();
  await button(ines, 'Get in touch').click();
  // Four characters fall one short of the minimum.
  await ines.getByPlaceholder('5 characters minimum').fill('Hell');
  expect(await button(ines, 'Send').isDisabled()).toBe(true);
  await ines.getByPlaceholder('5 characters minimum').fill('Hello Noé');
  await button(ines, 'Send').click();
  await ines.getByText('has not replied yet').waitFor();

  // \D* cannot pass a digit, so a count of 12 does not match as 2.
  await button(noe, /^Notifications\D*2$/).waitFor();
  await button(noe.locator('.requeststatus'), 'Accept').click();
  await button(ines, /^Notifications\D*2$/).waitFor();
  await button(ines, 'Meet').waitFor();
  expect(await seriousA11yViolations(noe)).toEqual([]);
});

test('recommendations open one after the other, and a request made offline is sent once after a reload', async () => {
  const page = await journey.open('/');
  await signIn(page, 'Judith');
  const names = page.locator('.bloc-teasercontacts .person-name');
  // Waiting for the fourth name makes sure the three read below are loaded, as allInnerTexts does
  // not wait.
  await names.nth(3).waitFor();
  const [first = '', second = '', third = ''] = await names.allInnerTexts();
  const title = await page.title();
  const modal = page.locator('.persondetailmodal');
  const before = requestsFrom('judith').length;
  await names.first().click();
  await modal.getByRole('heading', { name: first }).waitFor();
  await button(modal, 'Ignore').click();
  await modal.getByRole('heading', { name: second }).waitFor();

  // With times: 0 the fault stays until the list is emptied, so retries fail as well.
  journey.sandbox.faults.push({ path: '/contactrequest/front/create', connection: 'cut', times: 0 });
  await button(modal, 'Get in touch').click();
  await page.getByPlaceholder('5 characters minimum').fill('Welcome!');
  await button(page, 'Send').click();
  await modal.getByRole('heading', { name: third }).waitFor();
  await button(modal, 'Close').click();
  await expect.poll(() => names.first().innerText()).toBe(third);
  await expect.poll(() => page.title()).toBe(title);

  // Leaving the app before the fault is lifted keeps the old page from sending the request itself;
  // it has to survive in the browser's storage.
  await page.goto('about:blank');
  journey.sandbox.faults.length = 0;
  await page.goto(journey.sandbox.url);
  // Slicing off earlier requests leaves the ignored person and the one contacted. The lengths must
  // agree, so a request stored twice would not match.
  await expect
    .poll(() => requestsFrom('judith').slice(before))
    .toMatchObject([{ status: 'Exclude' }, { status: 'Requested', text: 'Welcome!' }]);
});

test('someone who has not consented sees nobody and is seen by nobody', async () => {
  fair().put('person', { id: personId('gwenaelle'), allowNetworking: false });
  const [gwenaelle, camille] = await Promise.all([
    openAs('Gwenaëlle', '/attendees'),
    openAs('Camille', `/attendee/${personId('gwenaelle')}`),
  ]);
  await camille.getByText('This person does not take part in networking.').waitFor();
  await button(gwenaelle, 'Join networking').waitFor();
  expect(await gwenaelle.locator('.attendee-item').count()).toBe(0);

  await button(gwenaelle, 'Join networking').click();
  // Camille's reload must come after the platform has stored the consent, or it could still show
  // the refusal.
  await expect.poll(() => fair().get('person', personId('gwenaelle'))?.allowNetworking).toBe(true);
  await camille.reload();
  await camille.getByRole('heading', { name: 'Gwenaëlle Kervadou' }).waitFor();
});

test('the older list pages through the guests of the private event', async () => {
  journey.sandbox.setUp.event = 'night-council';
  const page = await openAs('Camille', '/attendees', desktop);
  const first = page.locator('.attendee-item p').first();
  const onFirstPage = await first.innerText();
  await page.locator('a[href*="page=2"]').first().click();
  await expect.poll(() => first.innerText()).not.toBe(onFirstPage);
  expect(await seriousA11yViolations(page)).toEqual([]);

  await page.getByRole('searchbox', { name: 'Name or organisation' }).fill('lavergnolle');
  await page.getByRole('link', { name: 'Judith Lavergnolle' }).click();
  await button(page, 'Send a message').waitFor();
});
