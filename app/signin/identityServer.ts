import { fromPlatform } from '#app/helpers/fromPlatform.ts';
import type { RemoteJWKSet } from './tokenCryptography.ts';

/** The identity server's OpenID Connect discovery document. */
export interface ServerMetadata {
  issuer: string;
  authorization_endpoint: string;
  token_endpoint: string;
  jwks_uri: string;
  end_session_endpoint?: string;
}

export class ServerError extends Error {
  readonly status: number;

  constructor({ status, statusText }: Response) {
    super(`Bad response from server : ${status}-${statusText}`);
    this.status = status;
  }
}

/** Every API call waits for its token, so a hanging request here must not block them forever. */
const timeout = 10_000;

export async function fetchJson<T>(url: string, init?: RequestInit): Promise<T> {
  const received = await fetch(url, { signal: AbortSignal.timeout(timeout), ...init });
  // The protocol refuses in JSON. A page is a network's or a proxy's, which must not end anybody's sign-in.
  const response = await fromPlatform(received, false);
  if (response.status < 200 || response.status > 204) throw new ServerError(response);
  return response.json();
}

const metadataCache = new Map<string, Promise<ServerMetadata>>();
const keyCache = new Map<string, Promise<RemoteJWKSet>>();

/** Cached in memory after the first successful load. */
export function loadMetadata(metadataUrl: string): Promise<ServerMetadata> {
  const cached = metadataCache.get(metadataUrl);
  if (cached) return cached;
  const loading = fetchJson<ServerMetadata>(metadataUrl);
  metadataCache.set(metadataUrl, loading);
  loading.catch(() => metadataCache.delete(metadataUrl));
  return loading;
}

async function createKeys(jwks_uri: string): Promise<RemoteJWKSet> {
  // The keys arrive before the library. It would only ask for them once it runs, behind the start of the app.
  let requested: Promise<Response> | undefined = fetch(jwks_uri, { signal: AbortSignal.timeout(timeout) });
  requested.catch(() => {});
  // Imported on demand: most starts already have tokens and verify none.
  const { createRemoteJWKSet, customFetch } = await import('./tokenCryptography.ts');
  return createRemoteJWKSet(new URL(jwks_uri), {
    // The cache never expires, but a token signed with an unknown key still triggers a reload.
    cacheMaxAge: Number.POSITIVE_INFINITY,
    [customFetch]: (url: string, options: RequestInit) => {
      const response = requested ?? fetch(url, options);
      requested = undefined;
      return response;
    },
  });
}

/** Preloads the server's signing keys (JWKS), so that tokens can then be verified without network access. */
export async function loadKeys({ jwks_uri }: ServerMetadata): Promise<RemoteJWKSet> {
  const loading = keyCache.get(jwks_uri) ?? createKeys(jwks_uri);
  keyCache.set(jwks_uri, loading);
  loading.catch(() => keyCache.delete(jwks_uri));
  const keys = await loading;
  if (!keys.jwks()) await keys.reload();
  return keys;
}
