/*
 * Checks which file `createBuiltPages` serves for a path, using a small build written to a
 * temporary folder and a real HTTP server. Both are set up once, and the cases only read from
 * them.
 */
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import Koa from 'koa';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { createBuiltPages } from './pages.ts';

let folder: string;
let server: Server;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'pages-'));
  await mkdir(join(folder, 'dist/oidc/en/signin'), { recursive: true });
  await writeFile(join(folder, 'dist/index.html'), 'the app');
  await writeFile(join(folder, 'dist/oidc/en/signin/index.html'), 'the sign-in page');
  await writeFile(join(folder, 'dist/app.js'), 'the script');
  // Lies beside "dist", so that the path with the encoded "../" points at a file that really
  // exists.
  await writeFile(join(folder, 'secret.txt'), 'secret');
  server = createServer(new Koa().use(createBuiltPages(join(folder, 'dist')).serve).callback());
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
});
afterAll(async () => {
  server.close();
  await rm(folder, { recursive: true });
});

it.each([
  ['/', 200, 'the app'],
  ['/event/session/1', 200, 'the app'],
  ['/oidc/en/signin/', 200, 'the sign-in page'],
  ['/oidc/pt-BR/signin/', 200, 'the sign-in page'],
  ['/app.js', 200, 'the script'],
  ['/old.js', 404, 'There is no such file.'],
  ['/%2e%2e%2fsecret.txt', 404, 'There is no such file.'],
])('serves %s of a build', async (path, status, text) => {
  // `fetch` does not resolve "%2e%2e%2f", as an encoded slash separates nothing, so the server
  // receives it as written.
  const response = await fetch(`http://localhost:${(server.address() as AddressInfo).port}${path}`);
  expect([response.status, await response.text()]).toEqual([status, text]);
});
