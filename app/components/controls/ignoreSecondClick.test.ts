// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { ignoreSecondClick } from './ignoreSecondClick.ts';

interface Press {
  on: string;
  /** What is now where the first press was: the same, unless it has stayed. */
  at?: string;
  /** Milliseconds since the press before. */
  after?: number;
  /**
   * An explicit undefined differs from leaving it out, which makes the press a touch.
   */
  pointerType?: string | undefined;
  detail?: number;
  clientX?: number;
}

// The icon lies inside the first button, so a press on it has to be resolved to that button.
document.body.innerHTML = `
  <button id="first"><i id="icon"></i></button>
  <button id="next"></button>
  <label id="label"><input id="box" type="checkbox"></label>`;

/**
 * The clock is shared by all tests and only moves forward. Each scenario therefore begins with a
 * press 5000 ms later, which can't count as a repetition of the previous scenario.
 */
let now = 0;

/** Returns whether the page gets the click. */
function press({ on, at = on, after = 200, detail = 1, clientX = 0, ...more }: Press): boolean {
  now += after;
  // jsdom has no layout, so the test itself says which element is at the point of the first press.
  document.elementFromPoint = () => document.getElementById(at);
  const click = new MouseEvent('click', { bubbles: true, cancelable: true, detail, clientX });
  // Own properties hide the event's real time stamp and add the pointer type, which the
  // constructor of a MouseEvent doesn't take.
  Object.defineProperties(click, {
    timeStamp: { value: now },
    pointerType: { value: 'pointerType' in more ? more.pointerType : 'touch' },
  });
  let arrives = false;
  const target = document.getElementById(on)!;
  // A swallowed click is stopped at the window in the capture phase and never gets here. The
  // listener then stays behind, but it can only set the variable of its own call.
  target.addEventListener('click', () => (arrives = true), { once: true });
  target.dispatchEvent(click);
  return arrives && !click.defaultPrevented;
}

const next = { on: 'next' };
const mouse = { on: 'next', pointerType: 'mouse' };

// A row holds its title, the result expected of each press, and the presses that follow the first.
// The impatient taps are 290 ms apart: the third comes 870 ms after the first press but is still
// ignored, because swallowed clicks count as the last click too. At exactly 300 ms a tap is a new
// one.
it.each<[string, boolean, ...Press[]]>([
  ['quick taps on a button that moves', true, { on: 'first', clientX: 8 }, { on: 'icon', clientX: 16 }],
  ['the second tap of a double tap, on the next item', false, next],
  ['the same where clicks have no pointer type', false, { ...next, pointerType: undefined }],
  ['impatient taps', false, { ...next, after: 290 }, { ...next, after: 290 }, { ...next, after: 290 }],
  [
    'taps that go through a list',
    true,
    { ...next, after: 300, detail: 2 },
    { on: 'first', after: 300, detail: 3 },
  ],
  ['a tap elsewhere', true, { ...next, clientX: 100 }],
  ['a tap on its neighbour', true, { ...next, at: 'first', clientX: 20 }],
  ['the keyboard', true, { ...next, detail: 0 }],
  ['the second click of a slow double click', false, { ...mouse, after: 450, detail: 2 }],
  ['a click that the browser counts as another one', true, { ...mouse, detail: 1 }],
])('after a press, %s: arrives %s', (_case, arrives, ...presses) => {
  press({ on: 'first', after: 5000 });
  for (const each of presses) expect(press(each)).toBe(arrives);
});

it('takes a label and its box for one control', () => {
  // Both elements resolve to the box, so neither click seems to hit something new, however quickly
  // it follows.
  press({ on: 'label', after: 5000 });
  expect([press({ on: 'box', after: 0 }), press({ on: 'label' })]).toEqual([true, true]);
});

it('ignores the second click on a button that has got another meaning, such as the "Next" of the next page', () => {
  press({ on: 'first', after: 5000 });
  ignoreSecondClick();
  // Ignored presses don't become the new reference, so the second one is swallowed as well. The
  // third comes after the full 300 ms and is accepted.
  expect([press({ on: 'first' }), press({ on: 'first' }), press({ on: 'first', after: 300 })]).toEqual([
    false,
    false,
    true,
  ]);
});
