// @vitest-environment jsdom
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { ignoreSecondClick } from './ignoreSecondClick.ts';

beforeAll(() => void vi.useFakeTimers({ toFake: ['performance'] }));
afterAll(() => void vi.useRealTimers());

const mouse = { pointerType: 'mouse' };
const touch = { pointerType: 'touch' };
type Click = MouseEventInit & { pointerType?: string };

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
])('after a change of step, %s', (_case, elapsed, { detail, clientX = 0, ...pointer }, arrives) => {
  const button = document.body.appendChild(document.createElement('button'));
  const onClick = vi.fn();
  button.addEventListener('click', onClick);
  function click(init: MouseEventInit) {
    const event = new MouseEvent('click', { bubbles: true, cancelable: true, ...init });
    button.dispatchEvent(Object.assign(event, pointer));
    return event;
  }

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
