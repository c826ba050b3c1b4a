import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { personId } from '#sandbox/demo/people.ts';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { button, signIn, signInFromPrompt, startJourney, waitForApp } from './browser.ts';

const journey = startJourney({ keepDevices: true });

const names = { firstname: 'Zoë', lastname: 'O’Brannagh' };
const person = 'Zoë O’Brannagh';
const title = 'L’été à la rivière';

/** What people type for a text that they see. */
const typings = (shown: string) => [
  `${shown} `,
  ` ${shown.toUpperCase().replaceAll(' ', '  ')}`,
  shown.replaceAll('’', "'").normalize('NFD'),
];

beforeAll(() => {
  for (const event of journey.sandbox.platform.events) {
    event.put('person', { id: personId('judith'), ...names });
    event.put('person', { id: personId('noe'), ...names });
    event.put('speaker', { id: event.all('speaker')[0]!.id, ...names });
    event.put('session', { id: event.all('session')[0]!.id, title: { en: title, fr: title } });
    const message = event.all('eventmessage')[0];
    if (message) event.put('eventmessage', { id: message.id, text: title });
  }
});

type Visitor = keyof typeof visitors;
const visitors = {
  async attendee() {
    const page = await journey.open('/en');
    await signIn(page, 'Camille');
    return page;
  },
  async guest() {
    journey.sandbox.setUp.event = 'night-council';
    const page = await journey.open('/en/attendees');
    await signInFromPrompt(page, 'Camille');
    await page.locator('.attendee-item').first().waitFor();
    return page;
  },
  async exhibitor() {
    journey.sandbox.setUp.event = 'rive-neuve';
    const page = await journey.open('/en');
    await signIn(page, 'Noé');
    return page;
  },
};
const pages = new Map<Visitor, Promise<Page>>();

async function openAs(visitor: Visitor, path: string): Promise<Page> {
  if (!pages.has(visitor)) pages.set(visitor, visitors[visitor]());
  const page = await pages.get(visitor)!;
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
  return page;
}

const press = (name: string | RegExp) => (page: Page) => button(page, name).first().click();
const workspace = `partner-workspace/${showcaseExhibitorId}`;

/** Each box with the text that it has to find, among what it filters. */
// biome-ignore format: one box a line
test.each<[Visitor, string, string, string, string, ((page: Page) => Promise<void>)?]>([
  ['attendee', 'sessions', 'Search the programme', title, '.velmar-item'],
  ['attendee', 'speakers', 'Search the speakers', person, '.velmar-item'],
  ['attendee', 'partners', 'Search the exhibitors', 'Acier d’Avant', '.velmar-item'],
  ['attendee', 'eventmessages', 'Search the messages', title, '.velmar-item'],
  ['attendee', 'search', 'Search', title, '.search-results a'],
  ['attendee', 'attendees', 'Name or organisation', person, '.attendee-item'],
  ['attendee', 'chat', 'Filter by contact name', person, '.discussion'],
  ['attendee', 'me/networking/mynetwork', 'Search', person, '.contact-item'],
  ['attendee', 'me/networking/recommandations', 'Find an attendee', person, '.contact-item'],
  ['attendee', 'sessions', 'Speaker', person, '[role=option]', press(/^Filter/)],
  ['guest', 'attendees', 'Name or organisation', person, '.attendee-item'],
  ['guest', 'contacts', 'Find an attendee', person, '.searchresult'],
  ['guest', 'agenda', 'Search', title, '.velmar-item'],
  ['exhibitor', `${workspace}/partnerbusinessmeetings`, 'Name or organisation', person, 'td.identity'],
  ['exhibitor', `${workspace}/meetings`, 'Search', person, '.partnermeeting'],
  ['exhibitor', `${workspace}/meetings`, 'Search', person, '.pagedlist .item', press(/people to show/)],
])('%s, %s: "%s" finds %s', async (visitor, path, label, shown, items, open) => {
  const page = await openAs(visitor, path);
  await open?.(page);
  const name = `/tmp/sb-${visitor}-${path.replaceAll('/', '_')}-${items.replace(/\W/g, '')}`;
  const box = page.locator('[type=search]:visible').and(page.getByLabel(label)).last();
  try {
  const found = page.locator(items).filter({ hasText: shown, visible: true });
  for (const typed of typings(shown)) {
    await box.fill('xylophone', { timeout: 6000 });
    await box.press('Enter');
    await expect.poll(() => found.count(), {timeout: 6000}).toBe(0);
    await box.fill(typed);
    await box.press('Enter');
    await expect.poll(() => found.count(), { message: typed, timeout: 6000 }).toBeGreaterThan(0);
  }
  } finally {
  await page.screenshot({ path: `${name}.png` });
  console.log(path, await page.locator('[type=search]:visible').evaluateAll((all) => all.map((e) => e.ariaLabel)));
  }
});
