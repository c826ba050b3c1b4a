/** Inès sends her slides, runs the poll of her keynote, and reads what the hall thought of it. */

import { expect, test } from 'vitest';
import { blobStorageOf } from '#sandbox/blobStorage.ts';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import { camille, ines } from '#sandbox/demo/people.ts';
import { button, desktop, signIn, startJourney } from '../browser.ts';
import { callLive } from '../live/liveCalls.ts';
import {
  acceptedWrites,
  type Day,
  onTheSecondDay,
  openFromMenu,
  pageChange,
  startDay,
  wholeDay,
} from './day.ts';

const journey = startJourney({ ...onTheSecondDay, prefetch: true });

/**
 * The content is compared with the stored blob at the end of the day, so the upload is checked by
 * its bytes and not only by its name.
 */
const slides = { name: 'river.pdf', mimeType: 'application/pdf', buffer: Buffer.from('Forty slides') };
const question = 'Can we swim in it by 2030?';

test('a speaker’s day', wholeDay, async () => {
  const day = await startDay(journey, { viewport: desktop });
  await signIn(day.page, 'Inès');
  await sendsHerSlides(day);
  await opensHerBoard(day);
  await closesThePoll(day);
  await opensTheFloor(day);
  // The question goes straight into the platform's store, so the cut does not stop it. It has to
  // reach the board by the time publishesTheQuestion looks for its card.
  await day.offline(() => camilleAsks(day));
  await publishesTheQuestion(day);
  await reloadsTooEarly(day);
  await endsTheLive(day);
  await readsHerEvaluations(day);
  thePlatformHoldsHerDay(day);
  expect(day.problems).toEqual([]);
});

/**
 * Starts from the menu and not from a given page, so it serves both at the beginning of the day
 * and after the board.
 */
async function opensHerSpace({ page }: Day) {
  await openFromMenu(page, 'My details');
  await page.getByRole('link', { name: 'Speaker access' }).click();
}

async function sendsHerSlides(day: Day) {
  const { page, offline } = day;
  const dialog = page.getByRole('dialog');
  await opensHerSpace(day);
  await button(page, /Send your slides/).click();
  await dialog.getByLabel('Slides').setInputFiles(slides);
  await page.getByText('Upload completed!').waitFor();
  // The file has already been uploaded when the network goes, so only saving the answer fails. The
  // dialog keeps the upload for the second Save, which is why the writes at the end list one
  // "file" and one answer.
  await offline(async () => {
    await button(dialog, 'Save').click();
    await dialog.getByText('Not saved.').waitFor();
  });
  await button(dialog, 'Save').click();
  await button(page, /Send your slides.*Completed/).waitFor();
}

async function opensHerBoard({ page }: Day) {
  await page.getByRole('link', { name: 'The river was here first' }).click();
  await button(page, 'Manage my live').click();
  await pageChange(page);
}

/**
 * Votes through the platform's API with a token issued to Camille, while the page stays signed in
 * as Inès. The vote therefore counts among the accepted writes.
 */
const callAsCamille = async ({ sandbox }: Day, stepId: string, answer: object) =>
  callLive(
    sandbox,
    liveIds.opening,
    `POST ${stepId}/${camille}/en`,
    answer,
    await sandbox.issueToken(camille),
  );

async function closesThePoll(day: Day) {
  const { page } = day;
  const { id, template } = openingSteps.travel;
  const byBike = page.locator('.resultcard', { hasText: 'By bike' });
  await button(page, /^Step 3/).click();
  // Waiting for 15 first makes sure that the results are on screen before the vote. The change to
  // 16 then shows that the board follows a vote without being reloaded. The match is exact, so a
  // longer text that contains 15 does not count.
  await byBike.getByText('15', { exact: true }).waitFor();
  await callAsCamille(day, id, { selected: [template?.items?.[1]?.id] });
  await byBike.getByText('16', { exact: true }).waitFor();
  await button(page.locator('.stepmanage'), 'Stop').click();
  // "Reopen" appears once the poll is closed, so the next step is not started while the stop is
  // still under way.
  await button(page.locator('.stepmanage'), 'Reopen').waitFor();
}

async function opensTheFloor({ page }: Day) {
  await button(page.locator('.stepitem').last(), 'Start').click();
  await page.locator('.stepitem.currentstep', { hasText: 'Vos questions' }).waitFor();
  await page.locator('.opentextanswer').first().waitFor();
}

/** Her phone has a network while the speaker's laptop has none. */
async function camilleAsks({ event }: Day) {
  // Writing to the store bypasses the API, so this question adds nothing to the accepted writes.
  // It starts as a draft and turns into "Published" when Inès publishes it.
  event.put('liveanswer', {
    liveSessionId: liveIds.opening,
    liveSessionStepId: openingSteps.questions.id,
    userId: camille,
    answer: { question },
    answerDate: new Date().toISOString(),
    status: 'Draft',
  });
}

async function publishesTheQuestion({ page }: Day) {
  const card = page.locator('.opentextanswer', { hasText: question });
  await button(card, 'Publish').click();
  // "Show" takes its place on the card once the answer is published, so this wait confirms the
  // change.
  await button(card, 'Show').waitFor();
}

/** The board needs the platform to open, but the live goes on without it. */
async function reloadsTooEarly({ page, offline, restart }: Day) {
  // A browser loses only the platform in an outage, so the page itself still reloads and the app
  // can start and show its error. The second restart, with the platform back, must find the same
  // step still running.
  await offline(async () => {
    await restart();
    await page.getByText('Oups...').waitFor();
  });
  await restart();
  await page.locator('.stepitem.currentstep', { hasText: 'Vos questions' }).waitFor();
}

async function endsTheLive({ page }: Day) {
  // The search is limited to the toolbar because a step has a "Stop" button of its own, which
  // closesThePoll uses.
  const toolbar = page.locator('.livesessionboard-toolbar');
  await button(toolbar, 'Stop').click();
  await button(toolbar, 'Start').waitFor();
}

async function readsHerEvaluations(day: Day) {
  const { page } = day;
  await opensHerSpace(day);
  await button(page, /Evaluation/).click();
  await page.getByRole('dialog').getByText('inspiring').waitFor();
}

function thePlatformHoldsHerDay({ event, sandbox }: Day) {
  expect(event.all('speakertaskanswer').filter((answer) => answer.slides)).toMatchObject([
    { personId: ines, slides: { name: slides.name } },
  ]);
  // One slot in the storage means that the slides were uploaded once, and its body must equal the
  // bytes sent.
  expect([...blobStorageOf(sandbox.platform).slots.values()]).toMatchObject([
    { blob: { body: slides.buffer } },
  ]);
  expect(event.get('livesession', liveIds.opening)).toMatchObject({ isActive: false });
  // Other answers may be stored as well, so this looks for one matching record instead of
  // comparing the list.
  expect(event.all('liveanswer')).toContainEqual(
    expect.objectContaining({ answer: { question }, status: 'Published' }),
  );
  expect(acceptedWrites(sandbox)).toEqual([
    'file',
    'speakertask/:id/answer/:id',
    // Camille's vote.
    'livesessions/front/:id/:id/:id/en',
    'livesessions/front/:id/endcurrent/:id',
    'livesessions/front/:id/setcurrent/:id',
    'livesessions/front/:id/answer/:id/:id/2',
    'livesessions/front/:id/stop',
  ]);
}
