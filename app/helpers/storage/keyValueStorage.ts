import { getLogger } from '../logging.ts';
import { clearPersonalCookies } from './cookies.ts';

/**
 * Safe access to localStorage, which can be missing, full or forbidden (private windows, workers). In those cases
 * reads return undefined, writes return false, and the reason is logged.
 */

/** Key prefix of the queued actions that the server hasn't received yet. */
export const unsentKeyPrefix = 'pendinguseractions-';

/** Key prefix of the sign-outs that the identity server may not know of. */
export const signOutKeyPrefix = 'signout:';

/** Key prefix of what a person leaves in a tab's storage. The rest, such as the language, outlasts a sign-out. */
export const personalTabPrefix = 'personal#';

function guarded<T>(
  what: string,
  operation: (storage: Storage) => T,
  scope: 'local' | 'session' = 'local',
): T | undefined {
  try {
    return operation(scope === 'local' ? localStorage : sessionStorage);
  } catch (error) {
    getLogger('Data').warn(`${scope} storage: cannot ${what}`, error);
    return undefined;
  }
}

/** Whether localStorage is usable. Full storage counts as usable: it can be read and freed. */
export function isStorageAvailable(): boolean {
  const probe = '__storageprobe__';
  try {
    localStorage.setItem(probe, probe);
    localStorage.removeItem(probe);
    return true;
  } catch {
    return storageKeys().length > 0;
  }
}

export function readText(key: string): string | undefined {
  return guarded(`read ${key}`, (storage) => storage.getItem(key)) ?? undefined;
}

/** Reads a value stored by `writeJson`, without checking its type. An unparsable entry counts as missing. */
export function readJson<T>(key: string): T | undefined {
  return (
    guarded(`read ${key}`, (storage) => JSON.parse(storage.getItem(key) ?? 'null') as T | null) ?? undefined
  );
}

/** Returns false when the text was not stored. */
export function writeText(key: string, text: string): boolean {
  return (
    guarded(`write ${key}`, (storage) => {
      storage.setItem(key, text);
      return true;
    }) ?? false
  );
}

export function writeJson(key: string, value: unknown): boolean {
  return writeText(key, JSON.stringify(value));
}

export function removeKey(key: string): void {
  guarded(`remove ${key}`, (storage) => storage.removeItem(key));
}

export function storageKeys(scope?: 'session'): string[] {
  return (
    guarded(
      'list keys',
      (storage) => Array.from({ length: storage.length }, (_none, index) => storage.key(index) ?? ''),
      scope,
    ) ?? []
  );
}

/** Clears the storage, except for what the servers have yet to receive: actions and sign-outs. */
export function clearExceptUnsent(): void {
  for (const key of storageKeys()) {
    if (!key.startsWith(unsentKeyPrefix) && !key.startsWith(signOutKeyPrefix)) removeKey(key);
  }
  clearPersonalTabKeys();
  clearPersonalCookies();
}

export function clearPersonalTabKeys(): void {
  for (const key of storageKeys('session')) if (key.startsWith(personalTabPrefix)) removeTabKey(key);
}

/** Reads from sessionStorage, which lasts as long as the tab. */
export function readTabText(key: string): string | undefined {
  return guarded(`read ${key}`, (storage) => storage.getItem(key), 'session') ?? undefined;
}

export function writeTabText(key: string, text: string): void {
  guarded(`write ${key}`, (storage) => storage.setItem(key, text), 'session');
}

export function removeTabKey(key: string): void {
  guarded(`remove ${key}`, (storage) => storage.removeItem(key), 'session');
}
