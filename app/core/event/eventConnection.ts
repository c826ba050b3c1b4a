import { getEventRequests } from '#app/data/requests/requestManagers.ts';
import { getEventIdAsync } from '#app/data/sync/eventSyncPolicy.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { sameId } from '#app/helpers/records/ids.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { AppAction } from '#app/types/actions.ts';
import type { OidcHandle, RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, GetState } from '#app/types/state.ts';
import { getVisitToken } from './currentEvent.ts';
import { type EventIds, lookUpTinyUrl } from './eventTinyUrls.ts';

/** Resolves an event's ids and creates its authenticated request managers. */

/** An event's id, tiny URL or tenant, as far as it is known. */
export type KnownKey = string | null | undefined;

const logger = getLogger('Data');

/** Returns an event's OIDC handle. Without a tenant, the identity server derives it from the event. */
export function getEventOidc(
  eventId: KnownKey,
  tinyUrl: KnownKey,
  tenantId?: KnownKey,
): OidcHandle | undefined {
  const event = tinyUrl || eventId;
  if (!event) return undefined;
  const tenant = tenantId ?? lookUpTinyUrl(tinyUrl)?.authTenantId;
  if (!tenant) logger.warn('no tenant id');
  return oidcmgr.for({ event, tenant });
}

export interface EventConnection {
  eventId: string;
  managers: RequestManagers;
}

/** Requests await the sign-in themselves, so there is nothing to wait for here. */
const settled = Promise.resolve();

export async function connectToEvent(
  requestedId: KnownKey,
  tinyUrl: KnownKey,
  dispatch: AppDispatch,
  getState: GetState,
): Promise<EventConnection> {
  const visit = getVisitToken();
  const { event } = getState();
  const known = event.requestManagers;
  const manager = known?.oidcmgr ?? getEventOidc(requestedId, tinyUrl, event.tenantid);
  if (!manager) throw new Error('Unknown event, neither eventid or tinyurl is available');
  if (!known) manager.initialize();

  const findIds = async (): Promise<EventIds> => {
    if (requestedId)
      return { eventId: requestedId, authTenantId: event.tenantid, customerId: event.customerid };
    const key = tinyUrl as string;
    // The next event that the user has picked meanwhile would open by this id.
    const store = (action: AppAction) => getVisitToken() === visit && dispatch(action);
    return lookUpTinyUrl(key) ?? getEventIdAsync(getEventRequests(key, manager, settled), key, store);
  };
  const { eventId, authTenantId } = await findIds();

  if (authTenantId && authTenantId !== manager.tenant) {
    const ofTenant = getEventOidc(requestedId, tinyUrl, authTenantId) as OidcHandle;
    return { eventId, managers: getEventRequests(eventId, ofTenant, ofTenant.initialize()) };
  }
  const isOpen = known && sameId(event.eventid, eventId);
  return { eventId, managers: isOpen ? known : getEventRequests(eventId, manager, settled) };
}
