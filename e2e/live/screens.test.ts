/*
 * Lays out steps of one sandboxed live at many sizes and measures what the browser makes of them:
 * parts that overlap or leave the screen, the size of type, contrast, and whether a question stays
 * in view. Most tests go through showStep, which builds a closed question with votes and hands it
 * to run, and run stores it and tells open pages through the hub. The tests reuse the same live,
 * so each puts its own step in place before it measures. Redrawing takes time, so a test waits for
 * a text of the new step first and then polls its measurement.
 */
import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import type { AnswerBody, LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import type {
  StepBehavior,
  StepContentItem,
  StepDisplay,
} from '#modules/livesession/shared/stepDocuments.ts';
import { liveIds, openingSteps } from '#sandbox/demo/live/lives.ts';
import { area, step } from '#sandbox/demo/live/steps.ts';
import { seriousA11yViolations } from '../accessibility.ts';
import { startJourney } from '../browser.ts';
import { smallestLine, unreadableParts } from './screenParts.ts';

const journey = startJourney();

const screens = [
  { width: 1920, height: 1080 },
  { width: 1280, height: 720 },
];
/**
 * With its 93 characters it is long enough to be cut to each length used below, of which the
 * longest is 90.
 */
const sentence =
  'The river that runs under our town should come back to light, with room to swim and to picnic';

const question: StepContentItem = { showAs: 'question' };
const answerForm: StepContentItem = { showAs: 'answer' };
/**
 * An image without any drawing still has a size, and the size is what matters for the layout.
 */
const landscape = '<svg xmlns="http://www.w3.org/2000/svg" width="800" height="450"/>';
/**
 * The picture is part of its own address, so showing it needs no request.
 */
const picture: StepContentItem = {
  showAs: 'picture',
  config: { src: `data:image/svg+xml,${encodeURIComponent(landscape)}` },
};
const answers: StepContentItem = { showAs: 'answers', config: { showColor: true, showPercent: true } };
const compact: StepContentItem = { showAs: 'answers', config: { showCompact: true } };
/**
 * Mapping over a tuple gives a plain array, whose items could be undefined for the compiler. The
 * cast restores the four places.
 */
const [ring, columns, bars, cloud] = (
  ['piechart', 'barchart', 'barcharthorizontal', 'tagcloud'] as const
).map((showAs): StepContentItem => ({ showAs })) as [
  StepContentItem,
  StepContentItem,
  StepContentItem,
  StepContentItem,
];

const contents = [
  [answers],
  [compact],
  [ring],
  [columns],
  [bars],
  [cloud],
  [answers, ring],
  [columns, compact],
  [ring, columns],
  [answers, ring, columns],
];
/**
 * Ten contents in three layouts make 30 displays. The last layout shows the content in both
 * columns, beside the question and below it, which leaves the least room.
 */
const displays = contents.flatMap((section): StepDisplay[] => [
  { layout: null, header: area(question), section: area(...section) },
  { layout: { type: 'split30' }, header: area(question), section: area(...section) },
  { layout: { type: 'split50' }, header: area(...section), section: area(question, ...section) },
]);

/** Makes a step with answers the only one of the live, and runs it. */
function run(made: LiveSessionStep, answers: AnswerBody[], isEnded = false): void {
  const event = journey.sandbox.platform.event('rive-neuve')!;
  // The id joins the step and the position, so running a step again under the same id replaces its
  // answers instead of adding to them.
  for (const [index, answer] of answers.entries())
    event.put('liveanswer', {
      id: `${made.id}:${index}`,
      liveSessionId: liveIds.opening,
      liveSessionStepId: made.id,
      answer,
    });
  // Replaces the list of steps, so no step of the demo or of an earlier test is left. The
  // configuration is emptied as well, so a test with its own CSS has to store that afterwards.
  event.put('livesession', {
    id: liveIds.opening,
    isActive: true,
    configuration: {},
    liveSessionSteps: [{ ...made, isActive: true, isEnded }],
  });
  // Sent after the records are written, so that a page that reacts by reading the live finds the
  // new step.
  journey.sandbox.hub.live.sendRefresh(liveIds.opening);
  journey.sandbox.hub.live.sendState(event, liveIds.opening);
}

function showStep(
  number: number,
  choiceCount: number,
  length: number,
  display: StepDisplay,
  attendee?: StepBehavior,
  isEnded?: boolean,
): void {
  const choices = Array.from({ length: choiceCount }, (_none, position) => {
    // The position comes first so that texts stay distinct when they are cut: with a length of 10
    // the first two are "1 The rive" and "2 The rive". Tests that look for "14 The river" need a
    // length of at least 12.
    const text = `${position + 1} ${sentence}`.slice(0, length);
    return { en: text, fr: text };
  });
  const made = step(liveIds.opening, 'ClosedQuestion', 'Fit', {
    question: { en: `${number}. ${sentence}`.slice(0, length + 10), fr: '' },
    choices,
    secondScreen: { display },
    ...(attendee && { attendee }),
  });
  // All choices have a vote, and the first ones more.
  const ids = made.template?.items?.map(({ id }) => id) ?? [];
  // With five choices the votes select one, two and five of them, so the first choice gets 3
  // votes, the second 2 and the others 1.
  const votes = [1, 2, ids.length].map((count) => ({ selected: ids.slice(0, count) }));
  run(made, votes, isEnded);
}

test('no choice, chart or question leaves the second screen or covers another', async () => {
  const wall = await journey.open(`/livesessionwall/${liveIds.opening}?_chromeless=1`, {
    viewport: screens[0]!,
  });
  let number = 0;
  // 30 displays with three sizes of text give 90 steps on one open page. This also checks that
  // nothing of the step before disturbs the next.
  for (const [index, display] of displays.entries()) {
    // The sizes alternate from one display to the next. With three layouts for each content, each
    // layout meets both sizes in the course of the loop.
    await wall.setViewportSize(screens[index % screens.length]!);
    for (const [choiceCount, length] of [
      [2, 10],
      [5, 50],
      [12, 80],
    ] as const) {
      number++;
      showStep(number, choiceCount, length, display);
      // Without this the poll could measure the step before, find it readable and pass. The number
      // is not reset for a new display, so the wait cannot match the question that is still shown.
      await wall.locator('.step-question', { hasText: `${number}.` }).waitFor();
      const name = `${choiceCount} choices of ${length} characters, ${JSON.stringify(display)}`;
      await expect.poll(() => unreadableParts(wall), { message: name }).toEqual([]);
    }
  }

  // Long words that offer no space to break at, a short one, and a whole sentence given as one
  // keyword.
  const keywords = [
    'Donaudampfschifffahrtsgesellschaft',
    'Überschwemmungsschutzmaßnahmen',
    'anticonstitutionnellement',
    'swim',
    sentence,
  ];
  const typed = step(liveIds.opening, 'OpenTextKeyword', 'Typed', { question: { en: 'In a word?', fr: '' } });
  run(
    typed,
    keywords.map((keyword) => ({ keyword })),
  );
  await wall.getByText('anticonstitutionnellement').waitFor();
  await expect.poll(() => unreadableParts(wall)).toEqual([]);
});

const beside: StepDisplay['layout'] = { type: 'split30' };

test('the type on a full second screen is as large as its room allows', async () => {
  const wall = await journey.open(`/livesessionwall/${liveIds.opening}?_chromeless=1`, {
    viewport: screens[0]!,
  });
  // The first number in a row tells how many lines of the smallest type would fill the screen's
  // height. With 32 on a screen of 1080 pixels, a line has to be higher than 33.75 pixels, and
  // with 35 higher than about 30.9.
  for (const [index, [lines, choiceCount, length, part, layout, ...section]] of (
    [
      [32, 5, 50, '.liveanswer-title', null, answers],
      [32, 12, 80, '.liveanswer-title', beside, answers],
      [32, 12, 80, '.livetagcloud', beside, cloud],
      [32, 5, 50, '.livebar-title', null, answers, ring, columns],
      [35, 5, 50, '.livebar-title', beside, answers, ring, columns],
    ] as const
  ).entries()) {
    showStep(index, choiceCount, length, { layout, header: area(question), section: area(...section) });
    await wall.locator('.step-question', { hasText: `${index}.` }).waitFor();
    await expect
      .poll(() => smallestLine(wall, part), { message: `${choiceCount} choices, ${part}` })
      .toBeGreaterThan(1 / lines);
  }
});

/** Expects a question below the top of its screen, although that has been scrolled. */
async function expectInView(question: Locator): Promise<void> {
  // Both values come from one call in the page, so they belong to the same moment.
  const [scrolledBy, distance] = await question.evaluate((element) => {
    const screen = element.closest('.livesession-stepholder') as HTMLElement;
    return [screen.scrollTop, element.getBoundingClientRect().top - screen.getBoundingClientRect().top];
  });
  // Shows that the screen really was scrolled. On a step that fits without scrolling, the next
  // line would hold for any layout.
  expect(scrolledBy).toBeGreaterThan(100);
  expect(distance).toBeGreaterThan(0);
}

test.each([
  ['a phone', { width: 390, height: 844 }],
  ['a phone held sideways', { width: 844, height: 390 }],
  ['a laptop', { width: 1280, height: 720 }],
])('the question stays in view on %s, and in its place after the vote', async (_name, viewport) => {
  // Fourteen choices make the step longer than each of the three viewports, so that reaching
  // Confirm needs scrolling.
  showStep(1, 14, 50, { section: area(answers) });
  const page = await journey.open(`/livesession/${liveIds.opening}`, { viewport });
  const question = page.locator('.livesession-stepholder:not([inert]) .step-question');
  // Rounded so that fractions of a pixel do not matter. A missing question gives -1, which cannot
  // pass for its real place.
  const top = async () => Math.round((await question.boundingBox())?.y ?? -1);
  const lastChoice = page.getByLabel('14 The river');
  await lastChoice.waitFor();
  const before = await top();

  await lastChoice.check();
  await page.getByRole('button', { name: 'Confirm' }).scrollIntoViewIfNeeded();
  await expectInView(question);
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByText('You answered:').waitFor();
  // The position was taken before scrolling, so the page has to bring the question back to where
  // it was once the answer is shown.
  await expect.poll(top).toBe(before);
});

test.each([
  ['a dark step', '.livesession-step { background: #14213d; color: #fff }'],
  [
    'a dark body',
    'body { min-height: 100vh; background: #111 } .livesession-step { background: none; color: #fff }',
  ],
  ['a centred body', 'body { position: relative; display: grid; place-items: center; height: 100vh }'],
  ['a gradient', '.livesession-step { background: linear-gradient(#14213d, #5a189a); color: #fff }'],
])('phones can read and send all of a live with %s', async (_name, customCSS) => {
  const accent = { text: { en: 'Vote now', fr: '' }, useAccentColor: true };
  const header = area({ showAs: 'text', config: accent }, question);
  // The second screen gets no display of its own. The header goes to the attendee's side, since
  // the phone is what this test reads.
  showStep(1, 14, 50, {}, { display: { header } });
  // Has to follow showStep, because run stores an empty configuration and would take the CSS away
  // again.
  journey.sandbox.platform
    .event('rive-neuve')!
    .put('livesession', { id: liveIds.opening, configuration: { customCSS } });
  const page = await journey.open(`/livesession/${liveIds.opening}`);
  expect(await seriousA11yViolations(page)).toEqual([]);
  // Choosing changes the colours of the choice and brings Confirm into use, so the contrast is
  // checked once more after it.
  await page.getByLabel('14 The river').check();
  expect(await seriousA11yViolations(page)).toEqual([]);
  // A tap waits until the button can receive it. The short limit makes the test fail soon when the
  // custom CSS leaves Confirm covered or out of reach.
  await page.getByRole('button', { name: 'Confirm' }).tap({ timeout: 2000 });
  await page.getByText('You answered:').waitFor();
});

test('a chart with its titles, and the poke button, fit on a phone held sideways', async () => {
  // The step is already ended, so the phone shows the chart that is set for after the end.
  showStep(1, 5, 14, {}, { afterEnd: { section: area(columns) } }, true);
  const page = await journey.open(`/livesession/${liveIds.opening}`, {
    viewport: { width: 844, height: 390 },
  });
  await page.locator('.livebar').last().waitFor();
  await expect.poll(() => unreadableParts(page)).toEqual([]);

  // The page stays open and changes to the other step by the message from the hub.
  run(openingSteps.poke, []);
  const edge = async (part: Locator) => {
    const box = await part.boundingBox();
    // Without a box the edge is NaN, and no comparison with NaN holds, so the poll goes on until
    // both parts are there.
    return (box?.y ?? Number.NaN) + (box?.height ?? 0);
  };
  const button = page.getByRole('button', { name: 'Poke' });
  await button.waitFor();
  await expect
    .poll(async () => (await edge(page.locator('.livesession-steps'))) - (await edge(button)))
    .toBeGreaterThan(0);
});

test.each<[string, StepDisplay]>([
  ['under a picture', { header: area(picture, question), section: area(answerForm) }],
  ['in one area with the choices', { header: null, section: area(picture, question, answerForm) }],
])('a question %s stays in view', async (_name, display) => {
  // The given display is spread last, so its header and section decide where the picture, the
  // question and the choices go.
  showStep(1, 14, 50, { section: area(answers) }, { display: { layout: null, ...display } });
  const page = await journey.open(`/livesession/${liveIds.opening}`);
  await page.getByLabel('14 The river').check();
  await page.getByRole('button', { name: 'Confirm' }).scrollIntoViewIfNeeded();
  await expectInView(page.locator('.livesession-stepholder:not([inert]) .step-question'));
});

test('the wall cuts a long message only when others need its room; each gets its turn, the newest first', async () => {
  const event = journey.sandbox.platform.event('rive-neuve')!;
  const made = step(liveIds.opening, 'OpenTextQuestion', 'Wall', {
    question: { en: sentence, fr: '' },
  });
  // A higher number means a later date, by one second each, so the newest message is the one with
  // the highest number. It stores without telling the wall, and the caller sends the state once
  // after a whole batch.
  const publish = (number: number, text = sentence) =>
    event.put('liveanswer', {
      id: `message${number}`,
      liveSessionId: liveIds.opening,
      liveSessionStepId: made.id,
      answer: { question: `#${number} ${text}` },
      answerDate: new Date(number * 1000).toISOString(),
      status: 'Published',
    });
  publish(1, sentence.repeat(5));
  event.put('livesession', {
    id: liveIds.opening,
    isActive: true,
    liveSessionSteps: [{ ...made, isActive: true }],
  });

  const device = await journey.newDevice(screens[0]!);
  // Installed before the page opens, so that the wall's timers run on the clock that the test
  // moves forward later.
  await device.clock.install();
  const wall = await journey.open(`/livesessionwall/${liveIds.opening}?_chromeless=1`, { device });
  const shown = () =>
    wall
      .locator('.livemessage')
      .evaluateAll((messages) =>
        messages
          .filter((message) => message.getBoundingClientRect().right < innerWidth)
          .map((message) => Number(/#(\d+)/.exec(message.textContent)?.[1])),
      );
  const hiddenLines = () =>
    wall
      .getByText(/^#1 /)
      .evaluate(({ scrollHeight, clientHeight }) => Math.round((scrollHeight - clientHeight) / 20));
  await expect.poll(hiddenLines).toBe(0);

  // One in each column leaves no room for the fourth, so they take all of it.
  for (let number = 2; number <= 4; number++) publish(number, sentence.repeat(5));
  journey.sandbox.hub.live.sendState(event, liveIds.opening);
  await expect.poll(shown).toEqual([4, 3, 2]);
  const freeShare = await wall.locator('.livemessagewall').evaluate((around) => {
    // The gap below the first message as a share of the wall's height. Above 0 the message ends
    // inside the wall, and below 0.15 it has used nearly all the height.
    const { bottom, height } = around.getBoundingClientRect();
    return (bottom - around.querySelector('.livemessage')!.getBoundingClientRect().bottom) / height;
  });
  expect(freeShare).toBeGreaterThan(0);
  expect(freeShare).toBeLessThan(0.15);

  // Numbers 2 to 4 are stored again with a short text, while number 1 keeps its long one. With 30
  // messages in need of room, that one now has to be cut.
  for (let number = 2; number <= 30; number++) publish(number);
  journey.sandbox.hub.live.sendState(event, liveIds.opening);
  await expect.poll(async () => (await shown())[0]).toBe(30);
  expect(await hiddenLines()).toBeGreaterThan(0);

  const seen = new Set(await shown());
  // Nine turns of 12 seconds move the page's clock by 108 seconds without waiting that long. The
  // window changes size before each turn, so the rotation has to survive a new layout as well.
  for (let turn = 1; turn < 10; turn++) {
    await wall.setViewportSize(screens[turn % screens.length]!);
    // Taken after the resize, so that a difference comes from the passing of time and not from the
    // new size.
    const before = await shown();
    await device.clock.runFor(12_000);
    await expect.poll(shown).not.toEqual(before);
    for (const number of await shown()) seen.add(number);
  }
  // A set counts a message once however often it returns, so 30 means that each message had its
  // turn.
  expect(seen.size).toBe(30);

  // A new message goes straight to the first place, wherever the rotation has got to.
  publish(31);
  journey.sandbox.hub.live.sendState(event, liveIds.opening);
  await expect.poll(async () => (await shown())[0]).toBe(31);
});

test('keywords of one word keep it in one line on a phone, in two columns if they fit', async () => {
  const page = await journey.open(`/livesession/${liveIds.opening}`);
  const layoutOf = async (words: string[]) => {
    const choices = words.map((word) => ({ en: word, fr: word }));
    run(step(liveIds.opening, 'Keywords', 'Words', { question: { en: 'Which?', fr: '' }, choices }), []);
    // The page is reused for both pairs of words, so it has to show the new first word before
    // anything is measured.
    await page.getByLabel(words[0] as string).waitFor();
    return page.locator('.keywordsitem').evaluateAll((cards) => {
      const linesOf = (card: Element) => {
        const range = document.createRange();
        range.selectNodeContents(card.lastChild as ChildNode);
        // A range over text gives one rectangle for each line, so a word that breaks counts as 2.
        return range.getClientRects().length;
      };
      // Cards below each other share their left edge, so the number of different edges is the
      // number of columns.
      const columns = new Set(cards.map((card) => card.getBoundingClientRect().left)).size;
      return { columns, lines: Math.max(...cards.map(linesOf)) };
    });
  };
  expect(await layoutOf(['Participation', 'Accessibility'])).toEqual({ columns: 2, lines: 1 });
  // These words are too long for two columns, so the layout has to give up a column and not break
  // the word.
  expect(await layoutOf(['Stadtentwicklung', 'Kommunikation'])).toEqual({ columns: 1, lines: 1 });
});

test('a QR code is in the middle of its column on a projector of 4:3', async () => {
  const display: StepDisplay = {
    layout: { type: 'split50' },
    header: area(question),
    section: area({ showAs: 'qrcode' }),
  };
  showStep(1, 2, 10, display);
  const viewport = { width: 1024, height: 768 };
  const wall = await journey.open(`/livesessionwall/${liveIds.opening}?_chromeless=1`, { viewport });
  const box = await wall.locator('.liveqrcode canvas').boundingBox();
  // A precision of -1 allows a difference of less than 5 pixels from the middle, which is at 384.
  // A missing canvas gives 0 and fails.
  expect((box?.y ?? 0) + (box?.height ?? 0) / 2).toBeCloseTo(viewport.height / 2, -1);
});
