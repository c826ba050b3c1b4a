import { getLogger } from '#app/helpers/logging.ts';
import { clearExceptUnsent } from '#app/helpers/storage/keyValueStorage.ts';
import { isOnline, onOnline } from '#app/platform/network.ts';
import type { OidcHandle, OidcParams, OidcUser } from '#app/types/requests.ts';
import { clockTolerance, retryClockMeasurement } from './clockTolerance.ts';
import { fetchJson, loadKeys, loadMetadata, ServerError, type ServerMetadata } from './identityServer.ts';
import { configurationFor, type OidcConfiguration } from './oidcClientConfiguration.ts';
import { createSignInRequest, type Prompt, parseSignInResponse, type SignInResult } from './openIdSignIn.ts';
import { anonymousScope, isAnonymous } from './signedUser.ts';
import { LoginRequired, type SignInWindow } from './signInWindow.ts';
import { exchangeTokens, type OidcTokens, requestDiscovery } from './tokenExchange.ts';
import { addQueryParams } from './urlHelpers.ts';
import { type OpenSignOut, signOutEverywhere, UserStorage } from './userStorage.ts';
import { withCrossTabLock } from './withCrossTabLock.ts';

const logger = getLogger('Oidc');

/** State shared by all managers. Sign-ins are keyed by storage key, so the events of one tenant share one. */
class SharedState {
  readonly managers = new Map<string, OidcManager>();
  readonly tenantOfEvent = new Map<string, string>();
  readonly pending = new Map<string, Promise<unknown>>();
  /** That of the last interactive sign-in, open or not. */
  signInWindow: SignInWindow | undefined;
  /** Storage keys of the sign-ins restored or created since the app started. */
  readonly initialized = new Set<string>();
  readonly accessTokens = new Map<string, string>();
  /** Storage keys of the sign-outs that a server has not confirmed. */
  readonly openSignOuts = new Set<string>();
  /** The managers whose server keeps its session in spite of a hidden window that asked to end it. */
  readonly liveSessions = new Set<OidcManager>();
}

let keepsPage = () => false;

/**
 * Sets what is called when a server refuses to renew a person's tokens. If it returns true the page stays, for the
 * person to sign in again; otherwise their sign-in ends with a reload.
 */
export function onRefusedSignIn(ask: () => boolean): void {
  keepsPage = ask;
}

let personFound = () => {};

/**
 * Sets what is called when a visitor's tokens could not be renewed and the new sign-in was a person's, who has signed in
 * at the server meanwhile.
 */
export function onPersonFound(handle: () => void): void {
  personFound = handle;
}

/** The configuration and storage of one sign-in. */
interface Realm {
  configuration: OidcConfiguration;
  storage: UserStorage;
}

/** Signs users in to one event or tenant, anonymously or with an account, and refreshes their tokens. */
export class OidcManager implements OidcHandle {
  readonly tenant: string | undefined;
  readonly #event: string | undefined;
  readonly #shared: SharedState;

  constructor({ event, tenant }: OidcParams = {}, shared = new SharedState()) {
    this.#event = event || undefined;
    this.tenant = tenant || undefined;
    this.#shared = shared;
  }

  /** Returns the manager of an event or tenant. Once an event's tenant is known, callers can omit it. */
  for({ event, tenant }: OidcParams): OidcManager {
    const { managers, tenantOfEvent } = this.#shared;
    if (event && tenant) this.rememberTenant(event, tenant);
    const params = { event, tenant: tenant || (event && tenantOfEvent.get(event)) };
    const key = JSON.stringify(Object.values(params));
    const manager = managers.get(key) ?? new OidcManager(params, this.#shared);
    managers.set(key, manager);
    return manager;
  }

  /** `event` is either the event's id or its tiny URL. */
  rememberTenant(event: string, tenant: string): void {
    this.#shared.tenantOfEvent.set(event, tenant);
  }

  /** Never rejects. If sign-in fails, API calls fail too, and each of them retries it. */
  async initialize(): Promise<void> {
    try {
      const realm = this.#realm();
      const { key } = realm.storage;
      const { initialized, pending } = this.#shared;
      // Another tab may have signed out since.
      if (initialized.has(key) && (await realm.storage.readUser())) return;
      await this.#dedupe(`initialize ${key}`, async () => {
        // Waits for a pending sign-out: until it ends, the server would sign the same user in again.
        await pending.get(`signOut ${key}`)?.catch(() => {});
        retryClockMeasurement(realm.configuration.authority);
        await withCrossTabLock(key, async () => {
          await this.#restoreOrSignInSilently(realm);
          initialized.add(key);
        });
      });
    } catch (error) {
      logger.warn('cannot sign in', error);
    }
  }

  async getToken(): Promise<string | undefined> {
    await this.initialize();
    const { storage } = this.#realm();
    await this.#shared.pending.get(`refresh ${storage.key}`)?.catch(() => {});
    const credentials = (await storage.readTokens()) ?? (await storage.readUser());
    if (!credentials) return undefined;
    this.#shared.accessTokens.set(storage.key, credentials.access_token);
    return credentials.access_token;
  }

  get accessToken(): string | undefined {
    return this.#shared.accessTokens.get(this.#realm().storage.key);
  }

  /** Resolves with null if a person has no refresh token. If the server refuses it, their sign-in ends. */
  refreshToken(user?: OidcUser): Promise<OidcUser | null> {
    const realm = this.#realm();
    const { storage } = realm;
    return this.#dedupe(`refresh ${storage.key}`, async () => {
      await this.initialize();
      return withCrossTabLock(storage.key, async () => {
        const [tokens, stored] = [await storage.readTokens(), await storage.readUser()];
        if (!stored) return null;
        if (!tokens?.refresh_token) return isAnonymous(stored) ? this.#signVisitorInAgain(realm) : null;
        const cachedToken = this.accessToken;
        this.#shared.accessTokens.set(storage.key, tokens.access_token);
        // Another tab has renewed them already.
        if (cachedToken && cachedToken !== tokens.access_token) return stored;
        return this.#renew(realm, tokens.refresh_token, user ?? stored);
      });
    });
  }

  /**
   * Calls made while the sign-in window is open share its result. After a sign-out that the server may not know of, it
   * is told to ask who signs in.
   */
  signIn(): Promise<OidcUser> {
    this.#shared.signInWindow?.focus?.();
    return this.#dedupe('signIn', async () => {
      const realm = this.#realm();
      const { configuration, storage } = realm;
      const redirect = configuration.popup_redirect_uri;
      const window = configuration.navigators.popup();
      this.#shared.signInWindow = window;
      const prompt = (await storage.readSignOut()) ? 'login' : undefined;
      const result = await authorize(window, configuration, redirect, prompt);
      return withCrossTabLock(storage.key, async () => {
        const user = await this.#completeSignIn(realm, result, redirect);
        await this.#closeSignOut(storage, null);
        return user;
      });
    });
  }

  /**
   * Removes the device's sign-ins at once. Rejects if the server's session could not be ended: the next `initialize`
   * tries again, and accepts nobody until it has.
   */
  signOut(): Promise<void> {
    const realm = this.#realm();
    const { configuration, storage } = realm;
    return this.#dedupe(`signOut ${storage.key}`, async () => {
      const window = isOnline() ? configuration.navigators.popup() : undefined;
      try {
        // Locked until the server's session has ended, or another tab's next request would sign the user in again.
        await withCrossTabLock(storage.key, async () => {
          const user = await storage.readUser();
          const idToken = user ? user.id_token : (await storage.readSignOut())?.id_token;
          if (user) {
            await signOutEverywhere();
            this.#shared.accessTokens.clear();
            this.#shared.initialized.clear();
          }
          if (!idToken) return;
          if (!window) throw new Error('The sign-out needs the network');
          await endSession(window, configuration, idToken);
          await this.#closeSignOut(storage, null);
        });
      } catch (error) {
        this.#keepSignOutOpen(storage);
        throw error;
      } finally {
        window?.close();
      }
    });
  }

  /** Only a user's tap may open the window that this needs. */
  endLiveSessions(): void {
    for (const manager of this.#shared.liveSessions) {
      manager.signOut().catch((error) => logger.warn('the sign-out has failed again', error));
    }
  }

  /** Whether a server has not confirmed a sign-out, so that it may still sign the same person in. */
  get hasOpenSignOut(): boolean {
    return this.#shared.openSignOuts.size > 0;
  }

  async localUser(): Promise<OidcUser | null> {
    return this.#realm().storage.readUser();
  }

  #realm(): Realm {
    const configuration = configurationFor({ event: this.#event, tenant: this.tenant });
    return { configuration, storage: UserStorage.of(configuration) };
  }

  #dedupe<T>(name: string, start: () => Promise<T>): Promise<T> {
    const { pending } = this.#shared;
    // The cast is safe: operations with the same name have the same result type.
    const running = pending.get(name) as Promise<T> | undefined;
    if (running) return running;
    const operation = start().finally(() => pending.delete(name));
    pending.set(name, operation);
    return operation;
  }

  async #restoreOrSignInSilently(realm: Realm): Promise<void> {
    const { configuration, storage } = realm;
    const user = await storage.readUser();
    if (user && !user.expired) {
      // Another tab may have finished the sign-out.
      this.#markSignedOut(storage);
      return;
    }
    const tokens = user && (await storage.readTokens());
    if (user && tokens?.refresh_token) {
      await this.#renew(realm, tokens.refresh_token, user).catch((error) =>
        logger.warn('cannot renew the tokens', error),
      );
    } else if (user || configuration.scope.includes(anonymousScope)) await this.#signInSilently(realm);
  }

  async #signInSilently(realm: Realm): Promise<OidcUser> {
    const { configuration, storage } = realm;
    const { navigators, silent_redirect_uri: redirect } = configuration;
    const signIn = () => authorize(navigators.iframe(), configuration, redirect, 'none');
    const idToken = (await storage.readSignOut())?.id_token;
    const result = await (idToken ? this.#endLastSession(realm, idToken, signIn) : signIn());
    return this.#completeSignIn(realm, result, redirect);
  }

  /** A visitor goes on without noticing, and without a reload that would cost what they have typed. */
  async #signVisitorInAgain(realm: Realm): Promise<OidcUser> {
    const user = await this.#signInSilently(realm);
    if (isAnonymous(user)) return user;
    // What the visitor was sending must not arrive in that person's name.
    personFound();
    throw new Error('The visitor has signed in as somebody meanwhile');
  }

  /** Finishes an earlier sign-out. Until the server has ended its session, no person is accepted from it. */
  async #endLastSession(
    { configuration, storage }: Realm,
    idToken: string,
    signIn: () => Promise<AuthorizedUser>,
  ): Promise<AuthorizedUser> {
    const end = () =>
      endSession(configuration.navigators.iframe(), configuration, idToken).catch((error) =>
        logger.warn('the sign-out has not ended well', error),
      );
    try {
      let result = await signIn();
      if (isAnonymous(result.user)) {
        // Nobody waits for it: a browser that keeps its cookies from frames lets them end no session either.
        end();
      } else {
        await end();
        // Some servers don't redirect a hidden window, so only this tells whether the session has ended.
        result = await signIn();
      }
      if (!isAnonymous(result.user)) {
        this.#shared.liveSessions.add(this);
        throw new Error('The user who signed out is still signed in at the server');
      }
      // A session that frames don't see may be left, so the next sign-in asks who it is.
      await this.#closeSignOut(storage, {});
      return result;
    } catch (error) {
      if (error instanceof LoginRequired) await this.#closeSignOut(storage, {});
      else this.#keepSignOutOpen(storage);
      throw error;
    }
  }

  #keepSignOutOpen({ key }: UserStorage): void {
    const { openSignOuts } = this.#shared;
    if (openSignOuts.has(key)) return;
    openSignOuts.add(key);
    const stop = onOnline(() => {
      stop();
      this.initialize();
    });
  }

  async #closeSignOut(storage: UserStorage, rest: OpenSignOut | null): Promise<void> {
    await storage.saveSignOut(rest);
    this.#markSignedOut(storage);
  }

  #markSignedOut({ key }: UserStorage): void {
    this.#shared.openSignOuts.delete(key);
    this.#shared.liveSessions.delete(this);
  }

  async #renew(realm: Realm, refresh_token: string, user: OidcUser): Promise<OidcUser> {
    const { configuration, storage } = realm;
    try {
      const renewed = await exchangeTokens(configuration, {
        grant: { grant_type: 'refresh_token', refresh_token },
        user,
      });
      return await this.#store(storage, renewed.user, { refresh_token, ...renewed.tokens });
    } catch (error) {
      // Other failures, such as being offline, are temporary, so the user stays signed in.
      const isRefused = error instanceof ServerError && [400, 401].includes(error.status);
      if (isRefused && isAnonymous(user)) return this.#signVisitorInAgain(realm);
      if (isRefused) await this.#endSignIn(storage);
      throw error;
    }
  }

  /** A refused refresh token never works again. Unsent actions stay queued until the user's next sign-in. */
  async #endSignIn(storage: UserStorage): Promise<void> {
    if (keepsPage()) return;
    await this.#clearSignIn(storage);
    clearExceptUnsent();
    location.reload();
  }

  /**
   * Stores nothing until the whole sign-in has succeeded, so that a failure keeps the current user signed in.
   */
  async #completeSignIn(
    { configuration, storage }: Realm,
    { user, code, discovery }: AuthorizedUser,
    redirect_uri: string,
  ): Promise<OidcUser> {
    if (!code) return this.#store(storage, user, null);
    const exchanged = await exchangeTokens(configuration, {
      grant: { grant_type: 'authorization_code', code, redirect_uri },
      user,
      nonce: String(user.profile.nonce),
      bearer: user.id_token,
      discovery,
    });
    return this.#store(storage, exchanged.user, exchanged.tokens);
  }

  async #store(storage: UserStorage, user: OidcUser, tokens: OidcTokens | null): Promise<OidcUser> {
    await storage.save(user, tokens);
    this.#shared.accessTokens.set(storage.key, user.access_token);
    this.#shared.initialized.add(storage.key);
    return user;
  }

  async #clearSignIn(storage: UserStorage): Promise<void> {
    await storage.clear();
    this.#shared.accessTokens.delete(storage.key);
    this.#shared.initialized.delete(storage.key);
  }
}

/** Ends the server's session; the ID token spares the user a question. */
async function endSession(
  window: SignInWindow,
  { metadataUrl, query, post_logout_redirect_uri }: OidcConfiguration,
  id_token_hint: string,
): Promise<void> {
  try {
    // Not from the cache: a window for a server that can't be reached would show the browser's error page.
    const { end_session_endpoint } = await fetchJson<ServerMetadata>(metadataUrl);
    if (!end_session_endpoint) return;
    const parameters = { id_token_hint, post_logout_redirect_uri, ...query };
    await window.navigate(addQueryParams(end_session_endpoint, parameters), post_logout_redirect_uri);
  } finally {
    window.close();
  }
}

/** With what the exchange of its code needs. */
interface AuthorizedUser extends SignInResult {
  discovery: Promise<ServerMetadata>;
}

async function authorize(
  window: SignInWindow,
  configuration: OidcConfiguration,
  redirect: string,
  prompt?: Prompt,
): Promise<AuthorizedUser> {
  // Loads what the validation and the exchange need while the window is open. If that fails, they load it again.
  const tolerance = clockTolerance(configuration.authority);
  const discovery = requestDiscovery(configuration);
  loadMetadata(configuration.metadataUrl)
    .then(loadKeys)
    .catch(() => {});
  discovery.catch(() => {});
  try {
    const { url, request } = await createSignInRequest(configuration, redirect, prompt);
    const responseUrl = await window.navigate(url, redirect);
    return { ...(await parseSignInResponse(responseUrl, request, await tolerance)), discovery };
  } finally {
    window.close();
  }
}
