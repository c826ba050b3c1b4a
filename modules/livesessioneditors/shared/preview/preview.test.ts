/*
 * Pins down the numbers of the sample data and of the frame's fit, using bare steps that hold just
 * the fields these functions read.
 */
import { expect, it } from 'vitest';
import type { LiveSessionStep } from '#modules/livesession/shared/liveRecords.ts';
import { fitFrame } from './fitFrame.ts';
import { getSecondScreenFakeData, getUserFakeData } from './stepFakeData.ts';

/**
 * Each letter of `ids` becomes one item, so 'abc' makes three choices.
 */
const question = (ids: string, template = {}): LiveSessionStep => ({
  id: 'q1',
  stepKind: 'ClosedQuestion',
  template: { ...template, items: [...ids].map((id) => ({ id })) },
});

it.each([
  ['abcde', [30, 28, 26, 16, 0]],
  ['ab', [54, 46]],
  ['a', [100]],
  ['', []],
])('shares 100 sample votes among "%s"', (ids, totals) => {
  const answers = getSecondScreenFakeData(question(ids))?.answers;
  expect(Object.values(answers!).map((answer) => answer?.total)).toEqual(totals);
});

// Without `multiselect` one choice is picked; with it, `maxSelected` decides, and leaving that out
// picks none.
it.each([
  [{}, ['a']],
  [{ multiselect: true, maxSelected: 2 }, ['a', 'b']],
  [{ multiselect: true }, []],
])('picks sample choices for %j', (template, selected) => {
  expect(getUserFakeData(question('abc', template))).toEqual([
    { liveSessionStepId: 'q1', answer: { selected } },
  ]);
});

// At 800 wide the height is 450. Only full screen lets a space 300 high shrink it further, to a
// width of 533.
it.each([
  [800, 300, false, [800, 450]],
  [800, 300, true, [533, 300]],
  [800, 900, true, [800, 450]],
  [2500, 2000, true, [1920, 1080]],
])('fits 1920 x 1080 into %i x %i (full screen: %s)', (width, height, fullscreen, expected) => {
  const frame = fitFrame({ width: 1920, height: 1080 }, { width, height }, fullscreen);
  expect([frame.width, frame.height].map(Math.round)).toEqual(expected);
});
