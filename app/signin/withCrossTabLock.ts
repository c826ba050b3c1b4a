import { runExclusive } from '#app/helpers/async/runExclusive.ts';

/** Runs the task under a lock shared by all browser tabs, since they share the stored tokens. */
export function withCrossTabLock<T>(name: string, task: () => Promise<T>): Promise<T> {
  return globalThis.navigator?.locks ? navigator.locks.request(name, task) : runExclusive(name, task);
}
