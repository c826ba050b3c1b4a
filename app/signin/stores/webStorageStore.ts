import type { OidcStore } from './oidcStore.ts';

/** Lists only the keys with the prefix, because the rest of the app shares the same storage. */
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
    getAllKeys: async () =>
      Array.from({ length: storage.length }, (_none, index) => storage.key(index) ?? '').filter((key) =>
        key.startsWith(prefix),
      ),
  };
}
