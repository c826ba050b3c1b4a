import {
  hiddenWindowTimeout,
  type NavigatorProvider,
  SignInCancelled,
  type SignInWindow,
  SignInWindowBlocked,
} from './signInWindow.ts';
import { delay } from './urlHelpers.ts';

/** Sign-in windows in a browser. They end on a callback page, which posts its URL back. */
export const webWindows: NavigatorProvider = { iframe: openFrame, popup: openPopup };

function openFrame(): SignInWindow {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  const closed = new AbortController();
  return {
    navigate(url) {
      frame.src = url;
      document.body.append(frame);
      return Promise.race([waitForPostedUrl(() => frame.contentWindow, closed.signal), rejectOnTimeout()]);
    },
    close() {
      closed.abort();
      frame.remove();
    },
  };
}

async function rejectOnTimeout(): Promise<never> {
  await delay(hiddenWindowTimeout);
  throw new Error('The identity server did not answer the silent sign-in');
}

const popupFeatures = 'popup,width=480,height=720';

function openPopup(): SignInWindow {
  const popup = window.open('', '_blank', popupFeatures);
  const closed = new AbortController();
  return {
    async navigate(url) {
      if (!popup) throw new SignInWindowBlocked('The browser blocked the sign-in window');
      popup.location.replace(url);
      return Promise.race([waitForPostedUrl(() => popup, closed.signal), rejectOnClose(popup)]);
    },
    close() {
      closed.abort();
      popup?.close();
    },
  };
}

async function rejectOnClose(popup: Window): Promise<never> {
  while (!popup.closed) await delay(500);
  throw new SignInCancelled('The sign-in window was closed');
}

function waitForPostedUrl(sender: () => Window | null, signal: AbortSignal): Promise<string> {
  return new Promise((resolve) => {
    window.addEventListener(
      'message',
      ({ source, origin, data }) => {
        const isOurs = source === sender() && origin === window.location.origin;
        if (isOurs && typeof data?.url === 'string') resolve(data.url);
      },
      { signal },
    );
  });
}
