/*
 * Runs the sign-in manager through whole flows: first start, restart, renewal, sign-out and their
 * failures. One sandbox server serves all tests, and fake windows share a cookie jar with which it
 * recognises a session. A new `OidcManager` plays a restarted app or another tab: it shares
 * `stored` and the cookies, but not the memory of earlier managers. Tests inject failures through
 * `sandbox.faults` and judge the outcome by the storage, the request log and the `reload` mock.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, tenants, testPlatform } from '#sandbox/testPlatform.ts';
import { defineBaseConfiguration, setDefaultNavigatorProvider } from './oidcClientConfiguration.ts';
import { OidcManager, onPersonFound, onRefusedSignIn } from './oidcManager.ts';
import { SignInCancelled, type SignInWindow, SignInWindowBlocked } from './signInWindow.ts';

/** Tests against the sandbox's identity server, following its redirects without a browser. */

const event = { event: ids.event, tenant: tenants.event };
/**
 * Backs the fake localStorage. A Map keeps the order of insertion, which one test uses to check
 * the order of writes.
 */
const stored = new Map<string, string>();
const reload = vi.fn();
/** The browser's cookies for the identity server, which its windows share. */
const cookies = new Map<string, string>();
/**
 * Stands in for `navigator`. It has no `locks`, so `inTurn` queues in memory, which covers all
 * "tabs" here because they run in one process.
 */
const device = { onLine: true };
let popup: () => SignInWindow;
let sandbox: Sandbox;
let userKey: string;

beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: () => testPlatform() });
  const authority = `${sandbox.url}/identity`;
  // The user's entry. The tokens are stored beside it, under the same key with `:tokens` added.
  userKey = `user:${authority}/${tenants.event}:implicit-front`;
  const callback = `${sandbox.url}/oidc/{lang}/signin/callback/`;
  defineBaseConfiguration({
    lang: 'fr',
    authority,
    client_id: 'implicit-front',
    scopes: ['openid', 'offline_access', 'anonymous-token'],
    response_types: ['code', 'id_token', 'token'],
    popup_redirect_uri: `${callback}popup/`,
    silent_redirect_uri: `${callback}silent/`,
    post_logout_redirect_uri: `${sandbox.url}/oidc/{lang}/signedout/frontchannel/`,
  });
  // The hidden window gets no person, so it cannot fill in a login form and depends on the session
  // in the cookies. `popup` is read at the time of the call, so a test can replace it at any
  // moment.
  setDefaultNavigatorProvider({ iframe: () => fakeWindow(), popup: () => popup() });
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
    key: (index: number) => [...stored.keys()][index] ?? null,
    get length() {
      return stored.size;
    },
  });
  vi.stubGlobal('location', { reload });
  vi.stubGlobal('navigator', device);
  // A real event target, so that a test can announce that the network is back.
  vi.stubGlobal('window', new EventTarget());
});

afterAll(() => sandbox.close());

beforeEach(() => {
  stored.clear();
  cookies.clear();
  popup = () => fakeWindow(ids.ada);
  device.onLine = true;
  reload.mockClear();
  // Emptied in place, because the sandbox holds these same arrays.
  sandbox.requests.length = 0;
  sandbox.faults.length = 0;
  sandbox.identity.idTokenSubject = null;
});

const hiddenFields = (form: string): Record<string, string> =>
  Object.fromEntries(
    [...form.matchAll(/type="hidden" name="(\w+)" value="([^"]*)"/g)].map(([, name, value]) => [name, value]),
  );

/** A fake window that follows redirects, submits the server's own forms, and the login form as the given person. */
function fakeWindow(person?: string): SignInWindow {
  return {
    async navigate(start, redirect) {
      let url = start;
      let form: URLSearchParams | undefined;
      // Stops as soon as the redirect URL is reached, without requesting it. The callback page is
      // never loaded; its URL is the result.
      while (!url.startsWith(redirect)) {
        // Redirects are followed by hand, since cookies may be set on any hop and the last address
        // must not be fetched.
        const response = await fetch(url, {
          method: form ? 'POST' : 'GET',
          body: form,
          headers: { cookie: [...cookies].map((pair) => pair.join('=')).join('; ') },
          redirect: 'manual',
        });
        // Keeps just the name and value; attributes such as the path or expiry are dropped.
        for (const line of response.headers.getSetCookie()) {
          const [, name = '', value = ''] = /^([^=]+)=([^;]*)/.exec(line) ?? [];
          cookies.set(name, value);
        }
        const location = response.headers.get('location');
        const page = location ? '' : await response.text();
        const [, action] = /<form [^>]*action="([^"]+)"/.exec(page) ?? [];
        // A page that neither redirects nor names a form action is taken for the login form. It
        // ends the navigation if a form was just posted, if there is no person to log in, or if
        // the server returned an error.
        if (!location && !action && (form || !person || !response.ok))
          throw new SignInCancelled(`Closed at ${url}`);
        // A form with an action is sent back with its hidden fields and a confirmed logout. After
        // a redirect the next request is a plain GET, and the login form is posted with the
        // person.
        if (action) form = new URLSearchParams({ logout: 'yes', ...hiddenFields(page) });
        else form = location || !person ? undefined : new URLSearchParams({ person });
        // With neither a location nor an action, the empty string resolves to the current URL, so
        // the login form is posted to its own address.
        url = new URL(location ?? action ?? '', url).href;
      }
      return url;
    },
    close() {},
  };
}

const requestsTo = (path: string) => sandbox.requests.filter(({ url }) => url.includes(path));

async function apiStatusWith(token: string | undefined): Promise<number> {
  const headers = { Authorization: `Bearer ${token}` };
  return (await fetch(`${sandbox.url}/api/front/event/demo`, { headers })).status;
}

/**
 * Leaves Ada's user, tokens and server session in place, but clears the log so that a test counts
 * its own requests only.
 */
async function signedIn(): Promise<void> {
  await new OidcManager().for(event).signIn();
  sandbox.requests.length = 0;
}

/**
 * Sets the expiry, in seconds, to the current second and leaves the tokens entry as it was. Needs
 * a stored user, or the parsing throws.
 */
function expire(): void {
  const user = JSON.parse(stored.get(userKey) ?? '');
  stored.set(userKey, JSON.stringify({ ...user, expires_at: Math.floor(Date.now() / 1000) }));
}

test('a first start signs in once for all events of the tenant', async () => {
  const root = new OidcManager();
  const managers = [
    root.for(event),
    root.for({ event: 'demo', tenant: tenants.event }),
    root.for({ event: 'demo' }),
  ];
  // Asked for at the same time, so that the managers have to share one sign-in instead of starting
  // three.
  const tokens = await Promise.all(managers.map((manager) => manager.getToken()));

  expect(new Set(tokens).size).toBe(1);
  expect(await apiStatusWith(tokens[0])).toBe(200);
  expect((await managers[0]?.localUser())?.scopes).toContain('anonymous-token');
  expect(requestsTo('/auth?')).toHaveLength(1);
  expect(requestsTo('/auth?')[0]?.url).toContain(`scope=openid%20offline_access%20anonymous-token`);
  expect(requestsTo('/token')).toHaveLength(1);
});

test('another tab that hears of a new user finds their tokens', async () => {
  await new OidcManager(event).signIn();
  // The tokens must be written before the user: a tab that reacts to the user's entry reads the
  // tokens right away.
  expect([...stored.keys()]).toEqual([`${userKey}:tokens`, userKey]);
});

test('another request to sign in shows the window that is already open', async () => {
  const focus = vi.fn();
  popup = () => ({ ...fakeWindow(ids.ada), focus });
  const manager = new OidcManager().for(event);
  const signIn = manager.signIn();
  expect(focus).not.toHaveBeenCalled();
  // The first call is not awaited, so its window is still open when the second call comes and
  // brings it to the front.
  await Promise.all([signIn, manager.signIn()]);
  expect(focus).toHaveBeenCalledOnce();
});

test('a user stays signed in across restarts, until they sign out', async () => {
  const first = new OidcManager();
  await first.for(event).initialize();
  const results = await Promise.all([first.for(event).signIn(), first.for({ event: 'other' }).signIn()]);
  // The very same object, although the calls named different events: the second joined the first
  // sign-in.
  expect(results[1]).toBe(results[0]);
  expect(requestsTo('lang=fr').some(({ url }) => url.includes(`code=${ids.event}`))).toBe(true);

  sandbox.requests.length = 0;
  // A new root has nothing in memory, so the user and token below can only come from storage, as
  // the empty request log confirms.
  const second = new OidcManager().for(event);
  const user = await second.localUser();
  expect(user?.profile.sub).toBe(ids.ada);
  expect(user?.scopes).not.toContain('anonymous-token');
  const token = await second.getToken();
  expect(sandbox.requests).toEqual([]);

  await second.signOut();
  expect(stored.size).toBe(0);
  expect(second.accessToken).toBeUndefined();
  // After the sign-out the manager signs in again as a visitor, with a different token.
  expect(await second.getToken()).not.toBe(token);
  expect((await second.localUser())?.scopes).toContain('anonymous-token');
});

describe('a sign-out that the server has not heard of', () => {
  // Returns a function that makes the window, as `popup` expects, and not the window itself.
  const failing = (error: Error) => () => ({ navigate: () => Promise.reject(error), close() {} });
  const start = () => new OidcManager().for(event);

  // Each case breaks one thing. The error page needs no step of its own, because the test makes
  // the server fail in every case.
  test.each<[string, () => unknown]>([
    ['no network', () => Object.assign(device, { onLine: false })],
    ['a blocked window', () => (popup = failing(new SignInWindowBlocked()))],
    ['a window that the user closes', () => (popup = failing(new SignInCancelled()))],
    ['an error page', () => {}],
  ])('after %s, nobody is signed in until it has ended', async (_case, spoil) => {
    await signedIn();
    // Has to last through the sign-out and the next start, until the test empties `faults`.
    const fault = { path: '/session/end', status: 500, times: 0 };
    sandbox.faults.push(fault);
    spoil();
    await expect(start().signOut()).rejects.toThrow();
    // The person's user and tokens are gone even though the sign-out failed. What remains is the
    // note that a session is still to be ended.
    expect([...stored.keys()]).toEqual([expect.stringMatching(/^signout:/)]);

    // The next start finds the session alive.
    const manager = start();
    // Signing in silently now would bring back the person who signed out, since the cookies still
    // hold their session.
    expect(await manager.getToken()).toBeUndefined();
    expect(await manager.localUser()).toBeNull();
    expect(manager.hasOpenSignOut).toBe(true);

    sandbox.faults.length = 0;
    device.onLine = true;
    // In two of the cases `popup` still fails at this point, so the retry has to succeed in the
    // hidden window.
    window.dispatchEvent(new Event('online'));
    // Polled, because dispatching the event returns before the sign-out and the new visitor
    // sign-in are done.
    await expect.poll(async () => (await manager.localUser())?.scopes).toContain('anonymous-token');
    expect(manager.hasOpenSignOut).toBe(false);
  });

  test('is ended in a visible window, on a tap, if the server refuses a hidden one', async () => {
    await signedIn();
    popup = failing(new SignInCancelled());
    await expect(start().signOut()).rejects.toThrow();
    sandbox.faults.push({ path: '/session/end', status: 500 });
    const manager = start();
    expect(await manager.getToken()).toBeUndefined();
    // Can confirm a logout but cannot log anybody in.
    popup = () => fakeWindow();
    manager.endLiveSessions();
    // `endLiveSessions` is not awaited: the token request itself has to wait for the sign-out to
    // end.
    expect(await manager.getToken()).toBeDefined();
    expect((await manager.localUser())?.scopes).toContain('anonymous-token');
  });

  test('lets another person sign in, and is then forgotten', async () => {
    await signedIn();
    device.onLine = false;
    await expect(start().signOut()).rejects.toThrow();
    device.onLine = true;
    popup = () => fakeWindow(ids.bo);
    expect((await start().signIn()).profile.sub).toBe(ids.bo);
    expect([...stored.keys()].filter((key) => key.startsWith('signout:'))).toEqual([]);
    // With an expired user and no tokens, the next start must ask the server, whose session has to
    // be Bo's and not the one Ada left open.
    expire();
    stored.delete(`${userKey}:tokens`);
    const next = start();
    await next.initialize();
    expect((await next.localUser())?.profile.sub).toBe(ids.bo);
  });

  test('ends the sessions of the other tenants too', async () => {
    await signedIn();
    // Both tenants are signed in with the same cookies, while the sign-out below is asked of one
    // of them.
    await new OidcManager().for({ tenant: tenants.other }).signIn();
    await start().signOut();
    const other = new OidcManager().for({ tenant: tenants.other });
    await other.initialize();
    expect((await other.localUser())?.scopes).toContain('anonymous-token');
  });
});

test('another tab does not sign in silently while a sign-out is under way', async () => {
  await signedIn();
  const [tab, otherTab] = [new OidcManager().for(event), new OidcManager().for(event)];
  // Slows the server down so that the sign-out is still running when the other tab asks for a
  // token.
  sandbox.faults.push({ path: '/identity', delay: 300 });
  const signOut = tab.signOut().catch(() => {});
  // Waits for the first request, so that the sign-out has really begun.
  await expect.poll(() => sandbox.requests.length, { interval: 5 }).toBeGreaterThan(0);
  const token = otherTab.getToken();
  await signOut;
  // Checked before the token is awaited: up to the end of the sign-out the other tab must not have
  // contacted the sign-in page.
  expect(requestsTo('/auth?')).toEqual([]);
  expect(await token).toBeDefined();
});

test('calls made during a renewal get the new token, and a refresh token is used once', async () => {
  await signedIn();
  const [tab, otherTab] = [new OidcManager(), new OidcManager()].map((root) => root.for(event));
  const old = await tab?.getToken();
  // Puts the old token in the other tab's memory, so that it is outdated after the renewal below.
  await otherTab?.getToken();

  const [renewed, again, token] = await Promise.all([
    tab?.refreshToken(),
    tab?.refreshToken(),
    tab?.getToken(),
  ]);
  expect(again).toBe(renewed);
  expect(token).toBe(renewed?.access_token);
  expect(token).not.toBe(old);

  // The other tab finds a newer token in storage and takes it over, hence still one request to the
  // server. Its next refresh holds the current token and does renew it.
  expect((await otherTab?.refreshToken())?.access_token).toBe(token);
  expect(requestsTo('/token')).toHaveLength(1);
  expect((await otherTab?.refreshToken())?.access_token).not.toBe(token);
});

describe('a start with an expired token', () => {
  // Unsent work must survive the loss of a session, whereas the data under `userKeys` must go with
  // the user.
  const unsent = 'pendinguseractions-ada';
  const userKeys = [`${ids.event}-currentuser`, `${ids.event}-currentuser-details`];

  // Only a refusal by the identity server itself, 400 or 401, ends the session. A server error, a
  // broken or silent connection, or a 400 that is a web page says nothing about the user, so they
  // stay signed in with their old tokens. `response` serves just the test's title.
  test.each([
    { response: { status: 200 }, fault: undefined, staysSignedIn: true, renewed: true },
    { response: { status: 503 }, fault: { status: 503 }, staysSignedIn: true, renewed: false },
    {
      response: { connection: 'cut' },
      fault: { connection: 'cut' as const },
      staysSignedIn: true,
      renewed: false,
    },
    {
      response: { connection: 'silent' },
      fault: { connection: 'silent' as const },
      staysSignedIn: true,
      renewed: false,
    },
    {
      response: 'a web page',
      fault: { status: 400, isWebPage: true },
      staysSignedIn: true,
      renewed: false,
    },
    { response: { status: 400 }, fault: { status: 400 }, staysSignedIn: false, renewed: false },
    { response: { status: 401 }, fault: { status: 401 }, staysSignedIn: false, renewed: false },
  ])('when the refresh gets $response', async ({ fault, staysSignedIn, renewed }) => {
    await signedIn();
    const before = stored.get(`${userKey}:tokens`);
    for (const key of [unsent, ...userKeys]) stored.set(key, 'x');
    expire();
    if (fault) sandbox.faults.push({ path: '/token', ...fault });
    // Replaces the 10-second limit of `fetchJson` with half a second, so the test need not wait
    // for it.
    if (fault?.connection === 'silent') {
      const soon = AbortSignal.timeout(500);
      vi.spyOn(AbortSignal, 'timeout').mockReturnValue(soon);
    }

    const manager = new OidcManager().for(event);
    await manager.initialize();
    expect((await manager.localUser())?.profile.sub).toBe(staysSignedIn ? ids.ada : undefined);
    // The entry changes when the tokens are renewed and when the user is dropped. After a 503 it
    // must be untouched.
    expect(stored.get(`${userKey}:tokens`) !== before).toBe(renewed || !staysSignedIn);
    expect(userKeys.every((key) => stored.has(key))).toBe(staysSignedIn);
    expect(stored.has(unsent)).toBe(true);
    expect(reload).toHaveBeenCalledTimes(staysSignedIn ? 0 : 1);
    // A failed refresh is not repeated, and no other token request follows it.
    expect(requestsTo('/token')).toHaveLength(1);
  });
});

test.each([
  { status: 503, staysSignedIn: true },
  { status: 400, staysSignedIn: false },
  { status: 400, staysSignedIn: true, unsavedWork: true },
])('a renewal that gets $status while the app is open', async ({ status, staysSignedIn, unsavedWork }) => {
  // The handler's answer decides: true keeps the user signed in after a 400, as in the third case.
  // It is shared by all managers, so it is put back when the test ends.
  onRefusedSignIn(() => Boolean(unsavedWork));
  onTestFinished(() => onRefusedSignIn(() => false));
  await signedIn();
  stored.set('pendinguseractions-ada/1', 'x');
  sandbox.faults.push({ path: '/token', status });
  const manager = new OidcManager().for(event);
  // The caller gets the error in all three cases, even when the user stays signed in.
  await expect(manager.refreshToken()).rejects.toMatchObject({ status });
  expect((await manager.localUser())?.profile.sub).toBe(staysSignedIn ? ids.ada : undefined);
  expect(reload).toHaveBeenCalledTimes(staysSignedIn ? 0 : 1);
  expect(stored.has('pendinguseractions-ada/1')).toBe(true);
});

test('a visitor whose tokens cannot be renewed gets new ones, without a reload', async () => {
  const manager = new OidcManager().for(event);
  const token = await manager.getToken();
  sandbox.faults.push({ path: '/token', status: 400 });
  // The refresh token is refused, but a visitor has no session to lose, so new tokens come from a
  // fresh silent sign-in.
  const renewed = await manager.refreshToken();
  expect(renewed?.access_token).not.toBe(token);
  expect(await apiStatusWith(await manager.getToken())).toBe(200);

  // Unless a person has signed in at the server, as on another site of it: what the visitor sends is not theirs.
  const found = vi.fn();
  onPersonFound(found);
  onTestFinished(() => onPersonFound(() => {}));
  // Puts the visitor's storage back after Ada has signed in elsewhere. The device then still knows
  // a visitor, while the cookies carry Ada's session.
  const ownStorage = [...stored];
  await new OidcManager().for(event).signIn();
  stored.clear();
  for (const [key, value] of ownStorage) stored.set(key, value);
  sandbox.faults.push({ path: '/token', status: 400 });
  // A silent sign-in would now return Ada's tokens to a visitor's page. The renewal fails instead
  // and reports the person through the `onPersonFound` handler.
  await expect(manager.refreshToken()).rejects.toThrow('signed in as somebody');
  expect(found).toHaveBeenCalledOnce();
  expect(reload).not.toHaveBeenCalled();
});

test('tokens for another user are rejected, and the stored ones are kept', async () => {
  await signedIn();
  // A copy, because `stored` itself changes during the test.
  const before = new Map(stored);
  // The server now names Bo in the ID token, while the stored user is Ada.
  sandbox.identity.idTokenSubject = ids.bo;
  await expect(new OidcManager().for(event).refreshToken()).rejects.toThrow("error [sub] doesn't match");
  expect(stored).toEqual(before);
});

test('a sign-in whose code cannot be exchanged changes nothing', async () => {
  const manager = new OidcManager().for(event);
  const token = await manager.getToken();
  // The login in the window succeeds, and the failure comes afterwards, when the code is
  // exchanged. The visitor's token and user must still be in use.
  sandbox.faults.push({ path: '/token', status: 503 });
  await expect(manager.signIn()).rejects.toThrow('Bad response from server : 503');
  expect(await manager.getToken()).toBe(token);
  expect((await manager.localUser())?.scopes).toContain('anonymous-token');
});
