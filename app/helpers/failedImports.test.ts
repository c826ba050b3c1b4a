/*
 * Plays a failed import against a stubbed window, session storage and server, and counts the page
 * reloads. Each row loads a fresh copy of the module, starts its listeners, then sends typing, an
 * earlier failure, a guard, a tap and the final failure in that order. What the row leaves out is
 * the normal case.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The module takes its own file name as the entry's name, so an entry that contains
 * failedImports.ts counts as the same build. The added .js is needed for the entry to be found in
 * the page.
 */
const sameBuild = '<script src="./assets/failedImports.ts.js"></script>';
const newerBuild = '<script src="./assets/newer.js"></script>';

it.each([
  { when: 'after an update', server: newerBuild, reloads: 1 },
  { when: 'after an update that this tab has already tried', server: newerBuild, left: true, reloads: 0 },
  { when: 'after an update, with something typed', server: newerBuild, typed: 'text', reloads: 0 },
  { when: 'after an update, with something searched', server: newerBuild, typed: 'search', reloads: 1 },
  { when: 'after an update, with an unsaved form', server: newerBuild, guarded: true, reloads: 0 },
  { when: 'without an update', server: sameBuild, reloads: 0 },
  { when: 'offline', reloads: 0 },
  { when: 'on a retry', isRetry: true, server: sameBuild, reloads: 1 },
  { when: 'on a retry offline', isRetry: true, reloads: 0 },
  { when: 'on a retry that may lose text', isRetry: true, server: sameBuild, typed: 'text', reloads: 1 },
  {
    when: 'on a retry, when the user keeps the text',
    isRetry: true,
    server: sameBuild,
    typed: 'text',
    refuses: true,
    reloads: 0,
  },
])('for a missing file, the page reloads $reloads times $when', async (row) => {
  const location = { protocol: 'https:', pathname: '/demo', reload: vi.fn() };
  vi.stubGlobal('window', Object.assign(new EventTarget(), { location }));
  // A stored name equal to the module's own means that this tab has already left this build.
  vi.stubGlobal('sessionStorage', { getItem: () => row.left && 'failedImports.ts', setItem: () => {} });
  vi.stubGlobal('fetch', async () =>
    row.server ? new Response(row.server) : Promise.reject(new TypeError('offline')),
  );
  // Failures, the last tap and the typed path live in module variables and would otherwise carry
  // over to the next row.
  vi.resetModules();
  const { askBeforeReload, watchFailedImports } = await import('./failedImports.ts');
  watchFailedImports();
  const ask = vi.fn(() => !row.refuses);
  askBeforeReload(ask);
  // Failures are remembered by message, so both must carry this one to count as the same import.
  const payload = new Error('missing');
  const fail = () => window.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload }));
  if (row.typed) {
    const input = new Event('input');
    // An own property hides the event's target getter, which would give the window.
    Object.defineProperty(input, 'target', { value: { type: row.typed } });
    window.dispatchEvent(input);
  }
  if (row.isRetry) {
    // A retry needs a failure before the tap. The final one then comes 100 ms after the tap, well
    // within the window of 10,000.
    fail();
    await vi.advanceTimersByTimeAsync(20_000);
  }
  if (row.guarded) window.addEventListener('beforeunload', (event) => event.preventDefault());
  window.dispatchEvent(new Event('click'));
  await vi.advanceTimersByTimeAsync(100);
  fail();
  // The listener doesn't wait for its check of the server, so this lets it finish before the
  // counts are read.
  await vi.runAllTimersAsync();
  expect(location.reload).toHaveBeenCalledTimes(row.reloads);
  // The question is asked only on a retry that may lose text; without a retry, typed text simply
  // prevents the reload.
  expect(ask).toHaveBeenCalledTimes(row.isRetry && row.typed ? 1 : 0);
});
