import { text } from 'node:stream/consumers';
import type { Context, Middleware } from 'koa';
import { match } from 'path-to-regexp';
import type { LiveHub } from './live/liveHub.ts';
import type { Entity } from './model.ts';
import type { EventStore, PlatformStore } from './store.ts';
import { strictResponse } from './strict.ts';
import { untidy } from './untidy.ts';

/** An error response: {message}, plus the platform's error code where the app expects one. */
export class ApiError extends Error {
  readonly status: number;
  readonly code: number | undefined;

  constructor(status: number, message: string, code?: number) {
    super(message);
    this.status = status;
    this.code = code;
  }
}

/** The owner of an access token. */
export interface Caller {
  accountId: string;
  anonymous: boolean;
  /** The tenant that signed the caller in; none for the platform's own sign-in, which is valid for all tenants. */
  tenant: string | undefined;
}

/** One request, as the handlers of the route tables see it. */
export interface ApiCall {
  platform: PlatformStore;
  /** The sandbox's own URL. */
  origin: string;
  /** The language of the page that sends the request, or of its browser. */
  language: 'en' | 'fr';
  params: Record<string, string>;
  query: URLSearchParams;
  /** The parsed JSON body; null without one. */
  body: unknown;
  /** The body as an object; any other body gives a 400. */
  readonly fields: Record<string, unknown>;
  readonly caller: Caller;
  /** The event that the path names. */
  readonly event: EventStore;
  /** The caller's own record in that event. */
  readonly me: Entity;
  /** Tells a person's devices that something of theirs has changed. */
  notify(personId: unknown): void;
  liveHub: LiveHub;
  /** See `SandboxOptions`. */
  strict: boolean;
}

/**
 * Handlers by "METHOD path". The result is sent as JSON; return a `Response` for another status or content type.
 * The first matching route wins, and routes with a wildcard are tried last.
 */
export type Routes = Record<string, (call: ApiCall) => unknown>;

/** What a file in `sandbox/api` exports as `routes`. The server finds these files by itself. */
export interface FeatureRoutes {
  /** Under /api/event/:eventId. */
  event?: Routes;
  /** Under /api/front. */
  front?: Routes;
  /** Under /api/event. */
  directory?: Routes;
  /** Under /api/event, without an access token. */
  open?: Routes;
  /** Stand-ins for third-party servers, by first path segment: `blob` serves /blob/…. Created once per sandbox. */
  servers?: Record<string, (platform: PlatformStore) => Middleware>;
}

export interface ApiServices {
  platform: PlatformStore;
  findCaller(accessToken: string): Promise<Caller | undefined>;
  notify(eventId: string, personId: string): void;
  liveHub: LiveHub;
  strict: boolean;
  untidy: string | undefined;
}

async function readBody(request: Parameters<typeof text>[0]): Promise<unknown> {
  const body = await text(request);
  if (!body) return null;
  try {
    return JSON.parse(body);
  } catch (error) {
    throw new ApiError(400, `The body is not valid JSON: ${error instanceof Error ? error.message : error}`);
  }
}

function eventOf(platform: PlatformStore, caller: Caller, key: string | undefined): EventStore {
  const event = key ? platform.event(key) : undefined;
  if (!event) throw new ApiError(404, `There is no event "${key}".`);
  if (caller.tenant && caller.tenant !== event.detail.tenantId) {
    throw new ApiError(
      401,
      `The access token is of the tenant "${caller.tenant}", which does not own this event.`,
    );
  }
  return event;
}

/** A user with an account but no record in the event counts as not registered. */
function personOf(platform: PlatformStore, caller: Caller, event: EventStore): Entity {
  if (caller.anonymous)
    throw new ApiError(403, 'This needs a signed-in person; the access token is anonymous.');
  const record = event.get('person', caller.accountId);
  if (record) return record;
  const account = platform.accounts.find(({ personId }) => personId === caller.accountId);
  const [firstname = '', ...lastname] = (account?.name ?? '').split(' ');
  return {
    id: caller.accountId,
    firstname,
    lastname: lastname.join(' '),
    mail: account?.login,
    kinds: [],
    isRegistered: false,
    allowNetworking: null,
  };
}

function languageOf(ctx: Context): 'en' | 'fr' {
  const ofPage = /^https?:\/\/[^/]+(?:\/[^/]+)?\/(en|fr)(?:\/|$)/.exec(ctx.get('referer'))?.[1];
  return (ofPage ?? ctx.acceptsLanguages('en', 'fr')) === 'fr' ? 'fr' : 'en';
}

/** Serves a route table under `base`. A valid access token is required unless `open` is set. */
export function serveRoutes(base: string, routes: Routes, services: ApiServices, open = false): Middleware {
  const wildcardsLast = Object.entries(routes).sort(
    ([a], [b]) => Number(a.includes('*')) - Number(b.includes('*')),
  );
  const rows = wildcardsLast.map(([row, handle]) => {
    const [method = '', path = ''] = row.split(' ');
    return { method, matches: match<Record<string, string | string[]>>(`${base}/${path}`), handle };
  });

  const findRow = (requestMethod: string, path: string) => {
    for (const { method, matches, handle } of rows) {
      const matched = method === requestMethod && matches(path);
      if (matched) return { handle, params: matched.params };
    }
    return undefined;
  };

  return async (ctx, next) => {
    const { platform } = services;
    const found = findRow(ctx.method, ctx.path.replace(/\/+$/, ''));
    if (!found) return next();

    const token = /^Bearer (.+)$/.exec(ctx.get('authorization'))?.[1];
    const known = token && !open ? await services.findCaller(token) : undefined;
    if (!known && !open) throw new ApiError(401, 'The access token is missing, unknown or expired.');
    const caller = known ?? { accountId: '', anonymous: true, tenant: undefined };
    const params = Object.fromEntries(
      Object.entries(found.params).map(([name, value]) => [
        name,
        Array.isArray(value) ? value.join('/') : value,
      ]),
    );
    const body = await readBody(ctx.req);
    ctx.state.body = body;

    const response = await found.handle({
      platform,
      origin: ctx.URL.origin,
      language: languageOf(ctx),
      params,
      query: ctx.URL.searchParams,
      body,
      caller,
      liveHub: services.liveHub,
      strict: services.strict,
      get fields() {
        if (typeof body === 'object' && body !== null && !Array.isArray(body)) return { ...body };
        throw new ApiError(400, 'The body must be a JSON object.');
      },
      get event() {
        return eventOf(platform, caller, params.eventId);
      },
      get me() {
        return personOf(platform, caller, this.event);
      },
      notify(personId) {
        if (typeof personId === 'string') services.notify(this.event.detail.id, personId);
      },
    });
    if (response instanceof Response) {
      ctx.body = response;
      return;
    }
    const result = services.untidy
      ? untidy(ctx.path, JSON.parse(JSON.stringify(response ?? {})), services.untidy)
      : response;
    ctx.type = 'application/json';
    ctx.body = services.strict ? strictResponse(ctx, result) : JSON.stringify(result ?? {});
  };
}
