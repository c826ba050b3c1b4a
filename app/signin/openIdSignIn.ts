import type { OidcUser } from '#app/types/requests.ts';
import { loadMetadata } from './identityServer.ts';
import { type RequestState, randomId, type TokenResponse, validateResponse } from './responseValidation.ts';
import { SignedUser, secondsNow } from './signedUser.ts';
import { addQueryParams, parseUrlFragment } from './urlHelpers.ts';

/**
 * The OpenID Connect authorization request, and the parsing of its response from the redirect's URL fragment.
 */

export interface SignInSettings {
  metadataUrl: string;
  client_id: string;
  scope: string;
  response_type: string;
  /** Extra query parameters for the authorization URL. */
  query?: Record<string, string | undefined>;
}

/** "none" shows nothing and fails instead; "login" asks who signs in, even if the server still knows somebody. */
export type Prompt = 'none' | 'login';

export async function createSignInRequest(
  { metadataUrl, client_id, scope, response_type, query }: SignInSettings,
  redirect_uri: string,
  prompt?: Prompt,
): Promise<{ url: string; request: RequestState }> {
  const { authorization_endpoint } = await loadMetadata(metadataUrl);
  const request = { id: randomId(), nonce: randomId(), client_id, metadataUrl };
  const url = addQueryParams(authorization_endpoint, {
    client_id,
    redirect_uri,
    response_type,
    scope,
    state: request.id,
    nonce: request.nonce,
    prompt,
    ...query,
  });
  return { url, request };
}

interface SignInResponse extends TokenResponse {
  code?: string;
  expires_in?: string;
  token_type?: string;
  scope?: string;
  session_state?: string;
}

export interface SignInResult {
  user: OidcUser;
  /** The authorization code, to exchange for refreshable tokens. */
  code: string | undefined;
}

export async function parseSignInResponse(
  responseUrl: string,
  request: RequestState,
  clockTolerance?: number,
): Promise<SignInResult> {
  const response: SignInResponse = parseUrlFragment(responseUrl);
  const profile = await validateResponse(response, request, clockTolerance);
  const { id_token = '', access_token = '', token_type = '', scope = '', session_state, code } = response;
  const expires_at = secondsNow() + Number(response.expires_in ?? 0);
  const user = new SignedUser({
    id_token,
    access_token,
    token_type,
    scope,
    session_state,
    profile,
    expires_at,
  });
  return { user, code };
}
