import { readJson, removeKey, writeJson } from '#app/helpers/storage/keyValueStorage.ts';
import type { EventDetail } from '#app/types/records.ts';

/** Local cache from tiny URL to event ids, so that a known event opens offline. */

export interface EventIds {
  eventId: string;
  authTenantId?: string | null | undefined;
  customerId?: string | null | undefined;
}

const keyOf = (tinyUrl: string) => `event-tmp-url-${tinyUrl}`;

export function rememberTinyUrl({ tinyUrl, id, tenantId, customerId }: EventDetail): void {
  writeJson(keyOf(tinyUrl), { eventId: id, authTenantId: tenantId, customerId } satisfies EventIds);
}

export function lookUpTinyUrl(tinyUrl: string | null | undefined): EventIds | undefined {
  return tinyUrl ? readJson<EventIds>(keyOf(tinyUrl)) : undefined;
}

export function forgetTinyUrl(tinyUrl: string): void {
  removeKey(keyOf(tinyUrl));
}
