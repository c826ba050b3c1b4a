// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest';
import { CookieStore } from '../oidcStores.ts';

afterEach(() => vi.unstubAllGlobals());

test('the first build sets its store classes as globals, and always stores in cookies', async () => {
  // Imported inside the test because loading the module is what sets the globals.
  await import('./oidcStoreHelper.ts');
  for (const name of ['CookieStore', 'IndexedDBStore', 'WebSqlStore', 'StoreWrapper']) {
    expect(Reflect.get(globalThis, name).prototype, name).toHaveProperty('getAllKeys');
  }
  expect(Reflect.get(globalThis, 'getOidcStore')('users')).toBeInstanceOf(CookieStore);
});

test('the previous build warns on the console when a store does not open', async () => {
  // Loading this build also registers the handler that passes store failures to `console.warn`.
  const { getOidcStore } = await import('./previousAuthOidcLib.ts');
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const error = new Error('forbidden');
  const fail = () => {
    throw error;
  };
  // Web storage and WebSQL both throw the same error, yet one warning is expected.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(fail);
  vi.stubGlobal('openDatabase', fail);
  // The first read makes the store open, and thus fail.
  await getOidcStore('users')?.get('key');
  expect(warn).toHaveBeenCalledExactlyOnceWith(error);
});
