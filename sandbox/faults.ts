import { setTimeout as delay } from 'node:timers/promises';
import type { Middleware } from 'koa';

/** What a test orders for the next requests to a path. */
export interface Fault {
  /** A part of the request's path, such as "front/query" or "/identity/token". */
  path: string;
  method?: string;
  status?: number;
  /** Milliseconds before the answer. */
  delay?: number;
  /** "silent" never answers, "cut" closes the connection. */
  connection?: 'silent' | 'cut';
  /** How many requests it meets; 1 when not given, 0 for every one until the faults are cleared. */
  times?: number;
}

export interface ReceivedRequest {
  at: string;
  method: string;
  /** With its query. */
  url: string;
  /** The parsed body of a call to the APIs. */
  body?: unknown;
  /** 0 while it runs, or when the connection was left without an answer. */
  status: number;
  milliseconds: number;
}

export interface Observer {
  faults: Fault[];
  requests: ReceivedRequest[];
  watch: Middleware;
}

const keptRequests = 10_000;

/** Notes the requests to the platform's servers and makes them fail on demand. */
export function createObserver(isWatched: (path: string) => boolean): Observer {
  const faults: Fault[] = [];
  const requests: ReceivedRequest[] = [];

  function takeFault(method: string, path: string): Fault | undefined {
    const fault = faults.find(
      (order) => path.includes(order.path) && (!order.method || order.method === method),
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
      if (fault?.connection) {
        ctx.respond = false;
        if (fault.connection === 'cut') ctx.req.socket.destroy();
        return;
      }
      if (fault?.status) {
        ctx.status = fault.status;
        ctx.body = { message: `The sandbox was told to answer ${fault.status}.` };
      } else await next();
      request.body = ctx.state.body;
      request.status = ctx.respond === false ? ctx.res.statusCode : ctx.status;
      request.milliseconds = Math.round(performance.now() - start);
    },
  };
}
