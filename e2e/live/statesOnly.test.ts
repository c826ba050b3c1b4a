/*
 * Takes a live from closed to stopped with three pages open at once: an attendee's phone, the
 * speaker's board and the second screen. What is done on one page is awaited on another, so each
 * wait proves that a change has travelled through the hub. The steps build on each other and
 * cannot be reordered.
 */
import { test } from 'vitest';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import type { StoredLive } from '#sandbox/live/liveState.ts';
import { button, desktop, signInFromPrompt, startJourney } from '../browser.ts';
import { callLive } from './liveCalls.ts';

const journey = startJourney({ strict: true });

test('a live runs on a hub that tells its states only', async () => {
  const { sandbox } = journey;
  // The live starts out closed, and its access code is the one typed on the second screen below.
  const live = sandbox.platform.events[0]!.put('livesession', {
    id: liveIds.opening,
    isActive: false,
    secondScreenPwd: '2468',
  }) as unknown as StoredLive;
  // The speaker may not read the access code.
  sandbox.faults.push({ path: 'secondscreenpwd', status: 403, times: 0 });
  const [phone, board] = await Promise.all([
    journey.open(`/livesession/${liveIds.opening}`),
    journey.open(`/livesessionboard/${liveIds.opening}`, { viewport: desktop }),
  ]);
  await signInFromPrompt(board, 'Inès');
  await board.locator('.livesessionboard-toolbar').waitFor();
  // Opened in the board's context, so it shares the speaker's sign-in.
  const wall = await journey.open(`/livesessionwall/${liveIds.opening}?_chromeless=1`, {
    device: board.context(),
  });
  await wall.getByLabel('Please enter the access code:').fill('2468');
  await button(wall, 'Open the second screen').click();
  // The second screen is open before the start, so it has to learn of all that follows.
  await wall.getByText('This live session is closed.').waitFor();

  // The phone learns of this step when it starts.
  await callLive(sandbox, live.id, 'POST add/OpenTextQuestion', {
    template: JSON.stringify({ question: { en: 'What next?' } }),
    secondScreen: JSON.stringify(openingSteps.questions.secondScreenBehavior),
  });
  await button(board.locator('.livesessionboard-toolbar'), 'Start').click();
  await board.getByRole('button', { name: /Trajet/ }).click();
  await phone.getByLabel('By bike').tap();
  await button(phone, 'Confirm').tap();
  // Label and count follow each other directly in this text, while the board's pattern allows
  // something between them.
  await wall.locator('.liveanswer', { hasText: 'By bike16' }).waitFor();
  await board.locator('.resultcard', { hasText: /By bike.*16$/ }).waitFor();

  // The question added above is expected at the end of the list.
  await button(board.locator('.stepitem').last(), 'Start').click();
  await phone.getByRole('textbox', { name: 'Your message' }).fill('A bridge?');
  await button(phone, 'Send').tap();
  // An answer reaches the second screen's messages once published, and its shown question only
  // after "Show".
  await button(board.locator('.opentextanswer', { hasText: 'A bridge?' }), 'Publish').click();
  await wall.locator('.livemessage', { hasText: 'A bridge?' }).waitFor();
  await button(board, 'Show').click();
  await wall.locator('.shownquestion', { hasText: 'A bridge?' }).waitFor();
  await button(board, 'Hide the question').click();
  await wall.locator('.shownquestion').waitFor({ state: 'detached' });
  await button(board.locator('.livesessionboard-toolbar'), 'Stop').click();
  await phone.getByText('No question at the moment').waitFor();
});
