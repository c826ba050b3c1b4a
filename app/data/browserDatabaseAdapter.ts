import { createStore, get, promisifyRequest, set, type UseStore } from 'idb-keyval';
import { readText, removeKey, writeText } from '#app/helpers/keyValueStorage.ts';
import type { DatabaseAdapter } from '#app/types/database.ts';

/**
 * Databases in a browser: in local storage under their name or, once too large for it, in IndexedDB under the
 * same name. A database never moves back, so what IndexedDB holds is always the newest.
 */

// Local storage takes about 5 million characters in all, and unsent actions and tokens need their room there.
const maxLocalLength = 1_000_000;

let store: UseStore | undefined;

/** Undefined where the browser has no IndexedDB, as in some private windows. */
function largeDatabases(): UseStore | undefined {
  if (typeof indexedDB === 'undefined') return undefined;
  store ??= createStore('companion-databases', 'databases');
  return store;
}

async function isLarge(large: UseStore, dbName: string): Promise<boolean> {
  const key = await large('readonly', (databases) => promisifyRequest(databases.getKey(dbName)));
  return key !== undefined;
}

export const browserDatabaseAdapter: DatabaseAdapter = {
  async loadDatabase(dbName) {
    const large = largeDatabases();
    return (large && (await get<string>(dbName, large))) ?? readText(dbName) ?? '';
  },

  async saveDatabase(dbName, text) {
    const large = largeDatabases();
    const staysLocal = !large || (text.length <= maxLocalLength && !(await isLarge(large, dbName)));
    if (staysLocal && writeText(dbName, text)) return;
    if (!large) throw new Error(`The browser refuses to store the database ${dbName}`);
    await set(dbName, text, large);
    removeKey(dbName);
  },

  async deleteDatabase(dbName) {
    removeKey(dbName);
    await largeDatabases()?.('readwrite', (databases) => promisifyRequest(databases.delete(dbName)));
  },
};
