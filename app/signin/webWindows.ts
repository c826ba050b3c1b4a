import { delay } from '#app/helpers/async/delay.ts';
import {
  hiddenWindowTimeout,
  type NavigatorProvider,
  SignInCancelled,
  type SignInWindow,
  SignInWindowBlocked,
} from './signInWindow.ts';

/** Sign-in windows in a browser. They end on a callback page, which posts its URL back. */
export const webWindows: NavigatorProvider = { iframe: openFrame, popup: openPopup };

function openFrame(): SignInWindow {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  const closed = new AbortController();
  return {
    navigate(url, redirect) {
      frame.src = url;
      document.body.append(frame);
      return Promise.race([
        readResponseUrl(frame, redirect),
        waitForPostedUrl(() => frame.contentWindow, closed.signal),
        rejectOnTimeout(),
      ]);
    },
    close() {
      closed.abort();
      frame.remove();
    },
  };
}

/** In milliseconds. */
const readingInterval = 20;

/**
 * Resolves once the frame's URL holds the response, before the callback page has loaded the scripts that would post it.
 */
async function readResponseUrl(frame: HTMLIFrameElement, redirect: string): Promise<string> {
  while (frame.isConnected) {
    const url = readUrl(frame);
    if (url?.startsWith(redirect) && url.includes('#')) return url;
    await delay(readingInterval);
  }
  throw new SignInCancelled('The hidden window was closed');
}

function readUrl({ contentWindow }: HTMLIFrameElement): string | undefined {
  try {
    return contentWindow?.location.href;
  } catch {
    // The frame shows a page of the identity server's own host.
    return undefined;
  }
}

async function rejectOnTimeout(): Promise<never> {
  await delay(hiddenWindowTimeout);
  throw new Error('The identity server did not answer the silent sign-in');
}

const popupFeatures = 'popup,width=480,height=720';

function openPopup(): SignInWindow {
  const opened = window.open('', '_blank', popupFeatures);
  // A web view without a second window returns the page itself, which the server's pages would replace.
  const popup = opened === window ? null : opened;
  const closed = new AbortController();
  const focus = () => popup?.focus();
  const focusFromBusyButton = ({ target }: Event) => {
    if ((target as Element).closest('.asyncbutton.busy')) focus();
  };
  // The button that has opened the window ignores clicks until it closes.
  document.addEventListener('click', focusFromBusyButton, { capture: true, signal: closed.signal });
  return {
    async navigate(url) {
      if (!popup) throw new SignInWindowBlocked('The browser blocked the sign-in window');
      popup.location.replace(url);
      return Promise.race([waitForPostedUrl(() => popup, closed.signal), rejectOnClose(popup)]);
    },
    focus,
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
