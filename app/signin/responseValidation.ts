import type { OidcProfile } from '#app/types/requests.ts';
import { loadKeys, loadMetadata } from './identityServer.ts';
import { LoginRequired, SignInCancelled } from './signInWindow.ts';

/** 32 hexadecimal digits. */
export function randomId(): string {
  return crypto.randomUUID().replaceAll('-', '');
}

/** The request data needed to validate its response. */
export interface RequestState {
  id: string;
  nonce: string;
  client_id: string;
  metadataUrl: string;
}

/** A response of the identity server, from a redirect URL or from the token endpoint. */
export interface TokenResponse {
  state?: string;
  error?: string;
  error_description?: string;
  id_token?: string;
  access_token?: string;
}

const defaultTolerance = 300;

const errorClasses = new Map([
  ['access_denied', SignInCancelled],
  ['login_required', LoginRequired],
]);

/**
 * Verifies that the response matches the request and was issued by the identity server for this app, and
 * returns the ID token's claims. Callers detect clock skew by the "exp" and "iat" error messages, so keep
 * their wording.
 */
export async function validateResponse(
  response: TokenResponse,
  request: RequestState,
  clockTolerance = defaultTolerance,
): Promise<OidcProfile> {
  const { id_token, access_token, error, error_description } = response;
  if (response.state !== request.id) throw new Error('The state of the response is not that of the request');
  if (error) {
    const ErrorClass = errorClasses.get(error) ?? Error;
    throw new ErrorClass(error_description ? `${error}: ${error_description}` : error);
  }
  if (!id_token) throw new Error('The response holds no ID token');

  const [metadata, { errors, jwtVerify }] = await Promise.all([
    loadMetadata(request.metadataUrl),
    import('./tokenCryptography.ts'),
  ]);
  const { payload, protectedHeader } = await jwtVerify<OidcProfile>(id_token, await loadKeys(metadata), {
    issuer: metadata.issuer,
    audience: request.client_id,
    clockTolerance,
    requiredClaims: ['sub', 'iat', 'exp'],
  }).catch((failure: unknown) => {
    throw failure instanceof errors.JWTExpired
      ? new Error(`exp is in the past: ${failure.payload.exp}`)
      : failure;
  });
  if (Number(payload.iat) > Date.now() / 1000 + clockTolerance) {
    throw new Error(`iat is in the future: ${payload.iat}`);
  }
  if (payload.nonce !== request.nonce)
    throw new Error('The nonce of the ID token is not that of the request');
  if (access_token && payload.at_hash !== (await halfHash(access_token, protectedHeader.alg))) {
    throw new Error('The access token is not the one that the ID token was made with');
  }
  return payload;
}

/** The left half of the token's hash, by the algorithm that signed the ID token. */
async function halfHash(token: string, algorithm: string): Promise<string> {
  const { base64url } = await import('./tokenCryptography.ts');
  const bits = /\d{3}$/.exec(algorithm)?.[0] ?? '512';
  const hash = await crypto.subtle.digest(`SHA-${bits}`, new TextEncoder().encode(token));
  return base64url.encode(new Uint8Array(hash, 0, hash.byteLength / 2));
}
