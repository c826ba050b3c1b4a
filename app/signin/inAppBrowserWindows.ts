import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { getInAppBrowser } from '#app/platform/inAppBrowser.ts';
import type { InAppBrowserEvent } from '#app/platform/plugins.ts';
import {
  hiddenWindowTimeout,
  type NavigatorProvider,
  SignInCancelled,
  type SignInWindow,
} from './signInWindow.ts';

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
      runExclusive('inAppBrowser', () => browse(url, redirect, `${features},${clearCacheOptions}`, timeout)),
    close() {},
  };
}

async function browse(
  url: string,
  redirect: string,
  options: string,
  timeout: number | undefined,
): Promise<string> {
  const plugin = getInAppBrowser();
  if (!plugin) throw new Error('InAppBrowser plugin not found');
  const browser = plugin.open(url, '_blank', options);
  if (!browser) throw new Error('Error opening popup window');

  const cleanup = new AbortController();
  return new Promise<string>((resolve, reject) => {
    const listeners: Record<InAppBrowserEvent, (event: { url: string }) => void> = {
      // The response is in the URL fragment, so the callback page does not need to load.
      loadstart: (event) => event.url.startsWith(redirect) && event.url.includes('#') && resolve(event.url),
      loadstop: (event) => event.url.startsWith(redirect) && resolve(event.url),
      exit: () => reject(new SignInCancelled('The sign-in window was closed')),
    };
    for (const [event, listener] of Object.entries(listeners) as [InAppBrowserEvent, () => void][]) {
      browser.addEventListener(event, listener);
      cleanup.signal.addEventListener('abort', () => browser.removeEventListener(event, listener));
    }
    if (timeout) {
      setTimeout(reject, timeout, new Error('The identity server did not answer the silent sign-in'));
    }
  }).finally(() => {
    cleanup.abort();
    browser.close();
  });
}
