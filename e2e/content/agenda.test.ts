/*
 * Drives the agenda pages in a browser against a sandbox platform that can be made to fail.
 * Several tests first let the page load what it needs, then break the platform, so that the
 * remaining steps have to work from what the device holds. The order of those steps is the point:
 * breaking the platform earlier would test an empty device. The last test instead compares
 * downloaded calendar files with the sandbox's own event data.
 */
import ICAL from 'ical.js';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { eventInstant } from '#app/helpers/eventTime.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import {
  breakPlatform,
  button,
  desktop,
  downloadFrom,
  phone,
  signIn,
  startJourney,
  waitForApp,
} from '../browser.ts';

const journey = startJourney();

const heading = (page: Page, name: string) => page.getByRole('heading', { name }).first();

test.each([
  ['en', phone, 'Next day', 'In defence of brambles'],
  ['fr', desktop, 'Jour suivant', 'Éloge des ronces'],
])(
  'the programme pages through the days without the platform (%s)',
  async (language, viewport, next, title) => {
    const page = await journey.open(`/${language}/eventagenda`, { viewport });
    breakPlatform(journey.sandbox, { status: 503 });
    await button(page, next).click();
    // The reload must wait for this address, because the address tells the reloaded app which day
    // to show. The next click then moves on from page 2, not from page 1.
    await page.waitForURL(/page=2$/);
    await page.reload();
    await waitForApp(page);
    await button(page, next).click();
    await heading(page, title).waitFor();
    expect(await seriousA11yViolations(page)).toEqual([]);

    await heading(page, title).click();
    await page.locator('.sessiondetailpage').waitFor();
    await page.goBack();
    // The session's own page has a heading with the same title and may still be animating out.
    // Leaving out the exiting page makes sure that the agenda itself is back.
    await page
      .locator('.eventagendapage:not(.pagestransition-exit)')
      .getByRole('heading', { name: title })
      .waitFor();
  },
);

test('my agenda fills after a sign-in, forgets a cleared search, and opens a meeting', async () => {
  const page = await journey.open('/en/myagenda');
  await page.getByText('There is nothing in your agenda').waitFor();
  await signIn(page, 'Camille');
  await heading(page, 'Un escalier de 17 marches').waitFor();
  const sessions = page.locator('.session-item a');
  await sessions.first().waitFor();

  const search = page.locator('.entitylist-pageheader input');
  await search.fill('nothing like this');
  // `count()` answers at once, without waiting for the filter, so it is polled.
  await expect.poll(() => sessions.count()).toBe(0);
  await search.fill('');
  await sessions.first().waitFor();
  await button(page, 'Next day').click();
  await page.locator('.meeting-item.canceled', { hasText: 'Cancelled' }).waitFor();
  await sessions.first().waitFor();
  expect(await seriousA11yViolations(page)).toEqual([]);

  await page.getByRole('button', { name: /^Trois cours d’école/ }).click();
  await page.getByRole('dialog').getByText('Judith Lavergnolle').waitFor();
});

test('a session added on its page is in my agenda at once, without the platform', async () => {
  const page = await journey.open('/en/eventagenda');
  await signIn(page, 'Camille');
  // Signing in loads the visitor's sessions. They have to be on the device before the platform
  // fails.
  await page.locator('.pickedsessions').waitFor();
  breakPlatform(journey.sandbox, { status: 503 });
  await heading(page, 'Bread by boat').click();
  await page
    .locator('.sessiondetailpage .detail-actions')
    .getByRole('button', { name: 'Add to my agenda' })
    .click();
  await button(page, 'Open the menu').click();
  await page.locator('.appmenu a[href$="/me/agenda"]').click();
  await page.locator('.mepage').getByRole('heading', { name: 'Bread by boat' }).waitFor();
});

// Instants are compared in milliseconds, so neither the device's zone nor the test runner's can
// hide a shift. A session at 10:00 in Paris in summer is 08:00 UTC; a file that took 10:00 as
// Tokyo time would give 01:00 UTC, seven hours off.
test("calendar files hold the event's instants on a device in another zone, and the builder loads once", async () => {
  const event = journey.sandbox.platform.event('rive-neuve')!;
  // Set before the page opens, so that the app loads the event with this zone.
  event.detail.timeZone = 'Europe/Paris';
  const device = await journey.newDevice(desktop);
  const scripts: string[] = [];
  // Listening on the device before it has a page catches scripts from the first load on.
  device.on('request', (request) => {
    if (request.resourceType() === 'script')
      scripts.push(...(request.url().match(/icsgeneration\/.*/) ?? []));
  });
  const page = await journey.open('/en/', { device });
  // The override is tied to this page, which therefore has to exist first.
  await (await device.newCDPSession(page)).send('Emulation.setTimezoneOverride', {
    timezoneId: 'Asia/Tokyo',
  });
  await button(page, 'Open the menu').click();
  await page.locator('.appmenu').getByRole('link', { name: 'Day by day' }).click();

  async function save(name: string) {
    const download = await downloadFrom(button(page, name));
    const calendar = new ICAL.Component(ICAL.parse(String(download.content)));
    const events = calendar.getAllSubcomponents('vevent').map((component) => new ICAL.Event(component));
    return {
      name: download.name,
      starts: Object.fromEntries(events.map(({ uid, startDate }) => [uid, startDate.toJSDate().getTime()])),
    };
  }
  // An entry's uid joins the item's id and the event's id, and its value is the start read as
  // Paris time.
  const start = (id: string, date: unknown) => [
    `${id}@${event.detail.id}`,
    eventInstant(String(date), 'Europe/Paris'),
  ];

  // This visitor isn't signed in, so only sessions whose `forKinds` is null or empty are expected.
  // Each timeslot gives a pair; for a repeated uid, `Object.fromEntries` keeps the last one, on
  // both sides alike.
  expect(await save('Add to my calendar')).toEqual({
    name: 'Sessions-Rive Neuve.ics',
    starts: Object.fromEntries(
      event
        .all('session')
        .filter(({ forKinds }) => !(forKinds as string[] | null)?.length)
        .flatMap(({ id, timeslots }) =>
          (timeslots as { startDate: string }[]).map(({ startDate }) => start(id, startDate)),
        ),
    ),
  });
  await button(page, 'At a glance').click();
  expect(await save('Save the date')).toEqual({
    name: 'Rive Neuve.ics',
    starts: Object.fromEntries([start(event.detail.id, event.detail.startDate)]),
  });
  // Two files were saved, yet each script may appear only once: a second load would lengthen the
  // list.
  expect(scripts).toEqual(['icsgeneration/ics.js', 'icsgeneration/timezones.js']);
});
