/** The OpenID client's record of a signed-in or anonymous user. */
export interface OidcUser {
  id_token: string;
  session_state?: string | null;
  access_token: string;
  token_type: string;
  scope: string;
  profile: OidcProfile;
  /** Seconds since the epoch. */
  expires_at: number;
  state?: unknown;
  readonly expired: boolean;
  readonly scopes: string[];
}

export interface OidcProfile {
  sub: string;
  iss?: string;
  aud?: string | string[];
  azp?: string;
  [claim: string]: unknown;
}

/** The sign-in API for one event or one tenant. */
export interface OidcHandle {
  initialize(): Promise<void>;
  getToken(): Promise<string | undefined>;
  refreshToken(user?: OidcUser): Promise<OidcUser | null>;
  signIn(): Promise<OidcUser | undefined>;
  signOut(): Promise<void>;
  localUser(): Promise<OidcUser | null>;
  /** The token that `getToken` last returned, or the one that has replaced it since. */
  readonly accessToken?: string | null;
  /** Whether a server has not confirmed a sign-out of this device, so that it may still sign the same person in. */
  readonly hasOpenSignOut?: boolean;
  /** The tenant that this handle signs in at, as far as it is known. */
  readonly tenant: string | undefined;
}

export interface OidcParams {
  event?: string | null;
  tenant?: string | null;
}

export interface ApiCallOptions {
  /** Milliseconds until the response starts; the client's default when absent or 0. */
  timeout?: number | null;
  headers?: Record<string, string>;
}

/** An authenticated JSON client: 401 renews the token once, 400 and above reject with the response. */
export interface RequestManager {
  apiUrl: string;
  oidcmgr: OidcHandle;
  get(path: string, options?: ApiCallOptions): Promise<Response>;
  getJson<T = unknown>(path: string, options?: ApiCallOptions): Promise<T>;
  post(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<Response>;
  postJson<T = unknown>(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<T>;
  put(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<Response>;
  putJson<T = unknown>(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<T>;
  delete(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<Response>;
  deleteJson<T = unknown>(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<T>;
}

/** Bound to one event as well: its event operations put the event's id in front of the path. */
export interface EventRequestManager extends RequestManager {
  eventId: string;
  /** The event's zone, once its record is known; empty if it has none. */
  timeZone?: string;
  getEventJson<T = unknown>(path: string, options?: ApiCallOptions): Promise<T>;
  postEventJson<T = unknown>(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<T>;
  deleteEventJson<T = unknown>(path: string, data?: BodyInit | null, options?: ApiCallOptions): Promise<T>;
}

export interface TenantRequestManager extends RequestManager {
  tenantId: string;
}

/** Everything that a call for one event needs; the first argument of every endpoint, sync and queue handler. */
export interface RequestManagers {
  oidcmgr: OidcHandle;
  /** The event API. */
  apiv2: EventRequestManager;
  /** The front API. */
  apiFront: EventRequestManager;
  /** The sign-in manager's initialisation, as its caller started it. */
  oidcmgrInit: Promise<unknown>;
}
