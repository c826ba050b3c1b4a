import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { getInAppBrowser } from './inAppBrowser.ts';
import type { InAppBrowserEvent } from './plugins.ts';

interface Visit {
  /** Written "name=value", joined with commas. */
  options: string;
  /** Whether the window has reached the page that it was opened for. Asked as each page starts and ends to load. */
  isDone(url: string, event: 'loadstart' | 'loadstop'): boolean;
  /** In milliseconds, after which the visit fails. */
  timeout?: number | undefined;
}

/**
 * Opens a page in the phone shell's browser. Resolves with the URL at which the visit is done, or with undefined once
 * the user has closed the window. The shell has only one: opening a second would close the first.
 */
export const browseInApp = (url: string, visit: Visit): Promise<string | undefined> =>
  runExclusive('inAppBrowser', () => browse(url, visit));

async function browse(url: string, { options, isDone, timeout }: Visit): Promise<string | undefined> {
  const plugin = getInAppBrowser();
  if (!plugin) throw new Error('InAppBrowser plugin not found');
  const browser = plugin.open(url, '_blank', options);
  if (!browser) throw new Error('Error opening popup window');

  const cleanup = new AbortController();
  return new Promise<string | undefined>((resolve, reject) => {
    const listeners: Record<InAppBrowserEvent, (event: { url: string }) => void> = {
      loadstart: (event) => isDone(event.url, 'loadstart') && resolve(event.url),
      loadstop: (event) => isDone(event.url, 'loadstop') && resolve(event.url),
      exit: () => resolve(undefined),
    };
    for (const [event, listener] of Object.entries(listeners) as [InAppBrowserEvent, () => void][]) {
      browser.addEventListener(event, listener);
      cleanup.signal.addEventListener('abort', () => browser.removeEventListener(event, listener));
    }
    if (timeout)
      setTimeout(reject, timeout, new Error(`The in-app browser was not done after ${timeout} ms`));
  }).finally(() => {
    cleanup.abort();
    browser.close();
  });
}
