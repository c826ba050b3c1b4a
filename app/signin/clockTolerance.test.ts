/*
 * Checks how the server's clock is measured and how the result becomes a cached tolerance. A fake
 * `fetch` moves the faked system time forward as it answers, so delays cost no real time. The
 * tolerance cache outlives a single test, hence the different host names.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clockTolerance, retryClockMeasurement } from './clockTolerance.ts';
import { timesync } from './timesync.ts';

/** Fakes a server whose clock is `ahead` milliseconds ahead, and whose responses take `delays`. */
function serve(ahead: number, delays: number[], status = 200) {
  const waits = delays.values();
  return vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    const wait = waits.next().value ?? 0;
    // Half of the delay passes before the date is taken and half after, so the server's date
    // belongs to the middle of the round trip.
    vi.setSystemTime(Date.now() + wait / 2);
    const date = new Date(Date.now() + ahead).toUTCString();
    vi.setSystemTime(Date.now() + wait / 2);
    return new Response(null, { status, headers: { date } });
  });
}

// Starts on a whole second, so the Date header, which has no milliseconds, loses nothing when
// there is no delay. That is why 240 can be expected exactly.
beforeEach(() => vi.useFakeTimers({ now: Date.UTC(2030, 4, 1), toFake: ['Date'] }));
afterEach(() => vi.useRealTimers());

test('a small offset is measured once, a large one takes the best of four samples', async () => {
  const near = serve(9000, [200]);
  expect((await timesync('https://auth.test', 5000)).value).toBeCloseTo(9000, -3);
  expect(near).toHaveBeenCalledTimes(1);

  const far = serve(30_000, [4000, 200, 3000, 1000]);
  // Spying on `fetch` again gives the same spy, which still holds the call from the first half.
  far.mockClear();
  const offset = await timesync('https://auth.test', 5000);
  // Half of the fastest round trip: 200 / 2 = 100.
  expect(offset.accuracy).toBe(100);
  expect(Math.abs(offset.value - 30_000)).toBeLessThanOrEqual(1000);
  expect(far).toHaveBeenCalledTimes(4);
});

// 90 s is within the ignored 120 s. 180 s in either direction gives 180 + 60 = 240.
test.each([
  { name: 'right', ahead: 90_000, tolerance: undefined },
  { name: 'slow', ahead: 180_000, tolerance: 240 },
  { name: 'fast', ahead: -180_000, tolerance: 240 },
])('a device clock that is $name', async ({ name, ahead, tolerance }) => {
  const server = serve(ahead, []);
  expect(await clockTolerance(`https://${name}.test/tenant`)).toBe(tolerance);
  server.mockClear();
  // Another path on the same origin shares the cached measurement.
  expect(await clockTolerance(`https://${name}.test/other`)).toBe(tolerance);
  expect(server).not.toHaveBeenCalled();
});

test('a failed measurement is not cached', async () => {
  serve(0, [], 500);
  expect(await clockTolerance('https://silent.test')).toBeUndefined();
  serve(180_000, []);
  expect(await clockTolerance('https://silent.test')).toBe(240);
});

test('a silent server is not waited for again until the next initialisation', async () => {
  const authority = 'https://swallowing.test/tenant';
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new DOMException('', 'TimeoutError'));
  expect(await clockTolerance(authority)).toBeUndefined();
  serve(180_000, []);
  // The server would answer now, but the cached undefined is returned until
  // `retryClockMeasurement` drops it.
  expect(await clockTolerance(authority)).toBeUndefined();
  retryClockMeasurement(authority);
  expect(await clockTolerance(authority)).toBe(240);
});
