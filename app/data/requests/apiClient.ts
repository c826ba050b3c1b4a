/*
 * Turns a method, a path and optional data into one `callApi` call, choosing the base URL, the
 * query string and the sign-in that supplies the token. The exported helpers come from small
 * factories that end in `request`; they differ in whether an event goes into the path and whether
 * the response is read as JSON. Settings, configuration and handlers are module-level state shared
 * by all callers. `initConfig` therefore has to run before a call that brings no base URL of its
 * own, while the proxies pass theirs along.
 */
import { changeBaseConfigurationLang, defineBaseConfiguration } from '#app/signin/oidcClientConfiguration.ts';
import { oidcmgr } from '#app/signin/oidcmgr.ts';
import { combine as joinParts } from '#app/signin/urlHelpers.ts';
import type { AppConfig } from '#app/types/config.ts';
import type { ApiCallOptions } from '#app/types/requests.ts';
import { type ClientSettings, callApi, type HttpMethod, readJson, requestOptions } from './apiCall.ts';
import { serializeFormUrlencoded } from './formUrlencoded.ts';

export { entityQueryArgsFromOptions, entityQueryExpandsArgsFromOptions } from './entityQueryArguments.ts';

/** The API settings, and plain functions for API calls that are not tied to an open event. */

export const emptyid = '00000000-0000-0000-0000-000000000000';

/**
 * Meant for a body that has already been through `JSON.stringify`: `request` neither serializes a
 * body nor sets a content type.
 */
export const defaultPostHeaderForJsonData = {
  headers: { 'Content-Type': 'application/json' },
} satisfies ApiCallOptions;

export const defaultPostHeaderForFileData = {
  headers: { 'Content-Type': 'application/octet-stream' },
} satisfies ApiCallOptions;

export type ApiConfiguration = Pick<AppConfig, 'apiUrl' | 'authority' | 'authUrl' | 'clientConfig'> & {
  lang?: string;
};

/**
 * Each request hands this same object to `callApi`, so the setters change it in place instead of
 * replacing it.
 */
const settings: ClientSettings = {};
let configuration: ApiConfiguration | undefined;
/**
 * Both handlers start as functions that do nothing, so requests can be sent before the application
 * has registered its own.
 */
let onUnauthenticated: () => void = () => {};
let onUnauthorized: () => void = () => {};
/**
 * Read only by `hasAccessToken` and `getApiOptions`. Calls through `request` take their token from
 * `oidcmgr` and ignore this one.
 */
let currentAccess: { accessToken: string } | undefined;

export function setDefaultTimeout(timeout: number | null): void {
  settings.timeout = timeout;
}

export function setDefaultFetchOptions(options: ClientSettings['fetchOptions']): void {
  settings.fetchOptions = options;
}

/** Sets the handler for when the token can no longer be refreshed. */
export function setOnunauthenticated(handler: () => void): void {
  onUnauthenticated = handler;
}

export function setOnunauthorized(handler: () => void): void {
  onUnauthorized = handler;
}

export function setCurrentAccess(access: { accessToken: string } | undefined): void {
  currentAccess = access;
}

/**
 * Tells only that `setCurrentAccess` last received an object; neither the token's content nor its
 * expiry is looked at.
 */
export function hasAccessToken(): boolean {
  return currentAccess !== undefined;
}

/** Returns request options with the token from `setCurrentAccess`. */
export function getApiOptions(method: HttpMethod, options?: ApiCallOptions): RequestInit {
  return requestOptions(method, currentAccess?.accessToken, options);
}

export async function getAppAccessToken(): Promise<{ access_token: string | undefined }> {
  return { access_token: await oidcmgr.getToken() };
}

/** Returns the configuration set by the build's configuration script. */
export function appConfig(): AppConfig {
  const config = window.velmar?.config;
  if (!config) throw new Error('The configuration script has set no "velmar.config".');
  return config;
}

/** Also configures OpenID Connect: the identity server and the redirect URIs. */
export function initConfig(values: ApiConfiguration): void {
  // Kept because `request` reads `apiUrl` from it at the time of each call.
  configuration = values;
  const { authority, clientConfig, lang = 'en' } = values;
  // `||` makes an empty `callbacksBaseUrl` fall back to the page's origin as well. One trailing
  // slash is removed, since the paths below begin with their own and would otherwise contain
  // `//oidc`.
  const base = (clientConfig.callbacksBaseUrl || window.location.origin).replace(/\/$/, '');
  // `{lang}` has no `$`, so it is literal text: the URIs are passed on with the placeholder still
  // in them, alongside the separate `lang` value.
  const callback = `${base}/oidc/{lang}/signin/callback/`;
  defineBaseConfiguration({
    lang,
    authority,
    tenant: clientConfig.tenant,
    clearcache: clientConfig.clearcache === true,
    client_id: clientConfig.clientId,
    scopes: clientConfig.scopes,
    response_types: clientConfig.responseTypes,
    popup_redirect_uri: `${callback}popup/`,
    silent_redirect_uri: `${callback}silent/`,
    post_logout_redirect_uri: `${base}/oidc/{lang}/signedout/frontchannel/`,
  });
}

/**
 * Changes the language of the sign-in configuration only; `configuration.lang` keeps the value
 * given to `initConfig`.
 */
export function setCurrentLang(code: string): void {
  changeBaseConfigurationLang(code);
}

export function combine(...parts: (string | null | undefined)[]): string {
  return joinParts('/', ...parts);
}

export interface ScopedCallOptions extends ApiCallOptions {
  /** Selects the sign-in that provides the token. `tenantid` takes precedence over `eventid`. */
  tenantid?: string | null;
  /**
   * Affects the token, not the URL. The event in the path comes from the `eventId` argument of the
   * event helpers.
   */
  eventid?: string | null;
  /** For background calls: a failure never signs the user out. */
  keepsSignIn?: boolean;
}

/**
 * Where a request goes, as opposed to whose token it carries. `eventId` becomes an encoded path
 * segment after the base URL, and also selects the sign-in unless the options name another event
 * or a tenant.
 */
interface Target {
  baseUrl?: string;
  eventId?: string;
}

/** Query parameters for GET, the body for other methods. */
type Data = BodyInit | object | null;

async function request(
  method: HttpMethod,
  { baseUrl, eventId }: Target,
  path: string,
  data?: Data,
  { tenantid, eventid, keepsSignIn, ...options }: ScopedCallOptions = {},
): Promise<Response> {
  // `??` replaces only a missing base URL. An empty string is kept and ends in the error below.
  const base = baseUrl ?? configuration?.apiUrl;
  if (!base) throw new Error('The API is called before it is configured');
  const isGet = method === 'GET';
  // Only object data of a GET becomes a query. A string passed to a GET ends up in neither the
  // query nor the body, so such text belongs in the path.
  const query = isGet && typeof data === 'object' && data ? serializeFormUrlencoded(data) : '';
  const endpointUrl = combine(base, eventId && encodeURIComponent(eventId), path);
  // The path may bring its own query: `a?b=1` with the data `{ c: 2 }` gives `a?b=1&c=2`. Without
  // data, no separator is added.
  const url = query ? `${endpointUrl}${endpointUrl.includes('?') ? '&' : '?'}${query}` : endpointUrl;
  // An explicit `eventid` wins for the token, while the URL keeps `eventId`. An empty or null one
  // falls back to the event in the path.
  const event = eventid || eventId;
  // `owner` must follow the same precedence as `signIn`: tenant, then event. For a call to event
  // `B` with `eventid: 'A'`, the URL names `B`, but sign-in and owner are those of `A`.
  // `keepsSignIn` withholds only `onUnauthenticated`; `onUnauthorized` is still passed.
  return callApi(
    // Callers serialize their own JSON bodies.
    { method, url, body: isGet ? undefined : (data as BodyInit | null | undefined), options },
    {
      signIn: oidcmgr.for(tenantid ? { tenant: tenantid } : { event }),
      renewOn: [401, 403],
      settings,
      owner: tenantid || event || 'no event',
      onUnauthenticated: keepsSignIn ? undefined : onUnauthenticated,
      onUnauthorized,
    },
  );
}

const call =
  (method: HttpMethod) =>
  (path: string, data?: Data, options?: ScopedCallOptions): Promise<Response> =>
    request(method, {}, path, data, options);

const jsonCall =
  (method: HttpMethod, clean = false) =>
  async <T = unknown>(path: string, data?: Data, options?: ScopedCallOptions): Promise<T> =>
    readJson<T>(await request(method, {}, path, data, options), clean);

const eventCall =
  (method: HttpMethod) =>
  (eventId: string, path: string, data?: Data, options?: ScopedCallOptions): Promise<Response> =>
    request(method, { eventId }, path, data, options);

/**
 * The event counterpart of `jsonCall`. With `only200`, other success statuses count as failures
 * too, for callers that can't work without the data.
 */
const eventJsonCall =
  (method: HttpMethod, only200 = false) =>
  async <T = unknown>(
    eventId: string,
    path: string,
    data?: Data,
    options?: ScopedCallOptions,
  ): Promise<T> => {
    const response = await request(method, { eventId }, path, data, options);
    // Throws the `Response` itself, not an `Error`, so a caller can still inspect its status and
    // unread body. A 204 that arrives here is thrown as well.
    if (only200 && response.status !== 200) throw response;
    return readJson<T>(response, false);
  };

export const get = call('GET');
export const getJson = jsonCall('GET', true);
export const getEvent = eventCall('GET');
export const getEventJson = eventJsonCall('GET');
export const safeGetEventJson = eventJsonCall('GET', true);
export const post = call('POST');
export const postJson = jsonCall('POST');
export const postEvent = eventCall('POST');
export const postEventJson = eventJsonCall('POST');
export const safePostEventJson = eventJsonCall('POST', true);
export const put = call('PUT');
export const putJson = jsonCall('PUT');
export const putEvent = eventCall('PUT');
export const putEventJson = eventJsonCall('PUT');
export const deleteEvent = eventCall('DELETE');

export interface ApiProxy {
  get(path: string, data?: Data, options?: ScopedCallOptions): Promise<Response>;
  getJson<T = unknown>(path: string, data?: Data, options?: ScopedCallOptions): Promise<T>;
  post(path: string, data?: Data, options?: ScopedCallOptions): Promise<Response>;
  postJson<T = unknown>(path: string, data?: Data, options?: ScopedCallOptions): Promise<T>;
}

/** Returns a client for a base URL other than the event API's. */
export function getAPIProxy(baseUrl: string): ApiProxy {
  return getAPIProxyForScope(undefined, baseUrl);
}

/** Like `getAPIProxy`, but with the token of one event or tenant. */
export function getAPIProxyForScope(
  scope: Pick<ScopedCallOptions, 'tenantid' | 'eventid'> | undefined,
  baseUrl: string,
): ApiProxy & { baseUrl: string } {
  // `scope` is spread last, so its keys override those of the single call. A `tenantid` in the
  // call's options survives a scope that has only `eventid`, and then takes precedence.
  const send = (method: HttpMethod, path: string, data?: Data, options?: ScopedCallOptions) =>
    request(method, { baseUrl }, path, data, { ...options, ...scope });
  return {
    baseUrl,
    get: (path, data, options) => send('GET', path, data, options),
    getJson: async (path, data, options) => readJson(await send('GET', path, data, options)),
    post: (path, data, options) => send('POST', path, data, options),
    postJson: async (path, data, options) => readJson(await send('POST', path, data, options)),
  };
}

/**
 * The entity is inserted unencoded, so it has to be ready for use in a path.
 */
const entityTemplate = (entity: string) => `${entity}/entitytemplate`;

export function getEntityTemplate(
  eventId: string,
  entity: string,
  includeStaticFields: boolean | null = null,
) {
  return getEventJson(eventId, `${entityTemplate(entity)}?includeStaticFields=${includeStaticFields}`);
}

export function postEntityTemplate(eventId: string, entity: string, template: unknown) {
  return postEventJson(
    eventId,
    entityTemplate(entity),
    JSON.stringify(template),
    defaultPostHeaderForJsonData,
  );
}

/**
 * The default event is looked up at each call, so `appConfig` can throw here, but only when
 * `eventId` is omitted.
 */
export function getRegistredForm(eventId = appConfig().startupEventId ?? '', kind = 'registered') {
  return getEventJson(eventId, `${encodeURIComponent(kind)}/form`);
}

/** The field types that a template can contain. */
export function getFields(): { code: string; title: string }[] {
  return [
    { code: 'selectlist', title: 'Select list' },
    { code: 'multiselectlist', title: 'Multiselect list' },
    { code: 'text', title: 'Simple text input' },
    { code: 'multilinetext', title: 'Multi text input' },
    { code: 'bool', title: 'Check box' },
    { code: 'file', title: 'File' },
    { code: 'image', title: 'Image' },
    { code: 'number', title: 'Number' },
    { code: 'date', title: 'Date' },
    { code: 'mail', title: 'Mail' },
    { code: 'regex', title: 'Regex' },
    { code: 'picture', title: 'Picture' },
  ];
}
