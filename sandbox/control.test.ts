/*
 * Drives a running sandbox over HTTP, as a test in another process would. Both tests share one
 * sandbox: `order` sends instructions to its control routes, and ordinary requests then show their
 * effect. Nothing restores the content or the set-up between tests.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Sandbox, startSandbox } from './server.ts';
import { ids, testPlatform } from './testPlatform.ts';

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
});
afterAll(() => sandbox.close());

const order = async (method: string, path: string, body?: unknown) =>
  (await fetch(`${sandbox.url}/__sandbox/${path}`, { method, body: JSON.stringify(body) })).json();

it('fails, delays and logs requests when told to over HTTP', async () => {
  const headers = { authorization: `Bearer ${await sandbox.issueToken()}` };
  const ask = () => fetch(`${sandbox.url}/api/front/event/demo`, { headers });

  // The faults are met in the order they were added: two answers of 503 use up the first, and the
  // third request meets the cut connection.
  await order('POST', 'faults', { path: '/event/demo', status: 503, times: 2 });
  await order('POST', 'faults', { path: '/event/demo', connection: 'cut' });
  expect([(await ask()).status, (await ask()).status]).toEqual([503, 503]);
  await expect(ask()).rejects.toThrow();

  await order('POST', 'faults', { path: '/event', delay: 60, times: 0 });
  const start = performance.now();
  await ask();
  // The limit lies a little under the delay of 60 ms, which leaves room for timer inaccuracy.
  expect(performance.now() - start).toBeGreaterThan(55);
  await order('DELETE', 'faults');

  expect((await ask()).status).toBe(200);
  const received = (await order('GET', 'requests')) as { status: number }[];
  // The cut request is logged with status 0, the delayed one and the last with 200. The calls made
  // through `order` do not appear.
  expect(received.map(({ status }) => status)).toEqual([503, 503, 0, 200, 200]);
});

it('changes the content and what the app opens while it runs', async () => {
  await order('POST', 'records', {
    event: 'demo',
    kind: 'session',
    record: { id: ids.talk, title: 'Moved' },
  });
  // Only the title was sent, so finding one theme still there shows that the stored record was
  // merged, not replaced.
  expect(sandbox.platform.event('demo')?.get('session', ids.talk)).toMatchObject({
    title: 'Moved',
    eventThemes: [{}],
  });

  const script = async () => (await fetch(`${sandbox.url}/config.js`)).text();
  expect(await script()).toContain(`"startupEventId":"${ids.event}"`);
  await order('POST', 'setup', { website: true });
  expect(await script()).toContain(`"startupWebsiteId":"${ids.website}"`);
});
