/** Léa hears of the event on its second morning, and makes the most of it. */

import ICAL from 'ical.js';
import { readSheet } from 'read-excel-file/node';
import { expect } from 'vitest';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import { judith } from '#sandbox/demo/people.ts';
import { guid } from '#sandbox/demo/random.ts';
import { sessionCases } from '#sandbox/demo/sessionCases.ts';
import { button, type Journey, signInFromPrompt } from '../browser.ts';
import { searchFromHeader } from '../content/searchSteps.ts';
import { bookWorkshop, finishForm, next, startForm } from '../registration/visitorForm.ts';
import { acceptedWrites, type Day, type DayOptions, openFromMenu, pageChange, startDay } from './day.ts';

/**
 * Entered in the registration form, and later the key by which her record is found on the
 * platform.
 */
const mail = 'lea@example.org';
const talk = 'In defence of brambles';
const keynote = 'The river was here first';

/**
 * Looks her up anew at each call, and finds her only once `registers` has gone through.
 */
const lea = ({ event }: Day) => event.all('person').find((person) => person.mail === mail)!;

/**
 * Plays the day in order, as each step builds on those before: the contact request needs her
 * signed in, and the message needs Judith's acceptance. Steps inside `offline` must work from what
 * the device holds, and the restarts there show that it outlives the running app. What she wrote
 * offline is checked at the very end, on the platform. The returned day lets the caller look at
 * the problems it gathered.
 */
export async function attendeeDay(journey: Journey, options?: DayOptions): Promise<Day> {
  // The organiser lets evaluations wait for a network.
  journey.sandbox.platform
    .event('rive-neuve')
    ?.put('survey', { id: guid('survey:session'), allowFireAndForget: true });
  // Comes after the survey is changed, so that the app starts with the new setting.
  const day = await startDay(journey, options);
  await registers(day);
  await signsIn(day);
  await day.offline(async () => {
    await finds(day, 'brambles', talk);
    await addsTheTalkToHerAgenda(day);
    await day.restart();
    await takesHerAgendaAlong(day);
  });
  await asksJudithForContact(day);
  await judithAccepts(day);
  await day.offline(() => writesToJudith(day));
  await votesInTheKeynote(day);
  await day.offline(async () => {
    await evaluatesTheKeynote(day);
    await day.restart();
    await readsTheProgrammeInFrench(day);
  });
  thePlatformHoldsHerDay(day);
  return day;
}

async function registers({ page, offline }: Day) {
  await startForm(page, 'Léa', 'Marin', mail);
  await finishForm(page);
  await bookWorkshop(page);
  await next(page);
  // Sent without a network, the form must fail and keep what she entered, so that Retry alone
  // completes it afterwards.
  await offline(async () => {
    await button(page, 'Confirm').click();
    await page.getByText('What you entered is still here').waitFor();
  });
  await button(page, 'Retry').click();
  await page.getByText('You are registered').waitFor();
}

async function signsIn({ page }: Day) {
  await signInFromPrompt(page, 'Léa Marin');
  await page.getByText('Open my space').click();
  await page.locator('.myspace-profile').getByText('Marin').first().waitFor();
}

/**
 * Searches for a few words and opens the hit with the full title. It ends after the page change,
 * so that the next step doesn't act on a page in transition.
 */
async function finds({ page }: Day, words: string, title: string) {
  await searchFromHeader(page, words);
  await page.locator('.search-results').getByText(title).first().click();
  await page.locator('.sessiondetailpage').getByRole('heading', { name: title }).waitFor();
  await pageChange(page);
}

async function addsTheTalkToHerAgenda({ page }: Day) {
  const actions = page.locator('.sessiondetailpage .detail-actions');
  await button(actions, 'Add to my agenda').click();
  // The button turns into its opposite, which shows that the agenda took the talk even without a
  // network.
  await button(actions, 'Remove from my agenda').waitFor();
}

async function takesHerAgendaAlong({ page, save }: Day) {
  await openFromMenu(page, 'My agenda');
  // Drops the header row; the first column holds the titles.
  const [, ...rows] = await readSheet((await save('Export to Excel')).content);
  const titles = rows.map(([title]) => title);
  expect(titles).toContain(talk);

  const calendar = new ICAL.Component(ICAL.parse(String((await save('Export to my calendar')).content)));
  const summaries = calendar
    .getAllSubcomponents('vevent')
    .map((entry) => entry.getFirstPropertyValue('summary'));
  // Both exports must list the same sessions in the same order. A summary may hold more than the
  // title, hence the looser match.
  expect(summaries).toEqual(titles.map((title) => expect.stringContaining(String(title))));
}

async function asksJudithForContact({ page }: Day) {
  await openFromMenu(page, 'Attendees');
  await page.getByRole('searchbox', { name: 'Name or organisation' }).fill('lavergnolle');
  await page.getByRole('link', { name: 'Judith Lavergnolle' }).click();
  await button(page, 'Get in touch').click();
  await page.getByPlaceholder('5 characters minimum').fill('I loved the opening!');
  await button(page, 'Send').click();
  await page.getByText('has not replied yet').waitFor();
}

async function judithAccepts(day: Day) {
  const { sandbox, event, page } = day;
  const { id } = lea(day);
  // Her request may still be on its way, and there is nothing to accept until the platform has it.
  await expect.poll(() => event.all('contactrequest').some(({ personId }) => personId === id)).toBe(true);
  // Judith has no browser here, so the test calls the platform with a token of hers. The id in the
  // path is Léa's, who made the request.
  await fetch(`${sandbox.url}/api/event/rive-neuve/contactrequest/front/accept/${id}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${await sandbox.issueToken(judith)}` },
  });
  // Léa's page is not reloaded: it has to learn of the acceptance by itself.
  await button(page, 'Meet').waitFor();
}

async function writesToJudith({ page }: Day) {
  await button(page, 'Message').click();
  await page.getByRole('textbox', { name: 'Send' }).fill('Coffee on the quay at four?');
  await button(page, 'Send a message').click();
  // Runs offline, so the message can only be seen waiting. `thePlatformHoldsHerDay` checks that it
  // arrived.
  await page.getByText('Sending message...').waitFor();
  await button(page, 'Close').last().click();
}

async function votesInTheKeynote({ page, offline }: Day) {
  await openFromMenu(page, 'Home');
  await button(page, 'Take part').click();
  await page.getByLabel('By bike').click();
  // Unlike a message, a vote made offline is reported as not sent, and she confirms it again once
  // the network is back.
  await offline(async () => {
    await button(page, 'Confirm').click();
    await page.getByText('Your answer could not be sent.').waitFor();
  });
  await button(page, 'Confirm').click();
  await page.locator('.user-answer', { hasText: 'By bike' }).waitFor();
}

async function evaluatesTheKeynote(day: Day) {
  const { page } = day;
  await finds(day, 'river was here', keynote);
  await button(page.locator('.detail-actions'), 'Evaluate').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('radio', { name: '5 / 5' }).click();
  await dialog.getByLabel('A word for the speakers').fill('Bravo');
  await button(dialog, 'Confirm').click();
  // Also offline: the thanks appear before the platform has the answer, which the survey's
  // `allowFireAndForget` permits.
  await page.getByText('Thank you, your answer has been saved!').waitFor();
}

async function readsTheProgrammeInFrench({ page }: Day) {
  await openFromMenu(page, 'Day by day');
  await button(page, 'Open the menu').click();
  await button(page.locator('.appmenu'), 'fr').click();
  // Matches a French weekday, such as `lundi` or `dimanche`, so the dates must change language
  // too, and without a network.
  await page
    .locator('.eventagendapage')
    .getByText(/(lun|mar|mercre|jeu|vendre|same)di|dimanche/i)
    .first()
    .waitFor();
}

/**
 * Compares what the platform stored with what she did. `toMatchObject` wants arrays of equal
 * length, so an answer or message sent twice would fail as surely as a lost one.
 */
function thePlatformHoldsHerDay(day: Day) {
  const { event, sandbox } = day;
  const person = lea(day);
  const hers = (kind: string) => event.all(kind).filter(({ personId }) => personId === person.id);
  // A vote is stored under an id of the device.
  const votes = event.all('liveanswer').filter(({ displayName }) => displayName === 'Léa Marin');
  // The stored vote holds the option's id and not its label, so the id is taken from the second
  // item of the demo's step.
  const byBike = openingSteps.travel.template?.items?.[1]?.id;

  expect(person).toMatchObject({ firstname: 'Léa', isRegistered: true, allowNetworking: true });
  // The workshop she booked while registering comes first, then the talk she added offline.
  expect(hers('sessionperson').map(({ sessionId }) => event.get('session', String(sessionId)))).toMatchObject(
    [{ format: 'workshop' }, { title: { en: talk } }],
  );
  expect(hers('contactrequest')).toMatchObject([{ targetPersonId: judith, status: 'Accepted' }]);
  expect(hers('discussionmessage')).toMatchObject([{ text: 'Coffee on the quay at four?' }]);
  expect(votes).toMatchObject([{ liveSessionId: liveIds.opening, answer: { selected: [byBike] } }]);
  expect(hers('surveyanswer')).toMatchObject([{ relatedTo: sessionCases.live, rating: 5, comment: 'Bravo' }]);
  // The exact order counts. The failed tries at registering and voting leave no entry, so each of
  // these appears once.
  expect(acceptedWrites(sandbox)).toEqual([
    'registered/front',
    'session/front/:id/register',
    'contactrequest/front/create',
    // Judith's acceptance.
    'contactrequest/front/accept/:id',
    'discussionthread/front/send/:id',
    'livesessions/front/:id/:id/:id/en',
    'survey/front/:id/answer',
  ]);
}
