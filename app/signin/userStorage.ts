import { getLogger } from '#app/helpers/logging.ts';
import { isStorageAvailable, signOutKeyPrefix } from '#app/helpers/storage/keyValueStorage.ts';
import type { OidcUser } from '#app/types/requests.ts';
import { isAnonymous, SignedUser } from './signedUser.ts';
import type { OidcStore, OidcStoreName } from './stores/oidcStore.ts';
import { StoreWrapper } from './stores/storeWrapper.ts';
import { webStorageStore } from './stores/webStorageStore.ts';
import type { OidcTokens } from './tokenExchange.ts';

/**
 * Stores the signed-in user and their tokens for each identity server. All tabs and events share that record,
 * and refresh tokens are single-use, so it is read again before each use.
 */

const userKeyPrefix = 'user:';

let usersStore: OidcStore | undefined;

function store(): OidcStore {
  usersStore ??= withMemoryFallback(
    isStorageAvailable()
      ? webStorageStore(localStorage, userKeyPrefix)
      : new StoreWrapper('users', openFallbackStore),
  );
  return usersStore;
}

/** Loaded on demand: few browsers refuse web storage. */
async function openFallbackStore(name: OidcStoreName): Promise<OidcStore> {
  const { getFallbackStore } = await import('./oidcStores.ts');
  return getFallbackStore(name);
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
    getAllKeys: async () => [...new Set([...unsaved.keys(), ...(await inner.getAllKeys())])],
  };
}

/** A sign-out that the identity server may not know of: it could still sign the same person in. */
export interface OpenSignOut {
  /** Ends the server's session; absent once the server has shown that it has none for a hidden window. */
  id_token?: string;
}

export class UserStorage {
  /** Identifies the sign-in; there is one per identity server. */
  readonly key: string;
  readonly #tokensKey: string;
  readonly #signOutKey: string;

  constructor(key: string) {
    this.key = key;
    this.#tokensKey = `${key}:tokens`;
    this.#signOutKey = signOutKeyPrefix + key.slice(userKeyPrefix.length);
  }

  static of({ authority, client_id }: { authority: string; client_id: string }): UserStorage {
    return new UserStorage(`${userKeyPrefix}${authority}:${client_id}`);
  }

  async readUser(): Promise<OidcUser | null> {
    const user = await readStored<OidcUser>(this.key);
    return user && new SignedUser(user);
  }

  readTokens(): Promise<OidcTokens | null> {
    return readStored(this.#tokensKey);
  }

  readSignOut(): Promise<OpenSignOut | null> {
    return readStored(this.#signOutKey);
  }

  async save(user: OidcUser, tokens: OidcTokens | null): Promise<void> {
    // The user last: other tabs wait for it, and would go on with the previous person's tokens.
    if (tokens) await store().set(this.#tokensKey, JSON.stringify(tokens));
    else await store().remove(this.#tokensKey);
    await store().set(this.key, JSON.stringify(user));
  }

  async saveSignOut(signOut: OpenSignOut | null): Promise<void> {
    if (signOut) await store().set(this.#signOutKey, JSON.stringify(signOut));
    else await store().remove(this.#signOutKey);
  }

  async clear(): Promise<void> {
    await store().remove(this.key);
    await store().remove(this.#tokensKey);
  }
}

async function readStored<T>(key: string): Promise<T | null> {
  const text = await store().get(key);
  return text ? JSON.parse(text) : null;
}

/** Removes every sign-in of this device, and notes for each person that their server has yet to end its session. */
export async function signOutEverywhere(): Promise<void> {
  for (const key of await store().getAllKeys()) {
    if (!key.startsWith(userKeyPrefix) || key.endsWith(':tokens')) continue;
    const storage = new UserStorage(key);
    const user = await storage.readUser();
    await storage.clear();
    if (user && !isAnonymous(user)) await storage.saveSignOut({ id_token: user.id_token });
  }
}
