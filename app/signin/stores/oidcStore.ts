/** A key-value store for sign-in data. Reading or removing a missing key returns undefined. */
export interface OidcStore {
  get(key: string): Promise<string | undefined>;
  set(key: string, value: string): Promise<void>;
  /** Returns the removed value. */
  remove(key: string): Promise<string | undefined>;
  getAllKeys(): Promise<string[]>;
}

/** "states" stores the pending redirect requests, "users" the signed-in users. */
export type OidcStoreName = 'states' | 'users';
