import { fromPlatform, isWebPage } from '#app/helpers/fromPlatform.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { ApiCallOptions, OidcHandle } from '#app/types/requests.ts';

/** The request pipeline shared by both API clients: access token, token refresh and timeout. */

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'DELETE';

export interface ApiCall {
  method: HttpMethod;
  url: string;
  body?: BodyInit | null;
  options?: ApiCallOptions;
}

export interface ClientSettings {
  /** Default timeout in milliseconds. */
  timeout?: number | null;
  /** Overrides the fetch options of every request, by URL scheme. */
  fetchOptions?: { http?: RequestInit; https?: RequestInit };
}

/** The behaviour that differs between the two clients. */
export interface ClientPolicy {
  signIn: OidcHandle;
  /** HTTP statuses that trigger a token refresh and one retry. */
  renewOn: readonly number[];
  settings: ClientSettings;
  /** The event or tenant of the token, for log messages. */
  owner?: string;
  /** Called when the session has ended: the refresh returned no token, or the server rejects the new one. */
  onUnauthenticated?: () => void;
  onUnauthorized?: () => void;
}

/** Some web views throw an error with this code instead of returning a 401 response. */
const webViewAuthErrorCode = 17;

interface AuthFailure {
  status: number;
  statusText: string;
  /** The token that was rejected. */
  token: string | undefined;
  isPage?: boolean;
}

export async function callApi(call: ApiCall, policy: ClientPolicy): Promise<Response> {
  const first = await attempt(call, policy);
  if (first instanceof Response) return first;
  await renewToken(first, policy);
  const second = await attempt(call, policy);
  if (second instanceof Response) return second;

  const { status, statusText, isPage } = second;
  // The identity server has just renewed the token, so a page may be a proxy's, which must not sign anybody out.
  if (status !== 401) policy.onUnauthorized?.();
  else if (!isPage) policy.onUnauthenticated?.();
  if (status === webViewAuthErrorCode) throw new Error('La loose de Edge....');
  const reason = status === 401 ? 'Unauthorized' : 'Forbidden';
  throw new Error(`${reason} response from server : ${statusText} while calling ${call.url}`);
}

async function attempt(
  { method, url, body, options }: ApiCall,
  { signIn, renewOn, settings }: ClientPolicy,
): Promise<Response | AuthFailure> {
  const token = await signIn.getToken();
  const init: RequestInit = {
    ...requestOptions(method, token, options),
    ...settings.fetchOptions?.[url.startsWith('https://') ? 'https' : 'http'],
    body,
  };
  const log = getLogger('API');
  log.debug(`calling ${url} ${method}`);

  const timeout = options?.timeout || settings.timeout;
  const request = new AbortController();
  let response: Response | undefined;
  try {
    response = await withTimeout(
      fetch(url, { signal: request.signal, ...init }).then((received) => fromPlatform(received)),
      timeout,
    );
  } catch (error) {
    if (errorProperty(error, 'code') === webViewAuthErrorCode)
      return { status: webViewAuthErrorCode, statusText: '', token };
    log.error('unhandled fetch error', error);
    throw error;
  }
  if (!response) {
    // Frees the connection: a browser opens only a few per server.
    request.abort();
    throw new Error(`request timeout (${timeout}ms)`);
  }
  const { status, statusText } = response;
  if (renewOn.includes(status)) return { status, statusText, token, isPage: isWebPage(response) };
  // Callers use the response's status to distinguish permanent failures from retryable ones.
  if (status >= 400) throw response;
  return response;
}

export function requestOptions(
  method: HttpMethod,
  token: string | undefined,
  options?: ApiCallOptions,
): RequestInit {
  if (!token) throw new Error('API call require an access token');
  const headers: [string, string][] = [['Authorization', `Bearer ${token}`]];
  if (method === 'GET') headers.push(['content-length', '0']);
  return { ...options, method, headers: [...headers, ...Object.entries(options?.headers ?? {})] };
}

/** Resolves with undefined on timeout. */
function withTimeout<T>(promise: Promise<T>, timeout: number | null | undefined): Promise<T | undefined> {
  if (!timeout) return promise;
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => resolve(undefined), timeout);
    promise.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

async function renewToken(
  { status, token }: AuthFailure,
  { signIn, owner, onUnauthenticated }: ClientPolicy,
): Promise<void> {
  // When concurrent calls are rejected, an earlier one may have refreshed the token already.
  if (signIn.accessToken && signIn.accessToken !== token) return;
  const log = getLogger('API');
  const failure = `Cannot refresh token${owner ? ` for ${owner}` : ''} after ${status}`;
  const endSession = (reason: string, inner?: unknown) => {
    log.error(`${failure}, ${reason}`);
    onUnauthenticated?.();
    return Object.assign(new Error('no refresh token, pending logout...'), { inner });
  };
  const user = await signIn.refreshToken().catch((error: unknown) => {
    if (errorProperty(error, 'status') === 400) throw endSession('received 400 from auth', error);
    log.error(`${failure}, refresh token failed`, error);
    throw error;
  });
  if (!user) throw endSession('not receiving new token from auth');
}

function errorProperty(error: unknown, property: 'code' | 'status'): unknown {
  return (error as Partial<Record<string, unknown>> | null)?.[property];
}

/** Characters that are valid in JSON strings but break the scripts and views that use them. */
const unsafeCharacters = /[\u2028\u2029\u008d]/g;

/**
 * Parses a 200 JSON response. Any other response is returned unparsed, so `T` is only accurate for endpoints
 * that return JSON.
 */
export async function readJson<T>(response: Response, clean = true): Promise<T> {
  const isJson = response.headers.get('content-type')?.includes('application/json');
  if (response.status !== 200 || !isJson) return response as T;
  try {
    const text = await readBody(response);
    return JSON.parse(clean ? text.replace(unsafeCharacters, '') : text) as T;
  } catch (cause) {
    throw new UnreadableResponseError(`unreadable response from ${response.url}: ${cause}`, { cause });
  }
}

/** The server responded with 200, so it has accepted the request, but the body is cut, stalled or malformed. */
export class UnreadableResponseError extends Error {}

/** Applies to each chunk, so that a large body may take as long as it keeps arriving. */
const stalledBodyTimeout = 30_000;

async function readBody({ body }: Response): Promise<string> {
  if (!body) return '';
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (;;) {
    const chunk = await withTimeout(reader.read(), stalledBodyTimeout);
    if (!chunk) {
      await reader.cancel();
      throw new Error(`response timeout (${stalledBodyTimeout}ms)`);
    }
    text += decoder.decode(chunk.value, { stream: !chunk.done });
    if (chunk.done) return text;
  }
}
