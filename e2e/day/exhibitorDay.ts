/** Noé runs the stand of Seconde Poutre, in a corner of the hall that the network seldom reaches. */

import type { Page } from 'playwright-core';
import { readSheet } from 'read-excel-file/node';
import { expect } from 'vitest';
import { camille, noe } from '#sandbox/demo/people.ts';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { button, type Journey, signIn } from '../browser.ts';
import type { FakeCamera } from '../partnerworkspace/fakeCamera.ts';
import { filmBadge } from '../partnerworkspace/filmBadge.ts';
import { addTeamMember } from '../partnerworkspace/teamSteps.ts';
import { acceptedWrites, type Day, type DayOptions, openFromMenu, pageChange, startDay } from './day.ts';

const stand = 'Seconde Poutre';
const notes = 'Needs twelve oak beams';
const meeting = 'Des poutres pour une médiathèque';

/**
 * The order of the steps fixes the order of the writes that are compared at the end: the new team
 * member, then the scan, then the accepted meeting. The helpers also build on each other's pages,
 * so a moved step would start from the wrong one.
 */
export async function exhibitorDay(journey: Journey, camera: FakeCamera, options?: DayOptions): Promise<Day> {
  await filmBadge(journey, camera, 'Camille');
  const day = await startDay(journey, options);
  await signIn(day.page, 'Noé');
  await opensHisWorkspace(day, 'Team');
  await addTeamMember(day.page, 'Lou', 'Arden', 'lou@example.com');
  // The outage starts and ends with an empty queue. The team member is therefore saved before the
  // network goes, and the scan has been sent before the exports look for it.
  await day.offline(async () => {
    await opensTheScanner(day);
    await scansCamille(day);
    // The restart happens during the cut, so the pending scan has to survive a reload of the app.
    await day.restart();
    await findsHisScanPending(day);
  });
  await exportsHisOwnScans(day);
  await opensHisWorkspace(day, 'Meetings');
  await acceptsAMeeting(day);
  await exportsHisMeetings(day);
  // The workspace is already open here, so only its inner page changes.
  await turnsTo(day, 'Leads');
  await exportsTheLeadsOfTheStand(day);
  thePlatformHoldsHisDay(day);
  return day;
}

async function openStandFromMenu(page: Page, section: string) {
  await button(page, 'Open the menu').click();
  await button(page.locator(section), stand).click();
  await pageChange(page);
}

/** The menu has a scan link per exhibitor only in a phone shell. */
const opensTheScanner = ({ page, isInShell }: Day) =>
  isInShell ? openStandFromMenu(page, '.menu-exhibitorscans') : openFromMenu(page, 'Scan a badge');

async function opensHisWorkspace(day: Day, pageName: string) {
  await openStandFromMenu(day.page, '.menu-exhibitors');
  await turnsTo(day, pageName);
}

async function turnsTo({ page }: Day, name: string) {
  const title = page.locator('.partnerworkspace-menutitle');
  await title.click();
  await page.locator('.partnerworkspace-menu').getByRole('link', { name, exact: true }).click();
  await title.getByText(name).waitFor();
  // Two pages exist side by side during a transition. Waiting until there is no second one keeps
  // the next step from finding a button on the page that is leaving.
  await page.locator('.partnerpages > .app-page').nth(1).waitFor({ state: 'detached' });
}

async function scansCamille({ page }: Day) {
  await button(page, 'Scan attendee').click();
  await page.getByLabel('Notes').fill(notes);
  // The badge stays before the camera, and would open another form.
  await page.locator('.webscan-close').dispatchEvent('click');
  await button(page, 'Confirm').click();
  // The count proves that the scan was queued on the device, as the network is still cut.
  await button(page, 'Waiting to be sent: 1').waitFor();
}

async function findsHisScanPending(day: Day) {
  await opensTheScanner(day);
  await day.page.locator('.leaditem.pending').waitFor();
}

async function download({ save }: Day) {
  return readSheet((await save('Download')).content);
}

/**
 * Compares whole cells, not parts of them: a cell that holds the notes and more text would not
 * match.
 */
const rowsWith = (rows: unknown[][], text: string) => rows.filter((row) => row.includes(text));

async function exportsHisOwnScans(day: Day) {
  await button(day.page, /Camille Rouvelange/).waitFor();
  // The expected list has one entry, so a scan that was sent twice and exported as two rows would
  // fail here.
  expect(rowsWith(await download(day), notes)).toEqual([expect.arrayContaining(['Camille'])]);
}

async function acceptsAMeeting({ page, offline }: Day) {
  await button(page.locator('.tovalidate'), 'Accept').click();
  await button(page, /15:30 - 16:00/).click();
  // Unlike the scan, this write is not left to the queue: the app reports the failure and Noé
  // confirms again once the network is back. The list of writes at the end holds one acceptance,
  // so the first attempt must not arrive later as a second one.
  await offline(async () => {
    await button(page, 'Confirm').click();
    await page.getByText('Not saved.').waitFor();
  });
  await button(page, 'Confirm').click();
  await page.locator('.partnermeeting', { hasText: meeting }).getByText('15:30 - 16:00').waitFor();
}

async function exportsHisMeetings(day: Day) {
  // The start is matched as text, so the exported cell has to be a string containing "T15:30" and
  // not a date value.
  expect(rowsWith(await download(day), 'Valmont')).toEqual([
    expect.arrayContaining([expect.stringContaining('T15:30'), 'Stand A4']),
  ]);
}

async function exportsTheLeadsOfTheStand(day: Day) {
  // The export of the whole stand must also name who made the scan, which the export of his own
  // scans is not checked for.
  expect(rowsWith(await download(day), notes)).toEqual([
    expect.arrayContaining(['Camille', 'Noé Castelmarre']),
  ]);
}

function thePlatformHoldsHisDay({ event, sandbox }: Day) {
  const ofTheStand = (kind: string) =>
    event.all(kind).filter((record) => record.exhibitorId === showcaseExhibitorId);
  // An account only points to a person, so the mail address has to be looked up in the person's
  // record. The lookup may find nothing, hence the optional access below.
  const team = ofTheStand('exhibitor/account').map(({ personId }) => event.get('person', String(personId)));

  expect(team.filter((person) => person?.mail === 'lou@example.com')).toMatchObject([{ lastname: 'Arden' }]);
  expect(ofTheStand('scan').filter((scan) => scan.notes === notes)).toMatchObject([
    { personId: camille, ownerId: noe },
  ]);
  expect(ofTheStand('meeting').filter(({ title }) => title === meeting)).toMatchObject([
    { status: 'Accepted', startDate: expect.stringContaining('T15:30') },
  ]);
  // The whole list is compared, in order. A repeated scan or acceptance would add an entry and
  // fail, even if the records above looked right.
  expect(acceptedWrites(sandbox)).toEqual([
    'partneraccount/:id/front/createperson',
    'partnerscans/:id/front',
    'partner/:id/meeting/:id/accept',
  ]);
}
