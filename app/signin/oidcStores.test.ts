// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { afterEach, expect, test, vi } from 'vitest';
import { getLogger } from '#app/helpers/logging.ts';
import { getOidcStore, type OidcStore } from './oidcStores.ts';

// Puts back the `indexedDB` and `openDatabase` that the cookie test replaces, so that a later test
// doesn't inherit the failing ones.
afterEach(() => vi.unstubAllGlobals());

const forbidLocalStorage = () =>
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });

/**
 * Works on any store and leaves only `b` behind, which the cookie test then looks for. An
 * undefined store fails at the first `expect`, since `?.` yields undefined.
 */
async function exercise(store: OidcStore | undefined): Promise<void> {
  // In a cookie, `;` and `=` are separators, so this key survives only if the store escapes it.
  await store?.set('a;=1', 'first');
  await store?.set('a;=1', 'second; "é"');
  await store?.set('b', 'x');
  expect(await store?.get('a;=1')).toBe('second; "é"');
  // Sorted because the order of the keys doesn't matter.
  expect((await store?.getAllKeys())?.sort()).toEqual(['a;=1', 'b']);
  expect(await store?.remove('a;=1')).toBe('second; "é"');
  expect(await store?.remove('a;=1')).toBeUndefined();
  expect(await store?.getAllKeys()).toEqual(['b']);
}

test('there is no fallback store when local storage works', () => {
  expect(getOidcStore('users')).toBeUndefined();
});

test('falls back to IndexedDB', async () => {
  forbidLocalStorage();
  await exercise(getOidcStore('users'));
  expect(document.cookie).toBe('');
});

test('falls back to cookies when no database opens', async () => {
  forbidLocalStorage();
  const warn = vi.spyOn(getLogger('Oidc'), 'warn');
  const fail = () => {
    throw new Error('no database');
  };
  vi.stubGlobal('indexedDB', { open: fail });
  vi.stubGlobal('openDatabase', fail);
  await exercise(getOidcStore('states'));
  expect(decodeURIComponent(document.cookie)).toBe('__oidc__states_"b"="x"');
  // One warning for IndexedDB and one for Web SQL, before cookies take over.
  expect(warn.mock.calls.map(([message]) => message)).toEqual(['store init', 'store init']);
});
