/*
 * Plays one long exchange between two users, each in a browser context of their own: a contact
 * request, a chat, then a meeting that is booked and cancelled. Both rows of the table follow the
 * same script. In the offline row, the steps passed to `outage` run while the phone is cut off,
 * and reloads there show that unsent actions outlive the page. Every step starts from the state
 * that the one before it left.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { ines, personId } from '#sandbox/demo/people.ts';
import { desktop, onTheDayBefore, phone, signIn, startJourney, waitForApp } from './browser.ts';
import { type Cut, outagesOf } from './outages.ts';

const journey = startJourney(onTheDayBefore);

const event = () => journey.sandbox.platform.events[0]!;
/**
 * Where several buttons share a name, the last one in the document is taken. `exact` has no effect
 * on a pattern.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const messages = (page: Page) => page.locator('.currentthread .message .text').allTextContents();
/**
 * A button without a number in its text counts as 0.
 */
const unreadCount = async (page: Page) =>
  Number((await button(page, /^Notifications/).textContent())?.match(/\d+/)?.[0] ?? 0);

async function goTo(page: Page, path: string): Promise<void> {
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
}

async function signedIn(name: string, device: BrowserContext): Promise<Page> {
  const page = await journey.open('/en', { device });
  await signIn(page, name);
  return page;
}

/**
 * Returns once the text shows in the writer's own thread. That is no proof of delivery, as an
 * unsent message shows there too.
 */
async function write(page: Page, text: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Send' }).fill(text);
  await button(page, 'Send a message').click();
  await page.getByRole('log').getByText(text).waitFor();
}

/** The device reaches neither the platform's servers nor its hub. */
const platformOutage =
  (device: BrowserContext): Cut =>
  async () => {
    // Pages lie outside these paths, so they can still be reloaded and opened during an outage.
    const servers = /\/(api|identity|servertime)\b/;
    await device.route(servers, (route) => route.abort());
    return async () => {
      // The block is lifted before the event, so that requests the event sets off get through.
      // Aborted requests do not change the browser's own online state, so it would not fire the
      // event itself.
      await device.unroute(servers);
      for (const page of device.pages()) await page.evaluate(() => dispatchEvent(new Event('online')));
    };
  };

/** Reloads once that many actions of a type wait in the queue. */
async function reloadWithUnsent(page: Page, type: string, count: number): Promise<void> {
  const unsent = () =>
    page.evaluate(() =>
      Object.entries(localStorage).flatMap(([key, text]) => (key.includes('pendinguseractions') ? text : [])),
    );
  // Each storage entry counts once, so two waiting messages must be two entries. Reloading before
  // they are stored would lose them with the page's memory.
  await expect.poll(async () => (await unsent()).filter((text) => text.includes(type))).toHaveLength(count);
  await page.reload();
  await waitForApp(page);
}

/**
 * Has to arrive as plain text. If it were rendered as HTML, the tag would be missing from the text
 * that `messages` reads, and the comparisons would fail.
 */
const markup = '<img src=x onerror="document.title=1"> Avec plaisir';

// Each pattern accepts a 12-hour or a 24-hour clock, such as 3:00 or 15:00. The anchors keep 3:00
// from matching inside 13:00.
test.each([
  { name: 'Noé', key: 'noe', isOffline: false, times: [/^3:00|^15:00/, /^3:30|^15:30/] },
  { name: 'Judith', key: 'judith', isOffline: true, times: [/^4:00|^16:00/, /^4:30|^16:30/] },
])(
  '$name on a phone and Inès on a desktop connect, talk and meet (offline for a while: $isOffline)',
  async ({ name, key, isOffline, times }) => {
    const device = await journey.newDevice(phone);
    const outage = isOffline
      ? await outagesOf(device, platformOutage(device))
      : (steps: () => Promise<void>) => steps();
    const [a, b] = await Promise.all([
      signedIn(name, device),
      signedIn('Inès', await journey.newDevice(desktop)),
    ]);
    await Promise.all([goTo(a, 'attendees?searchtext=Corvaisier'), goTo(b, `attendee/${personId(key)}`)]);
    // Waits for the page's data, since a count read too early could be too low and let older
    // notifications pass for the new request.
    await button(b, 'Get in touch').waitFor();
    const unreadBefore = await unreadCount(b);

    await a.getByText('Inès Corvaisier').first().click();
    await button(a, 'Get in touch').click();
    await a.getByPlaceholder('5 characters minimum').fill('Parlons de votre rivière');
    await outage(async () => {
      await button(a, 'Send').click();
      if (!isOffline) return;
      await reloadWithUnsent(a, 'addcontactrequest', 1);
      await goTo(a, `attendee/${ines}`);
      await a.locator('.requeststatus.pending').waitFor();
      // `count` does not wait, so the pending status has to be in view before this check means
      // anything.
      expect(await button(a, 'Get in touch').count()).toBe(0);
    });
    await expect.poll(() => unreadCount(b)).toBeGreaterThan(unreadBefore);
    // The phone misses this acceptance while it is cut off and has to catch up afterwards.
    await outage(async () => {
      await button(b, 'Accept').click();
      await button(b, 'Meet').waitFor();
    });
    await button(a, 'Meet').waitFor();

    await Promise.all([goTo(a, `chat?with=${ines}`), goTo(b, `chat?with=${personId(key)}`)]);
    await write(b, markup);
    await expect.poll(() => messages(a)).toEqual([markup]);

    const title = `Un café avec ${name}`;
    const exchange = [markup, 'Merci !', 'Je suis là demain.', 'Quand êtes-vous libre ?'];
    await outage(async () => {
      await write(a, 'Merci !');
      await write(b, 'Je suis là demain.');
      await write(a, 'Quand êtes-vous libre ?');
      if (!isOffline) return;
      await reloadWithUnsent(a, 'senddiscussionthreadmessage', 2);
      await expect.poll(() => a.getByText('Sending message...').count()).toBe(2);
      expect(await messages(b)).toEqual([markup, 'Je suis là demain.']);
    });
    // In the offline row "Merci !" reaches the other user after "Je suis là demain.", yet both
    // threads must show it first, in the order of writing.
    for (const page of [a, b]) await expect.poll(() => messages(page)).toEqual(exchange);

    await button(a, 'Meet').click();
    await a.getByLabel('Your message').fill(title);
    await button(a, 'Book a meeting room').click();
    await button(a, 'Time slots * Choose a time slot').click();
    for (const time of times) await button(a, time).click();
    await button(a, 'Confirm').click();
    await outage(async () => {
      await button(a, 'Confirm').click();
      // The meeting proposal waits in the queue as a chat message, hence the same action type.
      if (isOffline) await reloadWithUnsent(a, 'senddiscussionthreadmessage', 1);
    });

    const conversation = [...exchange, title];
    await expect.poll(() => messages(b)).toEqual(conversation);
    await b.locator('.timeslotchoice').last().click();
    await button(b, 'Accept').click();
    await b.locator('.timeslot.selected:last-child').waitFor();
    for (const page of [a, b]) {
      await expect
        .poll(() => messages(page))
        .toEqual([...conversation, expect.stringMatching(/^Meeting accepted/)]);
    }
    // The thread would hide a second copy, so the platform's records are counted.
    const sentByA = (kind: string) =>
      event()
        .all(kind)
        .filter((record) => record.personId === personId(key));
    // Both sides are in sorted order, so the expected texts must stay alphabetical.
    expect(
      sentByA('discussionmessage')
        .slice(-3)
        .map(({ text }) => text)
        // A text that got no response lets the next one pass.
        .sort(),
    ).toEqual(['Merci !', 'Quand êtes-vous libre ?', title]);
    // The last three records alone would not reveal a doubled first message: of "Merci !", "Merci
    // !", "Quand êtes-vous libre ?" and the title, the slice still holds the expected three.
    expect(sentByA('discussionmessage').filter(({ text }) => text === 'Merci !')).toHaveLength(1);
    expect(
      event()
        .all('meeting')
        .filter((meeting) => meeting.title === title),
    ).toHaveLength(1);

    await Promise.all([goTo(a, 'myagenda'), goTo(b, 'myagenda')]);
    const card = (page: Page) => page.locator('.meeting-item', { hasText: title });
    await card(a).getByText('Salon Erdre').waitFor();
    await card(b).getByText(title).click();
    await outage(async () => {
      await button(b, 'Cancel meeting').click();
      await b.locator('.appmodal-meetingdetail').waitFor({ state: 'detached' });
      // Opens the agenda while cut off, so the cancellation has to reach a page that is already
      // showing the meeting.
      if (isOffline) await goTo(a, 'myagenda');
    });
    await card(a).getByText('Cancelled').waitFor();
    await card(a).getByText(title).click();
    await a.locator('.contactitem', { hasText: 'Inès' }).getByText('Meeting cancelled').waitFor();
  },
  240_000,
);
