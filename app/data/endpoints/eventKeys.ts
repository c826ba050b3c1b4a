import type { EventKeyInfo } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch } from '#app/types/state.ts';
import { eventApi } from './eventApi.ts';

/** The ids behind the tiny urls that were asked for in this run of the app. */

const maxAge = 2 * 60 * 60_000;

const known = new Map<string, EventKeyInfo & { date: number }>();

/** Gives the event's ids and tells the store. */
export async function getEventIdAsync(
  requestManagers: RequestManagers,
  key: string,
  dispatch: AppDispatch,
): Promise<EventKeyInfo> {
  const stored = known.get(key);
  const isFresh = stored && Date.now() - stored.date < maxAge;
  // An object that was put into an address by mistake: the server knows no such event.
  if (!isFresh && key === '[object Object]') throw new Error(`invalid event key :${key}`);
  const info = isFresh ? stored : await eventApi.getEventIdFromKey(requestManagers, key);
  const { eventId, authTenantId, customerId } = info;
  if (!isFresh) setEventIdFor(key, eventId, authTenantId, customerId);
  dispatch({
    type: 'EVENT_SETID',
    payload: { eventid: eventId, tenantid: authTenantId, customerid: customerId },
  });
  return info;
}

/** The id that is remembered, whatever its age. */
export function getEventId(key: string): string | null {
  return known.get(key)?.eventId ?? null;
}

export function setEventIdFor(
  key: string,
  eventId: string,
  authTenantId?: string | null,
  customerId?: string | null,
): void {
  known.set(key, { eventId, authTenantId, customerId, date: Date.now() });
}
