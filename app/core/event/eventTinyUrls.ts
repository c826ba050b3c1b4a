import { readJson, removeKey, writeJson } from '#app/helpers/keyValueStorage.ts';
import type { EventDetail } from '#app/types/records.ts';

/** Which event a tiny url stands for, kept on the device: a known event opens without the network. */

export interface EventIds {
  eventId: string;
  authTenantId?: string | null | undefined;
  customerId?: string | null | undefined;
}

const keyOf = (tinyUrl: string) => `event-tmp-url-${tinyUrl}`;

export function rememberTinyUrl({ tinyUrl, id, tenantId, customerId }: EventDetail): void {
  writeJson(keyOf(tinyUrl), { eventId: id, authTenantId: tenantId, customerId } satisfies EventIds);
}

export function recallTinyUrl(tinyUrl: string | null | undefined): EventIds | undefined {
  return tinyUrl ? readJson<EventIds>(keyOf(tinyUrl)) : undefined;
}

export function forgetTinyUrl(tinyUrl: string): void {
  removeKey(keyOf(tinyUrl));
}
