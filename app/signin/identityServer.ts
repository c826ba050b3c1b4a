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
  const response = await fetch(url, { signal: AbortSignal.timeout(timeout), ...init });
  if (response.status < 200 || response.status > 204) throw new ServerError(response);
  return response.json();
}

const metadataCache = new Map<string, Promise<ServerMetadata>>();
const keyCache = new Map<string, RemoteJWKSet>();

/** Cached in memory after the first successful load. */
export function loadMetadata(metadataUrl: string): Promise<ServerMetadata> {
  const cached = metadataCache.get(metadataUrl);
  if (cached) return cached;
  const loading = fetchJson<ServerMetadata>(metadataUrl);
  metadataCache.set(metadataUrl, loading);
  loading.catch(() => metadataCache.delete(metadataUrl));
  return loading;
}

/** Preloads the server's signing keys (JWKS), so that tokens can then be verified without network access. */
export async function loadKeys({ jwks_uri }: ServerMetadata): Promise<RemoteJWKSet> {
  let keys = keyCache.get(jwks_uri);
  if (!keys) {
    // Imported on demand: most starts already have tokens and verify none.
    const { createRemoteJWKSet } = await import('./tokenCryptography.ts');
    // The cache never expires, but a token signed with an unknown key still triggers a reload.
    keys = createRemoteJWKSet(new URL(jwks_uri), { cacheMaxAge: Number.POSITIVE_INFINITY });
    keyCache.set(jwks_uri, keys);
  }
  if (!keys.jwks()) await keys.reload();
  return keys;
}
