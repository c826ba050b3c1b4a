// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { ignoreSecondClick } from './ignoreSecondClick.ts';

const mouse = { pointerType: 'mouse' };
const touch = { pointerType: 'touch' };

it.each([
  ['the second click of a double click', 300, { ...mouse, detail: 2 }, false],
  ['a third, impatient one', 500, { ...mouse, detail: 3 }, false],
  ['the second tap of a double tap, which counts as a first click', 200, { ...touch, detail: 1 }, false],
  ['the same in a browser whose clicks have no pointer type', 200, { detail: 1 }, false],
  ['a click elsewhere', 100, { ...mouse, detail: 1 }, true],
  ['a later tap', 400, { ...touch, detail: 1 }, true],
  ['steady clicks on the same button', 1000, { ...mouse, detail: 4 }, true],
  ['the keyboard', 10, { detail: 0 }, true],
])('after a change of step, %s', (_case, elapsed, { detail, ...pointer }, arrives) => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const button = document.body.appendChild(document.createElement('button'));
  const onClick = vi.fn();
  button.addEventListener('click', onClick);

  ignoreSecondClick();
  vi.advanceTimersByTime(elapsed);
  const click = new MouseEvent('click', { detail, bubbles: true, cancelable: true });
  button.dispatchEvent(Object.assign(click, pointer));
  expect(onClick).toHaveBeenCalledTimes(arrives ? 1 : 0);
  expect(click.defaultPrevented).toBe(!arrives);
  vi.useRealTimers();
});
