/** Where sign-in keeps texts under keys. Reading or removing a missing key gives nothing. */
export interface OidcStore {
  get(key: string): Promise<string | undefined>;
  set(key: string, value: string): Promise<void>;
  /** Gives the value that was removed. */
  remove(key: string): Promise<string | undefined>;
  getAllKeys(): Promise<string[]>;
}

/** "states": sign-ins that a redirect will complete. "users": who is signed in. */
export type OidcStoreName = 'states' | 'users';
