/*
 * Noé's preparation work is checked page by page: tasks, documents, sessions, leads, invitations
 * and discount codes. A change is made in the page and then looked up in the sandbox's platform,
 * in a downloaded spreadsheet, or on the same page opened again. Server errors are injected before
 * some saves, to show that a form can be sent a second time. The two tests share one sandbox, but
 * open a page of their own.
 */
import type { Locator, Page } from 'playwright-core';
import { readSheet } from 'read-excel-file/node';
import { expect, it } from 'vitest';
import { noe } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { desktop, downloadFrom, phone, startJourney } from '../browser.ts';
import { openWorkspace } from './openWorkspace.ts';

const journey = startJourney();

const event = () => journey.sandbox.platform.events[0]!;
/**
 * A string matches a part of the accessible name here, in any case. Where that would be too loose,
 * the tests pass an anchored expression such as `/^Download$/`.
 */
const button = (scope: Page | Locator, name: string | RegExp) => scope.getByRole('button', { name });
const follow = (page: Page, name: string) =>
  page.locator('.partnerworkspace-menu').getByRole('link', { name }).click();

/**
 * Parses the file at once, so that two exports can be compared by their rows and not by their
 * bytes.
 */
async function download(trigger: Locator) {
  const { name, content } = await downloadFrom(trigger);
  return { name, rows: await readSheet(content) };
}

it('lets an exhibitor answer a task, read a document, edit a session and export its leads', async () => {
  const page = await openWorkspace(journey, 'tasks', desktop);
  await button(page, /Order your power supply/).click();
  await page.getByLabel('2 kW').waitFor();
  // Makes the first save fail. The second press must then succeed without the form being filled in
  // again.
  journey.sandbox.faults.push({ path: '/edit', status: 500 });
  await button(page, 'Save').click();
  await page.getByText('Not saved.').waitFor();
  await button(page, 'Save').click();
  await button(page, /Order your power supply.*Completed on/).waitFor();
  // The test waits for the 2 kW option but doesn't pick it, so `low` comes from what the form held
  // when it was saved.
  expect(event().get('exhibitortask', guid('exhibitortask:power'))).toMatchObject({ power: 'low' });

  await follow(page, 'Documents');
  // The wait for the popup starts before the click, since a window that opened earlier than the
  // wait would be missed.
  const viewer = page.waitForEvent('popup');
  await button(page, /Access and deliveries/).click();
  await (await viewer).getByText('Barges are welcome').waitFor();
  await button(page, /Access and deliveries.*Read/).waitFor();
  // The "Read" label only proves what the page shows, so the platform is polled until it has the
  // date too.
  await expect
    .poll(() => event().get('partnerdocument', guid('partnerdocument:deliveries.txt'))?.readDate)
    .toBeTruthy();

  await follow(page, 'Sessions');
  await button(page.locator('.inlinesessionitem', { hasText: 'a staircase in one hour' }), 'Edit').click();
  await button(page, /^Speakers/).click();
  await button(page.locator('.partnersessionspeakerpicker'), 'Noé').click();
  await button(page, 'Save').click();
  // More than one dialog can be open here, and `first()` keeps the locator from failing on several
  // matches. It counts as detached once no dialog is left.
  await page.getByRole('dialog').first().waitFor({ state: 'detached' });
  // The array must match in length as well, so this also proves that saving made exactly one
  // draft.
  expect(event().all('draftsession')).toMatchObject([{ speakers: [{ id: noe }] }]);

  const leads = await download(button(page, /^Download$/));
  expect(leads.name).toMatch(/^Leads-sessions - .+\.xlsx$/);
  expect(leads.rows[0]).toContain('Registration date');
  expect(leads.rows.flat()).toContain('Camille');

  // The items of the programme have the exhibitor's tools in place of the agenda button.
  const tools = page.locator('.sessionitemactions').first();
  expect(await button(tools, /agenda/).count()).toBe(0);
  expect(await tools.getByRole('link').getAttribute('href')).toMatch(/^\/en\/session\/[\w-]+$/);
  const fromItem = await download(tools.locator('.velmar-file'));
  // Same rows as the export of the whole page, though the file is named after the session.
  expect(fromItem).toEqual({ name: 'Leads - No new beam since 2016.xlsx', rows: leads.rows });
  expect(await seriousA11yViolations(page)).toEqual([]);

  await button(page, /Evaluation/).click();
  await page.getByRole('dialog').getByText('What did you like best?').waitFor();
});

it('lets an administrator invite a new guest, and keeps their mail settings', async () => {
  const page = await openWorkspace(journey, 'invitations', phone);
  // A locator is looked up again at each use, so this one also finds the checkbox after the page
  // has been left and reopened.
  const arrivalMail = page.getByLabel('when a guest arrived');
  await button(page, 'invite someone').click();
  await page.locator('#invitationmail').fill('lou@atelier.example');
  await page.keyboard.press('Enter');
  await page.getByLabel('First name').fill('Lou');
  // Markup in a name has to appear literally in the guest list, which the expression after the
  // save checks.
  await page.getByLabel('Last name').fill('<b>R&D</b>');
  journey.sandbox.faults.push({ path: '/invite', status: 500 });
  await button(page, 'Save').click();
  await page.getByText('The guest could not be added').waitFor();
  await button(page, 'Save').click();
  await button(page, /Lou <b>R&D<\/b>.*by Noé/).waitFor();
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  // The page is opened again without a reload, so only the sync after the change can bring the new setting.
  const sync = page.waitForResponse(
    async (response) =>
      response.url().includes('person/front/me?') &&
      (await response.text()).includes('"allowMailWhenInvitedHasAttended":false'),
  );
  // The response was awaited from before this click, so a fast sync can't slip past. Leaving the
  // page before it arrives could show the old setting again.
  await arrivalMail.uncheck();
  await sync;
  await page.setViewportSize(desktop);
  await follow(page, 'Discount codes');
  await button(page, /POUTRE-CLIENTS/).click();
  await page.getByText('Pending payment').waitFor();
  // Makes sure that the old checkbox is gone. Otherwise `isChecked` below could read it instead of
  // the one on the reopened page.
  await arrivalMail.waitFor({ state: 'detached' });
  await follow(page, 'Guests');
  expect(await arrivalMail.isChecked()).toBe(false);
  await button(page, /Lou/).waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
});
