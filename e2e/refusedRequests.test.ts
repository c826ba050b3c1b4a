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
 * holds, also after a reload. Some are done at last, and must not count as failed because their response is lost. Refused saves are in `saves/`, queued actions in `refusals.test.ts`.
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
  request?: Pick<Fault, 'path' | 'method' | 'delay'>;
  says: string | RegExp;
  /** What was entered, and is still there. */
  keeps?(page: Page): Promise<unknown>;
  /** What shows that nothing has changed. */
  holds(page: Page): Locator;
  /** Waits for what shows that it has happened. Then the platform does it at last, and only its response is lost. */
  happens?(page: Page): Promise<unknown>;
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
const meetingCard = (page: Page, title = 'Quarante portes') =>
  page.locator('.partnermeeting', { hasText: title });
const requestId = guid('meeting:Des poutres pour une médiathèque');
interface ProposedMeeting {
  id: string;
  request: { payload: { timeslots: object[] } };
}
const meet = (page: Page) => page.locator('td.send').getByRole('button', { name: 'Meet' }).first();

const actions: RefusedAction[] = [
  {
    ...ofCamille,
    what: 'canceling a meeting whose dialog is closed meanwhile',
    path: 'myagenda',
    async act(page) {
      await button(page, 'Le coude de la rivière').tap();
      await button(page, 'Cancel meeting').tap();
      await button(page, 'Close').tap();
      await page.getByRole('dialog').waitFor({ state: 'detached' });
    },
    request: { path: '/meeting/', method: 'DELETE', delay: 3000 },
    says: 'This meeting could not be canceled.',
    holds: (page) => button(page, 'Le coude de la rivière'),
  },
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
    happens: (page) => page.locator('.canceled', { hasText: 'Le coude de la rivière' }).waitFor(),
  },
  {
    ...ofCamille,
    what: 'joining a session with a quota',
    path: `session/${sessionCases.workshop}`,
    act: (page) => agendaButton('Add to my agenda')(page).tap(),
    request: { path: '/register' },
    says: 'The registration has failed.',
    holds: agendaButton('Add to my agenda'),
    happens: (page) => agendaButton('Remove from my agenda')(page).waitFor(),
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
    happens: (page) => agendaButton('Add to my agenda')(page).waitFor(),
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
    ...ofNoe('contacts'),
    what: 'removing a team member',
    async act(page) {
      await button(page, /^Remove Maëlle/).click();
      await button(page, 'Yes').click();
    },
    request: { path: '/delete/' },
    says: 'Your changes have not been saved.',
    holds: (page) => button(page, /^Remove Maëlle/),
    happens: (page) => button(page, /^Remove Maëlle/).waitFor({ state: 'detached' }),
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
    happens: (page) => button(meetingCard(page), 'Cancel').waitFor({ state: 'detached' }),
  },
  {
    ...ofNoe('meetings'),
    what: 'accepting a meeting that a colleague has accepted for another time',
    async act(page) {
      await button(meetingCard(page, 'une médiathèque'), 'Accept').click();
      await button(page, /15:30 - 16:00/).click();
      const { id, request: sent } = event().get('meeting', requestId) as unknown as ProposedMeeting;
      event().put('meeting', { id, status: 'Accepted', ...sent.payload.timeslots[0] });
      await button(page, 'Confirm').click();
    },
    says: 'This meeting has already been accepted.',
    async keeps(page) {
      await page
        .getByRole('dialog')
        .getByText(/10:30 - 11:00/)
        .waitFor();
      await button(page.locator('.modalfooter'), 'Close').click();
    },
    holds: (page) => meetingCard(page, 'une médiathèque').getByText(/10:30 - 11:00/),
  },
  {
    ...ofNoe('partnerbusinessmeetings'),
    what: 'choosing time slots that are too many together with those of a colleague',
    async act(page) {
      await button(page, /^Time slots chosen/).click();
      await button(page, /^09:00/).click();
      const day = String(event().detail.startDate).slice(0, 10);
      const timeslots = Array.from({ length: 16 }, (_, index) => {
        const [startDate, endDate] = [20, 21].map(
          (halves) => `${day}T${Math.floor((halves + index) / 2)}:${(halves + index) % 2 ? '30' : '00'}:00`,
        );
        return { startDate, endDate };
      });
      event().put('partnertimeslots', { id: showcaseExhibitorId, timeslots });
      await button(page, 'Confirm').click();
    },
    says: /that makes 17 time slots. You may book 16/,
    async keeps(page) {
      await button(page, /^10:00/).click();
      await button(page, 'Confirm').click();
    },
    holds: (page) => button(page, 'Time slots chosen: 16 of 16'),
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
  if (!row.happens) return;
  journey.sandbox.faults.push({ method: 'POST', ...row.request!, status: 504, isProcessed: true });
  await row.act(page);
  await row.happens(page);
  expect(journey.sandbox.faults).toEqual([]);
  expect(await page.locator('[data-sonner-toast][data-type=error]').count()).toBe(0);
});

test('a session that is deleted while its page is open shows as gone', async () => {
  const page = await pageOf('Camille');
  await page.setViewportSize(phone);
  await page.goto(`${journey.sandbox.url}/en/session/${sessionCases.sameTime}`);
  const buttons = page.locator('.detail-actions');
  await buttons.waitFor();
  event().remove('session', sessionCases.sameTime);
  await page.evaluate(() => window.velmar?.sync?.(true));
  await page.getByText('Page not found').waitFor();
  await buttons.waitFor({ state: 'detached' });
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
