/*
 * Picks where sign-in data goes when web storage can't be written. Each database store is wrapped
 * together with a function that creates the next choice, so a database that exists but fails to
 * open can still be replaced later.
 */
import { isStorageAvailable } from '#app/helpers/storage/keyValueStorage.ts';
import { CookieStore } from './stores/cookieStore.ts';
import { openIndexedDbStore } from './stores/indexedDbStore.ts';
import type { OidcStore, OidcStoreName } from './stores/oidcStore.ts';
import { StoreWrapper } from './stores/storeWrapper.ts';
import { openWebSqlStore } from './stores/webSqlStore.ts';

export type { OidcStore, OidcStoreName };
export { CookieStore, StoreWrapper };

/** Returns a fallback store if web storage is not writable, and undefined otherwise. */
export function getOidcStore(name: OidcStoreName): OidcStore | undefined {
  return isStorageAvailable() ? undefined : getFallbackStore(name);
}

/** The order is IndexedDB, Web SQL, cookies. */
export function getFallbackStore(name: OidcStoreName): OidcStore {
  const cookies = async () => new CookieStore(name);
  const webSql = async () => new StoreWrapper(name, openWebSqlStore, cookies);
  // The presence of the API doesn't prove that a database opens, so Web SQL and then cookies stand
  // behind it.
  if (globalThis.indexedDB) return new StoreWrapper(name, openIndexedDbStore, webSql);
  return globalThis.openDatabase ? new StoreWrapper(name, openWebSqlStore, cookies) : new CookieStore(name);
}
