/*
 * Takes users through signing in, token renewal, ended sessions and signing out, against the
 * sandbox's identity server. Tests watch the outcome from three sides: what the app says through
 * window.velmar, which requests the sandbox has logged, and which stored entries still name the
 * user. Failures are staged by pushing entries onto the sandbox's faults before the step they
 * should hit. Pages opened from one device share cookies and storage, which is how the tests with
 * two tabs see one tab affect the other.
 */
import type { Page } from 'playwright-core';
import { beforeEach, expect, onTestFinished, test } from 'vitest';
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import { action, bloc, content, templatesOf } from '#sandbox/demo/templates/parts.ts';
import { same } from '#sandbox/demo/text.ts';
import { button, startJourney, waitForApp } from './browser.ts';

/** A page of the organisers with the two links. */
const accountPage = '/content/account';

const journey = startJourney({
  platform(baseUrl) {
    const platform = createDemoPlatform({ baseUrl });
    const actions = [
      action(same('Come in'), { action: 'login' }),
      action(same('Leave'), { action: 'logout' }),
    ];
    const blocs = [bloc('b', [content('c', 'htmlcontent', { html: same('Account') }, { actions })])];
    const template = templatesOf('test', '2020-01-01T00:00:00');
    // The name account is what the path in accountPage ends with, so the two have to change
    // together.
    platform.events[0]?.templates.push(template('companion', 'contentpage', 'account', { blocs }));
    return platform;
  },
});
/**
 * Matches any part of the URL, and reads the log at the moment of the call. The question mark in
 * '/auth?' keeps out longer paths that begin the same way.
 */
const requestsTo = (path: string) => journey.sandbox.requests.filter(({ url }) => url.includes(path));

beforeEach(() => {
  // Emptied in place, because the sandbox's array is the one being read, so that the counts in a
  // test cover its own requests.
  journey.sandbox.requests.length = 0;
});

/** Actions are rendered above and below their content, but only one copy is visible. */
const follow = (page: Page, label: string) => page.getByText(label).filter({ visible: true }).first().click();

async function signIn(page: Page): Promise<void> {
  // The wait for the window has to be running when the click happens, or its event could be
  // missed.
  const [popup] = await Promise.all([page.waitForEvent('popup'), follow(page, 'Come in')]);
  await popup.locator('button.person').first().click();
  // Choosing a person isn't the end: the app still has to receive the tokens. The optional calls
  // let this keep polling while window.velmar isn't there yet.
  await page.waitForFunction(() => window.velmar?.loggedIn?.());
}

/** Simulates the user returning after the tokens have expired. */
async function expireTokens(page: Page): Promise<void> {
  await page.evaluate(() => {
    for (const [key, text] of Object.entries(localStorage)) {
      // Picks the stored sign-in of the client implicit-front: a key like user:x:implicit-front
      // matches, user:x:other doesn't.
      if (/^user:.*implicit-front$/.test(key)) {
        // The tokens stay as they are and just the expiry moves to 1970. Callers reload
        // afterwards, so that the app reads the changed entry.
        localStorage.setItem(key, JSON.stringify({ ...JSON.parse(text), expires_at: 0 }));
      }
    }
  });
}

/** The id of the person whom `signIn` signs in. */
const user = () => journey.sandbox.platform.accounts[0]?.personId ?? '';

/** The stored entries that name that person. */
const tracesOf = (page: Page) =>
  page.evaluate(async (id) => {
    // From IndexedDB just the keys are collected, while the entries of the two web storages are
    // searched with key and value.
    const large = await new Promise<string[]>((resolve) => {
      indexedDB.open('companion-databases').onsuccess = ({ target }) => {
        const { result } = target as IDBOpenDBRequest;
        const keys = result.transaction('databases').objectStore('databases').getAllKeys();
        keys.onsuccess = () => resolve(keys.result.map(String));
        // Closing right after the request is fine, since the browser lets a running transaction
        // finish first. A connection left open could block a later deletion or upgrade of the
        // database.
        result.close();
      };
    });
    const small = Object.entries({ ...localStorage, ...sessionStorage }).map((entry) => entry.join(' '));
    // The whole text is searched, but no more than its first 200 characters are returned, which
    // keeps a failed expectation readable.
    return [...small, ...large].flatMap((text) => (text.includes(id) ? text.slice(0, 200) : []));
  }, user());

/**
 * Gives undefined, not false, until window.velmar is there, so a check for false also demands an
 * app that has started.
 */
const isSignedIn = (page: Page) => page.evaluate(() => window.velmar?.loggedIn?.());

test('a first start signs in silently, once', async () => {
  await journey.open();
  // One round trip to the identity server, without anybody choosing a person: the tokens obtained
  // here belong to a visitor.
  expect(requestsTo('/auth?')).toHaveLength(1);
  expect(requestsTo('/token')).toHaveLength(1);
});

test('a user signs in, is known after a reload, and signs out', async () => {
  const page = await journey.open(accountPage);
  expect(await isSignedIn(page)).toBe(false);
  await page.evaluate(() => {
    const { open } = window;
    // Stands in for a popup blocker during one call: null is what a browser returns for a blocked
    // window. The real function is put back first, so that signIn below can open its window.
    window.open = () => {
      window.open = open;
      return null;
    };
  });
  await follow(page, 'Come in');
  await page.getByText('Your browser has blocked the login window').waitFor();
  await signIn(page);
  journey.sandbox.requests.length = 0;
  await page.reload();
  await page.waitForFunction(() => window.velmar?.loggedIn?.());
  // The log was emptied just before the reload, so this shows that the stored tokens were enough
  // and the identity server wasn't asked.
  expect(requestsTo('/identity/')).toEqual([]);

  await Promise.all([page.waitForEvent('load'), follow(page, 'Leave')]);
  await waitForApp(page);
  expect(await isSignedIn(page)).toBe(false);
  expect(requestsTo('/session/end')).not.toEqual([]);
});

test('a sign-out asks once before typed text is lost, and then leaves none of it on any tab', async () => {
  const device = await journey.newDevice();
  const page = await journey.open(accountPage, { device });
  await signIn(page);
  await page.goto(`${journey.sandbox.url}/myprofile`);
  // The second tab opens on the same device after the sign-in, so it starts with the user already
  // known.
  const tabs = [page, await journey.open('/myprofile', { device })];
  const asked: string[] = [];
  for (const tab of tabs) {
    tab.on('dialog', async (dialog) => {
      asked.push(dialog.type());
      // The list is shared by both tabs, so the first question on either of them is refused and
      // the later ones are accepted. A dialog that has a listener must be answered, or its page
      // stays blocked.
      await (asked.length === 1 ? dialog.dismiss() : dialog.accept());
    });
    await tab.getByLabel('Job title').fill('Ferrywoman');
  }
  const signOut = async () => {
    await button(page, 'Open the menu').click();
    await page.locator('.appmenu .logout').click();
  };
  await signOut();
  await expect.poll(() => asked).toEqual(['confirm']);
  // Refusing the question must cancel the sign-out and leave the text in its field.
  expect(await page.getByLabel('Job title').inputValue()).toBe('Ferrywoman');
  await signOut();
  for (const tab of tabs) await tab.getByText('You must be logged in').waitFor();
  // Two confirmations in total, one per attempt. A beforeunload dialog would show up here by its
  // type, so neither tab may raise one although both hold unsaved text.
  expect(asked).toEqual(['confirm', 'confirm']);
});

test('a session that ends keeps what its user has typed for them, and for nobody else', async () => {
  const page = await journey.open(accountPage);
  await signIn(page);
  await page.goto(`${journey.sandbox.url}/myprofile`);
  const jobTitle = page.getByLabel('Job title');
  const logInAgain = async (person: string) => {
    // The refused save makes the app look for a new token, and the refused token request denies it
    // one. Without cookies there is no server session to fall back on either, so the session has
    // really ended.
    journey.sandbox.faults.push(
      { path: '/person/front/me', method: 'POST', status: 401 },
      { path: '/token', status: 400 },
    );
    await page.context().clearCookies();
    await button(page.locator('.userprofiledetail'), 'Save').click();
    await page.getByText('Your session has ended.').waitFor();
    const popup = page.waitForEvent('popup');
    await page.locator('.requirelogin').getByRole('button').click();
    await (await popup).getByRole('button', { name: person }).click();
  };
  await jobTitle.fill('Ferrywoman');
  await logInAgain('Camille');
  await button(page.locator('.userprofiledetail'), 'Save').click();
  // Looks at the platform's own record, not at the form: the text typed before the session ended
  // must arrive there after the same person has logged in again.
  await expect
    .poll(() => journey.sandbox.platform.events[0]?.get('person', user())?.jobTitle)
    .toBe('Ferrywoman');

  await jobTitle.fill('Smuggler');
  // When a different person logs in, the page loads anew, and the text of the former one must not
  // come back with it.
  await Promise.all([page.waitForEvent('load'), logInAgain('Noé')]);
  await expect.poll(() => jobTitle.inputValue()).not.toBe('Smuggler');
});

/** Ways in which the identity server doesn't hear of a sign-out. */
const failures: Record<string, (page: Page) => Promise<unknown>> = {
  'the window is blocked': (page) =>
    page.evaluate(() => {
      window.open = () => null;
    }),
  'the user closes the window, which shows an error': async (page) => {
    // Waits for the window that the sign-out will open later, lets it show the server's error and
    // then closes it as a user would.
    page.once('popup', async (popup) => {
      await popup.getByText('The sandbox was told').waitFor();
      await popup.close();
    });
  },
  'there is no network': (page) => page.context().setOffline(true),
};

test.each(Object.keys(failures))('after a sign-out for which %s, nobody is signed in again', async (way) => {
  // More than local storage takes, so that the user's database goes to IndexedDB.
  const notes = 'x'.repeat(1_100_000);
  journey.sandbox.platform.events[0]?.put('person', { id: user(), notes });
  onTestFinished(() => void journey.sandbox.platform.events[0]?.put('person', { id: user(), notes: null }));
  const device = await journey.newDevice();
  const tab = await journey.open('/', { device });
  const page = await journey.open(accountPage, { device });
  await signIn(page);
  // This tab was opened before the sign-in and hasn't been reloaded, so it must learn of the user
  // from the other one.
  await tab.waitForFunction(() => window.velmar?.loggedIn?.());
  // Waits until the large database has been stored, as there would be nothing to remove otherwise.
  // A key that is an array becomes text joined by commas, for example prod-x,1.
  await expect.poll(() => tracesOf(page)).toContainEqual(expect.stringMatching(/^prod-.*,\d/));
  // Two markers for the check further down: the unsent actions have to survive the sign-out, the
  // personal entry has to go.
  await page.evaluate(() => {
    localStorage.setItem('pendinguseractions-other', '[]');
    sessionStorage.setItem('personal#order', '{}');
  });
  // After a reload, the other tab has nothing left to save once the sign-out has cleared the storage.
  await tab.reload();
  await tab.waitForFunction(() => window.velmar?.loggedIn?.());
  // Stays in force until the faults are emptied below, so repeated attempts to reach the server
  // fail as well.
  journey.sandbox.faults.push({ path: '/session/end', status: 500, times: 0 });
  await failures[way]?.(page);
  await follow(page, 'Leave');

  // Reached by a reload, or at once where the page can't be loaded again. The tabs ask the server in turn, 10 s each.
  const noticeOn = (each: Page) => each.locator('#appsplash').getByText('Your logout is not complete yet');
  const notice = noticeOn(page);
  await Promise.all([notice, noticeOn(tab)].map((each) => each.waitFor({ timeout: 60_000 })));
  // The user's data must be gone from the device even though the server hasn't confirmed the
  // sign-out yet.
  await expect.poll(() => tracesOf(page)).toEqual([]);
  expect(
    await page.evaluate(() => [
      localStorage.getItem('pendinguseractions-other'),
      sessionStorage.getItem('personal#order'),
    ]),
  ).toEqual(['[]', null]);

  journey.sandbox.faults.splice(0);
  await page.context().setOffline(false);
  // Without a network there is no button to press in this test: the notice has to go by itself
  // once the connection is back.
  if (way !== 'there is no network') await button(page, 'Réessayer').click();
  await notice.waitFor({ state: 'detached' });
  await waitForApp(page);
  // Another start is the real test: a session still alive on the server would sign the user in
  // again silently.
  await page.reload();
  await waitForApp(page);
  expect(await isSignedIn(page)).toBe(false);
  await tab.close();

  const [popup] = await Promise.all([page.waitForEvent('popup'), follow(page, 'Come in')]);
  // Takes the second person, to show that the finished sign-out leaves the way free for somebody
  // else.
  await popup.locator('button.person').nth(1).click();
  await page.waitForFunction(() => window.velmar?.loggedIn?.());
});

test('the event opens although the identity server, on another site, gets no cookies in a frame', async () => {
  // The same server under another host name. To the browser that is a different site from
  // localhost, so the identity server's cookies count as third-party in a frame.
  const site = journey.sandbox.url.replace('localhost', '127.0.0.1');
  const page = await (await journey.newDevice()).newPage();
  const open = async () => {
    await page.goto(site + accountPage);
    await waitForApp(page);
  };
  await open();
  await signIn(page);
  await expect.poll(() => tracesOf(page)).toContainEqual(expect.stringContaining('notifications'));
  // The server's session is out of reach, so without its tokens the device has a visitor.
  await page.evaluate(() => {
    // The list of keys is a snapshot, so removing entries during the loop skips none.
    for (const key of Object.keys(localStorage)) if (key.startsWith('user:')) localStorage.removeItem(key);
  });
  await open();
  expect(await isSignedIn(page)).toBe(false);
  await expect.poll(() => tracesOf(page)).toEqual([]);
});

test('an expired token is renewed once for all the requests that it made fail', async () => {
  const { requests } = journey.sandbox;
  const page = await journey.open();
  // From now on, the server no longer knows the token that the app holds.
  let expired: string | undefined;
  await page.route('**/api/**', (route) => {
    const headers = route.request().headers();
    // Remembers the first token seen and keeps it. Requests that carry it reach the server with an
    // unknown one, while a renewed token differs and passes unchanged.
    expired ??= headers.authorization;
    if (headers.authorization === expired) headers.authorization = 'Bearer expired';
    return route.continue({ headers });
  });
  // Drops the requests of the start, whose own call for a token would spoil the count below.
  requests.length = 0;
  // Listens for success and failure alike, so that a failed sync shows in the next expectation
  // instead of running into a timeout.
  const synced = page.waitForEvent('console', (message) => /Sync (OK|error)/.test(message.text()));
  await page.evaluate(() => window.velmar?.sync?.(true));
  expect((await synced).text()).toMatch('Sync OK !!!!!');
  // Proves that requests were really turned down. Without that, a single token request would say
  // little about renewal.
  expect(requests.some(({ status }) => status === 401)).toBe(true);
  expect(requestsTo('/token')).toHaveLength(1);
});

test('a user whose sign-in the server has ended leaves nothing but unsent actions, in any tab', async () => {
  const device = await journey.newDevice();
  const page = await journey.open(accountPage, { device });
  await signIn(page);
  const tab = await journey.open('/', { device });
  await tab.waitForFunction(() => window.velmar?.loggedIn?.());
  await expect.poll(() => tracesOf(page)).toContainEqual(expect.stringContaining('notifications'));
  await page.evaluate(() => localStorage.setItem('pendinguseractions-other', '[]'));

  // Three steps close each way back in: no session cookie, a refused token request and stored
  // tokens that have expired.
  await device.clearCookies();
  journey.sandbox.faults.push({ path: '/token', status: 400 });
  await expireTokens(page);
  // Just one tab is reloaded by the test. The other has to load again of its own accord.
  await Promise.all([tab.waitForEvent('load'), page.reload()]);
  // Compares with false, so that the undefined of a page still loading doesn't end the wait.
  for (const each of [tab, page]) await each.waitForFunction(() => window.velmar?.loggedIn?.() === false);
  await expect.poll(() => tracesOf(page)).toEqual([]);
  expect(await page.evaluate(() => localStorage.getItem('pendinguseractions-other'))).toBe('[]');
});

test.each([{ status: 503 }, { connection: 'cut' as const }])(
  'with the identity server failing with %o the app opens from local data, and loses nothing',
  async (fault) => {
    const page = await journey.open(accountPage);
    await signIn(page);
    // With tokens still valid, the start could do without the identity server, and its failure
    // would go unnoticed.
    await expireTokens(page);
    await page.evaluate(() => localStorage.setItem('pendinguseractions-other', '[]'));
    const keys = await page.evaluate(() => Object.keys(localStorage));
    journey.sandbox.faults.push(
      { path: '/identity', times: 0, ...fault },
      { path: '/servertime', times: 0, ...fault },
    );

    await page.reload();
    await waitForApp(page);
    await page.waitForFunction(() => window.velmar?.loggedIn?.());
    // New keys may appear, but none of the earlier ones may be missing. The values aren't
    // compared.
    expect(await page.evaluate(() => Object.keys(localStorage))).toEqual(expect.arrayContaining(keys));
  },
);

test('a page of the site signs in by redirecting its window', async () => {
  const { url } = journey.sandbox;
  // Opened without the journey's helper, since this page belongs to the site and isn't the app.
  const page = await (await journey.newDevice()).newPage();
  await page.goto(`${url}/oidc/en/signedout/`);
  // Not awaited there, because the redirect ends the script.
  await page.evaluate((site) => {
    const { AuthOidcLib } = window as unknown as {
      AuthOidcLib: { UserManager: new () => { signinRedirect(settings: unknown): Promise<void> } };
    };
    new AuthOidcLib.UserManager().signinRedirect({
      authority: `${site}/identity`,
      metadataUrl: `${site}/identity/.well-known/openid-configuration`,
      client_id: 'implicit-front',
      scope: 'openid',
      response_type: 'code id_token token',
      redirect_uri: `${site}/oidc/fr/signin/callback/`,
      state: { redirectUrl: `${site}/signinresult.html` },
    });
  }, url);
  await page.locator('button.person').first().click();
  await page.waitForURL('**/signinresult.html');
  // The result page keeps the signed-in user in the session storage, and the first value there is
  // taken as that user.
  const [user = ''] = await page.evaluate(() => Object.values(sessionStorage));
  expect(JSON.parse(user).profile.iss).toBe(`${url}/identity`);
});
