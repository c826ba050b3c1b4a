import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { hiddenWindowTimeout, type NavigatorProvider, type SignInWindow } from './signInWindow.ts';

/**
 * Sign-in windows on a phone. The in-app browser reports each URL it loads, so no callback page is needed.
 */
export const inAppBrowserWindows: NavigatorProvider = {
  iframe: () => inAppBrowserWindow('hidden=yes', hiddenWindowTimeout),
  popup: () => inAppBrowserWindow('location=no,toolbar=yes,zoom=no,closebuttoncaption=X'),
};

/** Each window starts without cookies, because a phone may be shared between users. */
const clearCacheOptions = 'clearcache=yes,clearsessioncache=yes';

function inAppBrowserWindow(features: string, timeout?: number): SignInWindow {
  return {
    // The shell has only one in-app browser: opening a second would close the first.
    navigate: (url, redirect) =>
      runExclusive('inAppBrowser', async () => {
        // Loaded on demand: a browser never needs it, and a phone has the file.
        const { browse } = await import('./browseInApp.ts');
        return browse(url, redirect, `${features},${clearCacheOptions}`, timeout);
      }),
    close() {},
  };
}
