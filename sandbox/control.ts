/*
 * Lets another process steer a running sandbox: its request log, faults, identity, set-up, hub and
 * event content. The routes work directly on the sandbox's own objects, so a change applies to
 * whatever else reads them.
 */
import { startupIds } from './configuration.ts';
import { type ApiCall, ApiError, type Routes } from './routes.ts';
import type { Sandbox } from './sandboxTypes.ts';

/** Controls the sandbox over HTTP, for tests that run in another process. */
export function controlRoutes(sandbox: Sandbox): Routes {
  // The lists are emptied with `splice(0)` and the identity is filled with `Object.assign`, so
  // these references stay valid. Only the set-up is replaced as a whole, which is why it is
  // assigned through `sandbox`.
  const { faults, requests, hub, identity, platform } = sandbox;
  const eventOf = ({ fields }: ApiCall) => {
    const event = platform.event(String(fields.event));
    if (!event) throw new ApiError(404, `There is no event "${fields.event}".`);
    return event;
  };
  return {
    'GET requests': () => requests,
    'DELETE requests': () => requests.splice(0).length,
    'GET faults': () => faults,
    'POST faults': ({ fields }) => {
      const { path } = fields;
      if (typeof path !== 'string') throw new ApiError(400, 'A fault needs the path it meets.');
      faults.push({ ...fields, path });
      return faults;
    },
    'DELETE faults': () => faults.splice(0).length,
    'POST identity': ({ fields }) => Object.assign(identity, fields),
    'POST setup': ({ fields }) => {
      // The check comes before the assignment, so a refused set-up leaves the current one in
      // place.
      if (!startupIds(platform, fields)) throw new ApiError(404, 'There is no such event or website.');
      sandbox.setUp = fields;
      return fields;
    },
    'POST hub': ({ fields: { room, message, content, cut, silent } }) => {
      if (cut) hub.cut();
      // False is an order too, to end the silence, so a test for truthiness would miss it.
      if (typeof silent === 'boolean') hub.silence(silent);
      if (room && message) hub.send(String(room), String(message), { ...(content as object) });
    },
    /** Changes an event's content as its organiser would: {event, kind, record} or {event, kind, remove: id}. */
    'POST records': (call) => {
      const { kind, record, remove } = call.fields;
      const event = eventOf(call);
      // When a call carries both `remove` and `record`, the removal wins and the record is
      // ignored.
      if (remove) return event.remove(String(kind), String(remove));
      return event.put(String(kind), { ...(record as object) });
    },
  };
}
