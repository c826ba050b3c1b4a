import { guid } from '#app/helpers/utils.ts';

/**
 * Detects closed browser tabs: each tab holds a Web Lock named after its id, which the browser releases when
 * the tab closes. In the phone shell, and in browsers without Web Locks, the app assumes a single tab.
 */

// Tests and old web views have no navigator, or one without locks.
const getLocks = () => globalThis.navigator?.locks;

/** In milliseconds. A reloading page releases its lock shortly after the new page has started. */
const lockTimeout = 500;

export const currentTabId = guid();

let lockAcquired: Promise<void> | undefined;

/** Marks this tab as open to the other tabs. */
export function acquireTabLock(): Promise<void> {
  lockAcquired ??= new Promise((resolve) => {
    const locks = getLocks();
    if (!locks) return resolve();
    locks.request(currentTabId, () => {
      resolve();
      return new Promise(() => {});
    });
  });
  return lockAcquired;
}

/** Runs `work` if that tab is closed, in only one tab at a time. */
export async function runIfTabClosed(tab: string, work: () => void): Promise<void> {
  const locks = getLocks();
  if (!locks) return work();
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), lockTimeout);
  // The tab is still open or `work` failed; a later start tries again.
  await locks.request(tab, { signal: controller.signal }, work).catch(() => {});
  clearTimeout(timer);
}
