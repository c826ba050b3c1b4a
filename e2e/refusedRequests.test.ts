import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import { camille } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import type { Fault } from '#sandbox/faults.ts';
import type { EventStore } from '#sandbox/store.ts';
import { button, desktop, phone, signedInPages, startJourney, waitForApp } from './browser.ts';

/**
 * Actions that wait for the response, refused by the platform: the user reads that nothing has happened, and sees what
 * holds, also after a reload. Refused saves are in `saves/`, queued actions in `refusals.test.ts`.
 */

const journey = startJourney({ keepDevices: true });
const event = () => journey.sandbox.platform.event('rive-neuve')!;

interface RefusedAction {
  what: string;
  user: string;
  path: string;
  viewport?: typeof phone;
  /** Something that has happened before on another device. */
  before?(event: EventStore): unknown;
  act(page: Page): Promise<unknown>;
  /** The request to refuse. Absent if the platform, or the app, refuses the action by itself. */
  request?: Pick<Fault, 'path' | 'method'>;
  says: string | RegExp;
  /** What was entered, and is still there. */
  keeps?(page: Page): Promise<unknown>;
  /** What shows that nothing has changed. */
  holds(page: Page): Locator;
}

const registered = (sessionId: string, participationDate?: string) => (store: EventStore) =>
  store.put('sessionperson', {
    id: guid(`refused:${sessionId}`),
    sessionId,
    personId: camille,
    status: 'Active',
    participationDate: participationDate ?? null,
  });
const agendaButton = (name: string) => (page: Page) => button(page.locator('.detail-actions'), name);
const ofCamille = { user: 'Camille' };
const ofNoe = (subPath: string) => ({
  user: 'Noé',
  path: `partner-workspace/${showcaseExhibitorId}/${subPath}`,
  viewport: desktop,
});
const meetingCard = (page: Page) => page.locator('.partnermeeting', { hasText: 'Quarante portes' });
const meet = (page: Page) => page.locator('td.send').getByRole('button', { name: 'Meet' }).first();

const actions: RefusedAction[] = [
  {
    ...ofCamille,
    what: 'canceling a meeting',
    path: 'myagenda',
    async act(page) {
      await button(page, 'Le coude de la rivière').tap();
      await button(page, 'Cancel meeting').tap();
    },
    request: { path: '/meeting/', method: 'DELETE' },
    says: 'This meeting could not be canceled.',
    holds: (page) => button(page, 'Le coude de la rivière'),
  },
  {
    ...ofCamille,
    what: 'joining a session with a quota',
    path: `session/${sessionCases.workshop}`,
    act: (page) => agendaButton('Add to my agenda')(page).tap(),
    request: { path: '/register' },
    says: 'The registration has failed.',
    holds: agendaButton('Add to my agenda'),
  },
  {
    ...ofCamille,
    what: 'leaving a session with a quota',
    path: `session/${sessionCases.rightAfter}`,
    before: registered(sessionCases.rightAfter),
    act: (page) => agendaButton('Remove from my agenda')(page).tap(),
    request: { path: '/unregister' },
    says: 'This session was not removed from your agenda.',
    holds: agendaButton('Remove from my agenda'),
  },
  {
    ...ofCamille,
    what: 'leaving a session that was attended',
    path: `session/${sessionCases.withoutQuota}`,
    before: registered(sessionCases.withoutQuota, '2026-01-01T10:00:00'),
    act: (page) => agendaButton('Remove from my agenda')(page).tap(),
    says: 'You attended this session, so it stays in your agenda.',
    holds: agendaButton('Remove from my agenda'),
  },
  {
    ...ofCamille,
    what: "canceling one's registration",
    path: 'me',
    async act(page) {
      await button(page, 'Unregister').tap();
      await button(page.getByRole('dialog'), 'Unregister').tap();
    },
    request: { path: 'front/unregister/' },
    says: /^You are still registered/,
    holds: (page) => button(page, 'Unregister').first(),
  },
  {
    what: "a command of a live's board",
    user: 'Inès',
    path: `livesessionboard/${liveIds.workshop}`,
    viewport: desktop,
    act: (page) => button(page, 'Start').first().click(),
    request: { path: `/${liveIds.workshop}/` },
    says: 'That was not accepted.',
    holds: (page) => button(page, 'Start').first(),
  },
  {
    ...ofNoe('contacts'),
    what: 'removing a team member',
    async act(page) {
      await button(page, /^Remove Maëlle/).click();
      await button(page, 'Yes').click();
    },
    request: { path: '/delete/' },
    says: 'Your changes have not been saved.',
    holds: (page) => button(page, /^Remove Maëlle/),
  },
  {
    ...ofNoe('contacts'),
    what: 'a new team member',
    async act(page) {
      await button(page, /^Remove Maëlle/).waitFor();
      await button(page, 'Add team member').click();
      await page.getByLabel('email address').fill('ada@example.com');
      await page.keyboard.press('Enter');
      await page.getByRole('textbox', { name: 'First name' }).fill('Ada');
      await page.getByRole('textbox', { name: 'Last name' }).fill('Byron');
      await button(page, 'Save').click();
    },
    request: { path: '/createperson' },
    says: 'Your changes have not been saved.',
    async keeps(page) {
      expect(await page.getByRole('textbox', { name: 'First name' }).inputValue()).toBe('Ada');
      await page.getByRole('checkbox', { name: 'Access badge' }).uncheck();
    },
    holds: (page) => button(page, 'Add team member'),
  },
  {
    ...ofNoe('invitations'),
    what: 'a guest beyond the quota',
    before: (store) => store.put('partnerinvitationquota', { id: showcaseExhibitorId, quota: 0 }),
    async act(page) {
      await button(page, 'invite someone').click();
      await page.locator('#invitationmail').fill('lou@atelier.example');
      await page.keyboard.press('Enter');
      await page.getByLabel('First name').fill('Lou');
      await page.getByLabel('Last name').fill('Arden');
      await button(page, 'Save').click();
      await page.getByText('Invitation quota exceeded').waitFor();
    },
    says: 'Your changes have not been saved.',
    keeps: async (page) => expect(await page.getByLabel('First name').inputValue()).toBe('Lou'),
    holds: (page) => button(page, 'invite someone'),
  },
  {
    ...ofNoe('meetings'),
    what: "canceling an exhibitor's meeting",
    async act(page) {
      await button(meetingCard(page), 'Cancel').click();
      await button(page, 'Yes').click();
    },
    request: { path: '/cancel' },
    says: 'Your changes have not been saved.',
    holds: (page) => button(meetingCard(page), 'Cancel'),
  },
  {
    ...ofNoe('partnerbusinessmeetings'),
    what: 'asking for a meeting after a colleague has sent the last invitation',
    async act(page) {
      await meet(page).click();
      await page.getByRole('textbox', { name: 'Description' }).fill('About doors');
      for (let sent = 0; sent < 100; sent++)
        event().put('meeting', {
          id: `colleague-${sent}`,
          exhibitorId: showcaseExhibitorId,
          meetingKind: 'BusinessMeeting',
          status: 'Requested',
          meetingPersons: [],
        });
      await button(page, 'Confirm').click();
    },
    says: 'Your changes have not been saved.',
    async keeps(page) {
      expect(await page.getByRole('textbox', { name: 'Description' }).inputValue()).toBe('About doors');
      await expect.poll(() => meet(page).isDisabled()).toBe(true);
    },
    holds: (page) => page.getByText(/^You have reached your quota of business meetings/),
  },
];

const pageOf = signedInPages(journey);

test.each(actions)('$what is refused', async (row) => {
  const page = await pageOf(row.user);
  await page.setViewportSize(row.viewport ?? phone);
  row.before?.(event());
  for (const status of row.request ? [400, 409] : [undefined]) {
    await page.goto(`${journey.sandbox.url}/en/${row.path}`);
    await waitForApp(page);
    if (status) journey.sandbox.faults.push({ method: 'POST', ...row.request!, status });
    await row.act(page);
    await page.getByText(row.says).first().waitFor();
    expect(journey.sandbox.faults).toEqual([]);
    await row.keeps?.(page);
    await row.holds(page).waitFor();
  }
  await page.reload();
  await row.holds(page).waitFor();
});

test('a session that is deleted while its page is open shows as gone', async () => {
  const page = await pageOf('Camille');
  await page.setViewportSize(phone);
  await page.goto(`${journey.sandbox.url}/en/session/${sessionCases.sameTime}`);
  await agendaButton('Add to my agenda')(page).waitFor();
  event().remove('session', sessionCases.sameTime);
  await page.evaluate(() => window.velmar?.sync?.(true));
  await page.getByText('Page not found').waitFor();
  await agendaButton('Add to my agenda')(page).waitFor({ state: 'detached' });
});

test('a visitor whose record cannot be loaded after the log-in is told so', async () => {
  const page = await journey.open('/en');
  journey.sandbox.faults.push({ path: 'person/front/me', status: 500, times: 0 });
  await button(page, 'Open the menu').tap();
  const popup = page.waitForEvent('popup');
  await button(page.locator('.appmenu'), 'Log in').tap();
  await (await popup).getByRole('button', { name: 'Judith' }).click();
  await page.getByText(/^Cannot load data/).waitFor();
});
