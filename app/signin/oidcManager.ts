import { getLogger } from '#app/helpers/logging.ts';
import { removeKey, storageKeys } from '#app/helpers/storage/keyValueStorage.ts';
import type { OidcHandle, OidcParams, OidcUser } from '#app/types/requests.ts';
import { clockTolerance, retryClockMeasurement } from './clockTolerance.ts';
import { loadKeys, loadMetadata, ServerError } from './identityServer.ts';
import { configurationFor, type OidcConfiguration } from './oidcClientConfiguration.ts';
import { createSignInRequest, parseSignInResponse, type SignInResult } from './openIdSignIn.ts';
import type { SignInWindow } from './signInWindow.ts';
import { exchangeTokens, type OidcTokens } from './tokenExchange.ts';
import { addQueryParams } from './urlHelpers.ts';
import { UserStorage } from './userStorage.ts';
import { withCrossTabLock } from './withCrossTabLock.ts';

const logger = getLogger('Oidc');
const anonymousScope = 'anonymous-token';

/** State shared by all managers. Sign-ins are keyed by storage key, so the events of one tenant share one. */
class SharedState {
  readonly managers = new Map<string, OidcManager>();
  readonly tenantOfEvent = new Map<string, string>();
  readonly pending = new Map<string, Promise<unknown>>();
  /** Storage keys of the sign-ins restored or created since the app started. */
  readonly initialized = new Set<string>();
  readonly accessTokens = new Map<string, string>();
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

  /** Resolves with null if there is no refresh token. If the server refuses it, the sign-in ends. */
  refreshToken(user?: OidcUser): Promise<OidcUser | null> {
    const realm = this.#realm();
    const { storage } = realm;
    return this.#dedupe(`refresh ${storage.key}`, async () => {
      await this.initialize();
      return withCrossTabLock(storage.key, async () => {
        const [tokens, stored] = [await storage.readTokens(), await storage.readUser()];
        if (!tokens?.refresh_token || !stored) return null;
        const cachedToken = this.accessToken;
        this.#shared.accessTokens.set(storage.key, tokens.access_token);
        // Another tab has renewed them already.
        if (cachedToken && cachedToken !== tokens.access_token) return stored;
        return this.#renew(realm, tokens.refresh_token, user ?? stored);
      });
    });
  }

  /** Calls made while the sign-in window is open share its result. */
  signIn(): Promise<OidcUser> {
    return this.#dedupe('signIn', async () => {
      const realm = this.#realm();
      const { configuration, storage } = realm;
      const redirect = configuration.popup_redirect_uri;
      const result = await authorize(configuration.navigators.popup(), configuration, redirect);
      return withCrossTabLock(storage.key, () => this.#completeSignIn(realm, result, redirect));
    });
  }

  signOut(): Promise<void> {
    const { configuration, storage } = this.#realm();
    return this.#dedupe(`signOut ${storage.key}`, async () => {
      const { metadataUrl, query, post_logout_redirect_uri } = configuration;
      const window = configuration.navigators.popup();
      try {
        // Locked until the server's session has ended, or another tab's next request would sign the user in again.
        await withCrossTabLock(storage.key, async () => {
          const user = await storage.readUser();
          await this.#clearSignIn(storage);
          const { end_session_endpoint } = await loadMetadata(metadataUrl);
          if (!user || !end_session_endpoint) return;
          const parameters = { id_token_hint: user.id_token, post_logout_redirect_uri, ...query };
          await window.navigate(addQueryParams(end_session_endpoint, parameters), post_logout_redirect_uri);
        });
      } finally {
        window.close();
      }
    });
  }

  async localUser(): Promise<OidcUser | null> {
    return this.#realm().storage.readUser();
  }

  #realm(): Realm {
    const configuration = configurationFor({ event: this.#event, tenant: this.tenant });
    return { configuration, storage: new UserStorage(configuration.authority, configuration.client_id) };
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
    if (user && !user.expired) return;
    const tokens = user && (await storage.readTokens());
    if (user && tokens?.refresh_token) {
      await this.#renew(realm, tokens.refresh_token, user).catch((error) =>
        logger.warn('cannot renew the tokens', error),
      );
    } else if (user || configuration.scope.includes(anonymousScope)) {
      const redirect = configuration.silent_redirect_uri;
      const result = await authorize(configuration.navigators.iframe(), configuration, redirect, 'none');
      await this.#completeSignIn(realm, result, redirect);
    }
  }

  async #renew({ configuration, storage }: Realm, refresh_token: string, user: OidcUser): Promise<OidcUser> {
    try {
      const renewed = await exchangeTokens(configuration, {
        grant: { grant_type: 'refresh_token', refresh_token },
        user,
      });
      return await this.#store(storage, renewed.user, { refresh_token, ...renewed.tokens });
    } catch (error) {
      // Other failures, such as being offline, are temporary, so the user stays signed in.
      if (error instanceof ServerError && [400, 401].includes(error.status)) await this.#endSignIn(storage);
      throw error;
    }
  }

  /** A refused refresh token never works again. Unsent actions stay queued until the user's next sign-in. */
  async #endSignIn(storage: UserStorage): Promise<void> {
    await this.#clearSignIn(storage);
    for (const key of storageKeys()) {
      if (/-currentuser(-\w+)?$/.test(key)) removeKey(key);
    }
    location.reload();
  }

  /**
   * Stores nothing until the whole sign-in has succeeded, so that a failure keeps the current user signed in.
   */
  async #completeSignIn(
    { configuration, storage }: Realm,
    { user, code }: SignInResult,
    redirect_uri: string,
  ): Promise<OidcUser> {
    if (!code) return this.#store(storage, user, null);
    const exchanged = await exchangeTokens(configuration, {
      grant: { grant_type: 'authorization_code', code, redirect_uri },
      user,
      nonce: String(user.profile.nonce),
      bearer: user.id_token,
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

async function authorize(
  window: SignInWindow,
  configuration: OidcConfiguration,
  redirect: string,
  prompt?: 'none',
): Promise<SignInResult> {
  // Preloads the clock skew and signing keys while the window is open. If that fails, validation loads them
  // again.
  const tolerance = clockTolerance(configuration.authority);
  loadMetadata(configuration.metadataUrl)
    .then(loadKeys)
    .catch(() => {});
  try {
    const { url, request } = await createSignInRequest(configuration, redirect, prompt);
    const responseUrl = await window.navigate(url, redirect);
    return await parseSignInResponse(responseUrl, request, await tolerance);
  } finally {
    window.close();
  }
}
