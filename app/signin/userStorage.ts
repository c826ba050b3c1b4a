import { getLogger } from '#app/helpers/logging.ts';
import type { OidcUser } from '#app/types/requests.ts';
import { getOidcStore, type OidcStore } from './oidcStores.ts';
import { SignedUser } from './signedUser.ts';
import { webStorageStore } from './stores/webStorageStore.ts';
import type { OidcTokens } from './tokenExchange.ts';

/**
 * Who is signed in at each identity server, with their tokens. Every tab and every event of a server shares the
 * one record, and a refresh token works once: so they are read again before each use.
 */

let usersStore: OidcStore | undefined;

function store(): OidcStore {
  usersStore ??= keepRefused(getOidcStore('users') ?? webStorageStore(localStorage, 'user:'));
  return usersStore;
}

/** Keeps in memory what doesn't fit into the store any more: people stay signed in while the app is open. */
function keepRefused(inner: OidcStore): OidcStore {
  const refused = new Map<string, string>();
  return {
    get: async (key) => refused.get(key) ?? inner.get(key),
    async set(key, value) {
      refused.set(key, value);
      try {
        await inner.set(key, value);
        // Browsers drop a cookie that is too long without a word.
        if ((await inner.get(key)) === value) refused.delete(key);
      } catch (error) {
        getLogger('Oidc').warn('the sign-in cannot be stored', error);
      }
    },
    async remove(key) {
      refused.delete(key);
      return inner.remove(key);
    },
    getAllKeys: () => inner.getAllKeys(),
  };
}

export class UserStorage {
  /** Names the person's sign-in: one for each identity server. */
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
