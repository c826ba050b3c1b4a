/*
 * Checks the workspace in which an exhibitor reads and exports its leads and edits the form used
 * to take them. Both tests start from `openLeads`, which returns a page once the list has content.
 * One then compares the screen and the downloaded workbook with the demo data, and the other
 * follows a change to the form from the device to the platform's stored template.
 */
import type { Page } from 'playwright-core';
import readExcelFile from 'read-excel-file/node';
import { expect, test } from 'vitest';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, button, desktop, downloadFrom, phone, startJourney } from '../browser.ts';
import { openWorkspace } from './openWorkspace.ts';

const journey = startJourney();

const event = () => journey.sandbox.platform.event('rive-neuve')!;

async function openLeads(viewport: typeof phone): Promise<Page> {
  const page = await openWorkspace(journey, 'scans', viewport);
  await page.locator('.scanlist-item').first().waitFor();
  return page;
}

test('an exhibitor pages through its leads, reads one, and downloads them all', async () => {
  const page = await openLeads(desktop);
  expect(await seriousA11yViolations(page)).toEqual([]);
  await page.locator('.scanlist-item').first().click();
  const dialog = page.getByRole('dialog');
  expect(await dialog.getByLabel('Scanned by').inputValue()).toBe('Noé Castelmarre');
  expect(await dialog.getByLabel('Notes').inputValue()).toBe('Cherche 40 portes coupe-feu');
  await button(dialog, 'Close').click();
  await button(page, 'Next').click();
  await page.getByText('2 / 3').waitFor();

  journey.sandbox.faults.push({ path: '/front/export', status: 500 });
  await button(page, 'Download').click();
  await page.getByText('Cannot load data.').waitFor();
  // The list of faults isn't emptied before this second try, which therefore relies on the error
  // having been used up by the first.
  const download = await downloadFrom(button(page, 'Download'));
  expect(download.name).toMatch(/^Leads - .*\.xlsx$/);
  const [sheet] = await readExcelFile(download.content);
  const [header, newest] = sheet?.data ?? [];
  // One header row and 120 leads: the export has to cover the three pages, although the second is
  // open.
  expect(sheet?.data).toHaveLength(121);
  expect(header?.[0]).toBe('Scan date');
  expect(newest).toEqual(expect.arrayContaining(['Noé Castelmarre', 'Wants to order']));
});

test('a question added to the lead form without the platform reaches it later', async () => {
  const page = await openLeads(phone);
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await button(page, 'Edit form').click();
  const fields = page.locator('.leadformmodal');
  const field = page.locator('.leadfieldmodal');
  await button(fields, 'Add').click();
  await field.getByRole('textbox', { name: 'Label en' }).fill('Urgency');
  await field.getByRole('textbox', { name: 'Label fr' }).fill('Urgence');
  await field.getByLabel('Field type').selectOption('Rating');
  expect(await seriousA11yViolations(page)).toEqual([]);
  await button(field, 'Save').click();
  await button(fields, 'Move “Urgency” up').click();
  await button(fields, 'Save').click();
  // The platform is still cut off here, so this message and the list below have to come from the
  // device alone.
  await page.getByText('Your changes have been saved.').waitFor();
  expect(await page.locator('.scanlist-item').count()).toBeGreaterThan(0);

  journey.sandbox.faults.length = 0;
  await page.reload();
  const rating = { type: 'Number', defaultDisplay: 'Rating', labels: { en: 'Urgency', fr: 'Urgence' } };
  // The array has to match in length and order: the new question was moved up once, which puts it
  // before the notes.
  await expect
    .poll(() => event().get('exhibitorscantemplate', showcaseExhibitorId)?.template)
    .toMatchObject({ fields: [{ key: 'interest' }, rating, { key: 'notes' }] });
});
