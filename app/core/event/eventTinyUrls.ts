import { sameId } from '#app/helpers/records/ids.ts';
import { readJson, removeKey, storageKeys, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import type { EventDetail } from '#app/types/records.ts';

/** Local cache from tiny URL to event ids, so that a known event opens offline. */

export interface EventIds {
  eventId: string;
  authTenantId?: string | null | undefined;
  customerId?: string | null | undefined;
}

const prefix = 'event-tmp-url-';

/** Links name an event by its tiny URL, in any letter case, or by its id. */
const keysOf = (name: string): string[] =>
  storageKeys().filter(
    (key) =>
      key.startsWith(prefix) &&
      (sameId(key.slice(prefix.length), name) || sameId(readJson<EventIds>(key)?.eventId, name)),
  );

/** Where people sign in to an event that was open on this device. */
export const rememberedTenant = (eventId: string): string | null | undefined =>
  lookUpTinyUrl(eventId)?.authTenantId;

export function rememberTinyUrl({ tinyUrl, id, tenantId, customerId }: EventDetail): void {
  writeJson(prefix + tinyUrl, { eventId: id, authTenantId: tenantId, customerId } satisfies EventIds);
}

export function lookUpTinyUrl(name: string | null | undefined): EventIds | undefined {
  const [key] = name ? keysOf(name) : [];
  return key ? readJson<EventIds>(key) : undefined;
}

export function forgetTinyUrl(name: string): void {
  keysOf(name).forEach(removeKey);
}
