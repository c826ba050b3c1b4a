/*
 * Makes three changes through the app against one sandbox started in strict mode: a profile, a
 * lead and a survey answer. Each test signs in through openAs, works in the page and then reads
 * what reached the sandbox, from the event's records or from the logged requests. The tests share
 * that sandbox, so what one saves is there for the next.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { camille, noe } from '#sandbox/demo/people.ts';
import { personRoom } from '#sandbox/hub.ts';
import type { Entity } from '#sandbox/model.ts';
import { button, signIn, startJourney } from './browser.ts';

/** One journey of each kind on the least convenient platform that the app must work with. */

// Only a session that has begun can be evaluated.
const journey = startJourney({ strict: true, today: new Date(Date.now() - 3 * 86_400_000) });
const event = () => journey.sandbox.platform.event('rive-neuve')!;

async function openAs(name: string, path: string): Promise<Page> {
  const page = await journey.open('/en');
  await signIn(page, name);
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  return page;
}

test('a profile is saved, and the hub announces a notification', async () => {
  const page = await openAs('Camille', 'me');
  await button(page, 'Edit: My profile').tap();
  await button(page, 'Dutch').tap();
  await button(page, 'Save').tap();
  await expect.poll(() => event().get('person', camille)?.spokenLanguages).toContain('nl');
  // The count must read 3 before the record is added. Otherwise the page might load all four at
  // once, and the hub would prove nothing.
  await button(page, 'Notifications 3').waitFor();
  event().put('notification', { personId: camille, message: 'Hello' });
  await expect
    .poll(() => {
      // Sent again at each poll, so a message that goes out before the page listens doesn't fail
      // the test.
      journey.sandbox.hub.send(personRoom(event().detail.id, camille), 'usernotification');
      return button(page, 'Notifications 4').count();
    })
    .toBe(1);
});

test('a corrected lead keeps its other answers', async () => {
  const page = await openAs('Noé', 'scans');
  // Needs a lead that has both answers: one to overwrite, the other to find unchanged.
  const lead = event()
    .all('scan')
    .find(({ ownerId, notes, interest }) => ownerId === noe && notes && interest)!;
  const { firstname, lastname } = event().get('person', String(lead.personId))!;
  await page.getByText(`${firstname} ${lastname}`).click();
  await page.getByLabel('Notes').fill('Wants fifty doors');
  await button(page, 'Confirm').click();
  const { interest } = lead;
  await expect
    .poll(() => event().get('scan', lead.id))
    .toMatchObject({ notes: 'Wants fifty doors', interest });
});

test('a corrected survey answer is sent without what the platform has added to the first one', async () => {
  const page = await openAs('Camille', 'me/agenda');
  const dialog = page.getByRole('dialog');
  const thanks = page.getByText('Thank you, your answer has been saved!');
  // Takes the latest request, so the same call gives the first answer before the correction and
  // the corrected one after it.
  const sent = () => journey.sandbox.requests.findLast(({ url }) => url.endsWith('/answer'))?.body as Entity;
  await button(page.locator('.agendarow'), 'Evaluate').first().click();
  await dialog.getByRole('radio', { name: '5 / 5' }).click();
  await button(page, 'Confirm').click();
  await thanks.waitFor();
  const { relatedTo, relatedKind } = sent();
  await page.goto(`${journey.sandbox.url}/en/session/${relatedTo}`);
  await button(page, 'Evaluate').first().click();
  await dialog.getByLabel('A word for the speakers').fill('Bravo');
  await button(page, 'Confirm').click();
  await thanks.waitFor();
  const creationDate = expect.any(String);
  // toEqual refuses additional keys, so a field copied back from the platform's record would fail
  // here.
  expect(sent()).toEqual({ rating: 5, comment: 'Bravo', relatedTo, relatedKind, creationDate });
});
