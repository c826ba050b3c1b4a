/** What checking a token takes, in a file of its own: it is fetched with the first token to check. */
export { base64url, createRemoteJWKSet, errors, jwtVerify, type RemoteJWKSet } from 'jose';
