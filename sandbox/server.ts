import { createServer, type RequestListener } from 'node:http';
import { createServer as createSecureServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import Koa, { type Context, type Middleware } from 'koa';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { compress } from './compression.ts';
import { configurationScript, type SetUp } from './configuration.ts';
import { controlRoutes } from './control.ts';
import { createObserver } from './faults.ts';
import { createHub, personRoom } from './hub.ts';
import { createIdentityServers } from './identity/server.ts';
import { importFolder } from './importFolder.ts';
import { mergeUnique } from './mergeUnique.ts';
import type { DemoOptions, MediaFile, Platform } from './model.ts';
import { createBuiltPages, createLivePages, type Pages } from './pages.ts';
import { ApiError, type ApiServices, type FeatureRoutes, serveRoutes } from './routes.ts';
import type { Sandbox } from './sandboxTypes.ts';
import { createPlatformStore } from './store.ts';
import { refuseWithPage } from './strict.ts';

export type { Sandbox };

export interface SandboxOptions extends Omit<DemoOptions, 'baseUrl'> {
  /** A free one when not given. */
  port?: number;
  /**
   * Opens the sandbox to other devices, by this machine's address in their network. Only over HTTPS do browsers offer
   * them the sign-in's cryptography and the camera, so it takes a certificate, in PEM format with its key.
   */
  network?: { host: string; certificate: string } | undefined;
  /** "live" from the source, reloaded at every change; "source" without reloading; "built" from dist; or none. */
  pages?: 'live' | 'source' | 'built' | 'none';
  /** The folder of the "built" pages, when it is not the app's own build. */
  buildFolder?: string;
  /** What the app opens; the first event when not given. */
  setUp?: SetUp;
  /**
   * The least convenient platform that the app must work with: it stores what is posted in place of merging it, dates
   * records in its local time without an offset, refuses with web pages, and has only the hub "/companion".
   */
  strict?: boolean;
  /** Writes the responses as years of editing leave them (`untidy.ts`). Another text changes other fields. */
  untidy?: string | undefined;
  /** Content to serve in place of the demo. */
  platform?(baseUrl: string): Platform;
}

const features = await importFolder<FeatureRoutes>('api', 'routes');
const routesOf = (api: Exclude<keyof FeatureRoutes, 'servers'>) =>
  mergeUnique(features.map((feature) => feature[api]));
const servers = mergeUnique(features.map((feature) => feature.servers));

const firstSegment = (path: string) => path.split('/')[1] ?? '';
/** Requests under these segments are logged and can be made to fail. */
const observedSegments = new Set(['api', 'identity', 'servertime', ...Object.keys(servers)]);
/** All other paths belong to the app's pages. */
const ownSegments = new Set([...observedSegments, 'media', '__sandbox']);

/** Sends errors as JSON with a message; unexpected ones are also logged. */
const handleErrors =
  (strict: boolean): Middleware =>
  async (ctx, next) => {
    try {
      decodeURIComponent(ctx.path);
      await next();
    } catch (error) {
      const failure = error instanceof URIError ? new ApiError(400, 'The URL is malformed.') : error;
      if (!(failure instanceof ApiError)) console.error(`${ctx.method} ${ctx.url}`, error);
      const refusal = failure instanceof ApiError ? failure : new ApiError(500, String(error));
      const { status, message, code } = refusal;
      if (strict && code === undefined) return refuseWithPage(ctx, refusal);
      ctx.status = status;
      ctx.body = { message, code };
    }
  };

const allowOtherOrigins: Middleware = async (ctx, next) => {
  if (ctx.path.startsWith('/api/')) {
    ctx.set('Access-Control-Allow-Origin', '*');
    if (ctx.method === 'OPTIONS') {
      ctx.set('Access-Control-Allow-Headers', 'authorization, content-type');
      ctx.set('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
      ctx.set('Access-Control-Max-Age', '7200');
      ctx.status = 204;
      return;
    }
  }
  await next();
};

const serveMedia =
  (media: Map<string, MediaFile>): Middleware =>
  async (ctx, next) => {
    const file = ctx.path.startsWith('/media/') ? media.get(ctx.path.slice('/media/'.length)) : undefined;
    if (!file) return next();
    ctx.set('Cache-Control', 'max-age=3600');
    ctx.set('Access-Control-Allow-Origin', '*');
    ctx.type = file.type;
    ctx.body = file.body;
  };

function throwNotFound(ctx: Context): void {
  throw new ApiError(404, `The sandbox has no route for ${ctx.method} ${ctx.path}.`);
}

async function demoPlatform(options: DemoOptions): Promise<Platform> {
  const { createDemoPlatform } = await import('./demo/index.ts');
  return createDemoPlatform(options);
}

export async function startSandbox(options: SandboxOptions = {}): Promise<Sandbox> {
  // The content needs the port, so the server listens first; requests wait until the handler exists.
  const handler = withResolvers<RequestListener>();
  const respond: RequestListener = async (request, response) => (await handler.promise)(request, response);
  const { host = 'localhost', certificate } = options.network ?? {};
  const server = certificate
    ? createSecureServer({ key: certificate, cert: certificate }, respond)
    : createServer(respond);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(options.port ?? 0, host, resolve);
  });
  const url = `${certificate ? 'https' : 'http'}://${host}:${(server.address() as AddressInfo).port}`;

  const content = options.platform?.(url) ?? (await demoPlatform({ ...options, baseUrl: url }));
  const platform = createPlatformStore(content);
  const strict = options.strict ?? false;
  const hub = createHub(server, platform, strict);
  const identity = createIdentityServers(`${url}/identity`, content.tenants, platform);
  const observer = createObserver((path) => observedSegments.has(firstSegment(path)));
  const pagesOption = options.pages ?? 'live';
  const pages: Pages | undefined =
    pagesOption === 'none'
      ? undefined
      : pagesOption === 'built'
        ? createBuiltPages(options.buildFolder)
        : await createLivePages(server, pagesOption === 'live');

  const sandbox: Sandbox = {
    url,
    platform,
    hub,
    identity: identity.settings,
    issueToken: identity.issueToken,
    setUp: options.setUp ?? {},
    faults: observer.faults,
    requests: observer.requests,
    async close() {
      hub.close();
      await pages?.close();
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };

  const services: ApiServices = {
    platform,
    findCaller: identity.findCaller,
    notify: (eventId, personId) => hub.send(personRoom(eventId, personId), 'usernotification'),
    liveHub: hub.live,
    strict,
    untidy: options.untidy,
  };
  const app = new Koa();
  app.on('error', (error: NodeJS.ErrnoException) => {
    // A browser that leaves a page drops its downloads, such as prefetched modules.
    if (!['ERR_STREAM_PREMATURE_CLOSE', 'ECONNRESET', 'EPIPE'].includes(error.code ?? '')) app.onerror(error);
  });
  app.use(compress);
  app.use(allowOtherOrigins);
  app.use(observer.watch);
  app.use(handleErrors(strict));
  app.use(identity.serve);
  app.use(serveRoutes('/api/event', routesOf('open'), services, true));
  app.use(serveRoutes('/api/event', routesOf('directory'), services));
  app.use(serveRoutes('/api/event/:eventId', routesOf('event'), services));
  app.use(serveRoutes('/api/front', routesOf('front'), services));
  for (const [segment, create] of Object.entries(servers)) {
    const serve = create(platform);
    app.use((ctx, next) => (firstSegment(ctx.path) === segment ? serve(ctx, next) : next()));
  }
  app.use(serveRoutes('/__sandbox', controlRoutes(sandbox), services, true));
  app.use(serveMedia(content.media));
  app.use(async (ctx, next) => {
    if (ctx.path !== '/config.js') return next();
    ctx.type = 'js';
    ctx.set('Cache-Control', 'no-store');
    ctx.body = await configurationScript(url, platform, sandbox.setUp);
  });
  app.use(async (ctx, next) =>
    pages && !ownSegments.has(firstSegment(ctx.path)) ? pages.serve(ctx, next) : throwNotFound(ctx),
  );
  handler.resolve(app.callback());
  return sandbox;
}
