import type { Predicate } from '#app/types/filters.ts';

/**
 * Barrel of the small helpers used by every layer. Workers import the individual files instead: the sanitiser
 * behind `html.ts` would double their size.
 */

export * from './records/propertyPath.ts';
export * from './styles.ts';
export * from './texts/html.ts';
export * from './texts/text.ts';
export * from './urls/urls.ts';

/** A random identifier, mixed from the clock and a random source. */
export function guid(): string {
  let time = Date.now();
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor((time + Math.random() * 16) % 16);
    time = Math.floor(time / 16);
    return (place === 'x' ? digit : (digit & 7) | 8).toString(16);
  });
}

/** The same elements in the same order, each compared by identity. */
export function arraysEqual(
  a: readonly unknown[] | null | undefined,
  b: readonly unknown[] | null | undefined,
): boolean {
  if (a === b) return true;
  if (!a || !b || a.length !== b.length) return false;
  return a.every((element, index) => element === b[index]);
}

export function combinePredicate<T>(p: Predicate<T>, q: Predicate<T>): Predicate<T> {
  return (value) => p(value) && q(value);
}

export function combineOrPredicate<T>(p: Predicate<T>, q: Predicate<T>): Predicate<T> {
  return (value) => p(value) || q(value);
}

/** Polls the condition and runs the action once it holds, immediately if it already does. */
export function until(condition: () => unknown, action: () => void, intervalMs = 500): void {
  if (condition()) action();
  else setTimeout(until, intervalMs, condition, action, intervalMs);
}
