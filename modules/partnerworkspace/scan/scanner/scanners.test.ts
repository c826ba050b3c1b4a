/*
 * Checks the scan modes, the polling helper and the three ways to scan against fake devices. The
 * shared handlers write each outcome as a line of text into `events`, so a test compares both what
 * happened and in which order. Time is faked: `settle` runs all pending timers and promises, which
 * lets waits of many seconds pass at once.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { startCameraScan } from './cameraScan.ts';
import { chooseMode, type ModeSetting } from './chooseMode.ts';
import { startNativeScan } from './nativeScan.ts';
import { startPosScan } from './posScan.ts';
import type { ScanHandlers } from './scanTypes.ts';
import { until } from './until.ts';

let events: string[];
const log = (event: string) => void events.push(event);
const handlers: ScanHandlers = {
  onData: (text, mode) => log(`${mode} read ${text}`),
  onCanceled: () => log('canceled'),
  onError: ({ data, step, mode }) => log(`${mode} ${step} failed: ${data}`),
};
const settle = () => vi.runAllTimersAsync();

beforeEach(() => {
  events = [];
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  // Removes globals stubbed by a test, such as `navigator`, so that the next one starts from the
  // plain environment.
  vi.unstubAllGlobals();
});

it.each<[string | null, number, ModeSetting, boolean, string]>([
  [null, 0, undefined, true, 'web'],
  [null, 0, 'pos', false, 'pos'],
  ['android', 0, undefined, false, 'native'],
  ['android', 0, ['pos'], false, 'unknown'],
  ['windows', 640, undefined, false, 'web'],
  ['windows', 675, undefined, false, 'native'],
  ['windows', 640, undefined, true, 'pos'],
  ['windows', 675, ['web', 'native'], true, 'native'],
])(
  'on %s, revision %i, set to %j, with a scanner: %s, the mode is %s',
  (shell, revision, setting, hasScanner, mode) => {
    // Windows packs its version into one number of four 16-bit fields, with the revision in the
    // lowest. The sum stays below 2 ** 53, so it is exact as a JavaScript number. The rows for 640
    // and 675 differ in the revision and expect 'web' and 'native'.
    if (shell)
      fakeShell(shell, { device: { familyVersion: String(10 * 2 ** 48 + 15_063 * 2 ** 16 + revision) } });
    expect(chooseMode(setting, hasScanner)).toBe(mode);
  },
);

// With a timeout of 250 and an interval of 100, checks run at 0, 100 and 200 ms. At 300 ms the
// time is up before a fourth check, hence 3.
it.each([
  [{ maxCheck: 3 }, 'maxCheck', 3],
  [{ timeout: 250, interval: 100 }, 'timeout', 3],
])('polling with %j ends with "%s"', async (options, reason, checks) => {
  const check = vi.fn(async () => false);
  until(check, options).catch(log);
  await settle();
  expect([events, check.mock.calls.length]).toEqual([[reason], checks]);
});

describe('the phone’s scanner screen', () => {
  it.each([
    ['granted', async () => ({ cancelled: false, text: 'B' }), ['native read B']],
    ['granted', async () => ({ cancelled: true, text: '' }), ['canceled']],
    ['granted', () => Promise.reject('busy'), ['native scan failed: busy']],
    ['denied', async () => ({ cancelled: false, text: 'B' }), ['native init failed: Error: DENIED']],
  ] as const)('with the camera %s, case %#', async (status, scan, expected) => {
    fakeShell('ios', { cameraPermission: { getStatus: async () => status }, barcodeScanner: { scan } });
    startNativeScan(handlers);
    await settle();
    expect(events).toEqual(expected);
  });

  it('does not open after a dispose during the permission prompt', async () => {
    const scan = vi.fn();
    fakeShell('ios', { cameraPermission: { getStatus: async () => 'granted' }, barcodeScanner: { scan } });
    // The dispose runs in the same turn as the start, before the permission promise can settle, so
    // `scan` must never be called.
    startNativeScan(handlers).dispose();
    await settle();
    expect([events, scan.mock.calls]).toEqual([['canceled'], []]);
  });
});

describe('a point-of-sale scanner', () => {
  it('is absent in a browser', () => {
    expect(startPosScan(handlers)).toBeNull();
  });

  it('on Windows restarts only once the previous scan has stopped', async () => {
    // A stop that takes 300 ms leaves a gap in which a second scan could start too early. The
    // expected order proves that it waits: the second read comes after 'stopped' and 'canceled'.
    const stopListening = () =>
      new Promise<void>((resolve) => setTimeout(() => resolve(log('stopped')), 300));
    fakeShell('windows', {
      windowsScanner: { init: async () => ({}), startListening: (read) => read('B'), stopListening },
    });
    const first = startPosScan(handlers);
    await settle();
    first?.dispose();
    // Started without waiting for the dispose to finish, which is the case under test.
    startPosScan(handlers);
    await settle();
    expect(events).toEqual(['pos read B', 'stopped', 'canceled', 'pos read B']);
  });

  it('on Windows reports a missing scanner and a failed stop', async () => {
    fakeShell('windows', {
      windowsScanner: { init: async () => null, stopListening: () => Promise.reject('gone') },
    });
    const scan = startPosScan(handlers);
    await settle();
    // The scan failed at `init`, yet its dispose still stops the device, so the second error is
    // expected.
    scan?.dispose();
    await settle();
    expect(events).toEqual(['pos init failed: scanner not found', 'pos stop failed: gone']);
  });

  it.each([
    ['waits until it is enabled', 2000, undefined, ['native read B']],
    ['gives up after ten seconds', 11_000, undefined, ['native init failed: maxCheck']],
    ['stops waiting on dispose', 2000, 1000, ['canceled']],
  ])('on Android %s', async (_name, enabledAfter, disposedAfter, expected) => {
    const settings = { enabled: false, beep: null, triggerMode: null };
    fakeShell('android', {
      androidScanner: {
        getSettings: async () => settings,
        async setSettings(wanted) {
          // The same object is returned now and changed later, so the first answer still says
          // disabled and the code has to poll. Enabled after 2000 ms, it is found in time; after
          // 11,000 ms, the twenty checks are used up. A dispose at 1000 ms ends the wait without a
          // read.
          setTimeout(() => Object.assign(settings, wanted), enabledAfter);
          return settings;
        },
        startScan: (read) => read('B'),
        clear: async () => {},
      },
    });
    const scan = startPosScan(handlers);
    if (disposedAfter) setTimeout(() => scan?.dispose(), disposedAfter);
    await settle();
    expect(events).toEqual(expected);
  });
});

it('a camera stream that arrives after the dispose is stopped and never shown', async () => {
  const { promise, resolve } = withResolvers<unknown>();
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: () => promise } });
  // Empty objects suffice, because a disposed scan must not touch them. The last line checks that
  // no `srcObject` was set on the video.
  const [video, canvas] = [{} as HTMLVideoElement, {} as HTMLCanvasElement];
  startCameraScan(handlers, { video, canvas, onReadyChange() {} }).dispose();
  resolve({ getTracks: () => [{ stop: () => log('stopped') }] });
  await settle();
  expect([events, video]).toEqual([['stopped'], {}]);
});
