import { sameId } from '#app/helpers/records/ids.ts';
import { readJson, removeKey, storageKeys, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import type { EventDetail } from '#app/types/records.ts';

/** Local cache from tiny URL to event ids, so that a known event opens offline. */

export interface EventIds {
  eventId: string;
  authTenantId?: string | null | undefined;
  customerId?: string | null | undefined;
}

const keyOf = (tinyUrl: string) => `event-tmp-url-${tinyUrl}`;

/** Where people sign in to an event that was open on this device. */
export const rememberedTenant = (eventId: string): string | null | undefined =>
  storageKeys()
    .filter((key) => key.startsWith(keyOf('')))
    .map((key) => readJson<EventIds>(key))
    .find((ids) => sameId(ids?.eventId, eventId))?.authTenantId;

export function rememberTinyUrl({ tinyUrl, id, tenantId, customerId }: EventDetail): void {
  writeJson(keyOf(tinyUrl), { eventId: id, authTenantId: tenantId, customerId } satisfies EventIds);
}

export function lookUpTinyUrl(tinyUrl: string | null | undefined): EventIds | undefined {
  return tinyUrl ? readJson<EventIds>(keyOf(tinyUrl)) : undefined;
}

export function forgetTinyUrl(tinyUrl: string): void {
  removeKey(keyOf(tinyUrl));
}
