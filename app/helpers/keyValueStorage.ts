import { getLogger } from './logging.ts';

/**
 * The browser's local storage. It can be missing, full or forbidden (private windows, workers): then reads give
 * nothing, writes say that they failed, and the log tells why.
 */

/** Keys of what people did and the server hasn't received yet, one per person. */
export const unsentKeyPrefix = 'pendinguseractions-';

function guarded<T>(what: string, operation: (storage: Storage) => T): T | undefined {
  try {
    return operation(localStorage);
  } catch (error) {
    getLogger('Data').warn(`local storage: cannot ${what}`, error);
    return undefined;
  }
}

/** Whether the browser keeps texts here. A full storage does: it can be read, and room can be made. */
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

/** What `writeJson` wrote under the key: the caller knows its type. An unreadable entry counts as missing. */
export function readJson<T>(key: string): T | undefined {
  return (
    guarded(`read ${key}`, (storage) => JSON.parse(storage.getItem(key) ?? 'null') as T | null) ?? undefined
  );
}

/** Gives false when the text was not stored. */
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

export function storageKeys(): string[] {
  return (
    guarded('list keys', (storage) =>
      Array.from({ length: storage.length }, (_none, index) => storage.key(index) ?? ''),
    ) ?? []
  );
}

/** Empties the storage, but never of what a person did and the server hasn't received. */
export function clearExceptUnsent(): void {
  for (const key of storageKeys()) {
    if (!key.startsWith(unsentKeyPrefix)) removeKey(key);
  }
}
