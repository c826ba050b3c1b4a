import { createStore, del, delMany, get, keys, set, type UseStore } from 'idb-keyval';
import { readText, removeKey, writeText } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { DatabaseAdapter } from '#app/types/database.ts';

/**
 * Stores databases in local storage or, when too large for it, in IndexedDB under the same name. Local
 * storage then holds a marker and remains the source of truth: clearing it discards the large databases too.
 */

// Local storage holds about 5 million characters in total, and must leave room for unsent actions and tokens.
const maxLocalLength = 1_000_000;

const indexedDbMarker = 'in IndexedDB';

let opened: Promise<UseStore> | undefined;

/** Opens the IndexedDB store and deletes the databases that no longer have a marker in local storage. */
function largeDatabases(): Promise<UseStore> {
  opened ??= (async () => {
    const databases = createStore('companion-databases', 'databases');
    const names = await keys<string>(databases);
    await delMany(
      names.filter((name) => readText(name) !== indexedDbMarker),
      databases,
    );
    return databases;
  })();
  return opened;
}

export const browserDatabaseAdapter: DatabaseAdapter = {
  async loadDatabase(dbName) {
    const text = readText(dbName) ?? '';
    if (text === indexedDbMarker) return (await get<string>(dbName, await largeDatabases())) ?? '';
    largeDatabases().catch((error) => getLogger('Data').warn('this browser keeps no large databases', error));
    return text;
  },

  async saveDatabase(dbName, text) {
    const wasLarge = readText(dbName) === indexedDbMarker;
    if (text.length <= maxLocalLength && writeText(dbName, text)) {
      if (wasLarge) await del(dbName, await largeDatabases());
      return;
    }
    await set(dbName, text, await largeDatabases());
    if (!writeText(dbName, indexedDbMarker)) throw new Error(`The browser refuses to store ${dbName}`);
  },

  async deleteDatabase(dbName) {
    removeKey(dbName);
    await del(dbName, await largeDatabases());
  },
};
