import { getLogger } from '#app/helpers/logging.ts';
import type { OidcUser } from '#app/types/requests.ts';
import { getOidcStore, type OidcStore } from './oidcStores.ts';
import { SignedUser } from './signedUser.ts';
import { webStorageStore } from './stores/webStorageStore.ts';
import type { OidcTokens } from './tokenExchange.ts';

/**
 * Stores the signed-in user and their tokens for each identity server. All tabs and events share that record,
 * and refresh tokens are single-use, so it is read again before each use.
 */

let usersStore: OidcStore | undefined;

function store(): OidcStore {
  usersStore ??= withMemoryFallback(getOidcStore('users') ?? webStorageStore(localStorage, 'user:'));
  return usersStore;
}

/**
 * Keeps values in memory when the store rejects them, so that the user stays signed in while the app is open.
 */
function withMemoryFallback(inner: OidcStore): OidcStore {
  const unsaved = new Map<string, string>();
  return {
    get: async (key) => unsaved.get(key) ?? inner.get(key),
    async set(key, value) {
      unsaved.set(key, value);
      try {
        await inner.set(key, value);
        // Browsers silently drop cookies that are too long.
        if ((await inner.get(key)) === value) unsaved.delete(key);
      } catch (error) {
        getLogger('Oidc').warn('the sign-in cannot be stored', error);
      }
    },
    async remove(key) {
      unsaved.delete(key);
      return inner.remove(key);
    },
    getAllKeys: () => inner.getAllKeys(),
  };
}

export class UserStorage {
  /** Identifies the sign-in; there is one per identity server. */
  readonly key: string;
  readonly #tokensKey: string;

  constructor(authority: string, clientId: string) {
    this.key = `user:${authority}:${clientId}`;
    this.#tokensKey = `${this.key}:tokens`;
  }

  async readUser(): Promise<OidcUser | null> {
    const text = await store().get(this.key);
    return text ? new SignedUser(JSON.parse(text)) : null;
  }

  async readTokens(): Promise<OidcTokens | null> {
    const text = await store().get(this.#tokensKey);
    return text ? JSON.parse(text) : null;
  }

  async save(user: OidcUser, tokens: OidcTokens | null): Promise<void> {
    await store().set(this.key, JSON.stringify(user));
    if (tokens) await store().set(this.#tokensKey, JSON.stringify(tokens));
    else await store().remove(this.#tokensKey);
  }

  async clear(): Promise<void> {
    await store().remove(this.key);
    await store().remove(this.#tokensKey);
  }
}
