import type { AppAction } from '#app/types/actions.ts';
import type { EventKeyInfo } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';

/** `key` is the event's tiny URL. */
export const getEventIdFromKey = (rm: RequestManagers, key: string) =>
  rm.apiFront.getJson<EventKeyInfo>(`event/${encodeURIComponent(key)}`);

/** In-memory cache of event ids, by tiny URL. */

const maxAge = 2 * 60 * 60_000;

const cache = new Map<string, EventKeyInfo & { date: number }>();

/** Resolves a tiny URL to the event's ids and dispatches them to the store. */
export async function getEventIdAsync(
  requestManagers: RequestManagers,
  key: string,
  dispatch: (action: AppAction) => unknown,
): Promise<EventKeyInfo> {
  const cached = cache.get(key);
  // Absolute, in case the clock has been set back.
  const isFresh = cached && Math.abs(Date.now() - cached.date) < maxAge;
  // An object was stringified into the URL by mistake; no event has this key.
  if (!isFresh && key === '[object Object]') throw new Error(`invalid event key :${key}`);
  const info = isFresh ? cached : await getEventIdFromKey(requestManagers, key);
  const { eventId, authTenantId, customerId } = info;
  if (!isFresh) setEventIdFor(key, eventId, authTenantId, customerId);
  dispatch({
    type: 'EVENT_SETID',
    payload: { eventid: eventId, tenantid: authTenantId, customerid: customerId },
  });
  return info;
}

/** Returns the cached id, even if it has expired. */
export function getEventId(key: string): string | null {
  return cache.get(key)?.eventId ?? null;
}

export function setEventIdFor(
  key: string,
  eventId: string,
  authTenantId?: string | null,
  customerId?: string | null,
): void {
  cache.set(key, { eventId, authTenantId, customerId, date: Date.now() });
}
