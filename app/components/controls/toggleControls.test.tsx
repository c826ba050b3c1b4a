// @vitest-environment jsdom
import type { ReactNode } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { advanceTimers, click } from '#app/testing/interactions.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import { CheckBox, OnOffToggle, Toggle } from './toggleControls.ts';

let root: TestRoot;

// The fake clock must be in place before a test starts its timers, or advancing it would not reach
// them.
beforeEach(() => {
  vi.useFakeTimers();
  root = createTestRoot();
});

afterEach(() => {
  vi.useRealTimers();
});

const render = (element: ReactNode) => root.render(element);
const shows = (selector: string) => document.querySelector(selector) !== null;

// The columns are the time until the promise settles, whether it rejects, and how long the spinner
// stays. The spinner waits for the longer of the change and the default 1000 ms, so 200 gives 1000
// and 3000 gives 3000. A rejection ends the wait at once, at 200.
it.each([
  ['a quick change', 200, false, 1000],
  ['a slow one', 3000, false, 3000],
  ['one that fails', 200, true, 200],
])('a checkbox shows its spinner long enough for %s', async (_name, ms, fails, shownFor) => {
  const onChange = vi.fn(
    () =>
      new Promise<void>((done, fail) => setTimeout(() => (fails ? fail(new Error('refused')) : done()), ms)),
  );
  await render(<CheckBox value={false} onChange={onChange} />);
  await click('[role=checkbox]');
  // Stops one millisecond before the expected end, so that the next step pins the exact moment at
  // which the spinner goes.
  await advanceTimers(Math.max(shownFor - 1, 0));
  expect(shows('.checkbox-loading')).toBe(shownFor > 0);
  await advanceTimers(1);
  expect(shows('.checkbox-loading')).toBe(false);
  expect(onChange.mock.calls).toEqual([[true]]);
});

it('a switch follows clicks until its parent re-renders', async () => {
  const onChange = vi.fn();
  // Each call creates a new props object, which is how Toggle notices that its parent has rendered
  // and takes `checked` from it again.
  const owned = () => render(<Toggle checked={false} onChange={onChange} />);
  await owned();
  await click('.toggleswitch-track');
  expect(onChange).toHaveBeenLastCalledWith(true);
  expect(shows('.toggleswitch--checked')).toBe(true);
  await owned();
  expect(shows('.toggleswitch--checked')).toBe(false);
});

it('a switch inside a label changes once for a click, and its input stays in sync', async () => {
  const onChange = vi.fn();
  await render(
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is one
    <label>
      Tell me <Toggle defaultChecked onChange={onChange} />
    </label>,
  );
  // The three clicks take different ways to the handler: the thumb's default is prevented so that
  // the label adds no click, the input's click bubbles up, and the label's click is passed on to
  // the input. Starting from checked, they give false, true, false.
  for (const selector of ['.toggleswitch-thumb', 'input', 'label']) await click(selector);
  expect(onChange.mock.calls).toEqual([[false], [true], [false]]);
  expect(document.querySelector('input')?.checked).toBe(false);
});

it.each([
  ['CheckBox', (onChange: () => void) => <CheckBox value readOnly onChange={onChange} />],
  ['OnOffToggle', (onChange: () => void) => <OnOffToggle value readOnly onChange={onChange} />],
  ['Toggle', (onChange: () => void) => <Toggle checked readOnly onChange={onChange} />],
])('a read-only %s ignores clicks', async (_name, control) => {
  const onChange = vi.fn();
  await render(control(onChange));
  // Toggle has no explicit role attribute that the first selector could match, so it is found by
  // its class.
  await click('[role=checkbox], .toggleswitch');
  expect(onChange).not.toHaveBeenCalled();
});
