import { inTurn } from '#app/helpers/inTurn.ts';
import { getInAppBrowser } from '#app/platform/inAppBrowser.ts';
import type { InAppBrowserEvent } from '#app/platform/plugins.ts';
import {
  hiddenWindowTimeout,
  type NavigatorProvider,
  SignInCancelled,
  type SignInWindow,
} from './signInWindow.ts';

/** The windows of a phone: the shell tells which pages they load, so that no callback page is needed. */
export const inAppBrowserWindows: NavigatorProvider = {
  iframe: () => inAppBrowserWindow('hidden=yes', hiddenWindowTimeout),
  popup: () => inAppBrowserWindow('location=no,toolbar=yes,zoom=no,closebuttoncaption=X'),
};

/** Every visit starts without the cookies of the last: phones change hands. */
const freshStart = 'clearcache=yes,clearsessioncache=yes';

function inAppBrowserWindow(features: string, timeout?: number): SignInWindow {
  return {
    // The shell has a single such browser: opening another would end the first.
    navigate: (url, redirect) =>
      inTurn('inAppBrowser', () => browse(url, redirect, `${features},${freshStart}`, timeout)),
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

  const ending = new AbortController();
  return new Promise<string>((resolve, reject) => {
    const listeners: Record<InAppBrowserEvent, (event: { url: string }) => void> = {
      // With its answer in the address, the callback page needn't load at all.
      loadstart: (event) => event.url.startsWith(redirect) && event.url.includes('#') && resolve(event.url),
      loadstop: (event) => event.url.startsWith(redirect) && resolve(event.url),
      exit: () => reject(new SignInCancelled('The sign-in window was closed')),
    };
    for (const [event, listener] of Object.entries(listeners) as [InAppBrowserEvent, () => void][]) {
      browser.addEventListener(event, listener);
      ending.signal.addEventListener('abort', () => browser.removeEventListener(event, listener));
    }
    if (timeout) {
      setTimeout(reject, timeout, new Error('The identity server did not answer the silent sign-in'));
    }
  }).finally(() => {
    ending.abort();
    browser.close();
  });
}
