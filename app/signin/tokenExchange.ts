import type { OidcProfile, OidcUser } from '#app/types/requests.ts';
import { clockTolerance } from './clockTolerance.ts';
import { fetchJson, loadKeys, loadMetadata, type ServerMetadata } from './identityServer.ts';
import { metadataAddress, type OidcConfiguration } from './oidcClientConfiguration.ts';
import { randomId, type TokenResponse, validateResponse } from './responseValidation.ts';
import { SignedUser, secondsNow } from './signedUser.ts';
import { toQueryString } from './urlHelpers.ts';

/** The token endpoint's last answer, kept beside the user. */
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

/** Long, as an answer that comes too late takes the used code or refresh token with it. */
const timeout = 30_000;

interface Exchange {
  grant:
    | { grant_type: 'authorization_code'; code: string; redirect_uri: string }
    | { grant_type: 'refresh_token'; refresh_token: string };
  /** Whom the new tokens must be for. */
  user: OidcUser;
  nonce?: string;
  bearer?: string;
}

export async function exchangeTokens(
  { authority, metadataUrl, client_id }: OidcConfiguration,
  { grant, user, nonce = randomId(), bearer }: Exchange,
): Promise<{ user: OidcUser; tokens: OidcTokens }> {
  const tolerance = clockTolerance(authority);
  const [{ token_endpoint }] = await Promise.all([
    fetchJson<ServerMetadata>(metadataAddress(authority)),
    // Codes and refresh tokens work once: after their answer nothing may depend on the network any more.
    loadMetadata(metadataUrl).then(loadKeys),
    tolerance,
  ]);
  const request = { id: randomId(), nonce, client_id, metadataUrl };
  const answer = await fetchJson<Omit<OidcTokens, 'nonce' | 'profile' | 'expires_at'>>(token_endpoint, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/x-www-form-urlencoded',
      ...(bearer && { Authorization: `Bearer ${bearer}` }),
    },
    body: toQueryString({ ...grant, client_id, state: request.id, nonce }),
    signal: AbortSignal.timeout(timeout),
  });
  const expires_at = secondsNow() + (answer.expires_in ?? 0);
  // The endpoint answers this request alone, so it returns no state.
  const profile = await validateResponse({ ...answer, state: request.id }, request, await tolerance);
  requireSameUser(user.profile, profile);

  const tokens = { ...answer, nonce, profile, expires_at };
  const { access_token, id_token, token_type = user.token_type, scope = user.scope } = answer;
  return {
    tokens,
    user: new SignedUser({ ...user, access_token, id_token, token_type, scope, profile, expires_at }),
  };
}

function requireSameUser(known: OidcProfile, given: OidcProfile): void {
  if (!known.azp && !given.azp) throw new Error('error [azp] required');
  const claims = known.azp ? ['iss', 'sub', 'aud', 'azp'] : ['iss', 'sub', 'aud'];
  for (const claim of claims) {
    const value = known[claim];
    if (!value || String(value) !== String(given[claim])) throw new Error(`error [${claim}] doesn't match`);
  }
}
