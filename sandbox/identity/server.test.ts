/*
 * Tests the identity servers over HTTP, the way a browser app would use them. One sandbox serves
 * all the tests, so the hook before each test puts the usual settings back. The helpers form a
 * chain: authorizeUrl builds the request, browser carries the cookies from hop to hop, fragmentOf
 * reads the answer out of the redirect, askTokens trades a code or refresh token, and claimsOf and
 * statusOf check what came out.
 */
import { createRemoteJWKSet, jwtVerify } from 'jose';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Sandbox, startSandbox } from '../server.ts';
import { ids, tenants, testPlatform } from '../testPlatform.ts';
import { usualSettings } from './provider.ts';

let sandbox: Sandbox;
/**
 * The issuer of one tenant. It is set once the sandbox runs, because its address is part of it.
 */
let authority: string;

beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
  authority = `${sandbox.url}/identity/${tenants.event}`;
});
afterAll(() => sandbox.close());
// The values are copied into the object that the running servers read; putting another object in
// its place would not reach them.
beforeEach(() => {
  Object.assign(sandbox.identity, usualSettings);
});
// Gives the real clock back even when the test that fakes it fails halfway.
afterEach(() => vi.useRealTimers());

const scope = 'openid profile view-public-data offline_access anonymous-token';
/**
 * A function, since the sandbox has no address yet when this line runs.
 */
const callback = () => `${sandbox.url}/oidc/pt-BR/signin/callback/popup/`;

/**
 * Builds an authorization request that asks for a code and both tokens at once. The entries of
 * "more" come last and so replace the defaults, as in authorizeUrl({ prompt: 'none' }). The "code"
 * parameter is the id of an event, which the login page uses for its title and colour, and not an
 * authorization code.
 */
function authorizeUrl(more: Record<string, string> = {}, at = authority): string {
  const query = new URLSearchParams({
    client_id: 'implicit-front',
    response_type: 'code id_token token',
    redirect_uri: callback(),
    scope,
    nonce: 'first-nonce',
    state: 'the-state',
    code: ids.event,
    lang: 'en',
    ...more,
  });
  return `${at}/auth?${query}`;
}

/** A minimal browser that keeps cookies and reports redirects. */
function browser() {
  // Cookies are kept by name alone, without path or expiry; one that the server clears stays with
  // an empty value.
  const cookies = new Map<string, string>();
  return async (url: string, form?: Record<string, string>): Promise<{ location: string; text: string }> => {
    // Redirects are not followed, so that the caller can read each address and choose the next
    // hop. A form turns the GET into a POST.
    const response = await fetch(url, {
      redirect: 'manual',
      headers: { cookie: [...cookies].map((pair) => pair.join('=')).join('; ') },
      ...(form && { method: 'POST', body: new URLSearchParams(form) }),
    });
    for (const cookie of response.headers.getSetCookie()) {
      // Splits at the first equals sign and stops at the first semicolon: "a=b=c; Path=/" gives
      // the name "a" and the value "b=c".
      const [, name = '', value = ''] = /^([^=]+)=([^;]*)/.exec(cookie) ?? [];
      cookies.set(name, value);
    }
    return { location: response.headers.get('location') ?? '', text: await response.text() };
  };
}

/**
 * Reads the parameters after the "#". URLSearchParams would turn a plus sign into a space, so each
 * one is escaped first and comes out as a plus.
 */
const fragmentOf = (url: string): Record<string, string> =>
  Object.fromEntries(new URLSearchParams(url.slice(url.indexOf('#') + 1).replaceAll('+', '%2B')));

/**
 * Asks for tokens without any page, so the first redirect already holds the answer. Each call has
 * a new browser without cookies and therefore counts as a new visitor.
 */
const silent = async (at = authority) =>
  fragmentOf((await browser()(authorizeUrl({ prompt: 'none' }, at))).location);

/**
 * Walks through the sign-in with one set of cookies: the request leads to the login page, the
 * posted form leads back to the identity server, and that redirects to the app with the tokens.
 * When the form is refused there is no redirect, and the result is the login page's text with an
 * empty location.
 */
async function signIn(form: Record<string, string>): Promise<{ location: string; text: string }> {
  const visit = browser();
  const { location: login } = await visit(authorizeUrl());
  const { location, text } = await visit(login, form);
  return location ? visit(location) : { location, text };
}

/**
 * Finds the token endpoint through the discovery document, as an app does, so that document is
 * tested along the way. The form comes last and can replace the client id or the state.
 */
async function askTokens(form: Record<string, string | undefined>, bearer?: string) {
  const discovery = await fetch(
    `${authority}/.well-known/openid-configuration?event=${ids.event}&clearcache=1`,
  );
  const { token_endpoint } = (await discovery.json()) as { token_endpoint: string };
  const response = await fetch(token_endpoint, {
    method: 'POST',
    headers: bearer ? { authorization: `Bearer ${bearer}` } : {},
    body: new URLSearchParams({ client_id: 'implicit-front', state: 'x', ...form } as Record<string, string>),
  });
  return { status: response.status, tokens: (await response.json()) as Record<string, string> };
}

/**
 * Trades the code for tokens. The redirect URI must be the one that the authorization request
 * named, or the code is refused.
 */
const exchange = (authResponse: Record<string, string>) =>
  askTokens(
    {
      grant_type: 'authorization_code',
      code: authResponse.code,
      redirect_uri: callback(),
      nonce: 'first-nonce',
    },
    authResponse.id_token,
  );

/**
 * Checks the signature against the keys that the issuer publishes, and also the issuer, the
 * audience and the expiry. jwtVerify throws on a mismatch, so getting claims back is a test in
 * itself.
 */
async function claimsOf(idToken: string | undefined, issuer = authority) {
  const keys = createRemoteJWKSet(new URL(`${issuer}/jwks`));
  const { payload } = await jwtVerify(idToken ?? '', keys, {
    issuer,
    audience: 'implicit-front',
    algorithms: ['RS256'],
  });
  return payload;
}

/**
 * Tells by the status whether the platform's API accepts a token: 200 if so, 401 once it has
 * expired.
 */
const statusOf = async (token: string | undefined) =>
  (await fetch(`${sandbox.url}/api/front/event/demo`, { headers: { authorization: `Bearer ${token}` } }))
    .status;

describe('the identity servers', () => {
  it.each([
    ['a tenant', `/${tenants.event}`],
    ['the authority itself', ''],
  ])('issue an anonymous token silently at %s', async (_name, path) => {
    // The second row has an empty path, which leaves the bare authority as the issuer.
    const issuer = `${sandbox.url}/identity${path}`;
    const authResponse = await silent(issuer);
    expect(authResponse).toMatchObject({
      state: 'the-state',
      scope: expect.stringContaining('anonymous-token'),
    });
    const claims = await claimsOf(authResponse.id_token, issuer);
    expect(claims).toMatchObject({
      azp: 'implicit-front',
      nonce: 'first-nonce',
      at_hash: expect.any(String),
    });
    // Two silent requests from separate browsers must not share a subject.
    expect(claims.sub).not.toBe((await claimsOf((await silent(issuer)).id_token, issuer)).sub);
    expect(await statusOf(authResponse.access_token)).toBe(200);
  });

  it('sign a person in, and renew the tokens once for each refresh token', async () => {
    const authResponse = fragmentOf((await signIn({ person: ids.ada })).location);
    expect(authResponse.scope).not.toContain('anonymous-token');

    const first = await exchange(authResponse);
    expect(first.status).toBe(200);
    const claims = await claimsOf(first.tokens.id_token);
    expect(claims).toMatchObject({ sub: ids.ada, azp: 'implicit-front', nonce: 'first-nonce' });

    // Sends the first refresh token on every call, so the second call is a replay.
    const renew = () =>
      askTokens({
        grant_type: 'refresh_token',
        refresh_token: first.tokens.refresh_token,
        nonce: 'second-nonce',
      });
    const second = await renew();
    expect(second.tokens.scope).not.toContain('anonymous-token');
    expect(second.tokens.refresh_token).not.toBe(first.tokens.refresh_token);
    expect(await claimsOf(second.tokens.id_token)).toMatchObject({
      sub: ids.ada,
      azp: 'implicit-front',
      nonce: 'second-nonce',
      at_hash: expect.any(String),
    });
    expect(await statusOf(second.tokens.access_token)).toBe(200);

    // Both have been used by now: the refresh token by the first renewal, the code by the first
    // exchange.
    expect(await renew()).toMatchObject({ status: 400, tokens: { error: 'invalid_grant' } });
    expect(await exchange(authResponse)).toMatchObject({ status: 400, tokens: { error: 'invalid_grant' } });
  });

  it('require the right password, and tell the app when the user cancels', async () => {
    const wrong = await signIn({ login: 'ada@example.com', password: 'guess' });
    // No redirect means that the login page was shown again, here with its alert.
    expect(wrong.location).toBe('');
    expect(wrong.text).toContain('role="alert"');
    // The capital letter is deliberate: the case of a login does not matter, while that of a
    // password does.
    const right = await signIn({ login: 'Ada@example.com', password: 'secret' });
    expect((await claimsOf(fragmentOf(right.location).id_token)).sub).toBe(ids.ada);
    const cancelled = await signIn({ cancel: 'yes' });
    expect(fragmentOf(cancelled.location)).toMatchObject({ error: 'access_denied', state: 'the-state' });
  });

  it('redirect to the app after a sign-out', async () => {
    const { id_token } = fragmentOf((await signIn({ person: ids.ada })).location);
    // A new browser has no session, so the ID token in the query is what tells the server which
    // app is asking.
    const visit = browser();
    const target = `${sandbox.url}/oidc/en/signedout/frontchannel/`;
    const query = new URLSearchParams({
      id_token_hint: id_token ?? '',
      post_logout_redirect_uri: target,
      state: 's',
    });
    const { text } = await visit(`${authority}/session/end?${query}`);
    // The confirmation form carries a token that belongs to the session, so it has to be read from
    // the page and posted by the same browser.
    const xsrf = /name="xsrf" value="([^"]+)"/.exec(text)?.[1] ?? '';
    const { location } = await visit(`${authority}/session/end/confirm`, { xsrf, logout: 'yes' });
    expect(location).toBe(`${target}?state=s`);
  });

  it('reject redirect URIs outside the app', async () => {
    // An error about the redirect URI is shown on a page, because redirecting would send the
    // person to the very address that was rejected.
    const { location, text } = await browser()(authorizeUrl({ redirect_uri: `${sandbox.url}/elsewhere` }));
    expect(location).toBe('');
    expect(text).toContain('redirect_uri');
  });

  it('apply the settings that a test changes', async () => {
    sandbox.identity.anonymousAccess = false;
    expect(await silent()).toMatchObject({ error: 'login_required', state: 'the-state' });

    sandbox.identity.anonymousAccess = true;
    // Only Date is faked; the network calls still need real timers.
    vi.useFakeTimers({ toFake: ['Date'] });
    sandbox.identity.accessTokenSeconds = 60;
    const { access_token, expires_in } = await silent();
    // Text, not a number, because it comes from the URL's fragment.
    expect(expires_in).toBe('60');
    expect(await statusOf(access_token)).toBe(200);
    // One second past the lifetime of 60 seconds.
    vi.setSystemTime(Date.now() + 61_000);
    expect(await statusOf(access_token)).toBe(401);
    vi.useRealTimers();

    sandbox.identity.idTokenSubject = ids.bo;
    expect((await claimsOf((await silent()).id_token)).sub).toBe(ids.bo);

    sandbox.identity.clockShiftSeconds = 180;
    const clock = await fetch(`${sandbox.url}/servertime?nc=1`, { method: 'HEAD' });
    // The shift is 180,000 ms, but the header holds whole seconds and the request takes time,
    // hence the margin of two seconds below.
    const ahead = Date.parse(clock.headers.get('date') ?? '') - Date.now();
    expect(ahead).toBeGreaterThan(178_000);

    sandbox.faults.push({ path: '/token', status: 503 });
    const refused = await fetch(`${authority}/token`, { method: 'POST' });
    expect(refused.status).toBe(503);
    // A request that was answered by a fault is still recorded.
    expect(sandbox.requests.at(-1)).toMatchObject({ method: 'POST', status: 503 });
  });
});
