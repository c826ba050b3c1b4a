import type { RemoteJWKSet } from './tokenCryptography.ts';

/** What an identity server says of itself. */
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

/** Every call of the app waits for its token: a network that swallows requests must not hold them up for ever. */
const timeout = 10_000;

export async function fetchJson<T>(url: string, init?: RequestInit): Promise<T> {
  const response = await fetch(url, { signal: AbortSignal.timeout(timeout), ...init });
  if (response.status < 200 || response.status > 204) throw new ServerError(response);
  return response.json();
}

const knownServers = new Map<string, Promise<ServerMetadata>>();
const knownKeys = new Map<string, RemoteJWKSet>();

/** Read once in a run. */
export function loadMetadata(metadataUrl: string): Promise<ServerMetadata> {
  const known = knownServers.get(metadataUrl);
  if (known) return known;
  const loading = fetchJson<ServerMetadata>(metadataUrl);
  knownServers.set(metadataUrl, loading);
  loading.catch(() => knownServers.delete(metadataUrl));
  return loading;
}

/** The server's keys, loaded: what they sign can then be checked without network. */
export async function loadKeys({ jwks_uri }: ServerMetadata): Promise<RemoteJWKSet> {
  let keys = knownKeys.get(jwks_uri);
  if (!keys) {
    // Fetched with the first token to check: a later start has its tokens already.
    const { createRemoteJWKSet } = await import('./tokenCryptography.ts');
    // A token signed with a new key still makes them load again.
    keys = createRemoteJWKSet(new URL(jwks_uri), { cacheMaxAge: Number.POSITIVE_INFINITY });
    knownKeys.set(jwks_uri, keys);
  }
  if (!keys.jwks()) await keys.reload();
  return keys;
}
