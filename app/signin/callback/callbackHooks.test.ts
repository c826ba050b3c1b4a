// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { onSignedIn } from './callbackHooks.ts';
import type { UserManager } from './userManager.ts';

/**
 * Must start with the words that isClockError looks for, or no retry takes place.
 */
const clockError = new Error('exp is in the past: 1');
const reports: Record<string, unknown>[] = [];
/**
 * A function, so that a test can replace the answer after the setup has run.
 */
let serverTime: () => Response;

beforeEach(() => {
  reports.length = 0;
  localStorage.setItem('state:1', 'request');
  // The server's clock runs 30 seconds ahead of the local one.
  serverTime = () => new Response(null, { headers: { date: new Date(Date.now() + 30_000).toUTCString() } });
  // Answers the time request and records the reports. The details are JSON inside a JSON body,
  // hence the two parses.
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    if (url.startsWith('https://auth.test/servertime')) return serverTime();
    expect(url).toBe('https://api.test/debug/ninja/log');
    const { type, message } = JSON.parse(String(init.body));
    reports.push({ type, ...JSON.parse(message) });
    return new Response();
  });
  // onSignedIn checks the fragment when it is called, so it has to be set beforehand.
  window.location.hash = '#state=1';
});
afterEach(() => vi.unstubAllGlobals());

/** Consumes the request state, as the real client does, then throws the next of `errors`, if any. */
async function handle(...errors: Error[]) {
  const after = vi.fn(async ({ stateStore }: UserManager) => {
    // On the second attempt this holds only if the snapshot has put the removed state back.
    expect(await stateStore.remove('state:1')).toBe('request');
    const error = errors.shift();
    if (error) throw error;
    return 'user';
  });
  // Success and failure both resolve, so a test can compare the outcome directly.
  const outcome = await new Promise((resolve) =>
    onSignedIn('https://api.test', 'https://auth.test', 'site', after, resolve, resolve),
  );
  // The report is sent after the error callback has run, so it may not have arrived yet.
  await vi.waitFor(() => expect(reports).toHaveLength(outcome === 'user' ? 0 : 1));
  return outcome;
}

test('a token rejected for clock skew is validated again with the server’s time', async () => {
  expect(await handle(clockError)).toBe('user');
});

test('a second failure is shown and reported', async () => {
  const second = new Error('iat is in the future: 2');
  expect(await handle(clockError, second)).toBe(second);
  // The state is listed although both attempts consumed it, since the keys were read before the
  // first.
  expect(reports[0]).toMatchObject({ type: 'site', message: second.message, states: ['state:1'], users: [] });
  // 30 seconds of offset plus the margin of 60 make 90. An HTTP date has no milliseconds, which
  // can cost up to one second.
  expect(Math.round(Number(reports[0]?.clockSkew))).toBeGreaterThanOrEqual(89);
  expect(reports[0]?.href).not.toContain('#');
});

test('the first error is reported when the server’s time is unavailable', async () => {
  serverTime = () => new Response(null, { status: 500 });
  expect(await handle(clockError)).toBe(clockError);
  // An undefined value disappears in JSON.stringify, so the property is absent.
  expect(reports[0]).not.toHaveProperty('clockSkew');
});

test('without a response in its URL, the page waits for a same-origin message that has one', async () => {
  window.location.hash = '';
  const after = vi.fn(async () => 'user');
  const done = vi.fn();
  onSignedIn('https://api.test', 'https://auth.test', 'site', after, done);
  const data = { url: 'https://site.test/#state=2' };
  window.dispatchEvent(new MessageEvent('message', { data, origin: 'https://evil.test' }));
  expect(after).not.toHaveBeenCalled();
  window.dispatchEvent(new MessageEvent('message', { data, origin: window.location.origin }));
  // The handler first reads the stores asynchronously, so the result comes some time after the
  // message.
  await vi.waitFor(() => expect(done).toHaveBeenCalledWith('user'));
  expect(window.location.hash).toBe('#state=2');
});
