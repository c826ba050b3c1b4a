import { createStore, del, get, keys, set } from 'idb-keyval';
import type { OidcStore, OidcStoreName } from './oidcStore.ts';

/** Fails when the database can't be opened. */
export async function openIndexedDbStore(name: OidcStoreName): Promise<OidcStore> {
  const store = createStore(`__oidc-${name}__`, 'values');
  await keys(store);
  return {
    get: (key) => get<string>(key, store),
    set: (key, value) => set(key, value, store),
    async remove(key) {
      const value = await get<string>(key, store);
      await del(key, store);
      return value;
    },
    getAllKeys: () => keys<string>(store),
  };
}
