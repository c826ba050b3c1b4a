/*
 * Keeps sign-in values in IndexedDB through idb-keyval, with a separate database for each store
 * name, such as `__oidc-users__`. The opening function tests the database before it hands out the
 * store.
 */
import { createStore, del, get, keys, set, type UseStore } from 'idb-keyval';
import type { OidcStore, OidcStoreName } from './oidcStore.ts';

export class IndexedDBStore implements OidcStore {
  readonly #values: UseStore;

  constructor(name: OidcStoreName) {
    this.#values = createStore(`__oidc-${name}__`, 'values');
  }

  get(key: string): Promise<string | undefined> {
    return get<string>(key, this.#values);
  }

  set(key: string, value: string): Promise<void> {
    return set(key, value, this.#values);
  }

  async remove(key: string): Promise<string | undefined> {
    // Read first, because `del` does not return the deleted value.
    const value = await this.get(key);
    await del(key, this.#values);
    return value;
  }

  getAllKeys(): Promise<string[]> {
    return keys<string>(this.#values);
  }
}

/** Fails when the database can't be opened. */
export async function openIndexedDbStore(name: OidcStoreName): Promise<OidcStore> {
  const store = new IndexedDBStore(name);
  // Listing the keys needs an open database, so a failure rejects here and not at the caller's
  // first read.
  await store.getAllKeys();
  return store;
}
