/*
 * Checks that search boxes find a text however it is typed. Before a row runs, the sandbox's
 * records get names and titles with accents, hyphens and a typographic apostrophe. `openAs` then
 * brings the right visitor to the page, an optional step opens the box, and the variants from
 * `typings` are tried one after another. Visitors stay signed in between rows, but the page is
 * loaded anew for each.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { camille, personId } from '#sandbox/demo/people.ts';
import { showcaseExhibitorId } from '#sandbox/demo/templates/workspace.ts';
import { button, signIn, signInFromPrompt, startJourney, waitForApp } from './browser.ts';

const journey = startJourney({ keepDevices: true });

const names = { firstname: 'Zoë-Mei', lastname: 'O’Brannagh' };
const person = 'Zoë-Mei O’Brannagh';
/**
 * As an example, `typings` turns this into the same text with a blank at the end, " L’ÉTÉ  À  LA
 * MI-RIVIÈRE", "L'été à la mi-rivière" with its accents as separate characters, and "L’été à la mi
 * rivière".
 */
const title = 'L’été à la mi-rivière';

/** What people type for a text that they see: phones add a blank to each suggested word, and keyboards lack the ’. */
const typings = (shown: string) => [
  `${shown} `,
  ` ${shown.toUpperCase().replaceAll(' ', '  ')}`,
  shown.replaceAll('’', "'").normalize('NFD'),
  shown.replaceAll('-', ' '),
];

// Writes the same values into every event, because the visitors do not all use the same one.
// Events need at least one speaker and one theme, whereas a message may be missing.
beforeEach(() => {
  for (const event of journey.sandbox.platform.events) {
    event.put('person', { id: personId('judith'), ...names });
    event.put('person', { id: personId('noe'), ...names });
    event.put('speaker', { id: event.all('speaker')[0]!.id, ...names });
    // Renames the sessions that Camille has booked, so the title can be found in her agenda as
    // well as in the programme.
    const booked = event.all('sessionperson').filter(({ personId }) => personId === camille);
    for (const { sessionId } of booked)
      event.put('session', { id: String(sessionId), title: { en: title, fr: title } });
    // The id `more` comes after the spread and wins, so this adds a copy under a new id and leaves
    // the first theme alone.
    event.put('eventtheme', { ...event.all('eventtheme')[0]!, id: 'more', title: { en: title, fr: title } });
    const message = event.all('eventmessage')[0];
    if (message) event.put('eventmessage', { id: message.id, text: title });
  }
});

/** Sign in on a device each, which their rows share. */
const visitors = {
  async attendee() {
    const page = await journey.open('/en');
    await signIn(page, 'Camille');
    return page;
  },
  // The event has to be chosen before the page opens. Waiting for the first attendee shows that
  // signing in from the prompt has worked.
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
type Visitor = keyof typeof visitors;
const pages = new Map<Visitor, Page>();

/**
 * Reuses the visitor's page as long as it is open and signs in again if it was closed. Going to
 * the path afresh clears filters and dialogs left by the row before.
 */
async function openAs(visitor: Visitor, path: string): Promise<Page> {
  const known = pages.get(visitor);
  const page = known && !known.isClosed() ? known : await visitors[visitor]();
  pages.set(visitor, page);
  await page.goto(`${journey.sandbox.url}/en/${path}`);
  await waitForApp(page);
  return page;
}

/**
 * Clicks the labels in order, each after the one before. `last` picks one button where several
 * match, such as a button on the page and one in a dialog above it.
 */
const press =
  (...labels: (string | RegExp)[]) =>
  async (page: Page) => {
    for (const label of labels) await button(page, label).last().click();
  };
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
  ['attendee', 'me/networking', 'Find an attendee', person, '.contact-item'],
  ['attendee', 'myagenda', 'Search my sessions', title, '.velmar-item'],
  ['attendee', 'sessions', 'Speaker', person, '[role=option]', press(/^Filter/, 'Speaker')],
  ['attendee', 'myagenda', 'Filter by first', person, '.candidates > *', press(/Un escalier|Le coude/, 'Invite', 'Add')],
  ['attendee', 'me', 'Choose your interests', title, '[role=option]', press('Edit: My interests')],
  ['guest', 'attendees', 'Name or organisation', person, '.attendee-item'],
  ['guest', 'contacts', 'Find an attendee', person, '.searchresult'],
  ['guest', 'contacts', 'My network', person, '.contact-item', (page) => page.getByRole('tab', { name: /^My network/ }).click()],
  ['exhibitor', `${workspace}/partnerbusinessmeetings`, 'Name or organisation', 'O’Brannagh Zoë-Mei', '.identity'],
  ['exhibitor', `${workspace}/meetings`, 'Search by name', person, '.partnermeeting'],
  ['exhibitor', `${workspace}/meetings`, 'Search', person, '.pickerpanel .item', press('Filter by team member')],
  ['exhibitor', `${workspace}/meetings`, 'Filter', person, '.pickerpanel .item', press('Accept', /15:30 - 16:00/, /^Optional team members/)],
])('%s, %s: "%s" finds %s', async (visitor, path, label, shown, items, open) => {
  const page = await openAs(visitor, path);
  await open?.(page);
  // A label given as text also matches longer labels that contain it, so "Search" can fit several
  // boxes; the last visible one is used.
  const box = page.locator('[type=search]:visible').and(page.getByLabel(label)).last();
  const found = page.locator(items).filter({ hasText: shown, visible: true });
  for (const typed of typings(shown)) {
    // A word that matches nothing must empty the results first. Otherwise a hit left from the
    // previous typing, or from the unfiltered list, would pass for a find.
    await box.fill('xylophone');
    await box.press('Enter');
    await expect.poll(() => found.count()).toBe(0);
    await box.fill(typed);
    await box.press('Enter');
    await expect.poll(() => found.count(), { message: typed }).toBeGreaterThan(0);
  }
});
