import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { ines, personId } from '#sandbox/demo/people.ts';
import { desktop, phone, signIn, startJourney, waitForApp } from './browser.ts';

const journey = startJourney();

const event = () => journey.sandbox.platform.events[0]!;
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();
const messages = (page: Page) => page.locator('.currentthread .message .text').allTextContents();
const unreadCount = async (page: Page) =>
  Number((await button(page, /^Notifications/).textContent())?.match(/\d+/)?.[0] ?? 0);

async function goTo(page: Page, path: string): Promise<void> {
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
}

async function signedIn(name: string, viewport: typeof phone): Promise<Page> {
  const page = await journey.open('/en', { viewport });
  await signIn(page, name);
  return page;
}

async function write(page: Page, text: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Send' }).fill(text);
  await button(page, 'Send').click();
  await page.getByRole('log').getByText(text).waitFor();
}

/** Cuts one device off from the platform's servers, until the returned function is called. */
async function disconnect(page: Page): Promise<() => Promise<void>> {
  const servers = /\/(api|identity|servertime)\b/;
  await page.context().route(servers, (route) => route.abort());
  return () => page.context().unroute(servers);
}

const markup = '<img src=x onerror="document.title=1"> Avec plaisir';

test.each([
  { name: 'Noé', key: 'noe', isOffline: false, times: [/^3:00|^15:00/, /^3:30|^15:30/] },
  { name: 'Judith', key: 'judith', isOffline: true, times: [/^4:00|^16:00/, /^4:30|^16:30/] },
])(
  '$name on a phone and Inès on a desktop connect, talk and meet (offline for a while: $isOffline)',
  async ({ name, key, isOffline, times }) => {
    const [a, b] = await Promise.all([signedIn(name, phone), signedIn('Inès', desktop)]);
    await Promise.all([goTo(a, 'attendees?searchtext=Corvaisier'), goTo(b, `attendee/${personId(key)}`)]);
    await button(b, 'Contact').waitFor();
    const unreadBefore = await unreadCount(b);

    await a.getByText('Inès Corvaisier').first().click();
    await button(a, 'Contact').click();
    await a.getByPlaceholder('5 characters minimum').fill('Parlons de votre rivière');
    await button(a, 'Send').click();
    await expect.poll(() => unreadCount(b)).toBeGreaterThan(unreadBefore);
    await button(b, 'Accept').click();
    await Promise.all([a, b].map((page) => button(page, 'Meeting').waitFor()));

    await Promise.all([goTo(a, `chat?with=${ines}`), goTo(b, `chat?with=${personId(key)}`)]);
    await write(b, markup);
    await expect.poll(() => messages(a)).toEqual([markup]);

    const title = `Un café avec ${name}`;
    const reconnect = isOffline ? await disconnect(a) : undefined;
    await write(a, 'Merci !');
    await write(a, 'Quand êtes-vous libre ?');
    if (reconnect) {
      await expect
        .poll(() =>
          a.evaluate(
            () => Object.keys(localStorage).filter((item) => item.includes('pendinguseractions')).length,
          ),
        )
        .toBeGreaterThanOrEqual(2);
      await a.reload();
      await expect.poll(() => a.getByText('sending message...').count()).toBe(2);
      expect(await messages(b)).toEqual([markup]);
      await reconnect();
    }
    await button(a, 'Suggest meeting').click();
    await a.getByLabel('Meeting detail').fill(title);
    await button(a, 'Book a meeting room').click();
    await a.locator('.meetingroomtimeslots').click();
    for (const time of times) await button(a, time).click();
    await button(a, 'Validate').click();
    await button(a, 'Validate').click();

    const conversation = [markup, 'Merci !', 'Quand êtes-vous libre ?', title];
    await expect.poll(() => messages(b)).toEqual(conversation);
    await b.locator('.timeslotchoice').last().click();
    await button(b, 'Accept').click();
    await b.locator('.timeslot.selected:last-child').waitFor();
    for (const page of [a, b]) {
      await expect
        .poll(() => messages(page))
        .toEqual([...conversation, expect.stringMatching(/^Meeting validated/)]);
    }
    expect(
      event()
        .all('meeting')
        .filter((meeting) => meeting.title === title),
    ).toHaveLength(1);

    await Promise.all([goTo(a, 'myagenda'), goTo(b, 'myagenda')]);
    const card = (page: Page) => page.locator('.meeting-item', { hasText: title });
    await card(a).getByText('Salon Erdre').waitFor();
    await card(b).getByText(title).click();
    await button(b, 'Cancel meeting').click();
    await card(a).getByText('Canceled').waitFor();
    await card(a).getByText(title).click();
    await a.locator('.contactitem', { hasText: 'Inès' }).getByText('Meeting canceled').waitFor();
  },
);
