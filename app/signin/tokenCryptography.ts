/** Re-exported from a separate module, so that it is loaded only when the first token is verified. */
export { base64url, createRemoteJWKSet, customFetch, errors, jwtVerify, type RemoteJWKSet } from 'jose';
