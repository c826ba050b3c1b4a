/*
 * Keeps sign-in values in cookies, so that a key can be recovered from a cookie's name alone. Key
 * and value are both turned into JSON and then percent-encoded, and reading reverses the two
 * steps.
 */
import { listCookies, readCookie, removeCookie, writeCookie } from '#app/helpers/storage/cookies.ts';
import type { OidcStore, OidcStoreName } from './oidcStore.ts';

/** Stores one cookie per key. Each write resets that cookie's expiry. */
export class CookieStore implements OidcStore {
  readonly #name: string;
  readonly #days: number;

  constructor(name: OidcStoreName, days = 99) {
    this.#name = `__oidc__${name}`;
    this.#days = days;
  }

  async get(key: string): Promise<string | undefined> {
    const value = readCookie(this.#cookieOf(key));
    // An empty string is stored as `%22%22`, which is truthy, so it is still decoded.
    return value && JSON.parse(decodeURIComponent(value));
  }

  async set(key: string, value: string): Promise<void> {
    const text = encodeURIComponent(JSON.stringify(value));
    writeCookie(this.#cookieOf(key), text, { days: this.#days, secure: true });
  }

  async remove(key: string): Promise<string | undefined> {
    const value = await this.get(key);
    removeCookie(this.#cookieOf(key));
    return value;
  }

  async getAllKeys(): Promise<string[]> {
    const prefix = `${this.#name}_`;
    return listCookies()
      .filter(({ name }) => name.startsWith(prefix))
      .map(({ name }) => JSON.parse(decodeURIComponent(name.slice(prefix.length))));
  }

  /**
   * Key `ab` in "users" becomes `__oidc__users_%22ab%22`. Encoding leaves the underscores and
   * letters of the prefix alone, so getAllKeys can match it before decoding.
   */
  #cookieOf(key: string): string {
    return encodeURIComponent(`${this.#name}_${JSON.stringify(key)}`);
  }
}
