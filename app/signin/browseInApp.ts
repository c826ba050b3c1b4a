import { getInAppBrowser } from '#app/platform/inAppBrowser.ts';
import type { InAppBrowserEvent } from '#app/platform/plugins.ts';
import { SignInCancelled } from './signInWindow.ts';

/** Opens a page in the phone shell's browser, and resolves with the URL at which it reaches `redirect`. */
export async function browse(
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
