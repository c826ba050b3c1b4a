import { removeKey, storageKeys } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { OidcHandle, OidcParams, OidcUser } from '#app/types/requests.ts';
import { clockTolerance } from './clockTolerance.ts';
import { loadKeys, loadMetadata, ServerError } from './identityServer.ts';
import { inTurnAmongTabs } from './inTurnAmongTabs.ts';
import { configurationFor, type OidcConfiguration } from './oidcClientConfiguration.ts';
import { createSignInRequest, readSignInAnswer, type SignInAnswer } from './openIdSignIn.ts';
import type { SignInWindow } from './signInWindow.ts';
import { exchangeTokens, type OidcTokens } from './tokenExchange.ts';
import { addQueryParams } from './urlHelpers.ts';
import { UserStorage } from './userStorage.ts';

const logger = getLogger('Oidc');
const anonymousScope = 'anonymous-token';

/** What all managers share. Whatever concerns a sign-in goes by its storage key: events of one tenant share it. */
class SharedState {
  readonly managers = new Map<string, OidcManager>();
  readonly tenantOfEvent = new Map<string, string>();
  readonly pending = new Map<string, Promise<unknown>>();
  /** Sign-ins that this run has found or made. */
  readonly opened = new Set<string>();
  readonly accessTokens = new Map<string, string>();
}

/** Where an operation signs in, and what is stored of it. */
interface Realm {
  configuration: OidcConfiguration;
  storage: UserStorage;
}

/** Signs people and anonymous visitors in to one event or tenant, and keeps their tokens fresh. */
export class OidcManager implements OidcHandle {
  readonly tenant: string | undefined;
  readonly #event: string | undefined;
  readonly #shared: SharedState;

  constructor({ event, tenant }: OidcParams = {}, shared = new SharedState()) {
    this.#event = event || undefined;
    this.tenant = tenant || undefined;
    this.#shared = shared;
  }

  /** The manager of an event or a tenant. Callers that come later may leave an event's tenant out. */
  for({ event, tenant }: OidcParams): OidcManager {
    const { managers, tenantOfEvent } = this.#shared;
    if (event && tenant) this.rememberTenant(event, tenant);
    const params = { event, tenant: tenant || (event && tenantOfEvent.get(event)) };
    const key = JSON.stringify(Object.values(params));
    const manager = managers.get(key) ?? new OidcManager(params, this.#shared);
    managers.set(key, manager);
    return manager;
  }

  /** An event goes by its id and by its tiny url. */
  rememberTenant(event: string, tenant: string): void {
    this.#shared.tenantOfEvent.set(event, tenant);
  }

  /** Never fails: without a sign-in the calls to the servers fail, and each of them tries again. */
  async initialize(): Promise<void> {
    try {
      const realm = this.#realm();
      const { key } = realm.storage;
      const { opened, pending } = this.#shared;
      // Another tab may have signed out since.
      if (opened.has(key) && (await realm.storage.readUser())) return;
      await this.#once(`initialize ${key}`, async () => {
        // Until the server has ended the session too, it would sign the same person in again.
        await pending.get(`signOut ${key}`)?.catch(() => {});
        await inTurnAmongTabs(key, async () => {
          await this.#openSignIn(realm);
          opened.add(key);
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
    const holder = (await storage.readTokens()) ?? (await storage.readUser());
    if (!holder) return undefined;
    this.#shared.accessTokens.set(storage.key, holder.access_token);
    return holder.access_token;
  }

  get accessToken(): string | undefined {
    return this.#shared.accessTokens.get(this.#realm().storage.key);
  }

  /** Gives null when there is nothing to renew. */
  refreshToken(user?: OidcUser): Promise<OidcUser | null> {
    const realm = this.#realm();
    const { storage } = realm;
    return this.#once(`refresh ${storage.key}`, async () => {
      await this.initialize();
      return inTurnAmongTabs(storage.key, async () => {
        const [tokens, stored] = [await storage.readTokens(), await storage.readUser()];
        if (!tokens?.refresh_token || !stored) return null;
        const known = this.accessToken;
        this.#shared.accessTokens.set(storage.key, tokens.access_token);
        // Another tab has renewed them already.
        if (known && known !== tokens.access_token) return stored;
        return this.#renew(realm, tokens.refresh_token, user ?? stored);
      });
    });
  }

  /** All calls made while the window is open get its one result. */
  signIn(): Promise<OidcUser> {
    return this.#once('signIn', async () => {
      const realm = this.#realm();
      const { configuration, storage } = realm;
      const redirect = configuration.popup_redirect_uri;
      const answer = await askThrough(configuration.navigators.popup(), configuration, redirect);
      return inTurnAmongTabs(storage.key, () => this.#accept(realm, answer, redirect));
    });
  }

  signOut(): Promise<void> {
    const { configuration, storage } = this.#realm();
    return this.#once(`signOut ${storage.key}`, async () => {
      const { metadataUrl, query, post_logout_redirect_uri } = configuration;
      const window = configuration.navigators.popup();
      try {
        const user = await inTurnAmongTabs(storage.key, async () => {
          const leaving = await storage.readUser();
          await this.#forget(storage);
          return leaving;
        });
        const { end_session_endpoint } = await loadMetadata(metadataUrl);
        if (!user || !end_session_endpoint) return;
        const parameters = { id_token_hint: user.id_token, post_logout_redirect_uri, ...query };
        await window.navigate(addQueryParams(end_session_endpoint, parameters), post_logout_redirect_uri);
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

  #once<T>(name: string, start: () => Promise<T>): Promise<T> {
    const { pending } = this.#shared;
    // An operation of one name always gives the same type.
    const running = pending.get(name) as Promise<T> | undefined;
    if (running) return running;
    const operation = start().finally(() => pending.delete(name));
    pending.set(name, operation);
    return operation;
  }

  async #openSignIn(realm: Realm): Promise<void> {
    const { configuration, storage } = realm;
    const user = await storage.readUser();
    if (user && !user.expired) return;
    const tokens = user && (await storage.readTokens());
    if (user && tokens?.refresh_token) await this.#renewAtStart(realm, tokens.refresh_token, user);
    else if (user || configuration.scope.includes(anonymousScope)) {
      const redirect = configuration.silent_redirect_uri;
      const answer = await askThrough(configuration.navigators.iframe(), configuration, redirect, 'none');
      await this.#accept(realm, answer, redirect);
    }
  }

  async #renewAtStart(realm: Realm, refresh_token: string, user: OidcUser): Promise<void> {
    try {
      await this.#renew(realm, refresh_token, user);
    } catch (error) {
      logger.warn('cannot renew the tokens', error);
      // Any other failure passes, as being offline does: the person stays signed in.
      if (!(error instanceof ServerError && [400, 401].includes(error.status))) return;
      await this.#forget(realm.storage);
      for (const key of storageKeys()) {
        if (/-currentuser(-\w+)?$/.test(key)) removeKey(key);
      }
      location.reload();
    }
  }

  async #renew({ configuration, storage }: Realm, refresh_token: string, user: OidcUser): Promise<OidcUser> {
    const renewed = await exchangeTokens(configuration, {
      grant: { grant_type: 'refresh_token', refresh_token },
      user,
    });
    return this.#store(storage, renewed.user, { refresh_token, ...renewed.tokens });
  }

  /** Nothing is stored before the whole sign-in has succeeded: until then, whoever was signed in stays so. */
  async #accept(
    { configuration, storage }: Realm,
    { user, code }: SignInAnswer,
    redirect_uri: string,
  ): Promise<OidcUser> {
    if (!code) return this.#store(storage, user, null);
    const bought = await exchangeTokens(configuration, {
      grant: { grant_type: 'authorization_code', code, redirect_uri },
      user,
      nonce: String(user.profile.nonce),
      bearer: user.id_token,
    });
    return this.#store(storage, bought.user, bought.tokens);
  }

  async #store(storage: UserStorage, user: OidcUser, tokens: OidcTokens | null): Promise<OidcUser> {
    await storage.save(user, tokens);
    this.#shared.accessTokens.set(storage.key, user.access_token);
    this.#shared.opened.add(storage.key);
    return user;
  }

  async #forget(storage: UserStorage): Promise<void> {
    await storage.clear();
    this.#shared.accessTokens.delete(storage.key);
    this.#shared.opened.delete(storage.key);
  }
}

async function askThrough(
  window: SignInWindow,
  configuration: OidcConfiguration,
  redirect: string,
  prompt?: 'none',
): Promise<SignInAnswer> {
  // What the answer is checked with loads while the window is open. Where that fails, the check loads it again.
  const tolerance = clockTolerance(configuration.authority);
  loadMetadata(configuration.metadataUrl)
    .then(loadKeys)
    .catch(() => {});
  try {
    const { url, request } = await createSignInRequest(configuration, redirect, prompt);
    const address = await window.navigate(url, redirect);
    return await readSignInAnswer(address, request, await tolerance);
  } finally {
    window.close();
  }
}
