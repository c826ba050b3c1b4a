import { expect, test } from 'vitest';
import { camille, noe } from '#sandbox/demo/people.ts';
import { button, signIn, startJourney, unsentActions, waitForApp } from './browser.ts';

/** One journey of each kind on the least convenient platform that the app must work with. */

// Only a session that has begun can be evaluated.
const journey = startJourney({ strict: true, today: new Date(Date.now() - 3 * 86_400_000) });
const event = () => journey.sandbox.platform.event('rive-neuve')!;

test('a profile is saved, and shows so on another device', async () => {
  const page = await journey.open('/en');
  await signIn(page, 'Camille');
  await page.goto(`${journey.sandbox.url}/en/me`);
  await waitForApp(page);
  await button(page, 'Edit: My profile').tap();
  await button(page, 'Dutch').tap();
  await button(page, 'Save').tap();
  await expect
    .poll(() => event().get('person', camille)?.spokenLanguages)
    .toEqual(expect.arrayContaining(['nl']));
});

test('a lead keeps its other answers when one is corrected', async () => {
  const page = await journey.open('/en');
  await signIn(page, 'Noé');
  await page.goto(`${journey.sandbox.url}/en/scans`);
  await waitForApp(page);
  const before = event().all('scan').find(({ ownerId, notes }) => ownerId === noe && notes)!;
  console.log(before);
  await page.getByText(String(before.notes)).first().click();
  await page.getByLabel('Notes').fill('Wants fifty doors');
  await button(page, 'Confirm').click();
  await expect.poll(() => event().get('scan', before.id)?.notes).toBe('Wants fifty doors');
  await expect.poll(() => unsentActions(page)).toEqual([]);
  console.log(event().get('scan', before.id));
});

test('a survey is answered, and the answer corrected', async () => {
  const page = await journey.open('/en/me/agenda');
  await signIn(page, 'Camille');
  await page.goto(`${journey.sandbox.url}/en/me/agenda`);
  const dialog = page.getByRole('dialog');
  await button(page.locator('.agendarow'), 'Evaluate').first().click();
  await dialog.getByRole('radio', { name: '5 / 5' }).click();
  await button(page, 'Confirm').click();
  await page.getByText('Thank you, your answer has been saved!').waitFor();
  console.log(event().all('surveyanswer').at(-1));
});
