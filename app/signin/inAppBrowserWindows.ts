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
    async navigate(url, redirect) {
      // Loaded on demand: a browser never needs it, and a phone has the file.
      const { browseInApp } = await import('#app/platform/browseInApp.ts');
      const response = await browseInApp(url, {
        options: `${features},${clearCacheOptions}`,
        // The response is in the URL fragment, so the callback page does not need to load.
        isDone: (loaded, event) =>
          loaded.startsWith(redirect) && (event === 'loadstop' || loaded.includes('#')),
        timeout,
      });
      if (response === undefined) throw new SignInCancelled('The sign-in window was closed');
      return response;
    },
    close() {},
  };
}
