/*
 * Checks when `getStickyState` sticks, holds or releases the content, and at which `top`.
 */
import { expect, test } from 'vitest';
import { getStickyState, type StickyMeasures } from './stickyState.ts';

/**
 * With the placeholder at 400, relative content sticks from a `scrollTop` of 400 on.
 */
const scrolledTo = (scrollTop: number, more?: Partial<StickyMeasures>): StickyMeasures => ({
  distanceFromTop: 60,
  distanceFromBottom: 800,
  isFromContainer: true,
  container: { scrollTop, scrollHeight: 2000, fixedTop: 8 },
  placeholder: { offset: 400, left: 0, width: 390 },
  contentHeight: 50,
  ...more,
});

const relative = { relative: true };
const fromWindow = { isFromContainer: false };

// The last column is the expected `top`, where undefined means not stuck. An offset of 20 needs a
// distance of -20 or less, and 400 - 410 gives only -10. Near the end, 20 - 50 leaves -30, so the
// content is partly pushed out.
test.each([
  ['above its place', false, scrolledTo(399), relative, undefined],
  ['at its place', false, scrolledTo(400), relative, 8],
  ['within the top offset', false, scrolledTo(410), { ...relative, topOffset: 20 }, undefined],
  ['a window event does not stick it', false, scrolledTo(900, fromWindow), relative, undefined],
  ['a window event does not release it', true, scrolledTo(0, fromWindow), relative, 8],
  ['in a scrolled window', false, scrolledTo(0, { ...fromWindow, distanceFromTop: -1 }), {}, 0],
  [
    'near the container’s end',
    true,
    scrolledTo(0, { distanceFromTop: -700, distanceFromBottom: 20 }),
    {},
    -30,
  ],
  [
    'past the container’s end',
    true,
    scrolledTo(0, { distanceFromTop: -900, distanceFromBottom: 0 }),
    {},
    undefined,
  ],
])('%s', (_case, wasSticky, measures, options, top) => {
  const { isSticky, style } = getStickyState(wasSticky, measures, options);
  expect([isSticky, style.top]).toEqual([top !== undefined, top]);
});
