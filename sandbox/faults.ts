import { setTimeout as delay } from 'node:timers/promises';
import type { Middleware } from 'koa';

/** A failure to inject into the next requests to a path. */
export interface Fault {
  /** A part of the request's path, such as "front/query" or "/identity/token", or a pattern for it. */
  path: string;
  method?: string;
  status?: number;
  /** Processes the request before it responds with `status`, as when a gateway has stopped waiting for the platform. */
  isProcessed?: boolean;
  /** Milliseconds before the response. */
  delay?: number;
  /**
   * "silent" never responds and "cut" closes the connection, both without processing the request. "cutBody"
   * processes it, and closes the connection after the response's headers.
   */
  connection?: 'silent' | 'cut' | 'cutBody';
  /** Responds with a web page, as a wifi network does that wants a sign-in first, or a gateway with an error status. */
  isWebPage?: boolean;
  /** How many requests it affects: 1 by default, 0 for all until the faults are cleared. */
  times?: number;
}

export interface ReceivedRequest {
  at: string;
  method: string;
  /** Includes the query string. */
  url: string;
  /** The parsed body of a call to the APIs. */
  body?: unknown;
  /** 0 while pending, or if no response was sent. */
  status: number;
  milliseconds: number;
}

export interface Observer {
  faults: Fault[];
  requests: ReceivedRequest[];
  watch: Middleware;
}

const keptRequests = 10_000;

/** Logs the requests to the platform's servers and injects faults. */
export function createObserver(isWatched: (path: string) => boolean): Observer {
  const faults: Fault[] = [];
  const requests: ReceivedRequest[] = [];

  function takeFault(method: string, path: string): Fault | undefined {
    const fault = faults.find(
      (candidate) =>
        new RegExp(candidate.path).test(path) && (!candidate.method || candidate.method === method),
    );
    if (fault && fault.times !== 0) {
      fault.times = (fault.times ?? 1) - 1;
      if (fault.times === 0) faults.splice(faults.indexOf(fault), 1);
    }
    return fault;
  }

  return {
    faults,
    requests,
    async watch(ctx, next) {
      if (!isWatched(ctx.path) || ctx.method === 'OPTIONS') return next();
      const start = performance.now();
      const request: ReceivedRequest = {
        at: new Date().toISOString(),
        method: ctx.method,
        url: ctx.url,
        status: 0,
        milliseconds: 0,
      };
      requests.push(request);
      if (requests.length > keptRequests) requests.shift();

      const fault = takeFault(ctx.method, ctx.path);
      if (fault?.delay) await delay(fault.delay);
      if (fault?.connection === 'silent' || fault?.connection === 'cut') {
        ctx.respond = false;
        if (fault.connection === 'cut') ctx.req.socket.destroy();
        return;
      }
      if (fault?.isWebPage) {
        ctx.status = fault.status ?? 200;
        ctx.type = 'html';
        ctx.body = '<!doctype html><title>Not the platform</title><p>Accept the terms, or come back later.';
      } else if (fault?.status) {
        if (fault.isProcessed) await next();
        ctx.status = fault.status;
        ctx.body = { message: `The sandbox was told to respond with ${fault.status}.` };
      } else await next();
      request.body = ctx.state.body;
      request.status = ctx.respond === false ? ctx.res.statusCode : ctx.status;
      request.milliseconds = Math.round(performance.now() - start);
      if (fault?.connection === 'cutBody') {
        ctx.respond = false;
        ctx.res.write(' ', () => ctx.req.socket.destroy());
      }
    },
  };
}
