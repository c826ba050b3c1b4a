// @vitest-environment jsdom
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { trackError } from '#app/data/endpoints/errorReports.ts';
import { OidcManager } from '#app/signin/oidcManager.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { AppConfig } from '#app/types/config.ts';
import type { OidcUser } from '#app/types/requests.ts';
import {
  combine,
  entityQueryArgsFromOptions,
  getEventJson,
  initConfig,
  setOnunauthenticated,
} from './apiClient.ts';
import { serializeFormUrlencoded } from './formUrlencoded.ts';
import { getFrontAPIProxy } from './frontApiProxy.ts';

/**
 * The two hosts differ, so a test can tell from the requested URL which client has sent it.
 */
const config: AppConfig = {
  version: '2030-05-01',
  apiUrl: 'https://api.test/',
  frontApiUrl: 'https://front.test/',
  authority: 'https://auth.test',
  clientConfig: { clientId: 'app', scopes: [], responseTypes: [] },
};
const fetchMock = vi.fn<typeof fetch>();
const logout = vi.fn();
let renewal: MockInstance<OidcManager['refreshToken']>;

// The current access token equals the one that each call sends. If they differed, a rejected call
// would assume that another call had renewed the token already, and no refresh would be counted.
// The refresh resolves with an object because an empty result would end the session.
beforeEach(() => {
  window.velmar = { config };
  initConfig(config);
  setOnunauthenticated(logout.mockReset());
  vi.stubGlobal('fetch', fetchMock.mockReset());
  vi.spyOn(OidcManager.prototype, 'getToken').mockResolvedValue('token');
  vi.spyOn(OidcManager.prototype, 'accessToken', 'get').mockReturnValue('token');
  renewal = vi.spyOn(OidcManager.prototype, 'refreshToken').mockResolvedValue({} as OidcUser);
});
afterEach(() => vi.unstubAllGlobals());

/**
 * Queues one response per fetch, in order. A fetch beyond the list gets undefined and fails, so an
 * unexpected extra request shows up.
 */
const respondWith = (...statuses: number[]) => {
  for (const status of statuses) fetchMock.mockResolvedValueOnce(new Response('', { status }));
};

test("a proxy's pages with status 401 sign nobody out", async () => {
  // Built anew for each fetch, because the call is retried once and a response body can be read
  // only once.
  const page = () => new Response('<h1>No', { status: 401, headers: { 'content-type': 'text/html' } });
  fetchMock.mockImplementation(async () => page());
  await expect(getEventJson('e', 'path')).rejects.toThrow('Unauthorized response from server');
  expect(logout).not.toHaveBeenCalled();
  expect(renewal).toHaveBeenCalledTimes(1);
});

// Each first status leads to one refresh and one retry, and the second status decides the outcome:
// 200 is returned, 403 throws without a logout, and 401 throws after one.
test.each([
  { statuses: [403, 200], logouts: 0, failure: undefined },
  { statuses: [403, 403], logouts: 0, failure: 'Forbidden response from server' },
  { statuses: [401, 401], logouts: 1, failure: 'Unauthorized response from server' },
])('handles the response statuses $statuses', async ({ statuses, logouts, failure }) => {
  respondWith(...statuses);
  const call = getEventJson('e', 'path');
  if (failure) await expect(call).rejects.toThrow(failure);
  else await call;
  expect(logout).toHaveBeenCalledTimes(logouts);
  expect(renewal).toHaveBeenCalledTimes(1);
  // The context is the manager on which the refresh was called, so the token of this very event
  // was renewed.
  expect(renewal.mock.contexts[0]).toBe(oidcmgr.for({ event: 'e' }));
  expect(fetchMock.mock.calls[0]?.[0]).toBe('https://api.test/e/path');
});

test('an error is reported with the token of its event, and never signs anyone out', async () => {
  respondWith(401, 401);
  const cycle: Record<string, unknown> = { message: 'broken' };
  // The cycle makes a plain JSON.stringify of the error throw, yet the report must still be sent.
  cycle.self = cycle;
  expect(await trackError('e', cycle, '', '/page')).toBeUndefined();
  expect(logout).not.toHaveBeenCalled();
  expect(renewal).toHaveBeenCalledTimes(1);
  expect(renewal.mock.contexts[0]).toBe(oidcmgr.for({ event: 'e' }));

  const [url, init] = fetchMock.mock.calls[0] ?? [];
  expect(url).toBe('https://front.test/track/exception');
  expect(new Headers(init?.headers).get('authorization')).toBe('Bearer token');
  const report = JSON.parse(String(init?.body));
  expect(report).toMatchObject({ level: 4, eventId: 'e', version: config.version, location: '/page' });
  // The message is itself a JSON string inside the JSON body, hence the second parse.
  expect(JSON.parse(report.message)).toMatchObject({
    message: '',
    exception: { message: 'broken', stack: expect.any(String) },
    asString: expect.stringContaining('broken'),
  });
});

test('data of a GET becomes its query', async () => {
  respondWith(200);
  // The path has a query already, so b=2 must be joined with an ampersand instead of a second
  // question mark.
  await getFrontAPIProxy().get('path?a=1', { b: 2 });
  expect(fetchMock.mock.calls[0]?.[0]).toBe('https://front.test/path?a=1&b=2');
});

test('builds paths and query strings', () => {
  // Empty parts and surplus slashes are dropped, while the slashes of the scheme stay.
  expect(combine('https://api.test/', '', '/e/', 'path/')).toBe('https://api.test/e/path');
  const data = { q: 'a b&c', n: 2, f: true, tags: ['x', 'y'], p: { a: 1 } };
  expect(serializeFormUrlencoded(data)).toBe('q=a b&c&n=2&f=true&tags=x&tags=y&p.a=1');
  // With a separator set, the list becomes one value whose comma is encoded, instead of a repeated
  // key as for the tags above.
  expect(serializeFormUrlencoded({ ids: ['a', 1] }, { ids: { collectionConcatWith: ',' } })).toBe(
    'ids=a%2C1',
  );
  // The zero offset is left out of the query, and each entry of expands becomes an expand argument
  // of its own.
  const options = { offset: 0, pageSize: 50, expands: ['person', 'sessions'], nocache: true };
  expect(entityQueryArgsFromOptions(options)).toBe('pageSize=50&expand=person&expand=sessions&nocache=true');
});
