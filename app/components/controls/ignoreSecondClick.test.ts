// @vitest-environment jsdom
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { ignoreSecondClick } from './ignoreSecondClick.ts';

beforeAll(() => void vi.useFakeTimers({ toFake: ['performance'] }));
afterAll(() => void vi.useRealTimers());

const mouse = { pointerType: 'mouse' };
const touch = { pointerType: 'touch' };
type Click = MouseEventInit & { pointerType?: string };

/** Makes a click now, for the page to handle after `delay` milliseconds. */
function clickOn(element: HTMLElement, { pointerType, ...init }: Click, delay = 0) {
  const event = new MouseEvent('click', { bubbles: true, cancelable: true, ...init });
  Object.defineProperty(event, 'timeStamp', { value: performance.now() });
  if (pointerType) Object.assign(event, { pointerType });
  vi.advanceTimersByTime(delay);
  element.dispatchEvent(event);
  return event;
}

it.each<[string, number, Click, boolean]>([
  ['the second click of a double click', 300, { ...mouse, detail: 2 }, false],
  ['a third, impatient one', 500, { ...mouse, detail: 3 }, false],
  ['the second tap of a double tap, which counts as a first click', 200, { ...touch, detail: 1 }, false],
  ['the same in a browser whose clicks have no pointer type', 200, { detail: 1 }, false],
  ['a click elsewhere', 100, { ...mouse, detail: 1 }, true],
  ['a tap elsewhere', 100, { ...touch, detail: 1, clientX: 100 }, true],
  ['a later tap', 600, { ...touch, detail: 1 }, true],
  ['steady clicks on the same button', 1000, { ...mouse, detail: 4 }, true],
  ['the keyboard', 10, { detail: 0 }, true],
])('after a change of step, %s', (_case, elapsed, { detail, clientX = 0, pointerType }, arrives) => {
  const button = document.body.appendChild(document.createElement('button'));
  const onClick = vi.fn();
  button.addEventListener('click', onClick);
  const click = (init: MouseEventInit) => clickOn(button, { ...init, pointerType });

  click({ detail: 1 });
  ignoreSecondClick();
  vi.advanceTimersByTime(elapsed);
  expect(click({ detail, clientX }).defaultPrevented).toBe(!arrives);
  expect(onClick).toHaveBeenCalledTimes(arrives ? 2 : 1);
  // Nothing has changed since then, so a double click there is one.
  if (arrives && detail) expect(click({ detail: 2, clientX }).defaultPrevented).toBe(false);
  // The next case starts afresh.
  vi.advanceTimersByTime(5000);
});

it('ignores all taps of a burst, also when a busy phone handles them late', () => {
  const tap = (delay?: number) => !clickOn(document.body, { ...touch, detail: 1 }, delay).defaultPrevented;
  expect(tap()).toBe(true);
  ignoreSecondClick();
  for (const delay of [0, 0, 600]) {
    vi.advanceTimersByTime(290);
    expect(tap(delay)).toBe(false);
  }
  vi.advanceTimersByTime(300);
  expect(tap()).toBe(true);
});

it.each([
  ['its button is still there', true],
  ['the next item has taken its place', false],
])('after an item was pressed, and %s, a second tap arrives: %s', (_case, isThere) => {
  const [pressed, next] = [1, 2].map(() => document.body.appendChild(document.createElement('button')));
  vi.advanceTimersByTime(5000);
  clickOn(pressed!, { ...touch, detail: 1 });
  vi.advanceTimersByTime(200);
  const under = isThere ? pressed! : next!;
  document.elementFromPoint = () => under;
  expect(clickOn(under, { ...touch, detail: 1 }).defaultPrevented).toBe(!isThere);
  Reflect.deleteProperty(document, 'elementFromPoint');
});
