// @vitest-environment jsdom
import { act } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { WithPopoverManager } from '#app/components/overlays/PopoverManager.tsx';
import { type LogAppender, logging, RuntimeAppenders } from '#app/helpers/logging.ts';
import { LogLevels } from '#app/helpers/loggingLevels.ts';
import { writeTabText } from '#app/helpers/storage/keyValueStorage.ts';
import { textsOf } from '#app/testing/interactions.ts';
import { renderInApp } from '#app/testing/renderInApp.tsx';
import { defaultTemplates } from '#modules/livesession/shared/defaultTemplates.ts';
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { withLiveShapes } from '#modules/livesession/shared/liveShapes.ts';
import { LiveSessionContent } from '#modules/livesession/shared/player/LiveSessionContent.tsx';
import { SecondScreen } from '#modules/livesession/shared/secondScreen/SecondScreen.tsx';
import { getUserFakeData } from '#modules/livesessioneditors/shared/preview/stepFakeData.ts';
import { LiveSessionBoardStepEdit } from '#modules/livesessioneditors/shared/step/LiveSessionBoardStepEdit.tsx';
import { openingLive, openingSteps } from '#sandbox/demo/live/lives.ts';
import { type Random, randomFor } from '#sandbox/demo/random.ts';

/**
 * Shows the demo's steps with a value of another type in one place after another, as editors and imports leave them.
 * `SEED=7 npx vitest run --project unit imperfectSteps` changes others.
 */
const seed = process.env.SEED ?? 'steps with holes';

// jsdom lacks it.
document.adoptedStyleSheets = [];

/**
 * Filled by the appender and by the search for broken texts, and emptied after each screen.
 */
const errors: string[] = [];
const appender: LogAppender = {
  log: (_logger, message, level, args) => {
    // `args` may be one value or a list; wrapping and flattening it covers both.
    const failure = [args].flat().find((arg) => arg instanceof Error);
    if (level === LogLevels.error) errors.push(`${message} ${failure?.message}`);
  },
};
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  errors.length = 0;
  // The appender is registered under a name first, because `addAppender` below finds it by that
  // name.
  RuntimeAppenders.Errors = appender;
  logging.level = 'error';
  logging.addAppender('Errors');
});

type Document = Record<string, unknown>;

const oddValues = [null, 'text', 7, {}, [null], { en: {} }];
/** Beside those that the demo's steps have. */
const optionalFields = [
  'style',
  'itemStyle',
  'html',
  'customCSS',
  'layout',
  'transition',
  'config',
  'content',
];

/**
 * Changes the document in place and returns where and how, such as "template.items = 7", so that a
 * failure names its cause. Array indexes count as names too, so the path can lead into a list.
 */
function spoil(document: Document, random: Random): string {
  // The ids and the two status flags stay as they are, so the step can still be found and shown as
  // the test intends.
  const names = Object.keys(document).filter((name) => !/^(id|liveSessionId|isActive|isEnded)$/.test(name));
  // One time in five, and whenever no other names are left, it takes an optional field, which the
  // document may not have yet.
  const name = random.pick(random.chance(0.8) && names.length ? names : optionalFields);
  const value = document[name];
  // Goes deeper four times out of five. `null` has the type 'object' as well, so it is ruled out
  // separately.
  if (typeof value === 'object' && value && random.chance(0.8))
    return `${name}.${spoil(value as Document, random)}`;
  // Cloned, so that a later change to the step can't alter the shared list of odd values.
  document[name] = structuredClone(random.pick(oddValues));
  return `${name} = ${JSON.stringify(document[name])}`;
}

/** Replaces what is on the screen. */
let show: (content: ReactNode) => void;

/**
 * Must be rendered before `show` is called, since rendering is what assigns it. `act` lets React
 * finish the update, effects included, before the test reads the page.
 */
function Screen() {
  const [content, setContent] = useState<ReactNode>(null);
  show = (next) => act(() => setContent(next));
  return <div className="host">{content}</div>;
}

/**
 * The live has this one step only, and the same object is the current step.
 */
const running = (step: LiveSessionStep, currentStepEnded = false) => ({
  livesessionid: openingLive.id,
  livesession: { ...openingLive, liveSessionSteps: [step] },
  isActive: true,
  currentStep: step,
  currentStepEnded,
});

function editorOf(step: LiveSessionStep, section: string): ReactNode {
  // Stored before the editor is mounted. The key makes each section a new mount, so that an editor
  // already open isn't reused for the next section.
  writeTabText('liveSelectedSection', section);
  return (
    <WithPopoverManager key={section}>
      {(popovermgr) => (
        <LiveSessionBoardStepEdit
          popovermgr={popovermgr}
          eventid="e1"
          languages={['en', 'fr']}
          livesession={openingLive}
          livesessionstep={step}
          datasource={{
            // These calls succeed and change nothing, so no error can come from saving.
            getLiveSession: async () => openingLive,
            updateStep: async () => {},
            restoreStep: async () => {},
          }}
          onUpdateLiveSession={() => {}}
        />
      )}
    </WithPopoverManager>
  );
}

/**
 * The names appear in the failure messages. The answers always come from the travel step, so for
 * other steps they belong to a different one.
 */
const screens: Record<string, (step: LiveSessionStep) => ReactNode> = {
  player: (step) => <LiveSessionContent {...running(step)} />,
  'player after an answer': (step) => (
    <LiveSessionContent {...running(step)} currentStepAnswers={getUserFakeData(openingSteps.travel)} />
  ),
  'player after the end': (step) => <LiveSessionContent {...running(step, true)} />,
  'second screen': (step) => <SecondScreen {...running(step)} />,
  'second screen after the end': (step) => <SecondScreen {...running(step, true)} />,
  'template editor': (step) => editorOf(step, 'template'),
  'preview of the phones': (step) => editorOf(step, 'attendeeBehavior'),
  'preview of the second screen': (step) => editorOf(step, 'secondScreenBehavior'),
};

it.each(Object.entries(openingSteps))(
  'costs the step "%s" no more than the odd value',
  async (name, step) => {
    // The step's name is part of the seed: the same seed repeats the same changes, and each step
    // has its own series whatever runs before it.
    const random = randomFor(`${seed} ${name}`);
    await renderInApp(<Screen />);
    const problems: string[] = [];
    for (let count = 0; count < 10; count++) {
      // A fresh copy for each round, so that every problem comes from a single change.
      const copy = structuredClone(step);
      const change = spoil(copy as never, random);
      const { liveSessionSteps } = withLiveShapes({ id: 'l1', liveSessionSteps: [copy] });
      for (const [name, render] of Object.entries(screens)) {
        show(render(liveSessionSteps![0]!));
        // Finds values that were printed as they are, with up to 20 characters on either side to
        // show the place.
        const text = /.{0,20}(undefined|NaN|\[object Object\]).{0,20}/.exec(document.body.textContent ?? '');
        if (text) errors.push(text[0]);
        // `splice(0)` takes all errors out, so that the next screen isn't blamed for them.
        problems.push(...errors.splice(0).map((error) => `${change} in the ${name}: ${error}`));
      }
    }
    // Collected and compared at the end, so one run lists the problems of all ten changes.
    expect(problems).toEqual([]);
  },
);

it.each(Object.entries(defaultTemplates))('reads a new %s as it was written', (_kind, builders) => {
  const { template, attendee, secondscreen } = builders;
  const step = {
    ...openingSteps.travel,
    template: template?.(['en']),
    attendeeBehavior: attendee?.(['en']),
    secondScreenBehavior: secondscreen?.(['en']),
  };
  // Reads a clone, so that a change made in place would not reach the expected step as well.
  const live = withLiveShapes({ id: 'l1', liveSessionSteps: [structuredClone(step)] });
  expect(live.liveSessionSteps).toEqual([step]);
});

it.each(Object.entries(screens))('keeps an unreadable step from ending the %s', async (_name, render) => {
  const { travel, wishes } = openingSteps;
  const display = { header: { content: 'text' }, section: { content: 'text' } };
  const behavior = { display, afterAnswer: display, afterEnd: display };
  // Not passed through `withLiveShapes`, so the number in place of the list of items reaches the
  // screens themselves.
  const unreadable = {
    ...travel,
    template: { items: 7 },
    attendeeBehavior: behavior,
    secondScreenBehavior: behavior,
  } as unknown as LiveSessionStep;
  await renderInApp(<Screen />);
  show(render(wishes));
  const usual = textsOf('.host');
  show(render(unreadable));
  // Proves that the step did fail; without this, the comparison below would hold for a step that
  // was simply shown.
  expect(errors).not.toEqual([]);
  show(render(wishes));
  // The screen must recover by itself: the readable step shows the same texts as before the
  // failure.
  expect(textsOf('.host')).toEqual(usual);
});
