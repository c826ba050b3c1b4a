import { createStore, del, delMany, get, keys, set, type UseStore } from 'idb-keyval';
import { readText, removeKey, writeText } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { DatabaseAdapter } from '#app/types/database.ts';

/**
 * Databases in a browser: in local storage under their name or, where they are too large for it, in IndexedDB
 * under the same name. Local storage then says so: it alone decides which text counts, and whoever empties it
 * forgets the large databases too.
 */

// Local storage takes about 5 million characters in all, and unsent actions and tokens need their room there.
const maxLocalLength = 1_000_000;

const inIndexedDb = 'in IndexedDB';

let opened: Promise<UseStore> | undefined;

/** The large databases, without those that local storage has forgotten. */
function largeDatabases(): Promise<UseStore> {
  opened ??= (async () => {
    const databases = createStore('companion-databases', 'databases');
    const names = await keys<string>(databases);
    await delMany(
      names.filter((name) => readText(name) !== inIndexedDb),
      databases,
    );
    return databases;
  })();
  return opened;
}

export const browserDatabaseAdapter: DatabaseAdapter = {
  async loadDatabase(dbName) {
    const text = readText(dbName) ?? '';
    if (text === inIndexedDb) return (await get<string>(dbName, await largeDatabases())) ?? '';
    largeDatabases().catch((error) => getLogger('Data').warn('this browser keeps no large databases', error));
    return text;
  },

  async saveDatabase(dbName, text) {
    const wasLarge = readText(dbName) === inIndexedDb;
    if (text.length <= maxLocalLength && writeText(dbName, text)) {
      if (wasLarge) await del(dbName, await largeDatabases());
      return;
    }
    await set(dbName, text, await largeDatabases());
    if (!writeText(dbName, inIndexedDb)) throw new Error(`The browser refuses to store ${dbName}`);
  },

  async deleteDatabase(dbName) {
    removeKey(dbName);
    await del(dbName, await largeDatabases());
  },
};
