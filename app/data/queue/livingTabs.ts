import { guid } from '#app/helpers/utils.ts';

/**
 * Which tabs of the browser are open: each holds a lock under its own name, which the browser releases with the
 * tab. Inside the phone shell, and in browsers without locks, the app counts as alone.
 */

// Tests and old web views have no navigator, or one without locks.
const getLocks = () => globalThis.navigator?.locks;

/** A page that is being reloaded lets go of its lock a moment after the new one has started. */
const patience = 500;

export const ownTab = guid();

let held: Promise<void> | undefined;

/** From here on the others know that this tab is open. */
export function holdOwnTab(): Promise<void> {
  held ??= new Promise((resolve) => {
    const locks = getLocks();
    if (!locks) return resolve();
    locks.request(ownTab, () => {
      resolve();
      return new Promise(() => {});
    });
  });
  return held;
}

/** Runs the work if that tab is gone, in one tab at a time. */
export async function ifGone(tab: string, work: () => void): Promise<void> {
  const locks = getLocks();
  if (!locks) return work();
  const giveUp = new AbortController();
  const timer = setTimeout(() => giveUp.abort(), patience);
  // Not gone, or its work can't be done now: it stays for a later start.
  await locks.request(tab, { signal: giveUp.signal }, work).catch(() => {});
  clearTimeout(timer);
}
