import { isStorageAvailable } from '#app/helpers/storage/keyValueStorage.ts';
import { CookieStore, type OidcStoreName, StoreWrapper } from '../oidcStores.ts';
import { IndexedDBStore, openIndexedDbStore } from '../stores/indexedDbStore.ts';
import { openWebSqlStore, WebSqlStore } from '../stores/webSqlStore.ts';

/** The oldest build of the library: a plain script that stores everything in cookies and exports globals. */

const getOidcStore = (name: OidcStoreName) => new CookieStore(name);

const page = globalThis as typeof globalThis & { exports?: object };
Object.assign(page.exports ?? page, { getOidcStore });
Object.assign(page, {
  CookieStore,
  IndexedDBStore,
  WebSqlStore,
  StoreWrapper,
  openIndexedDbStore,
  openWebSqlStore,
  isStorageAvailable,
});
