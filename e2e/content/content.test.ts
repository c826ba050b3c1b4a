/*
 * Follows visitors through sessions, questions, favourites and meeting requests, and checks both
 * what the page shows and what the sandbox has received. Sent requests are read from the sandbox's
 * log, stored items from its event data. Changes to that data come before a page opens, while
 * faults come after the page has loaded what the step needs. Moves between pages mostly happen
 * inside the app, where the old page can linger during its transition, so lookups are limited to
 * the page that stays.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { guid } from '#sandbox/demo/random.ts';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, button, signIn, startJourney } from '../browser.ts';

const journey = startJourney({ prefetch: true });

/**
 * The id is computed from a text, so it fits only while the sandbox derives its own from the same
 * text.
 */
const exhibitorId = guid('exhibitor:Seconde Poutre');
const event = () => journey.sandbox.platform.event('rive-neuve');
/**
 * Counts only requests answered with 200, so cut or refused ones are left out. Callers put the id
 * before the last part: "7/unregister" doesn't end with "7/register", which keeps the two apart.
 */
const accepted = (path: string) =>
  journey.sandbox.requests.filter(({ url, status }) => url.endsWith(path) && status === 200);

const current = (page: Page) => page.locator('.app-page:not(.pagestransition-exit)');
const action = (page: Page, name: string) =>
  current(page).locator('.detail-actions').getByRole('button', { name });

async function go(page: Page, path: string): Promise<void> {
  // Takes a handle to the element itself before leaving. A locator would be looked up again
  // afterwards and could find the new page, and then the wait below would never see the old one
  // hide.
  const previous = await current(page).elementHandle();
  await page.evaluate((to) => window.velmar?.navigate?.(to), path);
  await previous?.waitForElementState('hidden');
}

test('a visitor signs in to add a session, which survives an outage and a reload and is sent once', async () => {
  const id = sessionCases.withoutQuota;
  const page = await journey.open(`/session/${id}`);
  await action(page, 'Add to my agenda').tap();
  // Starts to wait before the tap, so that a popup that opens quickly isn't missed.
  const popup = page.waitForEvent('popup');
  await page.locator('.requirelogin').getByRole('button').tap();
  await (await popup).getByRole('button', { name: 'Camille' }).click();
  // The sign-in happens in the popup. It has to reach this page before the connection is cut.
  await page.getByRole('button', { name: /^Notifications/ }).waitFor();

  breakPlatform(journey.sandbox, { connection: 'cut' });
  await action(page, 'Add to my agenda').tap();
  await action(page, 'Remove from my agenda').waitFor();
  // The button keeps its state over a reload while nothing has been accepted, so the choice must
  // be stored on the device.
  await page.reload();
  await action(page, 'Remove from my agenda').waitFor();
  expect(accepted(`${id}/register`)).toEqual([]);

  // Emptying the list ends the outage. Going offline and back then makes the browser raise its
  // `online` event, and the waiting request is expected to follow without another tap.
  journey.sandbox.faults.length = 0;
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await expect.poll(() => accepted(`${id}/register`)).toHaveLength(1);

  await page.evaluate(() => window.velmar?.sync?.(true));
  await action(page, 'Remove from my agenda').tap();
  await expect.poll(() => accepted(`${id}/unregister`)).toHaveLength(1);
  // Checked again at the end: neither the sync nor the removal may send the first request a second
  // time.
  expect(accepted(`${id}/register`)).toHaveLength(1);
});

test('full and overlapping sessions are refused, but a last seat given back can be taken again', async () => {
  const quota = Number(event()?.get('session', sessionCases.workshop)?.quota);
  // Both numbers have to agree. With a quota of 12, 11 are registered and one place is free.
  event()?.put('session', { id: sessionCases.workshop, registered: quota - 1, placesAvailable: 1 });
  const page = await journey.open(`/session/${sessionCases.lastSeat}`);
  // Two quick taps on the same spot would count as a double tap.
  const tap = async (name: string) => {
    await page.waitForTimeout(600);
    await action(page, name).tap();
  };
  await signIn(page, 'Camille');
  // The button still offers the session; that it is full shows only after the tap.
  await action(page, 'Add to my agenda').tap();
  await action(page, 'This session is full').waitFor();

  await go(page, `session/${sessionCases.workshop}`);
  await tap('Add to my agenda');
  await action(page, 'Remove from my agenda').waitFor();
  // With a quota of 12, this visitor now holds the twelfth place. Adding the session again after
  // removing it works only if the place given back counts as free.
  await page.evaluate(() => window.velmar?.sync?.(true));
  await tap('Remove from my agenda');
  await tap('Add to my agenda');
  await action(page, 'Remove from my agenda').waitFor();
  await go(page, `session/${sessionCases.sameTime}`);
  await action(page, 'You already have a session at this time').waitFor();
  await go(page, `session/${sessionCases.rightAfter}`);
  // Sessions that merely touch don't overlap, so this one is still on offer.
  await action(page, 'Add to my agenda').waitFor();

  const theme = event()?.get('session', sessionCases.sameTime)?.theme;
  // In a list the refusal appears as a message on the card, while on a session's own page it
  // replaces the button's label.
  await go(page, `eventtheme/${guid(`eventtheme:${theme}`)}`);
  const item = current(page).locator(`#item-${sessionCases.sameTime}`);
  await item.getByRole('button', { name: 'Add to my agenda' }).tap();
  await item.getByText('You already have a session at this time.').waitFor();
  // Above the buttons, a card may clip the message. It must not keep presses from the button that it covers.
  const covered = await item.locator('.session-error').evaluate((message) => {
    // Probes a point 20 pixels inside the right edge, at half height: for right 370, top 100 and
    // bottom 140 that is (350, 120). `elementFromPoint` passes over elements that take no pointer
    // events, so it finds the button only if the message lets presses through.
    const { right, top, bottom } = message.getBoundingClientRect();
    return document.elementFromPoint(right - 20, (top + bottom) / 2)?.closest('button')?.title;
  });
  expect(covered).toBe('Add to my agenda');
});

test('a question is sent as typed and can be liked, and a favourite exhibitor joins the agenda', async () => {
  // Holds markup and a bare "<". The later search for this text succeeds only if the page shows it
  // literally instead of reading it as HTML.
  const text = '<img src=x onerror=alert(1)> Is 1 < 2?';
  const page = await journey.open(`/session/${sessionCases.live}`);
  await signIn(page, 'Judith');
  await page.getByRole('textbox', { name: 'Ask a question' }).fill(text);
  // Two quick presses must still send a single question.
  await page.getByRole('button', { name: 'Send your question' }).dblclick();
  await expect.poll(() => accepted('sessionmessage/front')).toHaveLength(1);
  await page.reload();
  await action(page, 'Join live session').waitFor();
  const question = page.locator('.question', { hasText: text });
  // The locator is strict: it would fail if the question had more than one button.
  await question.getByRole('button').tap();
  await expect
    .poll(
      () =>
        event()
          ?.all('sessionmessage')
          .find((sent) => sent.text === text)?.likes,
    )
    .toBe(1);
  expect(await seriousA11yViolations(page)).toEqual([]);

  await go(page, `exhibitor/${exhibitorId}`);
  await action(page, 'Add to favourites').tap();
  await action(page, 'Remove from favourites').waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);
  await go(page, 'me/agenda/exhibitors');
  // The same button takes the exhibitor out again, which leaves the list empty.
  await current(page).locator(`#item-${exhibitorId}`).getByRole('button').tap();
  await page.getByText('You have no favourite exhibitors yet').waitFor();
});

test('a meeting request reaches the exhibitor, and stays in its form until it does', async () => {
  const page = await journey.open(`/exhibitor/${exhibitorId}`);
  await signIn(page, 'Camille');
  const request = async (message: string) => {
    await action(page, 'Meet').tap();
    const form = page.getByRole('dialog');
    await form.getByRole('textbox', { name: 'Your message' }).fill(message);
    await form.getByRole('button', { name: 'Add', exact: true }).tap();
    await form.getByRole('button', { name: 'Confirm' }).tap();
  };
  // The sandbox keeps the visitor's message as the meeting's title. All matches are returned, so a
  // duplicate would show.
  const stored = (message: string) =>
    event()
      ?.all('meeting')
      .filter(({ title }) => title === message);

  await request('Forty fire doors');
  // Matching against an array also checks its length, so exactly one meeting is stored.
  await expect.poll(() => stored('Forty fire doors')).toMatchObject([{ exhibitorId }]);
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  const refused = 'Your request was not accepted. You can change it, or choose other times.';
  journey.sandbox.faults.push({ path: '/meeting/exhibitor', status: 409 });
  await request('And a staircase');
  await page.getByText(refused).waitFor();
  // The request arrives, and only its response is lost.
  journey.sandbox.faults.push({ path: '/meeting/exhibitor', connection: 'cutBody' });
  // Confirms from the same form without filling it in again, so the refusal must have left its
  // content in place. As the lost response belongs to a request that was stored, the count of one
  // below also rules out a second copy from a repeat.
  await button(page, 'Confirm').tap();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(stored('And a staircase')).toHaveLength(1);
});

test('a tab that has only shown the home page opens the programme, a session, the agenda and the search without any network', async () => {
  // Opens the page by hand, because the listener has to be in place before the first request.
  const page = await (await journey.newDevice()).newPage();
  // The last file that the app prefetches.
  const prefetched = page.waitForEvent('requestfinished', (request) =>
    /globalsearch-.*\.js/.test(request.url()),
  );
  await page.goto(journey.sandbox.url);
  await prefetched;
  // Tells a file that was merely downloaded from one that was run: a prefetch is listed with the
  // initiator type `fetch`, a loaded module with another. The function runs in the page and can't
  // use anything from this file.
  const isRun = () =>
    performance
      .getEntriesByType('resource')
      .some(
        (entry) =>
          entry.name.includes('module.exhibitors') &&
          (entry as PerformanceResourceTiming).initiatorType !== 'fetch',
      );
  expect(await page.evaluate(isRun)).toBe(false);

  await page.context().setOffline(true);
  await page.locator('.mobile-footer').getByRole('link', { name: 'Programme' }).tap();
  await page.locator('.allsessionspage .entitylist a[href*="/session/"]').first().tap();
  await page.getByRole('textbox', { name: 'Ask a question' }).waitFor();
  // The wait and the tap start together, so the download can't come before anyone listens.
  const [calendarFile] = await Promise.all([
    page.waitForEvent('download'),
    action(page, 'Add the session to my calendar').tap(),
  ]);
  expect(calendarFile.suggestedFilename()).toMatch(/^session-.+\.ics$/);
  await go(page, 'eventagenda');
  await current(page).locator('.agendaitem').first().waitFor();
  await go(page, 'search?searchterm=river');
  await current(page).locator('.search-results a').first().waitFor();
  // After all these pages a single worker is running, so none of them has left a second one
  // behind.
  expect(page.workers()).toHaveLength(1);
});
