/*
 * Drives the live board in real browsers against a sandboxed platform, and compares what the
 * speaker does there with what a phone, the wall and the stored record show. The tests share one
 * journey, so records that a test changes in the sandbox are there for the tests after it. Actions
 * go through the page, while votes, starts and removals by somebody else go through callLive or
 * straight into the platform's records. Most waits are on visible results, because a change
 * reaches the other screens some time after the click that caused it.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { button, desktop, signIn, signInFromPrompt, phone as smallScreen, startJourney } from '../browser.ts';
import { outagesOf } from '../outages.ts';
import { callLive } from './liveCalls.ts';

const journey = startJourney({ prefetch: true });

/**
 * Looks the record up at the moment of the call, so a caller first waits for the page to show that
 * its request is done.
 */
const storedLive = (id: string) => journey.sandbox.platform.events[0]!.get('livesession', id);
const toolbar = (board: Page) => board.locator('.livesessionboard-toolbar');

async function openBoard(liveId: string, name = 'Inès', device?: BrowserContext): Promise<Page> {
  const board = await journey.open(`/livesessionboard/${liveId}`, { viewport: desktop, device });
  await signInFromPrompt(board, name);
  return board;
}

/**
 * Waits for a disabled button in the panel's footer after the click. The tests read the stored
 * record right after this, so without the wait they could still see the old values.
 */
async function save(board: Page): Promise<void> {
  await button(board, 'Save').click();
  await board.locator('.editorpanel-footer button:disabled').waitFor();
}

/** Returns a function that tells which features' code the device has fetched, by a text that each of them holds. */
function watchCode(device: BrowserContext) {
  // Each mark is a text looked for in the fetched code. Renaming one of them in the app means
  // changing it here too. The order of the keys is also the order of the names in the result.
  const marks = { player: 'sendanswer', board: 'livesessionboard-items', editors: 'behavioreditor.step' };
  const files: Promise<string>[] = [];
  // The listener hears only requests made after it is attached, so watchCode has to be called
  // before the device opens its first page. Each script or style sheet is fetched a second time
  // from the test itself to read its text.
  device.on('request', (request) => {
    if (/\/assets\/.*\.(js|css)$/.test(request.url()))
      files.push(fetch(request.url()).then((file) => file.text()));
  });
  return async () => {
    // Covers the files requested up to this call, and waits for those whose text is still on its
    // way.
    const code = (await Promise.all(files)).join();
    // An empty array adds nothing in flatMap, so features that were not found drop out and the
    // rest keep the order of marks.
    return Object.entries(marks).flatMap(([feature, mark]) => (code.includes(mark) ? feature : []));
  };
}

test('a speaker builds and runs a live, which a phone and the second screen follow', async () => {
  const [laptop, handset] = await Promise.all([journey.newDevice(desktop), journey.newDevice()]);
  // Both devices are still without a page here, so their first requests are counted too.
  const [laptopCode, handsetCode] = [watchCode(laptop), watchCode(handset)];
  const whilePhoneIsOffline = await outagesOf(handset);
  const board = await openBoard(liveIds.closing, 'Inès', laptop);

  await button(board, 'Add').click();
  await board.getByRole('button', { name: /^closed question/i }).click();
  await button(board, 'Live settings').click();
  await board.getByLabel('Status').selectOption('Published');
  await board.getByRole('checkbox', { name: /not logged in/ }).click();
  await save(board);
  // The record is read from the platform and not from the board, which shows that the settings
  // were really stored.
  expect(storedLive(liveIds.closing)).toMatchObject({ status: 'Published', allowAnonymous: true });

  const [phone, wall] = await Promise.all([
    journey.open(`/livesession/${liveIds.closing}`, { device: handset }),
    journey.open(`/livesessionwall/${liveIds.closing}?_chromeless=1`, {
      viewport: { width: 1920, height: 1080 },
    }),
  ]);
  // The live is published but not started, so the phone can open it and yet gets no question.
  await phone.getByText('This live session is closed.').waitFor();

  await board.getByRole('button', { name: /^Step 1/ }).click();
  await board.getByRole('textbox', { name: /^Question en$/i }).fill('Back next year?');
  await board.getByRole('textbox', { name: 'Choice 1 en' }).fill('Of course');
  // Leaves four choices, which is the number the phone has to show once the step runs.
  await board.getByRole('group', { name: 'Choice 5' }).locator('.remove').click();
  // Adding a step reloads the live, which must leave the unsaved edits alone.
  await button(board, 'Add a step').click();
  await board.getByRole('button', { name: /^open question/i }).click();
  await board.getByRole('button', { name: /^Step 2/ }).waitFor();
  await expect.poll(() => seriousA11yViolations(board)).toEqual([]);

  await board.getByRole('tab', { name: 'Second screen' }).click();
  await button(board, 'Full screen').click();
  const fullScreen = board.getByRole('dialog', { name: 'Full screen' });
  await button(fullScreen, 'Edit').click();
  await button(fullScreen.locator('.step-section'), 'Add content').click();
  await button(board, 'Bar chart').click();
  // The block editor and the panel around it each have a Save button, so this one is looked up
  // inside the block editor.
  await button(board.locator('.bloceditor'), 'Save').click();
  await button(fullScreen.locator('.step-item-answers'), 'Remove').click();
  await fullScreen.locator('.livebar', { hasText: 'Of course' }).waitFor();
  await expect.poll(() => seriousA11yViolations(board)).toEqual([]);
  await button(fullScreen, 'Close').click();
  // The block editor has to be gone before save looks for a Save button in the whole board.
  await board.locator('.bloceditor').waitFor({ state: 'detached' });
  await save(board);

  await button(toolbar(board), 'Start').click();
  // The toolbar starts the live and this button starts its step. The phone is expected to show the
  // question after both.
  await button(board.locator('.stepmanage'), 'Start').click();
  await phone.getByText('Back next year?').waitFor();
  expect(await phone.locator('.closedquestionitem').count()).toBe(4);
  await phone.getByLabel('Of course').tap();
  await button(phone, 'Confirm').tap();
  // The title and the count are separate elements with no space between their texts, so one vote
  // for "Of course" reads as "Of course1".
  await wall.locator('.livebar', { hasText: 'Of course1' }).waitFor();
  // Title, share and count in a row: one vote out of one is 100.0 %, followed by the count 1.
  await board.locator('.resultcard', { hasText: 'Of course100.0 %1' }).waitFor();
  // The phone is the one client here. The open wall does not count, as the number drops to 0 when
  // the phone goes offline.
  await expect.poll(() => toolbar(board).locator('.nbclients').textContent()).toBe('1');

  await whilePhoneIsOffline(async () => {
    await expect.poll(() => toolbar(board).locator('.nbclients').textContent()).toBe('0');
    // The step changes while the phone cannot hear of it. Filling in "Your message" later works
    // only if the phone catches up after the outage.
    await button(board.locator('.stepitem').last(), 'Start').click();
    await board.locator('.stepitem.currentstep', { hasText: 'Step 2' }).waitFor();
  });

  // Read again here, because the second step was added through the board and its id is known only
  // from the stored record.
  const { liveSessionSteps } = storedLive(liveIds.closing) as unknown as LiveSession;
  // Nine drafts make a long list to review. Their dates lie 1 to 9 milliseconds after the start of
  // 1970, so they are older than the message the phone sends next.
  for (let number = 1; number <= 9; number++)
    journey.sandbox.platform.events[0]!.put('liveanswer', {
      id: `question${number}`,
      liveSessionId: liveIds.closing,
      liveSessionStepId: liveSessionSteps?.[1]?.id,
      answer: { question: `Question ${number}` },
      answerDate: new Date(number).toISOString(),
      status: 'Draft',
    });
  // Markup typed by an attendee has to appear as plain characters. The board and the wall are
  // searched for this exact text, which would not be found if it were rendered as an image.
  const text = '<img src=x onerror=alert(1)> Same place?';
  await phone.getByRole('textbox', { name: 'Your message' }).fill(text);
  await button(phone, 'Send').tap();
  const card = board.locator('.opentextanswer', { hasText: text });
  await card.waitFor();
  // On a small screen too, the selected questions are not below all those to review.
  const selected = board.getByRole('heading', { name: 'Selected questions' });
  for (const screen of [smallScreen, { width: 1024, height: 768 }]) {
    await board.setViewportSize(screen);
    // The heading has to start in the upper half: above 384 pixels on the screen that is 768 high.
    // While it has no box the value is undefined, which fails the comparison, and the poll tries
    // again.
    await expect.poll(async () => (await selected.boundingBox())?.y).toBeLessThan(screen.height / 2);
  }
  await board.setViewportSize(desktop);
  await button(card, 'Publish').click();
  await button(card, 'Show').click();
  await wall.locator('.shownquestion').getByText(text).waitFor();
  await expect.poll(() => seriousA11yViolations(board)).toEqual([]);
  await button(board, 'Hide the question').click();
  await wall.locator('.shownquestion').waitFor({ state: 'detached' });

  // Asked at the end, so that code loaded late counts as well. An attendee's phone must not have
  // to download the board or its editors.
  expect(await laptopCode()).toEqual(['player', 'board', 'editors']);
  expect(await handsetCode()).toEqual(['player']);
});

test('unsaved settings survive a failed save and every way out, and saving keeps an unread access code', async () => {
  // This is the sandbox's own array, so pushing to it or emptying it changes how later requests
  // are answered.
  const { faults } = journey.sandbox;
  // She may run the live, but not read its access code.
  faults.push({ path: 'secondscreenpwd', status: 403, times: 0 }, { path: '/update', status: 500 });
  const board = await openBoard(liveIds.workshop);
  await button(board, 'Live settings').click();
  const title = board.getByLabel('Title', { exact: true });
  await title.fill('Maps');

  const question = board.getByRole('dialog', { name: 'Unsaved changes' });
  const link = board.getByRole('link', { name: 'Speakers' }).first();
  // Another step, starting the live and leaving the page would each drop the edit, so each has to
  // ask first. Answering No keeps the editor and its title for the next round.
  for (const wayOut of [
    board.getByRole('button', { name: /^Step 1/ }),
    button(toolbar(board), 'Start'),
    link,
  ]) {
    await wayOut.click();
    await button(question, 'No').click();
    // The dialog has to be gone before the next way out is clicked, or the click could meet the
    // old one.
    await question.waitFor({ state: 'detached' });
  }
  // Somebody else runs the live for a moment, which closes the editor.
  await callLive(journey.sandbox, liveIds.workshop, 'POST start');
  // The step's controls take the place of the settings, which proves that the editor was closed
  // with the edit still unsaved. The title is checked again after reopening it.
  await board.locator('.stepmanage').waitFor();
  await callLive(journey.sandbox, liveIds.workshop, 'POST stop');
  await button(board, 'Live settings').click();
  // Does not use the save helper, because this first attempt meets the fault on the update, and
  // the test waits for the error message instead.
  await button(board, 'Save').click();
  await board.getByText('That did not go through.').waitFor();
  expect(await title.inputValue()).toBe('Maps');
  expect(storedLive(liveIds.workshop)).toMatchObject({ title: 'Atelier : votre rivière', isActive: false });

  // The same click now succeeds although the list of faults is unchanged, so the fault on the
  // update struck once.
  await save(board);
  faults.length = 0;
  // The board could not read the access code, so it must not overwrite it with an empty one when
  // it saves the title.
  expect(storedLive(liveIds.workshop)).toMatchObject({ title: 'Maps', secondScreenPwd: '2468' });

  await board.reload();
  // The locators look their elements up at each use, so those made before the reload still work.
  // The settings are open again without another click.
  await title.fill('Not worth keeping');
  await link.click();
  await button(question, 'Yes').click();
  await board.waitForURL(/\/speakers$/);
});

test('a speaker finds her board, then reopens, resets, reorders and removes steps by keyboard on a tablet', async () => {
  const board = await journey.open('/', { viewport: desktop });
  await signIn(board, 'Inès');
  await button(board, 'See the session').click();
  // The wait for the popup is created before the click, since a window that opens earlier would be
  // missed.
  const openedWall = board.waitForEvent('popup');
  await button(board, 'Open the second screen').click();
  const wall = await openedWall;
  await wall.locator('.chromeless .secondscreen').getByText('How did you come here?').waitFor();
  await wall.close();
  await button(board, 'Manage my live').click();
  await toolbar(board).waitFor();
  await board.setViewportSize({ width: 820, height: 1180 });
  // Waits until an element that matches also has the focus. Somebody on a keyboard would otherwise
  // have to start from the top of the page after each change of view.
  const focused = (selector: string) => board.locator(`${selector}:focus`).waitFor();
  const titles = () => board.locator('.stepitem-title').allTextContents();
  const header = board.locator('.stepdetail-header');
  const manage = board.locator('.stepmanage');

  await header.press('Enter');
  await focused('.livesessionboard-toolbar button');
  await board.getByRole('button', { name: /^Step 3/ }).press('Enter');
  await focused('.stepdetail-header');
  await button(manage, 'Stop').press('Enter');
  // Waits for a Reopen button that is no longer busy, so that the key is not pressed while the
  // request to stop is still running.
  await manage.locator('button:not(.busy)', { hasText: 'Reopen' }).press('Enter');
  await button(manage, 'Stop').waitFor();

  await header.press('Enter');
  await button(board, 'More actions').press('Enter');
  await button(board, 'Reset everything').press('Enter');
  await button(board, 'Yes').press('Enter');
  await manage.getByText('Answers : 0').waitFor();
  // The confirmation that held the focus is gone, so the focus has to return to the menu it came
  // from.
  await focused('.moreactions');

  await button(toolbar(board), 'Stop').press('Enter');
  await button(board, 'Move down').first().press('Enter');
  // The first step is now second and its own button keeps the focus, so pressing Enter again would
  // move the same step further.
  await focused('.stepitem:nth-child(2) .movedown');
  await board.locator('.stepitem .remove').last().press('Enter');
  const left = ['Échauffement', 'Bienvenue', 'Trajet', 'Envies', 'En un mot'];
  await expect.poll(titles).toEqual(left);
  // The same titles after a reload show that the order and the removal were stored, not just
  // drawn.
  await board.reload();
  await expect.poll(titles).toEqual(left);
});

test('a speaker runs a live from a phone without losing a vote, while somebody else changes it', async () => {
  const { travel, word } = openingSteps;
  // Sends requests past the board under test, the way another device would.
  const elsewhere = (request: string, body?: object) =>
    callLive(journey.sandbox, liveIds.opening, request, body);
  await elsewhere('POST start');
  await elsewhere(`POST setcurrent/${travel.id}`);

  const board = await openBoard(liveIds.opening, 'Inès', await journey.newDevice());
  const header = board.locator('.stepdetail-header');
  const manage = board.locator('.stepmanage');
  await manage.getByText('How did you come here?').waitFor();
  await board.setViewportSize({ width: smallScreen.height, height: smallScreen.width });
  // Compares the lower edge of the first card with that of the panel that scrolls, to see that it
  // fits without scrolling on a phone held sideways.
  const isWhole = await manage
    .locator('.resultcard')
    .first()
    .evaluate((card) => {
      const panel = card.closest('.stepmanage-content') as HTMLElement;
      return card.getBoundingClientRect().bottom < panel.getBoundingClientRect().bottom;
    });
  expect(isWhole).toBe(true);
  await board.setViewportSize(smallScreen);
  await header.tap();
  await board.getByRole('button', { name: /Envies/ }).tap();
  await manage.getByText('What would you do by a river?').waitFor();
  const liveNow = board.getByRole('button', { name: /^Live now/ });
  // The demo data already holds votes, so the test remembers the count and expects one more
  // instead of a fixed number.
  const votes = Number(await liveNow.locator('span').textContent());
  await elsewhere(`POST ${travel.id}/somebody/en`, { selected: [travel.template?.items?.[0]?.id] });
  await expect.poll(() => liveNow.locator('span').textContent().then(Number)).toBe(votes + 1);
  await expect.poll(() => seriousA11yViolations(board)).toEqual([]);

  await liveNow.tap();
  await manage.getByText('How did you come here?').waitFor();

  // Without the hub, the phone learns of nothing but the responses to its own requests.
  journey.sandbox.hub.silence(true);
  // The hub is shared by the tests of this journey, so it is switched on again even when this test
  // fails halfway.
  onTestFinished(() => journey.sandbox.hub.silence(false));
  // The request that ends the step has its connection disturbed, with the hub silent as well.
  // Reopen has to appear all the same.
  journey.sandbox.faults.push({ path: 'endcurrent', connection: 'cutBody' });
  await button(manage, 'Stop').tap();
  await button(manage, 'Reopen').waitFor();
  await header.tap();
  // Created before the tap, so that a quick response is not missed. Once it has arrived, the
  // board's list is from before the removal that follows.
  const reload = board.waitForResponse((response) => {
    return response.request().method() === 'GET' && response.url().endsWith(`/front/${liveIds.opening}`);
  });
  await button(toolbar(board), 'Stop').tap();
  await reload;
  await elsewhere(`POST remove/${word.id}`);
  const titles = () => board.locator('.stepitem-title').allTextContents();
  // The board still lists the removed word, so the expected order is worked out without it. With
  // A, B, C left, moving the first one down gives B, A, C.
  const [first, second, ...others] = (await titles()).filter((title) => title !== word.title);
  await button(board, 'Move down').first().tap();
  await expect.poll(titles).toEqual([second, first, ...others]);
});

test('an attendee who opens the board changes nothing', async () => {
  await callLive(journey.sandbox, liveIds.opening, 'POST start');
  const board = await openBoard(liveIds.opening, 'Camille');
  // An attendee can press the button. The refusal comes as a message, and the stored live has to
  // be active still.
  await button(toolbar(board), 'Stop').click();
  await board.getByText('That was not accepted.').waitFor();
  expect(storedLive(liveIds.opening)).toMatchObject({ isActive: true });
});
