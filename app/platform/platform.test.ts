// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { requestCamera } from './cameraPermission.ts';
import { getDeviceInfos, getPhoneSystem } from './device.ts';
import {
  checkForIOSNotch,
  getFileDirectory,
  getPlatform,
  hasBackButton,
  markPlatform,
} from './devicePlatform.ts';
import { fitPageToKeyboard } from './keyboard.ts';
import { onOnline } from './network.ts';
import { watchTags } from './nfc.ts';
import type { CameraPermission, NfcTag } from './plugins.ts';
import { mustScanInPage } from './scanners.ts';
import { onDeviceReady } from './shell.ts';
import { colorStatusBar, initStatusBar } from './statusBar.ts';
import { openInSystemBrowser } from './systemBrowser.ts';

// The tests share one document, and several of them compare the whole class attribute, so classes
// left by an earlier test would break them.
beforeEach(() => {
  document.documentElement.removeAttribute('class');
  document.body.removeAttribute('class');
});

afterEach(() => {
  // Restores the real clock even when the status bar test fails halfway; later tests wait on real
  // asynchronous work.
  vi.useRealTimers();
});

it.each([
  ['deviceready', 'DOMContentLoaded'],
  ['DOMContentLoaded', 'deviceready'],
])('after "%s" the device is not ready until "%s"', async (first, second) => {
  const start = vi.fn();
  onDeviceReady(start);
  document.dispatchEvent(new Event(first));
  // One turn of the event loop lets pending promise callbacks run. Without it the next check would
  // pass even if one event were enough, because the handler is never called synchronously.
  await new Promise((resolve) => setTimeout(resolve));
  expect(start).not.toHaveBeenCalled();
  document.dispatchEvent(new Event(second));
  await expect.poll(() => start).toHaveBeenCalledOnce();
});

const directories = { documents: 'file:documents', externalData: 'file:external', data: 'file:data' };

// Every row is offered all three directories, so the expected URL shows which one the platform
// picks. On Windows the back button depends on the version: 10.0 has one, 8.1 does not.
it.each([
  ['iOS', '13.1', 'ios', 'file:documents', false],
  ['Android', '9', 'android', 'file:external', true],
  ['windows', '10.0', 'windows', 'file:data', true],
  ['windows', '8.1', 'windows', 'file:data', false],
  ['Other', '1', 'other', undefined, false],
])(
  'on %s %s knows the platform, its files and its back button',
  (platform, version, name, directory, backButton) => {
    fakeShell(name, { device: { platform, version }, files: { directories } });
    expect([getPlatform(), getFileDirectory(), hasBackButton()]).toEqual([name, directory, backButton]);
  },
);

it('works in a browser without any plug-in', () => {
  // The notch check gives undefined here, not false: without a device there is no answer.
  expect([getPlatform(), getFileDirectory(), hasBackButton(), checkForIOSNotch(), mustScanInPage()]).toEqual([
    'browser',
    undefined,
    false,
    undefined,
    true,
  ]);
  expect(getDeviceInfos().userAgent).toBe(navigator.userAgent);
  markPlatform();
  initStatusBar();
  expect(document.documentElement.className).toBe('');
});

it('throws in a shell without the device plug-in', () => {
  fakeShell('ios');
  expect(getPlatform).toThrow('missing device plugin !');
});

// The third user agent contains both "Android" and "iPhone", so looking for those words alone
// would take a Windows phone for one of them.
it.each([
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 13_1 like Mac OS X)', 'ios'],
  ['Mozilla/5.0 (Linux; Android 9; Pixel 3)', 'android'],
  ['Mozilla/5.0 (Windows Phone 10.0; Android 6.0.1; like iPhone)', undefined],
  ['Mozilla/5.0 (X11; Linux x86_64)', undefined],
])('detects %s as %s', (userAgent, system) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  expect(getPhoneSystem()).toBe(system);
  markPlatform();
  expect(document.body.className).toBe(system ?? '');
});

// A model that isn't recognised gives undefined, yet the page is still marked as having no notch.
it.each([
  ['iPhone11,8', true, 'notch_safe_area'],
  ['iPad8,8', true, 'notch_safe_area'],
  ['iPhone9,1', false, 'no_notch'],
  ['x86_64', undefined, 'no_notch'],
])('marks the page for the notch of %s', (model, expected, className) => {
  fakeShell('ios', { device: { platform: 'iOS', model } });
  expect(checkForIOSNotch()).toBe(expected);
  expect(document.documentElement.className).toBe(className);
});

// The first number is 10 × 2^48 + 15063 × 2^16 + 640, inside the excluded range; the second, with
// revision 675, is one past its end. A missing version becomes NaN, which fails both comparisons,
// so the page doesn't scan.
it.each([
  ['2814750754275968', true], // 10.0.15063.640
  ['2814750754276003', false], // 10.0.15063.675
  [undefined, false],
])('on the Windows version %s scans in the page: %s', (familyVersion, inPage) => {
  fakeShell('windows', { device: { familyVersion } });
  expect(mustScanInPage()).toBe(inPage);
});

it('keeps the page between the notch and the keyboard', () => {
  vi.spyOn(screen, 'height', 'get').mockReturnValue(800);
  document.documentElement.style.setProperty('--iphonex-safe-area-inset-top-portrait', ' 44px');
  document.documentElement.style.setProperty('--iphonex-safe-area-inset-bottom-portrait', '34px');
  fakeShell('ios');
  // The platform is read during this call, so the fake shell must be in place first. The listeners
  // stay on the window afterwards, as nothing removes them.
  fitPageToKeyboard(true);
  window.dispatchEvent(Object.assign(new Event('keyboardWillShow'), { keyboardHeight: 300 }));
  // 800 - 300 - 44 = 456: the bottom inset isn't subtracted while the keyboard covers it. Once
  // hidden, both insets count: 800 - 44 - 34 = 722.
  expect([document.body.style.height, document.documentElement.className]).toEqual([
    '456px',
    'keyboard-visible',
  ]);
  window.dispatchEvent(new Event('keyboardWillHide'));
  expect([document.body.style.height, document.documentElement.className]).toEqual(['722px', '']);
});

it('colours the status bar once its plug-in is available', () => {
  vi.useFakeTimers();
  fakeShell('ios');
  colorStatusBar('#123456');
  // The plug-in is still missing for these 1200 ms and appears only with the second fake shell.
  // The 500 ms that follow must include another check by `until`, so a much slower polling
  // interval would fail here.
  vi.advanceTimersByTime(1200);
  const setColor = vi.fn();
  fakeShell('ios', { statusBar: { setColor } });
  vi.advanceTimersByTime(500);
  expect(setColor.mock.calls).toEqual([['#123456']]);
});

it('opens URLs in another tab of a browser, and never runs code', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  openInSystemBrowser('https://a.test/');
  openInSystemBrowser('javascript:alert(1)');
  // Comparing the full list of calls also proves that the second URL opened nothing.
  expect(open.mock.calls).toEqual([['https://a.test/', '_blank', 'noopener']]);
});

// The answers are chosen to contradict the status. On iOS "denied" stays final although asking
// would grant it, while the same pair on Android is asked again and granted. On Windows even two
// refusals count as granted.
it.each<[string, CameraPermission, CameraPermission, string]>([
  ['ios', 'grantedWhenInUse', 'denied', 'granted'],
  ['ios', 'notRequested', 'granted', 'granted'],
  ['ios', 'denied', 'granted', 'DENIED'],
  ['android', 'denied', 'granted', 'granted'],
  ['android', 'denied', 'deniedAlways', 'DENIED'],
  ['windows', 'denied', 'denied', 'granted'],
])('on %s a camera that is %s, then %s when asked, is %s', async (platform, status, response, outcome) => {
  fakeShell(platform, { cameraPermission: { getStatus: async () => status, request: async () => response } });
  const result = requestCamera().then(
    () => 'granted',
    (error: Error) => error.message,
  );
  expect(await result).toBe(outcome);
});

it('reads the text of tags until it is stopped', async () => {
  const listeners = new Set<(tag: NfcTag) => void>();
  fakeShell('android', {
    nfc: {
      isEnabled: async () => true,
      addNdefListener: async (listener) => void listeners.add(listener),
      removeNdefListener: async (listener) => void listeners.delete(listener),
    },
  });
  const texts: string[] = [];
  const end = watchTags((text) => texts.push(text));
  // The listener is added only after `isEnabled` has resolved, so tags sent before this would be
  // lost.
  await vi.waitFor(() => expect(listeners.size).toBe(1));
  // The status byte 2 means UTF-8 with a language code of two bytes, so "en" is cut off and
  // "BADGE-é" remains. The é takes two bytes, which shows that the text is decoded and not mapped
  // byte by byte.
  const payload = [2, ...new TextEncoder().encode('enBADGE-é')];
  for (const listener of listeners) listener({ ndefMessage: [{ payload }] });
  // A tag without records reads as an empty text, which must not reach the callback.
  for (const listener of listeners) listener({ ndefMessage: [] });
  end();
  // No wait is needed after `end`: it calls the fake's remove function synchronously, and that
  // deletes the listener before returning its promise.
  expect([texts, listeners.size]).toEqual([['BADGE-é'], 0]);
});

it('reports the online event only when the device is really online', () => {
  const isOnline = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const handler = vi.fn();
  const end = onOnline(handler);
  // Ignored, since the device still says it is offline. The second event counts; the third comes
  // while online, so only the unsubscribing can keep it out.
  window.dispatchEvent(new Event('online'));
  isOnline.mockReturnValue(true);
  window.dispatchEvent(new Event('online'));
  end();
  window.dispatchEvent(new Event('online'));
  expect(handler).toHaveBeenCalledTimes(1);
});
