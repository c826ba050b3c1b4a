import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { Server } from 'node:http';
import { extname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Middleware } from 'koa';

/** Serves the app, either from source with hot reload or from the last build. */
export interface Pages {
  serve: Middleware;
  close(): Promise<void>;
}

const root = fileURLToPath(new URL('..', import.meta.url));

/** The folder of the built app. Setting another one isolates a test run from concurrent builds. */
export const buildFolder = process.env.BUILD_FOLDER ?? join(root, 'dist');

export async function createLivePages(server: Server, reload: boolean): Promise<Pages> {
  const { createServer } = await import('vite');
  const vite = await createServer({
    root,
    appType: 'spa',
    base: '/',
    logLevel: 'warn',
    clearScreen: false,
    server: { middlewareMode: true, hmr: reload && { server }, watch: reload ? {} : null },
  });
  return {
    serve: async (ctx) => {
      ctx.respond = false;
      ctx.res.statusCode = 200;
      await new Promise<void>((resolve) => {
        ctx.res.once('close', resolve);
        vite.middlewares(ctx.req, ctx.res, () => {
          ctx.res.statusCode = 404;
          ctx.res.end('There is no such page.');
        });
      });
    },
    close: () => vite.close(),
  };
}

async function existingFile(path: string): Promise<string | undefined> {
  const found = await stat(path).catch(() => undefined);
  if (found?.isDirectory()) return existingFile(join(path, 'index.html'));
  return found ? path : undefined;
}

export function createBuiltPages(folder = buildFolder): Pages {
  return {
    async serve(ctx) {
      const path = decodeURIComponent(ctx.path);
      const find = async (name: string) =>
        path.includes('..') ? undefined : existingFile(join(folder, name));
      // The build has the sign-in pages in their own two languages; English serves all others.
      const file = (await find(path)) ?? (await find(path.replace(/^\/oidc\/[^/]+\//, '/oidc/en/')));
      const served = file ?? (extname(path) ? undefined : await find('index.html'));
      if (!served) {
        ctx.status = 404;
        ctx.body = extname(path) ? 'There is no such file.' : 'There is no build yet: run "npm run build".';
        return;
      }
      ctx.type = extname(served);
      // Files of the build carry their content's hash in their names.
      if (/-[\w-]{8}\.\w+$/.test(served)) ctx.set('Cache-Control', 'max-age=31536000, immutable');
      // These have fixed names, and the app prefetches them for use offline.
      else if (path.startsWith('/scripts/icsgeneration/')) ctx.set('Cache-Control', 'max-age=86400');
      const compressed = ctx.acceptsEncodings('br') && (await existingFile(`${served}.br`));
      if (compressed) ctx.set('Content-Encoding', 'br');
      ctx.vary('Accept-Encoding');
      ctx.body = createReadStream(compressed || served);
    },
    close: async () => {},
  };
}
