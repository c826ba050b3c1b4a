import { getLogger } from '#app/helpers/logging.ts';
import type { ApiCallOptions, OidcHandle } from '#app/types/requests.ts';

/** What both API clients send their requests through: the token, its renewal and the time-out. */

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'DELETE';

export interface ApiCall {
  method: HttpMethod;
  url: string;
  body?: BodyInit | null;
  options?: ApiCallOptions;
}

export interface ClientSettings {
  /** Milliseconds, for calls that give none. */
  timeout?: number | null;
  /** Laid over the options of every request to an address of the scheme. */
  fetchOptions?: { http?: RequestInit; https?: RequestInit };
}

/** In what the two clients differ. */
export interface CallRules {
  /** Gives the token and renews it. */
  signIn: OidcHandle;
  /** Answers that a new token may change. */
  renewOn: readonly number[];
  settings: ClientSettings;
  /** Whose token it is, for the log. */
  owner?: string;
  /** The sign-in has ended: there is no new token, or the server refuses it. */
  onUnauthenticated?: () => void;
  onUnauthorized?: () => void;
}

/** Some web views fail with this code where others would answer 401. */
const networkRefusal = 17;

interface Refusal {
  status: number;
  statusText: string;
  /** The token that was refused. */
  token: string | undefined;
}

export async function callApi(call: ApiCall, rules: CallRules): Promise<Response> {
  const first = await attempt(call, rules);
  if (first instanceof Response) return first;
  await renewToken(first, rules);
  const second = await attempt(call, rules);
  if (second instanceof Response) return second;

  const { status, statusText } = second;
  if (status === 401) rules.onUnauthenticated?.();
  else rules.onUnauthorized?.();
  if (status === networkRefusal) throw new Error('La loose de Edge....');
  const refusal = status === 401 ? 'Unauthorized' : 'Forbidden';
  throw new Error(`${refusal} response from server : ${statusText} while calling ${call.url}`);
}

async function attempt(
  { method, url, body, options }: ApiCall,
  { signIn, renewOn, settings }: CallRules,
): Promise<Response | Refusal> {
  const token = await signIn.getToken();
  const init: RequestInit = {
    ...requestOptions(method, token, options),
    ...settings.fetchOptions?.[url.startsWith('https://') ? 'https' : 'http'],
    body,
  };
  const log = getLogger('API');
  log.debug(`calling ${url} ${method}`);

  const timeout = options?.timeout || settings.timeout;
  let response: Response | undefined;
  try {
    response = await withinTime(fetch(url, init), timeout);
  } catch (error) {
    if (numberIn(error, 'code') === networkRefusal) return { status: networkRefusal, statusText: '', token };
    log.error('unhandled fetch error', error);
    throw error;
  }
  if (!response) throw new Error(`request timeout (${timeout}ms)`);
  const { status, statusText } = response;
  if (renewOn.includes(status)) return { status, statusText, token };
  // Callers tell a refusal for good from one worth another try by the response's status.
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

/** Nothing when the time runs out first. The request goes on: the server may have acted on it already. */
function withinTime<T>(answer: Promise<T>, timeout: number | null | undefined): Promise<T | undefined> {
  if (!timeout) return answer;
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => resolve(undefined), timeout);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

async function renewToken(
  { status, token }: Refusal,
  { signIn, owner, onUnauthenticated }: CallRules,
): Promise<void> {
  // Of several calls refused together, the late ones find the token renewed already.
  if (signIn.accessToken && signIn.accessToken !== token) return;
  const log = getLogger('API');
  const failure = `Cannot refresh token${owner ? ` for ${owner}` : ''} after ${status}`;
  const end = (reason: string, inner?: unknown) => {
    log.error(`${failure}, ${reason}`);
    onUnauthenticated?.();
    return Object.assign(new Error('no refresh token, pending logout...'), { inner });
  };
  const user = await signIn.refreshToken().catch((error: unknown) => {
    if (numberIn(error, 'status') === 400) throw end('received 400 from auth', error);
    log.error(`${failure}, refresh token failed`, error);
    throw error;
  });
  if (!user) throw end('not receiving new token from auth');
}

function numberIn(error: unknown, member: 'code' | 'status'): unknown {
  return (error as Partial<Record<string, unknown>> | null)?.[member];
}

/** Characters that JSON allows in texts and that break the scripts and views which the texts go into. */
const harmful = /[\u2028\u2029\u008d]/g;

/**
 * The value of a 200 answer in JSON, any other answer as it is: a caller that counts on a value knows that the
 * server gives one.
 */
export async function readJson<T>(response: Response, clean = true): Promise<T> {
  const isJson = response.headers.get('content-type')?.includes('application/json');
  if (response.status !== 200 || !isJson) return response as T;
  const text = await response.text();
  return JSON.parse(clean ? text.replace(harmful, '') : text) as T;
}
