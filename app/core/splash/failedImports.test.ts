/*
 * Checks that a retry reloads the page only when an import has failed and the web server answers.
 */
import { afterEach, expect, it, vi } from 'vitest';

afterEach(() => vi.unstubAllGlobals());

it.each([
  { importFailed: true, serverIsUp: true, reloads: 1 },
  { importFailed: true, serverIsUp: false, reloads: 0 },
  { importFailed: false, serverIsUp: true, reloads: 0 },
])('a retry with %o', async ({ importFailed, serverIsUp, reloads }) => {
  const location = { protocol: 'https:', reload: vi.fn() };
  // A real `EventTarget`, so that the listener and the dispatched event work as in a browser.
  vi.stubGlobal('window', Object.assign(new EventTarget(), { location }));
  vi.stubGlobal('fetch', async () =>
    serverIsUp ? new Response() : Promise.reject(new TypeError('offline')),
  );
  // The failure flag lives in the module, so each case needs a fresh copy of it.
  vi.resetModules();
  const { reloadIfImportFailed, watchFailedImports } = await import('./failedImports.ts');
  watchFailedImports();
  if (importFailed) window.dispatchEvent(new Event('vite:preloadError'));
  await reloadIfImportFailed();
  expect(location.reload).toHaveBeenCalledTimes(reloads);
});
