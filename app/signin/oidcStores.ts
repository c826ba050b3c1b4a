import { isStorageAvailable } from '#app/helpers/keyValueStorage.ts';
import { CookieStore } from './stores/cookieStore.ts';
import { openIndexedDbStore } from './stores/indexedDbStore.ts';
import type { OidcStore, OidcStoreName } from './stores/oidcStore.ts';
import { StoreWrapper } from './stores/storeWrapper.ts';
import { openWebSqlStore } from './stores/webSqlStore.ts';

export type { OidcStore, OidcStoreName };
export { CookieStore, StoreWrapper };

/**
 * The store that takes the place of the web storage where that can't be written; none where it can. Each kind
 * falls back to the next: IndexedDB, SQL database, cookies.
 */
export function getOidcStore(name: OidcStoreName): OidcStore | undefined {
  if (isStorageAvailable()) return undefined;
  const cookies = async () => new CookieStore(name);
  const webSql = async () => new StoreWrapper(name, openWebSqlStore, cookies);
  if (globalThis.indexedDB) return new StoreWrapper(name, openIndexedDbStore, webSql);
  return globalThis.openDatabase ? new StoreWrapper(name, openWebSqlStore, cookies) : new CookieStore(name);
}
