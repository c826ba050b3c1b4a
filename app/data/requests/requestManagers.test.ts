/*
 * Drives the event client through a stubbed `fetch` and a fake sign-in handle, so that a test sees
 * both the requests sent and the number of token renewals. The tests cover URLs and headers,
 * renewal after a 401, web pages in place of API responses, timeouts, stalled bodies and a missing
 * token. One mock is shared by the whole file, and queued responses are consumed in the order of
 * the calls.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { OidcHandle, OidcUser } from '#app/types/requests.ts';
import { UnreadableResponseError } from './apiCall.ts';
import { EventRequestManager } from './requestManagers.ts';

const eventId = 'e/1';
/**
 * An empty object is enough to count as a successful renewal, while null stands for a failed one.
 */
const renewed = {} as OidcUser;

function fakeSignIn(refreshToken: () => Promise<OidcUser | null> = async () => renewed) {
  return {
    getToken: vi.fn(async () => 'token'),
    refreshToken: vi.fn(refreshToken),
  } satisfies Partial<OidcHandle> as Partial<OidcHandle> as OidcHandle;
}

const fetchMock = vi.fn<typeof fetch>();
const json = (status: number, body: BodyInit) =>
  new Response(body, { status, headers: { 'content-type': 'application/json; charset=utf-8' } });

// The reset also drops queued responses and the implementations that some tests set, which would
// otherwise leak into the next test.
beforeEach(() => vi.stubGlobal('fetch', fetchMock.mockReset()));
afterEach(() => vi.unstubAllGlobals());

test('a call uses the event’s URL and token, and parses the JSON response', async () => {
  const signIn = fakeSignIn();
  const manager = new EventRequestManager(eventId, 'https://api.test/v2/', signIn);
  // The escape is resolved by JavaScript, so the body contains the character U+2028 itself and not
  // a JSON escape.
  fetchMock.mockResolvedValueOnce(json(200, '{"text":"a\u2028b"}'));
  expect(await manager.getEventJson('/meeting/me/')).toEqual({ text: 'ab' });
  const [url, init] = fetchMock.mock.calls[0] ?? [];
  // The slash in the id `e/1` becomes `%2F`, which keeps the id one path segment, and the extra
  // slashes around the joined parts are gone.
  expect(url).toBe('https://api.test/v2/e%2F1/meeting/me');
  expect(new Headers(init?.headers).get('authorization')).toBe('Bearer token');

  const created = json(201, '{}');
  fetchMock.mockResolvedValueOnce(created);
  const options = { headers: { 'Content-Type': 'application/json' } };
  // With status 201 the call resolves to the `Response` object itself, not to a parsed body.
  expect(await manager.postEventJson('meeting', '{"a":1}', options)).toBe(created);
  expect(fetchMock.mock.calls[1]?.[1]).toMatchObject({ method: 'POST', body: '{"a":1}' });
  expect(new Headers(fetchMock.mock.calls[1]?.[1]?.headers).get('content-type')).toBe('application/json');
});

const refreshError = Object.assign(new Error('Bad response from server : 400-Bad Request'), { status: 400 });

// A 401 leads to one renewal and one resend, so `[401, 409]` ends with the 409, and a second 401
// is an error instead of a second renewal. A 403 does not touch the token.
test.each([
  { statuses: [401, 200], renewals: 1, outcome: { status: 200 } },
  { statuses: [401, 401], renewals: 1, outcome: { message: /^Unauthorized response from server/ } },
  { statuses: [401, 409], renewals: 1, outcome: { status: 409 } },
  { statuses: [403], renewals: 0, outcome: { status: 403 } },
  {
    statuses: [401],
    renewals: 1,
    // After a failed renewal nothing is sent again, so the single status also asserts a single
    // `fetch`.
    renewal: async () => null,
    outcome: { message: /^no refresh token, pending logout\.\.\.$/ },
  },
  {
    statuses: [401],
    renewals: 1,
    renewal: () => Promise.reject(refreshError),
    outcome: { message: /^no refresh token, pending logout\.\.\.$/, inner: refreshError },
  },
])('handles the response statuses $statuses', async ({ statuses, renewals, renewal, outcome }) => {
  const signIn = fakeSignIn(renewal);
  // Web servers refuse with a page by default.
  const headers = { 'content-type': 'text/html' };
  for (const status of statuses)
    fetchMock.mockResolvedValueOnce(new Response(status < 400 ? '' : '<h1>No', { status, headers }));
  // A rejection is turned into a value, so that the same matchers serve responses and errors.
  const result = await new EventRequestManager(eventId, 'https://api.test', signIn)
    .get('path')
    .catch((failure: unknown) => failure);
  // `toMatchObject` would compare a regular expression as a value, so the message is taken out and
  // matched by `stringMatching`.
  const { message, ...rest } = outcome;
  expect(result).toMatchObject(rest);
  if (message) expect(result).toMatchObject({ message: expect.stringMatching(message) });
  expect(signIn.refreshToken).toHaveBeenCalledTimes(renewals);
  expect(fetchMock).toHaveBeenCalledTimes(statuses.length);
});

test.each([
  { status: 200, body: '<p>Accept the terms' },
  { status: 404, body: '<p>Back soon' },
  { status: 503, body: '<p>Back soon' },
])('a web page with status $status is no response', async ({ status, body }) => {
  const signIn = fakeSignIn();
  const headers = { 'content-type': 'text/html' };
  const respond = (text: string) => fetchMock.mockResolvedValueOnce(new Response(text, { status, headers }));
  const send = () => new EventRequestManager(eventId, 'https://api.test', signIn).post('path');
  respond(body);
  const failure = await send().catch((error: unknown) => error);
  expect(failure).toBeInstanceOf(Error);
  // Unlike the 403 and 409 pages above, these leave no status on the error, so a caller cannot
  // take the page for the API's own 404.
  expect(failure).not.toHaveProperty('status');
  expect(signIn.refreshToken).not.toHaveBeenCalled();
});

test('an empty response may be labelled as a web page', async () => {
  const empty = new Response('', { headers: { 'content-type': 'text/html' } });
  fetchMock.mockResolvedValueOnce(empty);
  expect(await new EventRequestManager(eventId, 'https://api.test', fakeSignIn()).post('path')).toBe(empty);
});

test('concurrent calls that get a 401 share one token refresh', async () => {
  let token = 'old';
  const signIn = {
    getToken: async () => token,
    refreshToken: vi.fn(async () => {
      token = 'new';
      return renewed;
    }),
    // A getter, because the handle must show the renewed token; a plain property would stay `old`.
    get accessToken() {
      return token;
    },
  } as Partial<OidcHandle> as OidcHandle;
  // Both calls leave with the old token. The early one gets its 401 at once and renews; the late
  // one gets its 401 after about 5 ms, when the token is already new, and must resend with that
  // one instead of renewing again.
  fetchMock.mockImplementation(async (url, init) => {
    if (String(url).endsWith('late')) await new Promise((resolve) => setTimeout(resolve, 5));
    const isNew = new Headers(init?.headers).get('authorization') === 'Bearer new';
    return new Response('', { status: isNew ? 200 : 401 });
  });
  const manager = new EventRequestManager(eventId, 'https://api.test', signIn);
  const responses = await Promise.all([manager.get('early'), manager.get('late')]);
  expect(responses.map(({ status }) => status)).toEqual([200, 200]);
  expect(signIn.refreshToken).toHaveBeenCalledTimes(1);
});

test.each([
  { options: undefined, timeout: 30_000 },
  { options: { timeout: 90_000 }, timeout: 90_000 },
])('a call is aborted after $timeout ms, and its late response is ignored', async ({ options, timeout }) => {
  vi.useFakeTimers();
  const signIn = fakeSignIn();
  // The response would come one second after the timeout. It is a 401, so that handling it by
  // mistake would show up as a renewal.
  fetchMock.mockImplementation(
    () => new Promise((resolve) => setTimeout(resolve, timeout + 1000, new Response('', { status: 401 }))),
  );
  const manager = new EventRequestManager(eventId, 'https://api.test', signIn);
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it occurs.
  const call = expect(manager.get('path', options)).rejects.toThrow(`request timeout (${timeout}ms)`);
  await vi.advanceTimersByTimeAsync(timeout);
  await call;
  expect(fetchMock.mock.calls[0]?.[1]?.signal?.aborted).toBe(true);
  await vi.advanceTimersByTimeAsync(5000);
  expect(signIn.refreshToken).not.toHaveBeenCalled();
  vi.useRealTimers();
});

test('a body may arrive slowly, but not stall', async () => {
  vi.useFakeTimers();
  // Four bytes, since `é` takes two in UTF-8. Sent one at a time, they split the character between
  // chunks, and it must still decode.
  const bytes = [...new TextEncoder().encode('"é"')];
  const respond = (length: number) => {
    const body = new ReadableStream({
      start(stream) {
        for (const [index, byte] of bytes.slice(0, length).entries()) {
          // The bytes arrive at 0, 20, 40 and 60 seconds and the stream closes at 80. The whole
          // takes longer than the 30-second default, but no gap does.
          setTimeout(() => stream.enqueue(Uint8Array.of(byte)), index * 20_000);
        }
        // The body of two bytes is left open, so it stalls after 20 seconds and its call must
        // reject.
        if (length === bytes.length) setTimeout(() => stream.close(), length * 20_000);
      },
    });
    fetchMock.mockResolvedValueOnce(json(200, body));
    return new EventRequestManager(eventId, 'https://api.test', fakeSignIn()).getJson('path');
  };
  const outcomes = Promise.allSettled([respond(bytes.length), respond(2)]);
  await vi.runAllTimersAsync();
  expect(await outcomes).toMatchObject([{ value: 'é' }, { reason: expect.any(UnreadableResponseError) }]);
  vi.useRealTimers();
});

test('without a token nothing is sent', async () => {
  const signIn = { getToken: async () => undefined } as Partial<OidcHandle> as OidcHandle;
  const call = new EventRequestManager(eventId, 'https://api.test', signIn).get('path');
  await expect(call).rejects.toThrow('API call require an access token');
  expect(fetchMock).not.toHaveBeenCalled();
});
