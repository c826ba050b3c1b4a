import { act } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { vi } from 'vitest';

/** User actions for tests. They flush synchronous updates only: wait for asynchronous results with `waitFor`. */

// Testing Library only advances fake timers through this global; without it, its async helpers hang on them.
Object.assign(globalThis, { jest: { advanceTimersByTime: (ms: number) => vi.advanceTimersByTime(ms) } });

/** An element, as found with Testing Library's `screen`, or a CSS selector. */
type Target = Element | string;

const withoutDelay = { delay: null };

function find(target: Target): Element {
  const element = typeof target === 'string' ? document.querySelector(target) : target;
  if (!element) throw new Error(`No element matches "${target}"`);
  return element;
}

export const click = (target: Target) => userEvent.click(find(target), withoutDelay);

/** Replaces the content of a field. Keys go in braces: `fill('input', 'Ada{Enter}')`. */
export async function fill(target: Target, text: string): Promise<void> {
  const field = find(target);
  const user = userEvent.setup(withoutDelay);
  await user.clear(field);
  if (text) await user.type(field, text);
}

/** Presses a key, such as "Escape", on the focused element. */
export const press = async (key: string) => void (await userEvent.keyboard(`{${key}}`, withoutDelay));

/** Needs `vi.useFakeTimers()`. */
export const advanceTimers = (ms: number) => act(async () => void (await vi.advanceTimersByTimeAsync(ms)));

export const textsOf = (selector: string): (string | null)[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
