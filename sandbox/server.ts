import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import Koa, { type Context, type Middleware } from 'koa';
import { agendaRoutes } from './api/agenda.ts';
import { contentRoutes } from './api/content.ts';
import { directoryRoutes, frontRoutes, openRoutes } from './api/front.ts';
import { leadRoutes } from './api/leads.ts';
import { peopleRoutes } from './api/people.ts';
import { compress } from './compression.ts';
import { configurationScript, type SetUp } from './configuration.ts';
import { controlRoutes } from './control.ts';
import { createObserver, type Observer } from './faults.ts';
import { createHub, type Hub, personRoom } from './hub.ts';
import type { IdentitySettings } from './identity/provider.ts';
import { createIdentityServers, type IdentityServers } from './identity/server.ts';
import type { DemoOptions, MediaFile, Platform } from './model.ts';
import { createBuiltPages, createLivePages, type Pages } from './pages.ts';
import { ApiError, type ApiServices, serveRoutes } from './routes.ts';
import { createPlatformStore, type PlatformStore } from './store.ts';

export interface SandboxOptions extends Omit<DemoOptions, 'baseUrl'> {
  /** A free one when not given. */
  port?: number;
  /** "live" from the source, reloaded at every change; "source" without reloading; "built" from dist; or none. */
  pages?: 'live' | 'source' | 'built' | 'none';
  /** What the app opens; the first event when not given. */
  setUp?: SetUp;
  /** Other content than the demo's. */
  platform?(baseUrl: string): Platform;
}

/** A running local platform: identity servers, APIs, realtime hub, media and the app's pages on one address. */
export interface Sandbox {
  url: string;
  platform: PlatformStore;
  hub: Hub;
  identity: IdentitySettings;
  issueToken: IdentityServers['issueToken'];
  /** What the configuration script starts; may be changed between two loads of the page. */
  setUp: SetUp;
  faults: Observer['faults'];
  requests: Observer['requests'];
  close(): Promise<void>;
}

const ownPaths = /^\/(api|identity|media|servertime|__sandbox)(\/|$)/;

/** Refusals leave as JSON with a reason; the sandbox's own errors show in the console, too. */
const answerFailures: Middleware = async (ctx, next) => {
  try {
    decodeURIComponent(ctx.path);
    await next();
  } catch (error) {
    const refusal = error instanceof URIError ? new ApiError(400, 'The address cannot be read.') : error;
    if (!(refusal instanceof ApiError)) console.error(`${ctx.method} ${ctx.url}`, error);
    const { status, message, code } =
      refusal instanceof ApiError ? refusal : new ApiError(500, String(error));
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

function refuseUnknown(ctx: Context): void {
  throw new ApiError(404, `The sandbox has no answer for ${ctx.method} ${ctx.path}.`);
}

async function demoPlatform(options: DemoOptions): Promise<Platform> {
  const { createDemoPlatform } = await import('./demo/index.ts');
  return createDemoPlatform(options);
}

export async function startSandbox(options: SandboxOptions = {}): Promise<Sandbox> {
  const server = createServer();
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(options.port ?? 0, 'localhost', resolve);
  });
  const url = `http://localhost:${(server.address() as AddressInfo).port}`;

  const content = options.platform?.(url) ?? (await demoPlatform({ ...options, baseUrl: url }));
  const platform = createPlatformStore(content);
  const hub = createHub(server);
  const identity = createIdentityServers(`${url}/identity`, content.tenants, platform);
  const observer = createObserver((path) => ownPaths.test(path) && !/^\/(media|__sandbox)\//.test(path));
  const pagesOption = options.pages ?? 'live';
  const pages: Pages | undefined =
    pagesOption === 'none'
      ? undefined
      : pagesOption === 'built'
        ? createBuiltPages()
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
  };
  const app = new Koa();
  app.use(compress);
  app.use(allowOtherOrigins);
  app.use(observer.watch);
  app.use(answerFailures);
  app.use(identity.serve);
  app.use(serveRoutes('/api/event', openRoutes, services, true));
  app.use(serveRoutes('/api/event', directoryRoutes, services));
  const eventRoutes = { ...peopleRoutes, ...agendaRoutes, ...leadRoutes, ...contentRoutes };
  app.use(serveRoutes('/api/event/:eventId', eventRoutes, services));
  app.use(serveRoutes('/api/front', frontRoutes, services));
  app.use(serveRoutes('/__sandbox', controlRoutes(sandbox), services, true));
  app.use(serveMedia(content.media));
  app.use(async (ctx, next) => {
    if (ctx.path !== '/config.js') return next();
    ctx.type = 'js';
    ctx.set('Cache-Control', 'no-store');
    ctx.body = await configurationScript(url, platform, sandbox.setUp);
  });
  app.use(async (ctx, next) =>
    pages && !ownPaths.test(ctx.path) ? pages.serve(ctx, next) : refuseUnknown(ctx),
  );
  server.on('request', app.callback());
  return sandbox;
}
