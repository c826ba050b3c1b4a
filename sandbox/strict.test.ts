/*
 * Runs requests and socket connections against one strict sandbox, which the tests share and which
 * closes after the last. The first test saves through the app's own request managers; the second
 * uses plain fetch, to see the status and content type of refusals.
 */
import { Manager } from 'socket.io-client-2';
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { requestsTo } from '#app/testing/fakeUser.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { type Sandbox, startSandbox } from './server.ts';
import { ids, testPlatform } from './testPlatform.ts';

let sandbox: Sandbox;
let ada: RequestManagers;

beforeAll(async () => {
  sandbox = await startSandbox({ strict: true, pages: 'none', platform: testPlatform });
  ada = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(ids.ada));
});
afterAll(() => sandbox.close());

it('keeps only what a save has posted, and dates it without an offset', async () => {
  const scan = await ada.apiv2.postEventJson<{ id: string; lastUpdate: string }>(
    'scans/front',
    JSON.stringify({ badgeId: 'BO-1', notes: 'Warm', rating: 4 }),
  );
  expect(scan.lastUpdate).toMatch(/T[\d:.]+$/);
  const update = JSON.stringify({ notes: 'Cold' });
  // In strict mode this path gets the JSON null whatever its handler returns, so the effect is
  // read from the store.
  expect(await ada.apiv2.postEventJson(`scans/front/update/${scan.id}`, update)).toBeNull();
  const [stored] = sandbox.platform.event('demo')!.all('scan');
  expect(stored).toMatchObject({ notes: 'Cold', badgeId: 'BO-1', personId: ids.bo });
  // The update posted only notes, so the rating of 4 is gone, while badgeId and personId stay.
  expect(stored?.rating).toBeUndefined();
});

it.each([
  ['a request that it refuses', 'POST', 'scans/front', 400],
  ['what no request of the interface names', 'GET', 'eventmessage/front/removed?since=', 404],
])('responds with a web page to %s', async (_what, method, path, status) => {
  const headers = { authorization: `Bearer ${await sandbox.issueToken(ids.ada)}` };
  // fetch rejects a GET that has a body, so only the POST gets one.
  const body = method === 'POST' ? '{}' : null;
  const response = await fetch(`${sandbox.url}/api/event/${ids.event}/${path}`, { method, headers, body });
  expect(response.status).toBe(status);
  expect(response.headers.get('content-type')).toContain('text/html');
});

it('has one hub, of the older generation', async () => {
  const manager = new Manager(sandbox.url, { transports: ['websocket'] });
  onTestFinished(() => void manager.close());
  // Resolves only when the named event comes; any other outcome leaves it pending until the test
  // times out.
  const outcome = (namespace: string, event: string) =>
    new Promise((resolve) => manager.socket(namespace).on(event as 'connect', () => resolve(event)));
  expect(await outcome('/companion', 'connect')).toBe('connect');
  expect(await outcome('/live', 'error')).toBe('error');
});
