/*
 * Follows demo lives on two screens at once, a visitor's phone and a projector's wall, while
 * callLive plays the speaker. The first test takes one live from closed to started, voted on,
 * moderated, reset and restyled, so its steps build on each other. The second opens a restricted
 * live, where the phone is asked to sign in and the wall for an access code. What one screen or
 * the speaker does reaches the other screen with a delay, so most checks poll or wait.
 */
import { expect, test } from 'vitest';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { startJourney } from '../browser.ts';
import { callLive } from './liveCalls.ts';

const journey = startJourney({ motion: true });

const projector = { width: 1920, height: 1080 };
/**
 * Binds the calls to the opening live and, as no token is passed, to its speaker.
 */
const board = <T>(path: string, body?: object) => callLive<T>(journey.sandbox, liveIds.opening, path, body);
const openWall = (liveId: string) =>
  journey.open(`/livesessionwall/${liveId}?_chromeless=1`, { viewport: projector });

test('a phone follows the live from the teaser on, and the second screen shows what it sends', async () => {
  const { travel, questions } = openingSteps;
  await board('POST stop');
  const [phone, wall] = await Promise.all([journey.open('/'), openWall(liveIds.opening)]);
  // It has run already, so nobody is invited any more.
  await wall.getByRole('heading', { name: 'This live session is closed.' }).waitFor();
  const teaser = phone.locator('.bloc-teaserlivesession');
  // The wall's closed message has been awaited first, so the live is known to be stopped when the
  // missing teaser is checked.
  expect(await teaser.count()).toBe(0);
  // Repeated, as nothing tells when the phone has joined the event on the hub.
  await expect.poll(() => board('POST start').then(() => teaser.count())).toBe(1);
  await teaser.getByRole('button', { name: 'Take part' }).tap();

  const bikeVotes = wall.locator('.liveanswer', { hasText: 'By bike' }).locator('.liveanswer-votes');
  // The demo data starts at 15 votes; waiting for that number first makes sure that the 16 below
  // comes from the phone's tap.
  await expect.poll(() => bikeVotes.textContent()).toBe('15');
  await phone.getByLabel('By bike').tap();
  await phone.getByRole('button', { name: 'Confirm' }).tap();
  await expect.poll(() => bikeVotes.textContent()).toBe('16');
  await phone.reload();
  // The visitor's own answer must still be marked after a reload.
  await phone.locator('.user-answer', { hasText: 'By bike' }).waitFor();
  await board(`POST endcurrent/${travel.id}`);
  // The label and the count are adjacent in the text, hence "By bike16" without a space.
  await phone.locator('.livebar', { hasText: 'By bike16' }).waitFor();
  await wall.getByRole('img', { name: /By bike: 30%/ }).waitFor();

  // Both screens miss the change of step, and catch up when they reconnect.
  journey.sandbox.hub.silence(true);
  await board(`POST setcurrent/${questions.id}`);
  journey.sandbox.hub.cut();
  journey.sandbox.hub.silence(false);
  // Contains a tag and a bare "<", so finding the whole string by its text proves that it is shown
  // as written and not parsed as markup.
  const text = '<img src=x onerror=alert(1)> Is 1 < 2?';
  await phone.getByRole('textbox', { name: 'Your message' }).fill(text);
  await phone.getByRole('button', { name: 'Send' }).tap();
  await phone.getByText('Sent.').waitFor();
  // Waits for another message to be on the wall; otherwise the count of 0 below could just mean
  // that nothing has been drawn yet.
  await wall.locator('.livemessage').first().waitFor();
  expect(await wall.getByText(text).count()).toBe(0);

  // The last answer in the list is taken to be the one just sent, so nobody else may send one in
  // between.
  const sent = (await board<{ id: string }[]>(`GET answers/${questions.id}?status=0`)).at(-1);
  await board(`POST answer/${questions.id}/${sent?.id}/2`);
  await wall.locator('.livemessagewall').getByText(text).waitFor();
  // The message is already on the wall of messages; this call makes it the shown question too.
  await board(`POST secondscreendata/${questions.id}`, { showQuestion: sent });
  await wall.locator('.shownquestion').getByText(text).waitFor();
  await expect.poll(() => seriousA11yViolations(phone)).toEqual([]);
  await expect.poll(() => seriousA11yViolations(wall)).toEqual([]);

  // After a reset the phone, which has joined the live again, may vote anew.
  await board('POST reset');
  await board(`POST setcurrent/${travel.id}`);
  await phone.getByLabel('By bike').waitFor();
  // The reset clears the earlier votes as well as the phone's own choice.
  await expect.poll(() => bikeVotes.textContent()).toBe('0');

  // The live's own style sheet neither restyles nor covers the app around it.
  const customCSS = `.livesession { position: fixed; inset: 0; z-index: 9999 }
    .livesession, .app-header { cursor: wait }`;
  await board('POST update', { allowAnonymous: true, configuration: JSON.stringify({ customCSS }) });
  await phone.reload();
  const cursorOf = (selector: string) =>
    phone.locator(selector).evaluate((element) => getComputedStyle(element).cursor);
  // Seeing the sheet at work inside the live comes first; without it, the check on the header
  // would also pass before the sheet has loaded.
  await expect.poll(() => cursorOf('.livesession')).toBe('wait');
  expect(await cursorOf('.app-header')).not.toBe('wait');
  // Playwright taps only when the button itself would receive the tap, so a live that covers it
  // makes this time out after 2 seconds.
  await phone.getByRole('button', { name: 'Open the menu' }).tap({ timeout: 2000 });
});

test('a restricted live asks a visitor to sign in, and its second screen for the access code', async () => {
  const publicPath = `/rive-neuve/livesession/${liveIds.workshop}`;
  const [phone, wall] = await Promise.all([journey.open(publicPath), openWall(liveIds.workshop)]);
  await phone.getByText('You must be logged in to join this live session.').waitFor();
  const code = wall.getByLabel('Please enter the access code:');
  // The wrong code goes in with Enter and the right one with the button, so both ways of
  // submitting are used, and an error must not block a second try.
  await code.fill('1357');
  await code.press('Enter');
  await wall.getByText('This access code is not correct.').waitFor();
  await code.fill('2468');
  await wall.getByRole('button', { name: 'Open the second screen' }).click();
  // The image is found by its accessible name, which has to be the full address for joining this
  // live.
  const joinUrl = `${journey.sandbox.url}/livesession/${liveIds.workshop}`;
  await wall.getByRole('img', { name: joinUrl }).waitFor();
});
