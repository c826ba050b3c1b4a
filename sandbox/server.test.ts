/*
 * Sends a request to a sandbox that is still starting, on a port picked beforehand so that the
 * address is known.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, it } from 'vitest';
import { startSandbox } from './server.ts';

async function freePort(): Promise<number> {
  const probe = createServer();
  await new Promise<void>((resolve) => probe.listen(0, 'localhost', resolve));
  const { port } = probe.address() as AddressInfo;
  await new Promise((resolve) => probe.close(resolve));
  return port;
}

it('responds to a request that arrives while it starts', async () => {
  const port = await freePort();
  const starting = startSandbox({ pages: 'none', port });
  // Until the server listens, the connection is refused and fetch rejects, so it tries again until
  // a response comes.
  const request = (): Promise<Response> => fetch(`http://localhost:${port}/config.js`).catch(request);
  expect((await request()).status).toBe(200);
  await (await starting).close();
});
