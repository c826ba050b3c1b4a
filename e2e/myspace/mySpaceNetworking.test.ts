/*
 * Checks two things about a user's network. Answers given while the platform cannot be reached
 * show at once, survive a reload, and are delivered a single time when it is back. Exports hold
 * what the page lists. The expected values come from the page's own badges and lists, or from the
 * sandbox's store and its log of requests, so the tests need not know how many entries there are.
 */
import ICAL from 'ical.js';
import type { Page } from 'playwright-core';
import readExcelFile from 'read-excel-file/node';
import { expect, test } from 'vitest';
import { camille } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import {
  breakPlatform,
  button,
  downloadFrom,
  signIn,
  startJourney,
  unsentActions,
  waitForApp,
} from '../browser.ts';

const journey = startJourney();

const fair = () => journey.sandbox.platform.event('rive-neuve')!;
const tab = (page: Page, name: string) => page.locator('.myspace-tabview > header a', { hasText: name });
/**
 * Waits for the badge to appear, so it cannot be used for a tab that has none.
 */
const badgeOf = async (page: Page, name: string) =>
  Number(await tab(page, name).locator('.badge').innerText());

async function openAsCamille(path: string): Promise<Page> {
  const page = await journey.open('/');
  await signIn(page, 'Camille');
  await page.goto(journey.sandbox.url + path);
  await waitForApp(page);
  return page;
}

test('a meeting and an invitation answered without the platform leave the badges at once, and arrive later, once', async () => {
  const title = 'Des arbres pour la rue des Tanneurs';
  const accepted = () =>
    fair()
      .all('contactrequest')
      .filter(({ targetPersonId, status }) => targetPersonId === camille && status === 'Accepted').length;
  // Taken before anything is answered, as there may already be accepted requests.
  const acceptedBefore = accepted();
  const page = await openAsCamille('/me/networking/meetings');
  const card = page.locator('.meeting-item', { hasText: title });
  await card.waitFor();
  const [meetings, invitations] = [await badgeOf(page, 'Meetings'), await badgeOf(page, 'Invitations')];

  // From here on the app cannot reach the platform, until the faults are emptied below.
  breakPlatform(journey.sandbox, { connection: 'cut' });
  await button(card, /11:30/).click();
  expect(await seriousA11yViolations(page)).toEqual([]);
  await button(card, 'Accept').click();
  await expect.poll(() => badgeOf(page, 'Meetings')).toBe(meetings - 1);
  await tab(page, 'Invitations').click();
  await button(page.locator('.contactrequest-item').first(), 'Accept').click();
  await expect.poll(() => badgeOf(page, 'Invitations')).toBe(invitations - 1);
  // The answer is no longer being worked on when the page is reloaded.
  await page.locator('.contactrequest-item .busy').waitFor({ state: 'detached' });

  await page.reload();
  await tab(page, 'Meetings').click();
  // Switching the filter away and back must still list the meeting as accepted, although the
  // stored requests have not changed.
  await button(page, 'Pending').click();
  await button(page, 'Accepted').click();
  await button(card, 'Edit').waitFor();
  expect(accepted()).toBe(acceptedBefore);

  // The app is closed before the platform comes back, so it must send what it kept when it starts
  // again.
  await page.goto('about:blank');
  journey.sandbox.faults.length = 0;
  await page.goto(journey.sandbox.url);
  await expect.poll(accepted).toBe(acceptedBefore + 1);
  // The identifier is computed from the title, so the stored meeting is found without reading it
  // from the page.
  await expect
    .poll(() => fair().get('meeting', guid(`meeting:${title}`)))
    .toMatchObject({
      status: 'Accepted',
      startDate: expect.stringContaining('T11:30'),
      location: 'Café du quai',
    });

  // Leaving before the response has arrived would send the action again.
  await expect.poll(() => unsentActions(page)).toEqual([]);
  await page.goto(`${journey.sandbox.url}/me/networking/meetings`);
  await expect.poll(() => badgeOf(page, 'Meetings')).toBe(meetings - 1);
  // Requests that were cut have no status and are left out. Two remain, one for the meeting and
  // one for the invitation, so neither was sent twice.
  const delivered = journey.sandbox.requests.filter(({ url, status }) => url.includes('/accept') && status);
  expect(delivered.map(({ status }) => status)).toEqual([200, 200]);
});

test('the network, the agenda and the favourite exhibitors are exported as they are listed, and a failure is reported', async () => {
  const page = await openAsCamille('/me/networking/mynetwork');
  const save = (name: string) => downloadFrom(button(page, name));
  // Returns the rows of the first sheet without the heading. The file's name is checked on each
  // call.
  async function saveSheet(fileName: string) {
    const { name, content } = await save('Export to Excel');
    expect(name).toBe(fileName);
    const [sheet] = await readExcelFile(content);
    return sheet?.data.slice(1) ?? [];
  }
  async function listed(selector: string) {
    // `allTextContents` does not wait, and would give an empty list on a page still loading.
    await page.locator(selector).first().waitFor();
    return page.locator(selector).allTextContents();
  }

  const contacts = await listed('.contact-item .person-name');
  // The first export fails and must say so. The next one, from the same button, must work.
  journey.sandbox.faults.push({ path: 'contact/request/query', status: 500 });
  await button(page, 'Export to Excel').click();
  await page.getByText('The export failed.').waitFor();
  const rows = await saveSheet('my-network.xlsx');
  expect(rows).toHaveLength(contacts.length);
  // Looks for the last word of each name in some cell of a row, whatever the column, so the order
  // of rows and columns does not matter here.
  for (const name of contacts) expect(rows).toContainEqual(expect.arrayContaining([name.split(' ').at(-1)]));

  await page.locator('.myspace-menu').getByRole('link', { name: 'My agenda' }).click();
  // The first session listed must be the first row of the sheet and the first event of the
  // calendar.
  const [opening] = await listed('.agendarow-title');
  expect((await saveSheet('my-sessions.xlsx'))[0]?.[0]).toBe(opening);
  const calendar = new ICAL.Component(ICAL.parse(String((await save('Export to my calendar')).content)));
  expect(calendar.getFirstSubcomponent('vevent')?.getFirstPropertyValue('summary')).toContain(opening);

  await tab(page, 'Exhibitors').click();
  const exhibitors = await listed('.exhibitor-name');
  // Compares the whole first column, so the exhibitors must also be in the order of the page.
  expect((await saveSheet('exhibitors.xlsx')).map(([name]) => name)).toEqual(exhibitors);
});
