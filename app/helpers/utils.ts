import type { Predicate } from '#app/types/filters.ts';

/**
 * The small helpers that every floor uses, under one name. A worker imports the single files instead: the
 * sanitiser behind `html.ts` would double its size.
 */
export * from './html.ts';
export * from './propertyPath.ts';
export * from './styles.ts';
export * from './text.ts';
export * from './urls.ts';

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

/** Runs the action once the condition holds: at once, or after as many intervals as it takes. */
export function until(condition: () => unknown, action: () => void, intervalMs = 500): void {
  if (condition()) action();
  else setTimeout(until, intervalMs, condition, action, intervalMs);
}
