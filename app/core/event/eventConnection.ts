import { getEventRequests } from '#app/data/requests/requestManagers.ts';
import { getEventIdAsync } from '#app/data/sync/eventSyncPolicy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { OidcHandle, RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { type EventIds, recallTinyUrl } from './eventTinyUrls.ts';

/** Who to ask for an event's data, and in whose name. */

/** An event's id, tiny url or tenant, as far as it is known. */
export type KnownKey = string | null | undefined;

const logger = getLogger('Data');

/** The sign-in of an event. Without its tenant the identity server decides by the event alone. */
export function getEventOidc(
  eventId: KnownKey,
  tinyUrl: KnownKey,
  tenantId?: KnownKey,
): OidcHandle | undefined {
  const event = tinyUrl || eventId;
  if (!event) return undefined;
  const tenant = tenantId ?? recallTinyUrl(tinyUrl)?.authTenantId;
  if (!tenant) logger.warn('no tenant id');
  return oidcmgr.for({ event, tenant });
}

export interface EventConnection {
  eventId: string;
  managers: RequestManagers;
}

/** Calls wait for the sign-in by themselves, so nothing here does. */
const settled = Promise.resolve();

export async function connectToEvent(
  askedId: KnownKey,
  tinyUrl: KnownKey,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<EventConnection> {
  const { event } = getState();
  const known = event.requestManagers;
  const manager = known?.oidcmgr ?? getEventOidc(askedId, tinyUrl, event.tenantid);
  if (!manager) throw new Error('Unknown event, neither eventid or tinyurl is available');
  if (!known) manager.initialize();

  const findIds = async (): Promise<EventIds> => {
    if (askedId) return { eventId: askedId, authTenantId: event.tenantid, customerId: event.customerid };
    const key = tinyUrl as string;
    return recallTinyUrl(key) ?? getEventIdAsync(getEventRequests(key, manager, settled), key, dispatch);
  };
  const { eventId, authTenantId } = await findIds();

  if (authTenantId && authTenantId !== manager.tenant) {
    const ofTenant = getEventOidc(askedId, tinyUrl, authTenantId) as OidcHandle;
    return { eventId, managers: getEventRequests(eventId, ofTenant, ofTenant.initialize()) };
  }
  const isOpen = known && event.eventid === eventId;
  return { eventId, managers: isOpen ? known : getEventRequests(eventId, manager, settled) };
}
