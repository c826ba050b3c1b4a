import type { OidcProfile, OidcUser } from '#app/types/requests.ts';
import { clockTolerance } from './clockTolerance.ts';
import { fetchJson, loadKeys, loadMetadata, type ServerMetadata } from './identityServer.ts';
import { discoveryUrl, type OidcConfiguration } from './oidcClientConfiguration.ts';
import { randomId, type TokenResponse, validateResponse } from './responseValidation.ts';
import { SignedUser, secondsNow } from './signedUser.ts';
import { toQueryString } from './urlHelpers.ts';

/** The latest response of the token endpoint, stored with the user. */
export interface OidcTokens extends TokenResponse {
  access_token: string;
  id_token: string;
  refresh_token?: string;
  token_type?: string;
  scope?: string;
  expires_in?: number;
  expires_at: number;
  nonce: string;
  profile: OidcProfile;
}

/** Long, because the code or refresh token is single-use and is lost if the request times out. */
const timeout = 30_000;

interface Exchange {
  grant:
    | { grant_type: 'authorization_code'; code: string; redirect_uri: string }
    | { grant_type: 'refresh_token'; refresh_token: string };
  /** The user that the new tokens must belong to. */
  user: OidcUser;
  nonce?: string;
  bearer?: string;
  /** The server's discovery document, if it has been requested already. Each exchange needs a fresh one. */
  discovery?: Promise<ServerMetadata>;
}

export function requestDiscovery({ authority }: OidcConfiguration): Promise<ServerMetadata> {
  return fetchJson<ServerMetadata>(discoveryUrl(authority));
}

export async function exchangeTokens(
  configuration: OidcConfiguration,
  { grant, user, nonce = randomId(), bearer, discovery }: Exchange,
): Promise<{ user: OidcUser; tokens: OidcTokens }> {
  const { authority, metadataUrl, client_id } = configuration;
  const tolerance = clockTolerance(authority);
  const [{ token_endpoint }] = await Promise.all([
    discovery?.catch(() => requestDiscovery(configuration)) ?? requestDiscovery(configuration),
    // Codes and refresh tokens are single-use, so everything needed to validate the response is loaded first.
    loadMetadata(metadataUrl).then(loadKeys),
    tolerance,
  ]);
  const request = { id: randomId(), nonce, client_id, metadataUrl };
  const response = await fetchJson<Omit<OidcTokens, 'nonce' | 'profile' | 'expires_at'>>(token_endpoint, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/x-www-form-urlencoded',
      ...(bearer && { Authorization: `Bearer ${bearer}` }),
    },
    body: toQueryString({ ...grant, client_id, state: request.id, nonce }),
    signal: AbortSignal.timeout(timeout),
  });
  const expires_at = secondsNow() + (response.expires_in ?? 0);
  // The token endpoint does not echo `state`, so it is filled in for the validation.
  const profile = await validateResponse({ ...response, state: request.id }, request, await tolerance);
  requireSameUser(user.profile, profile);

  const tokens = { ...response, nonce, profile, expires_at };
  const { access_token, id_token, token_type = user.token_type, scope = user.scope } = response;
  return {
    tokens,
    user: new SignedUser({ ...user, access_token, id_token, token_type, scope, profile, expires_at }),
  };
}

function requireSameUser(expected: OidcProfile, actual: OidcProfile): void {
  if (!expected.azp && !actual.azp) throw new Error('error [azp] required');
  const claims = expected.azp ? ['iss', 'sub', 'aud', 'azp'] : ['iss', 'sub', 'aud'];
  for (const claim of claims) {
    const value = expected[claim];
    if (!value || String(value) !== String(actual[claim])) throw new Error(`error [${claim}] doesn't match`);
  }
}
