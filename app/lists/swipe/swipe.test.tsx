// @vitest-environment jsdom
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { advanceTimers } from '#app/testing/interactions.ts';
import { Swipeable, type SwipeableProps } from './Swipeable.tsx';
import { SwipeableViews } from './SwipeableViews.tsx';

const width = 300;
const row = () => document.querySelector('.swipeableviews-container') as HTMLElement;
const translation = () => Number.parseFloat(row().style.transform.replace('translateX(', ''));

beforeEach(() => {
  vi.useFakeTimers();
  // jsdom lays nothing out, so without this the width would be 0 and listenToSwipes would divide
  // by it.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue({ width } as DOMRect);
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The listener sits on the outer element, so the event must bubble; it must also be cancelable, or
 * `defaultPrevented` would stay false.
 */
function touch(type: string, pageX: number, pageY = 0) {
  const event = Object.assign(new Event(type, { bubbles: true, cancelable: true }), {
    touches: [{ pageX, pageY }],
  });
  act(() => void row().dispatchEvent(event));
  return event;
}

/** Moves a finger from 0 by `distance` pixels, `speed` pixels per frame. */
async function drag(distance: number, speed: number, slope = 0) {
  touch('touchstart', 0);
  // The first move only decides that this is a swipe and becomes its start: -150 at speed 4 ends
  // at -148 and counts 144 pixels, or 48 per cent.
  for (let x = speed; x <= Math.abs(distance); x += speed) {
    touch('touchmove', x * Math.sign(distance), x * slope);
    // The next move would cancel a frame that has not run yet.
    await advanceTimers(16);
  }
}

test.each<[string, number, number, Partial<SwipeableProps>, number | null]>([
  ['half a width, slowly', -150, 4, {}, null],
  ['two thirds, slowly', -200, 4, {}, 1.05],
  ['a short flick to the right', 40, 20, {}, -1],
  ['a flick towards a disabled side', 280, 20, { disableRight: true }, null],
])('a page swiped by %s', async (_name, distance, speed, props, target) => {
  const [onChangeIndex, onSwiped] = [vi.fn(), vi.fn()];
  render(
    <Swipeable {...props} onChangeIndex={onChangeIndex} onSwiped={onSwiped}>
      <p />
    </Swipeable>,
  );
  await drag(distance, speed);
  if (props.disableRight) expect(translation()).toBeLessThan(25);
  else expect(translation()).toBeCloseTo((100 * (distance - speed * Math.sign(distance))) / width, -1);

  expect(touch('touchend', 0).defaultPrevented).toBe(target !== null);
  await advanceTimers(1500);
  expect(onChangeIndex.mock.calls).toEqual([[target]]);
  expect(translation()).toBeCloseTo(-100 * (target ?? 0));
  expect(onSwiped.mock.calls).toEqual(target ? [[target > 0 ? 'left' : 'right']] : []);
});

test('a vertical move is left to scrolling, and an interrupted swipe springs back', async () => {
  const onChangeIndex = vi.fn();
  render(
    <Swipeable onChangeIndex={onChangeIndex}>
      <p />
    </Swipeable>,
  );
  await drag(-100, 20, 1);
  // The first move went as far down as across, which counts as vertical until the finger lifts.
  expect(touch('touchmove', -200, 100).defaultPrevented).toBe(false);
  touch('touchend', 0);
  expect(onChangeIndex).not.toHaveBeenCalled();

  await drag(-240, 20);
  touch('touchcancel', 0);
  await advanceTimers(1500);
  expect(onChangeIndex.mock.calls).toEqual([[null]]);
  expect(translation()).toBeCloseTo(0);
});

test('a row of panels follows its index and the finger, and stops at its ends', async () => {
  const onChangeIndex = vi.fn();
  // A fixed height switches off usePanelHeight, whose ResizeObserver jsdom lacks.
  const views = (index: number, resistance = false) => (
    <SwipeableViews
      index={index}
      resistance={resistance}
      onChangeIndex={onChangeIndex}
      containerStyle={{ height: 9 }}
    >
      <p />
      <p />
      <p />
    </SwipeableViews>
  );
  const { rerender } = render(views(0));
  rerender(views(2));
  await advanceTimers(1500);
  await drag(-100, 20);
  expect(translation()).toBe(-200);
  // The distance lost at the bound need not be made up for.
  touch('touchmove', -70);
  await advanceTimers(16);
  // The start has followed the finger to -100, so this is 30 pixels back, a tenth of the width.
  expect(translation()).toBeCloseTo(-190);
  touch('touchcancel', 0);

  rerender(views(2, true));
  await drag(-100, 20);
  expect(translation()).toBeLessThan(-200);
  // The flick asks for panel 3, which is clamped to the settled 2, so there is no change to
  // report.
  touch('touchend', 0);
  expect(onChangeIndex).not.toHaveBeenCalled();

  await drag(60, 20);
  touch('touchend', 0);
  expect(onChangeIndex.mock.calls).toEqual([[1, 2]]);
  expect([...row().children].map((panel) => panel.hasAttribute('inert'))).toEqual([true, false, true]);
});
