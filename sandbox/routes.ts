import { text } from 'node:stream/consumers';
import type { Middleware } from 'koa';
import { match } from 'path-to-regexp';
import type { Entity } from './model.ts';
import type { EventStore, PlatformStore } from './store.ts';

/** A refusal that the caller can read: {message}, with the platform's own code where the app knows one. */
export class ApiError extends Error {
  readonly status: number;
  readonly code: number | undefined;

  constructor(status: number, message: string, code?: number) {
    super(message);
    this.status = status;
    this.code = code;
  }
}

/** Whom an access token stands for. */
export interface Caller {
  accountId: string;
  anonymous: boolean;
  /** The tenant that signed the caller in; none for the platform's own sign-in, which is good everywhere. */
  tenant: string | undefined;
}

/** One request, as the handlers of the route tables see it. */
export interface ApiCall {
  platform: PlatformStore;
  params: Record<string, string>;
  query: URLSearchParams;
  /** The parsed JSON body; null without one. */
  body: unknown;
  /** The body where it must be an object. */
  readonly fields: Record<string, unknown>;
  readonly caller: Caller;
  /** The event that the path names. */
  readonly event: EventStore;
  /** The caller's own record in that event. */
  readonly me: Entity;
  /** Tells a person's devices that something of theirs has changed. */
  notify(personId: unknown): void;
}

/** By "METHOD path"; what a handler gives is answered as JSON. The first matching row counts. */
export type Routes = Record<string, (call: ApiCall) => unknown>;

export interface ApiServices {
  platform: PlatformStore;
  findCaller(accessToken: string): Promise<Caller | undefined>;
  notify(eventId: string, personId: string): void;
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

/** Someone who has an account but no record in the event is known there, and not registered. */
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

/** Serves a table of routes below `base`, to callers with a valid access token alone unless it is `open`. */
export function serveRoutes(base: string, routes: Routes, services: ApiServices, open = false): Middleware {
  const rows = Object.entries(routes).map(([row, handle]) => {
    const [method = '', path = ''] = row.split(' ');
    return { method, matches: match<Record<string, string | string[]>>(`${base}/${path}`), handle };
  });

  const findRow = (asked: string, path: string) => {
    for (const { method, matches, handle } of rows) {
      const matched = method === asked && matches(path);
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

    const answer = await found.handle({
      platform,
      params,
      query: ctx.URL.searchParams,
      body,
      caller,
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
    ctx.type = 'application/json';
    ctx.body = JSON.stringify(answer ?? {});
  };
}
