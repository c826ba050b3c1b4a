/*
 * Checks what a device keeps and shows for its current user: notifications, queued actions and the
 * signed-in state, across reloads, lost connections, several tabs and a change of user. The bell's
 * count is the visible measure, while the sandbox's records and its request log tell what reached
 * the server. Requests are logged in one array that is emptied in place, so a later check sees
 * just what was sent since.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { personRoom } from '#sandbox/hub.ts';
import { breakPlatform, button, signIn, startJourney, unsentActions, waitForApp } from '../browser.ts';

const journey = startJourney({ prefetch: true });

beforeEach(() => {
  const { requests, setUp } = journey.sandbox;
  requests.length = 0;
  setUp.event = 'rive-neuve';
});

const bell = (page: Page) => button(page, /^Notifications/);

/** Waits until the bell announces so many notifications. */
const announced = (page: Page, count: number) =>
  button(page, new RegExp(`^Notifications\\D*${count || ''}$`)).waitFor();

/**
 * Logging out loads the page anew. The wait for load starts together with the click, since one
 * started afterwards could miss the event.
 */
async function signOut(page: Page): Promise<void> {
  await button(page, 'Open the menu').click();
  await Promise.all([page.waitForEvent('load'), button(page, 'Log out').click()]);
  await waitForApp(page);
}

const event = () => journey.sandbox.platform.event('rive-neuve');
const requestsTo = (path: string) => journey.sandbox.requests.filter(({ url }) => url.includes(path));
const dismissals = () => requestsTo('/notification/dismiss/');

const idOf = (name: string) =>
  journey.sandbox.platform.accounts.find((account) => account.name.startsWith(name))?.personId ?? '';

/** A user's unread notifications on the server. */
const unread = (name: string) =>
  event()
    ?.all('notification')
    .filter(({ personId, dismissed }) => personId === idOf(name) && !dismissed);

/**
 * Stores the notification and leaves the hub message to notify, so a test can also find out
 * whether the page fetches it without one.
 */
const write = (name: string, message: string) =>
  event()?.put('notification', { personId: idOf(name), message, messageDate: new Date().toISOString() });

/** Makes the hub notify a user. */
const notify = (name: string) =>
  journey.sandbox.hub.send(personRoom(event()?.detail.id ?? '', idOf(name)), 'usernotification');

test('offline actions reach the server once, when the user reopens the app', async () => {
  const device = await journey.newDevice();
  const page = await journey.open('/', { device });
  await signIn(page, 'Camille');
  await announced(page, 3);
  await device.setOffline(true);
  await bell(page).click();
  await button(page, 'Clear all').click();
  // Zero turns into ^Notifications\D*$, a name without digits after the word, while 3 gives
  // ^Notifications\D*3$, which 13 does not match.
  await announced(page, 0);
  // Closed while still offline, the page cannot send its queue, so the actions have to survive on
  // the device until the next page opens.
  await page.close();
  expect(dismissals()).toEqual([]);

  await device.setOffline(false);
  const next = await journey.open('/', { device });
  await expect.poll(() => unread('Camille')).toEqual([]);
  // One request for each of the three notifications; an action sent twice would make it four.
  expect(dismissals()).toHaveLength(3);

  // Wait for the queue to drain: a reload before the last response would send that action again.
  await expect.poll(() => unsentActions(next)).toEqual([]);
  journey.sandbox.requests.length = 0;
  await next.reload();
  // The last request of the sync that follows the queue.
  await expect.poll(() => requestsTo('/notification/me')).not.toEqual([]);
  await announced(next, 0);
  expect(dismissals()).toEqual([]);
});

test('notifications reach the current user without a reload, during and after a disconnect too', async () => {
  const page = await journey.open();
  await signIn(page, 'Noé');
  await announced(page, 1);
  write('Noé', 'Your stand is ready');
  notify('Noé');
  await announced(page, 2);

  await signOut(page);
  await signIn(page, 'Inès');
  await announced(page, 1);
  write('Inès', 'Your microphone is ready');
  // No notify goes with this record. The count has to reach 2 because the page catches up after
  // the cut, and the next notify shows that it listens again.
  journey.sandbox.hub.cut();
  await announced(page, 2);
  write('Inès', 'The hall is full');
  notify('Inès');
  await announced(page, 3);
});

test('two users on one phone never get each other’s data', async () => {
  write('Camille', 'For Camille');
  write('Judith', 'For Judith');
  const page = await journey.open();
  await signIn(page, 'Camille');
  // Keeps failing until the list is emptied, so Camille's dismissals are still unsent when she
  // signs out.
  journey.sandbox.faults.push({ path: '/notification/dismiss/', connection: 'cut', times: 0 });
  await bell(page).click();
  await page.getByText('For Camille').waitFor();
  await button(page, 'Clear all').click();
  await announced(page, 0);
  await signOut(page);
  journey.sandbox.faults.length = 0;
  // From here on, a dismissal in the log would mean that Camille's queue went out while Judith was
  // signed in.
  journey.sandbox.requests.length = 0;

  await signIn(page, 'Judith');
  await bell(page).click();
  await page.getByText('For Judith').waitFor();
  expect(await page.getByText('For Camille').count()).toBe(0);
  await page.keyboard.press('Escape');
  await signOut(page);
  expect(dismissals()).toEqual([]);

  // Camille's queue has waited through Judith's session and goes out now.
  await signIn(page, 'Camille');
  await expect.poll(() => unread('Camille')).toEqual([]);
  await announced(page, 0);
});

test('every tab follows a sign-in, a sign-out and a change of user', async () => {
  const device = await journey.newDevice();
  const page = await journey.open('/', { device });
  // The same device means shared browser storage, so this tab can follow the other without being
  // touched itself.
  const other = await journey.open('/speakers', { device });
  const isShown = async (name: string) => {
    await expect.poll(() => other.evaluate(() => window.velmar?.userStatus?.().userid)).toBe(idOf(name));
  };
  await signIn(page, 'Camille');
  await isShown('Camille');
  await signOut(page);
  await expect.poll(() => other.evaluate(() => window.velmar?.userStatus?.().userid)).toBeUndefined();
  await signIn(page, 'Judith');
  await isShown('Judith');
});

test('a protected event tells an unregistered user so, and lets them sign out', async () => {
  journey.sandbox.setUp.event = 'night-council';
  const page = await journey.open();
  const popup = page.waitForEvent('popup');
  await button(page, 'Log in').click();
  await (await popup).getByRole('button', { name: 'Sacha' }).click();
  await page.getByText('not registered').waitFor();
  await Promise.all([page.waitForEvent('load'), button(page, 'Log out').click()]);
  await button(page, 'Log in').waitFor();
});

test('a link into a protected event opens after sign-in, and later offline', async () => {
  journey.sandbox.setUp.event = 'night-council';
  const [session] = journey.sandbox.platform.event('night-council')?.all('session') ?? [];
  const page = await journey.open(`/session/${session?.id}`);
  const popup = page.waitForEvent('popup');
  await page.getByText('Log in', { exact: true }).filter({ visible: true }).first().click();
  await (await popup).getByRole('button', { name: 'Camille' }).click();
  const title = page.getByRole('heading', { name: 'What a city owes the night' });
  await title.waitFor();
  // The reload below has to live on what this visit stored, so the app must be ready before the
  // platform is cut off.
  await waitForApp(page);

  breakPlatform(journey.sandbox, { connection: 'cut' });
  await page.reload();
  await waitForApp(page);
  await title.waitFor();
});
