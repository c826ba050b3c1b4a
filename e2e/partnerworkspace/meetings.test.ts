/*
 * Two exhibitor meetings are taken from request to acceptance in a real browser against one
 * sandbox. In the first test two sessions are open at once: Noé asks for a meeting, Camille
 * accepts it, and Noé's page has to show the result. In the second, Noé accepts a waiting request
 * on a phone and exports the list. Both tests share the sandbox behind `journey`, and compare what
 * the pages show with what the platform has stored.
 */
import readExcelFile from 'read-excel-file/node';
import { expect, test } from 'vitest';
import { seriousA11yViolations } from '../accessibility.ts';
import {
  button,
  desktop,
  downloadFrom,
  onTheDayBefore,
  phone,
  signIn,
  startJourney,
  waitForApp,
} from '../browser.ts';
import { openWorkspace } from './openWorkspace.ts';

const journey = startJourney(onTheDayBefore);

/**
 * Reads the sandbox's data directly, not through a page. Gives undefined if the event or the title
 * isn't found, so a failed lookup shows up as a mismatch in the assertion.
 */
const stored = (title: string) =>
  journey.sandbox.platform
    .event('rive-neuve')
    ?.all('meeting')
    .find((meeting) => meeting.title === title);

test("an exhibitor books a slot and asks from a person's page, the attendee accepts, and the exhibitor sees it", async () => {
  // The markup must survive as plain text. If a page rendered it as HTML, its text would be "Doors
  // & windows", and the `hasText` filters below would find nothing.
  const title = 'Doors & <b>windows</b>';
  const noe = await openWorkspace(journey, 'partnerbusinessmeetings', desktop);
  await button(noe, 'Time slots chosen: 11 of 16').click();
  await noe.locator('#eventdays').selectOption({ index: 2 });
  await button(noe, /^17:30/).click();
  await button(noe, 'Confirm').click();
  // The count going from 11 to 12 shows that 17:30 was added and saved, so the same slot can be
  // chosen for the meeting later.
  await button(noe, 'Time slots chosen: 12 of 16').waitFor();

  await noe.getByRole('searchbox', { name: 'Name or organisation' }).fill('rouvelange');
  await expect.poll(() => noe.locator('td.identity').count()).toBe(1);
  expect(await seriousA11yViolations(noe)).toEqual([]);
  await button(noe, /^Rouvelange Camille/).click();
  await button(noe.locator('.persondetailmodal'), 'Meet').click();
  await noe.getByRole('textbox', { name: 'Meeting purpose' }).fill(title);
  await button(noe, 'Confirm').click();
  await noe.locator('.businessmeetingrequest').waitFor({ state: 'detached' });
  await button(noe.locator('.persondetailmodal'), 'Close').click();
  await noe.locator('td.send', { hasText: 'Pending : 2' }).waitFor();

  const camille = await journey.open();
  await signIn(camille, 'Camille');
  await camille.goto(`${journey.sandbox.url}/me/networking/meetings`);
  await waitForApp(camille);
  await button(camille.locator('.meeting-item', { hasText: title }), 'Accept').click();
  await camille.locator('#eventdays').selectOption({ index: 2 });
  await button(camille, /^17:30/).click();
  await button(camille, 'Confirm').click();
  // Polled because the click on "Confirm" returns before the platform has handled the request.
  await expect.poll(() => stored(title)?.status).toBe('Accepted');

  await noe.getByRole('link', { name: 'Meetings', exact: true }).click();
  await noe.getByRole('tab', { name: /^Accepted/ }).click();
  // `innerText` puts line breaks between the parts of the card, and the `s` flag lets `.*` run
  // across them.
  expect(await noe.locator('.partnermeeting', { hasText: title }).innerText()).toMatch(
    /17:30 - 18:00.*Camille/s,
  );
});

test("an attendee's request is accepted on a phone after a failure, and the export lists it", async () => {
  const title = 'Des poutres pour une médiathèque';
  const page = await openWorkspace(journey, 'meetings', phone);
  await button(page.locator('.tovalidate'), 'Accept').click();
  await button(page, /15:30 - 16:00/).click();
  await button(page, /^Optional team members/).click();
  await button(page.locator('.pickerpanel'), /^Noé/).click();
  await page.locator('.pickerpanel').waitFor({ state: 'detached' });
  expect(await seriousA11yViolations(page)).toEqual([]);

  // The fault is used up by one request: the first "Confirm" fails and keeps the form open, and
  // the second one goes through with the same slot and team member.
  journey.sandbox.faults.push({ path: '/accept', status: 500 });
  await button(page, 'Confirm').click();
  await page.getByText('Not saved. Please check your connection').waitFor();
  await button(page, 'Confirm').click();
  await page.locator('.tovalidate').waitFor({ state: 'detached' });
  const card = page.locator('.partnermeeting', { hasText: title });
  expect(await card.innerText()).toMatch(/15:30 - 16:00.*Stand A4.*Accepted.*Noé.*Optional/s);

  const download = await downloadFrom(button(page, 'Download'));
  const [sheet] = await readExcelFile(download.content);
  const [header, ...rows] = sheet?.data ?? [];
  expect(header).toHaveLength(24);
  // A label that starts with `partnerwrk` is a translation key without its text.
  expect(header?.filter((label) => String(label).startsWith('partnerwrk'))).toEqual([]);
  expect(rows).toContainEqual(expect.arrayContaining([stored(title)?.startDate, 'Stand A4', 'Valmont']));
});
