/*
 * Looks up events on the front API, either by key or in full for the event that the request
 * managers belong to.
 */
import { withShape } from '#app/data/requests/declaredShapes.ts';
import { getFrontAPIProxy } from '#app/data/requests/frontApiProxy.ts';
import { event } from '#app/data/requests/recordShapes.ts';
import type { EventDetail, EventKeyInfo } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { path } from './endpoints.ts';
import { getEventIdFromKey } from './eventKeys.ts';

/** Event endpoints of the front API. `key` is the event's tiny URL. */
export const eventApi = {
  getEventIdFromKey,

  // A timeout of zero counts as none, and no options are passed then.
  getEventDetail: (rm: RequestManagers, timeout?: number) =>
    rm.apiFront
      .getJson<EventDetail>(path`event/${rm.apiFront.eventId}/detail`, timeout ? { timeout } : undefined)
      .then(withShape(event)),

  // Needs no request managers: the proxy is created without an event id, which is what the caller
  // is looking for.
  serverGetEventIdFromKey: (key: string) => getFrontAPIProxy().getJson<EventKeyInfo>(path`event/${key}`),
};
