import { delay } from '#app/helpers/async/delay.ts';

/**
 * Tells the other tabs that a key was removed from local storage. They see the removal itself only some tens of
 * milliseconds later, and would send the message again meanwhile. Web Locks have no such delay, so a lock named
 * after the key is held for a while. Without Web Locks, as in old web views, the app assumes a single tab.
 */

const lifetime = 10_000;

export function addTombstone(key: string): Promise<void> {
  const locks = globalThis.navigator?.locks;
  if (!locks) return Promise.resolve();
  return new Promise((added, reject) => {
    const hold = () => {
      added();
      return delay(lifetime);
    };
    locks.request(key, { mode: 'shared' }, hold).catch(reject);
  });
}

export async function readTombstones(): Promise<Set<string | undefined>> {
  const snapshot = await globalThis.navigator?.locks?.query();
  return new Set(snapshot?.held?.map(({ name }) => name));
}
