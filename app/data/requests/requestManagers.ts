/*
 * Sends the app's API requests for an event or a tenant, each with a sign-in handle that supplies
 * the token. The HTTP methods meet in one private step that builds the URL and passes the request
 * to `callApi`; the JSON variants then parse the response. Event clients also rewrite dates to the
 * event's clock, but only after `setTimeZone` has run. The default timeout and fetch options live
 * in one object that all clients share.
 */
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import type { EventDetail } from '#app/types/records.ts';
import type {
  ApiCallOptions,
  EventRequestManager as EventRequests,
  OidcHandle,
  RequestManagers,
  RequestManager as Requests,
  TenantRequestManager as TenantRequests,
} from '#app/types/requests.ts';
import { type ClientSettings, callApi, type HttpMethod, readJson } from './apiCall.ts';
import { appConfig, combine } from './apiClient.ts';
import { onEventClock } from './onEventClock.ts';

/** Without a timeout, one swallowed request would block the action queue and the syncs until a reload. */
const settings: ClientSettings = { timeout: 30_000 };

/** Sets the default timeout in milliseconds. */
export function setDefaultTimeout(timeout: number | null): void {
  // Changes the shared object, so clients that already exist use the new value from their next
  // call.
  settings.timeout = timeout;
}

export function setDefaultFetchOptions(options: ClientSettings['fetchOptions']): void {
  // Replaces the earlier options as a whole; nothing is merged.
  settings.fetchOptions = options;
}

/**
 * A plain object is not accepted, so callers must serialize JSON themselves.
 */
type Data = BodyInit | null;

/** The main API client. A rejected token fails the call but does not sign the user out. */
export class RequestManager implements Requests {
  readonly apiUrl: string;
  readonly oidcmgr: OidcHandle;

  constructor(apiUrl: string, oidcmgr: OidcHandle) {
    this.apiUrl = apiUrl;
    this.oidcmgr = oidcmgr;
  }

  get(path: string, options?: ApiCallOptions): Promise<Response> {
    return this.#send('GET', path, null, options);
  }

  post(path: string, data?: Data, options?: ApiCallOptions): Promise<Response> {
    return this.#send('POST', path, data, options);
  }

  put(path: string, data?: Data, options?: ApiCallOptions): Promise<Response> {
    return this.#send('PUT', path, data, options);
  }

  delete(path: string, data?: Data, options?: ApiCallOptions): Promise<Response> {
    return this.#send('DELETE', path, data, options);
  }

  async getJson<T>(path: string, options?: ApiCallOptions): Promise<T> {
    return readJson<T>(await this.get(path, options));
  }

  async postJson<T>(path: string, data?: Data, options?: ApiCallOptions): Promise<T> {
    return readJson<T>(await this.post(path, data, options));
  }

  async putJson<T>(path: string, data?: Data, options?: ApiCallOptions): Promise<T> {
    return readJson<T>(await this.put(path, data, options));
  }

  async deleteJson<T>(path: string, data?: Data, options?: ApiCallOptions): Promise<T> {
    return readJson<T>(await this.delete(path, data, options));
  }

  #send(method: HttpMethod, path: string, body?: Data, options?: ApiCallOptions): Promise<Response> {
    const url = combine(this.apiUrl, path);
    // Only a 401 is listed for renewal, so a 403 reaches the caller without a new token being
    // requested.
    return callApi({ method, url, body, options }, { signIn: this.oidcmgr, renewOn: [401], settings });
  }
}

export class EventRequestManager extends RequestManager implements EventRequests {
  readonly eventId: string;
  /**
   * While undefined, dates pass through as they came. An empty string means that the event names
   * no zone, and the conversion still runs.
   */
  timeZone?: string;

  constructor(eventId: string, apiUrl: string, oidcmgr: OidcHandle) {
    super(apiUrl, oidcmgr);
    this.eventId = eventId;
  }

  override async getJson<T>(path: string, options?: ApiCallOptions): Promise<T> {
    return this.#onEventClock(await super.getJson<T>(path, options));
  }

  override async postJson<T>(path: string, data?: Data, options?: ApiCallOptions): Promise<T> {
    return this.#onEventClock(await super.postJson<T>(path, data, options));
  }

  getEventJson<T>(path: string, options?: ApiCallOptions): Promise<T> {
    // Calls the overridden `getJson`, so the dates are converted here too, and only once.
    return this.getJson<T>(this.#eventPath(path), options);
  }

  postEventJson<T>(path: string, data?: Data, options?: ApiCallOptions): Promise<T> {
    return this.postJson<T>(this.#eventPath(path), data, options);
  }

  deleteEventJson<T>(path: string, data?: Data, options?: ApiCallOptions): Promise<T> {
    // `deleteJson` is not overridden, so this response gets no conversion to the event's clock.
    return this.deleteJson<T>(this.#eventPath(path), data, options);
  }

  #onEventClock<T>(response: T): T {
    // Compared with undefined because an empty zone must convert as well:
    // `2026-06-12T10:00:00+02:00` then becomes `2026-06-12T10:00:00`.
    return this.timeZone === undefined ? response : onEventClock(response, this.timeZone);
  }

  // The id may come from a user-entered URL, so it is encoded to stay one path segment.
  #eventPath(path: string): string {
    // The id `e/1` and the path `meeting` give `e%2F1/meeting`, which `#send` joins to `apiUrl`.
    return combine(encodeURIComponent(this.eventId), path);
  }
}

/**
 * Paths are joined to `apiUrl` as given, without the tenant's id, and dates are not converted.
 */
export class TenantRequestManager extends RequestManager implements TenantRequests {
  readonly tenantId: string;

  constructor(tenantId: string, apiUrl: string, oidcmgr: OidcHandle) {
    super(apiUrl, oidcmgr);
    this.tenantId = tenantId;
  }
}

/**
 * Builds two new clients that share one handle and have no time zone yet. `oidcmgrInit` is handed
 * on without being awaited, so that is left to the caller.
 */
export function getEventRequests(
  eventId: string,
  handle: OidcHandle,
  oidcmgrInit: Promise<unknown>,
): RequestManagers {
  // Lets later lookups by event id alone resolve to the same tenant.
  if (eventId && handle.tenant) oidcmgr.rememberTenant(eventId, handle.tenant);
  const { apiUrl, frontApiUrl } = appConfig();
  return {
    oidcmgr: handle,
    apiv2: new EventRequestManager(eventId, apiUrl, handle),
    apiFront: new EventRequestManager(eventId, frontApiUrl, handle),
    oidcmgrInit,
  };
}

/** Has the clients read the dates of the event's programme by its clocks. */
export function setTimeZone(
  { apiv2, apiFront }: RequestManagers,
  { timeZone }: Pick<EventDetail, 'timeZone'>,
): void {
  // A missing zone becomes an empty string, since undefined would leave the conversion off.
  for (const client of [apiv2, apiFront]) client.timeZone = timeZone ?? '';
}

export function getRequestManagerForTenant(tenantId: string): TenantRequestManager {
  const handle = oidcmgr.for({ tenant: tenantId });
  // Initialization is started but not awaited, so the client may be returned before it has
  // finished.
  void handle.initialize();
  return new TenantRequestManager(tenantId, appConfig().frontApiUrl, handle);
}
