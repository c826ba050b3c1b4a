/*
 * Drives the phone's sign-in windows with a fake in-app browser. `open` records the browsers it
 * creates in `browsers`, and the tests emit load and exit events on them to play the part of the
 * server and the user. Because a window opens asynchronously, a test waits with `opened` before it
 * emits anything.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { InAppBrowserEvent } from '#app/platform/plugins.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { inAppBrowserWindows } from './inAppBrowserWindows.ts';

const redirect = 'https://app.test/oidc/en/signin/callback/';

/**
 * Holds one listener per event. An event without a listener is ignored, so emitting too early
 * would go unnoticed.
 */
class FakeBrowser {
  readonly listeners = new Map<string, (event: { url: string }) => void>();
  readonly close = vi.fn();
  addEventListener(event: InAppBrowserEvent, listener: (event: { url: string }) => void) {
    this.listeners.set(event, listener);
  }
  removeEventListener(event: InAppBrowserEvent) {
    this.listeners.delete(event);
  }
  emit(event: InAppBrowserEvent, url = '') {
    this.listeners.get(event)?.({ url });
  }
}

let browsers: FakeBrowser[];
const open = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  browsers = [];
  open.mockReset().mockImplementation(() => {
    const browser = new FakeBrowser();
    browsers.push(browser);
    return browser;
  });
  fakeShell('ios', { inAppBrowser: { open } });
});
afterEach(() => vi.useRealTimers());

/**
 * `navigate` first imports its code on demand, so no browser exists yet when the call returns.
 */
const opened = (count: number) => vi.waitFor(() => expect(browsers).toHaveLength(count));

test('the response is read from the redirect URL before the page loads', async () => {
  const result = inAppBrowserWindows.popup().navigate('https://auth.test/', redirect);
  await opened(1);
  expect(open).toHaveBeenCalledWith(
    'https://auth.test/',
    '_blank',
    'location=no,toolbar=yes,zoom=no,closebuttoncaption=X,clearcache=yes,clearsessioncache=yes',
  );
  // A fragment on a foreign page does not count, nor does the redirect URL without a fragment
  // while it starts to load. Only both together end the navigation at `loadstart`.
  browsers[0]?.emit('loadstart', 'https://auth.test/login#help');
  browsers[0]?.emit('loadstart', redirect);
  expect(browsers[0]?.close).not.toHaveBeenCalled();
  browsers[0]?.emit('loadstart', `${redirect}#code=1`);
  expect(await result).toBe(`${redirect}#code=1`);
  expect(browsers[0]?.close).toHaveBeenCalledTimes(1);
  expect(browsers[0]?.listeners.size).toBe(0);
});

test('one window opens at a time; a hidden one times out', async () => {
  const silent = inAppBrowserWindows.iframe().navigate('https://auth.test/silent', redirect);
  const signOut = inAppBrowserWindows.popup().navigate('https://auth.test/out', redirect);
  // Attached before the clock moves, so that the rejection already has a handler when it occurs.
  const failure = expect(silent).rejects.toThrow('not done after');
  // Two navigations were requested, but the second has to wait until the first has failed.
  await opened(1);
  expect(open.mock.calls[0]?.[2]).toBe('hidden=yes,clearcache=yes,clearsessioncache=yes');
  await vi.advanceTimersByTimeAsync(10_000);
  await failure;
  await opened(2);
  // A sign-out returns no fragment, so the redirect URL counts as the response once it has loaded.
  browsers[1]?.emit('loadstop', redirect);
  expect(await signOut).toBe(redirect);
});

test('closing the window cancels the sign-in', async () => {
  const result = expect(inAppBrowserWindows.popup().navigate('https://auth.test/', redirect)).rejects.toThrow(
    'The sign-in window was closed',
  );
  await opened(1);
  browsers[0]?.emit('exit');
  await result;
});
