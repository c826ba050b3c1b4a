/*
 * Follows survey answers from the dialog to the sandbox's records: with the connection cut, after
 * a server error, when corrected, and from a visitor who isn't signed in. Two further tests watch
 * the page itself, for a button that must not move and for scripts that must not load early. The
 * tests share one sandbox, and answersTo reads all answers stored so far, so each expected list
 * counts on what earlier tests have left there.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { camille } from '#sandbox/demo/people.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { breakPlatform, desktop, signIn, startJourney, unsentActions, waitForApp } from '../browser.ts';

// Only a session that has begun can be evaluated, so the event has just ended.
const journey = startJourney({ today: new Date(Date.now() - 3 * 86_400_000) });

const event = () => journey.sandbox.platform.event('rive-neuve')!;
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).first();
const thanks = (page: Page) => page.getByText('Thank you, your answer has been saved!').waitFor();

/**
 * Goes through the survey's record because surveyId means two things: on a survey it is the name,
 * such as 'event', and on an answer it is the id of that survey.
 */
function answersTo(name: string) {
  const survey = event()
    .all('survey')
    .find(({ surveyId }) => surveyId === name);
  return event()
    .all('surveyanswer')
    .filter(({ surveyId }) => surveyId === survey?.id);
}

test('a survey answered without the platform, with a reload half-way, arrives whole and once', async () => {
  const page = await journey.open('/en/content/feedback');
  await signIn(page, 'Camille');
  await button(page, 'Answer the survey').click();
  // The connection is cut only once the survey is open, so everything from here on has to work
  // from what the page already holds.
  breakPlatform(journey.sandbox, { connection: 'cut' });
  const dialog = page.getByRole('dialog');
  // Without an answer, Next must show an error and stay on the same questions.
  await button(page, 'Next').click();
  await dialog.locator('.has-error').waitFor();
  await dialog.getByRole('radio', { name: '4 / 5' }).click();
  await dialog.getByText('The workshops').click();
  expect(await seriousA11yViolations(page)).toEqual([]);
  await button(page, 'Next').click();
  await dialog.getByText('Yes', { exact: true }).click();

  // Two steps are answered but nothing is sent. The rating, the workshops and the "Yes" aren't
  // entered again below, so they can only arrive if the device has kept them.
  await page.reload();
  await waitForApp(page);
  await button(page, 'Answer the survey').click();
  // A double click must count as one step. If it counted as two, the question awaited next would
  // be passed over, since its answer is already filled in.
  await button(page, 'Next').dblclick();
  await dialog.getByText('Will you come back?').waitFor();
  await button(page, 'Next').click();
  await dialog.getByLabel('What should we change?').fill('More <b>benches</b>');
  await button(page, 'Send').click();
  await thanks(page);
  // The thanks appear although the platform has nothing yet: the answer is still waiting on the
  // device.
  expect(answersTo('event')).toEqual([]);

  // Leaves the app before the connection returns, so that the answer has to be sent by a fresh
  // start from what was stored.
  await page.goto('about:blank');
  journey.sandbox.faults.length = 0;
  await page.goto(journey.sandbox.url);
  const whole = {
    personId: camille,
    rating: 4,
    liked: ['workshops'],
    again: true,
    text: 'More <b>benches</b>',
  };
  // An array in toMatchObject must also match in length, so a second copy of the answer would
  // fail.
  await expect.poll(() => answersTo('event')).toMatchObject([whole]);
  await expect.poll(() => unsentActions(page)).toEqual([]);
  // Counts the requests too, as a repeated one might not show in the records. The fallback to ''
  // is needed because JSON.stringify(undefined) gives undefined, which has no includes.
  const accepted = journey.sandbox.requests.filter(
    ({ body, status }) => status === 200 && JSON.stringify(body ?? '').includes('benches'),
  );
  expect(accepted).toHaveLength(1);
});

test('on a session’s page the evaluation keeps its place while the calendar button loads', async () => {
  const device = await journey.newDevice();
  const { promise: released, resolve: release } = withResolvers<void>();
  // Holds the calendar's script back until release is called, so the first measurement is certain
  // to precede the button that depends on it.
  await device.route('**/ics.js', async (route) => {
    await released;
    await route.continue();
  });
  const page = await journey.open('/en/sessions', { device });
  await page.getByText('A quay that floods on purpose').click();
  const evaluate = page.locator('.sessiondetailpage').getByRole('button', { name: 'Evaluate' });
  const place = await evaluate.boundingBox();
  release();
  await page.getByRole('button', { name: 'Add the session to my calendar' }).waitFor();
  expect(await evaluate.boundingBox()).toEqual(place);
});

test('a session is evaluated from the agenda, and the answer corrected from its page', async () => {
  const page = await journey.open('/en', { viewport: desktop });
  await signIn(page, 'Camille');
  const dialog = page.getByRole('dialog');
  await page.goto(`${journey.sandbox.url}/en/me/agenda`);
  await page.locator('.agendarow').getByRole('button', { name: 'Evaluate' }).first().click();
  await dialog.getByRole('radio', { name: '5 / 5' }).click();
  // The test never removes this fault and expects the second Confirm to succeed, so it counts on
  // the first one using it up.
  journey.sandbox.faults.push({ path: '/survey/front/', status: 500 });
  await button(page, 'Confirm').click();
  await page.getByText('Check your connection').waitFor();
  // The rating isn't chosen again: the dialog has to stay open and filled in after the failure.
  await button(page, 'Confirm').click();
  await thanks(page);
  const [answer] = answersTo('session');
  expect(answer).toMatchObject({ rating: 5, relatedKind: 'Session' });

  await page.goto(`${journey.sandbox.url}/en/session/${answer?.relatedTo}`);
  await button(page, 'Evaluate').click();
  await dialog.getByLabel('A word for the speakers').fill('Bravo');
  await button(page, 'Confirm').click();
  await thanks(page);
  // One entry with both values shows that the correction replaced the first answer and kept its
  // rating, although only the comment was typed.
  expect(answersTo('session')).toMatchObject([{ rating: 5, comment: 'Bravo' }]);
});

test('a visitor posts an idea from a prefilled link, and leaves nothing on the device', async () => {
  const page = await journey.open('/fr/content/feedback?s_place=Chantenay');
  await page.getByLabel('Votre idée').fill('Des <i>arbres</i>');
  expect(await seriousA11yViolations(page)).toEqual([]);
  await button(page, 'Déposer mon idée').click();
  await page.locator('.endpage').getByText('Merci !').waitFor();
  // The place was never typed, so it can only come from s_place in the link. personId is null
  // because nobody has signed in.
  expect(answersTo('ideas')).toMatchObject([
    { place: 'Chantenay', idea: 'Des <i>arbres</i>', personId: null },
  ]);
  // Searches for a piece without quotes, which reads the same even if a stored value is JSON
  // inside JSON.
  expect(await page.evaluate(() => JSON.stringify(localStorage).includes('Des <i>'))).toBe(false);
  await button(page, 'Répondre au questionnaire').click();
  await page.getByText('Vous devez être connecté pour donner votre avis.').waitFor();
});

test('only an evaluation summary loads the scripts of the charts and the word cloud', async () => {
  const device = await journey.newDevice(desktop);
  // Holds promises because the listener can't wait for a body. One that can't be read counts as
  // empty instead of failing the test.
  const scripts: Promise<string>[] = [];
  device.on('response', (response) => {
    if (response.request().resourceType() === 'script') scripts.push(response.text().catch(() => ''));
  });
  async function loadedCharts() {
    // Covers only the scripts that have responded by the time of the call, hence the wait for a
    // word of the summary before the second check.
    const code = (await Promise.all(scripts)).join();
    return ['livebars', 'livepie', 'tagcloud'].filter((className) => code.includes(className));
  }
  const page = await journey.open('/en/content/feedback', { device });
  await signIn(page, 'Inès');
  await button(page, 'Answer the survey').waitFor();
  await page.evaluate(() => window.velmar?.navigate?.('me'));
  await page.getByRole('link', { name: 'Speaker access' }).click();
  await button(page, /Evaluation/).waitFor();
  expect(await loadedCharts()).toEqual([]);
  await button(page, /Evaluation/).click();
  await page.getByRole('dialog').getByText('inspiring').waitFor();
  expect(await loadedCharts()).toHaveLength(3);
});
