import type { OidcStore } from './oidcStore.ts';

/** Keeps to the keys that begin with the prefix: the rest of a web storage belongs to others. */
export function webStorageStore(storage: Storage, prefix: string): OidcStore {
  const get = async (key: string) => storage.getItem(key) ?? undefined;
  return {
    get,
    set: async (key, value) => storage.setItem(key, value),
    async remove(key) {
      const value = await get(key);
      storage.removeItem(key);
      return value;
    },
    getAllKeys: async () => Object.keys(storage).filter((key) => key.startsWith(prefix)),
  };
}
