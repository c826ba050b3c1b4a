import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { readText, removeKey, storageKeys, writeText } from '#app/helpers/storage/keyValueStorage.ts';
import type { DatabaseAdapter, DatabasePiece } from '#app/types/database.ts';
import { toLatin, toText } from './databaseFormat.ts';
import { largeDatabases } from './largeDatabases.ts';

/**
 * Stores databases in local storage or, when too large for it, in IndexedDB under the same name. Local
 * storage then holds a marker and remains the source of truth: clearing it discards the large databases too.
 */

// Local storage holds about 5 million characters in total, and must leave room for unsent actions and tokens.
const maxLocalLength = 1_000_000;

const indexedDbMarker = 'in IndexedDB';

export const databaseNamePrefix = 'prod-';

export class StorageFullError extends Error {
  constructor(key: string, options?: ErrorOptions) {
    super(`The device refuses to store ${key}`, options);
  }
}

const isLarge = (dbName: string) => readText(dbName) === indexedDbMarker;

/** A change to IndexedDB and the change to its marker must not interleave with another such pair. */
const withMarkers = <T>(task: () => Promise<T>) => runExclusive('large databases', task);

const deleteUnmarked = () =>
  withMarkers(async () => {
    const names = await largeDatabases.names();
    await largeDatabases.delete(names.filter((name) => !isLarge(name)));
  }).catch((error) => getLogger('Data').warn('this browser keeps no large databases', error));

let isCleanedUp = false;

/** Returns false if local storage holds no more databases. */
async function moveLargestToIndexedDb(): Promise<boolean> {
  const [largest] = storageKeys()
    .filter((name) => name.startsWith(databaseNamePrefix))
    .map((name) => ({ name, text: readText(name) ?? '' }))
    .sort((one, other) => other.text.length - one.text.length);
  if (!largest || largest.text.length <= indexedDbMarker.length) return false;
  await largeDatabases.write(largest.name, largest.text);
  // The database may have been saved or cleared meanwhile.
  return readText(largest.name) !== largest.text || writeText(largest.name, indexedDbMarker);
}

/** Runs `write` until it succeeds, making room in local storage between the attempts. */
async function retryWithRoom(key: string, write: () => boolean | Promise<boolean>): Promise<void> {
  try {
    do {
      if (await write()) return;
    } while (await moveLargestToIndexedDb());
  } catch (cause) {
    throw new StorageFullError(key, { cause });
  }
  throw new StorageFullError(key);
}

/** Writes to local storage, and moves databases to IndexedDB if it is full. Rejects if that does not help. */
export async function writeMakingRoom(key: string, text: string): Promise<void> {
  const write = () => writeText(key, text);
  if (!write()) await withMarkers(() => retryWithRoom(key, write));
}

let isClosed = false;

/** For a page whose user has left it: a sync that still runs must not store their data again. */
export function closeDatabases(): Promise<void> {
  isClosed = true;
  return deleteUnmarked();
}

const saveLarge = (dbName: string, content: string | DatabasePiece[]) =>
  withMarkers(() =>
    retryWithRoom(dbName, async () => {
      if (!isClosed) await largeDatabases.write(dbName, content);
      return isClosed || writeText(dbName, indexedDbMarker);
    }),
  );

async function saveDatabase(dbName: string, text: string): Promise<void> {
  if (isClosed) return;
  const wasLarge = isLarge(dbName);
  if (text.length > maxLocalLength || !writeText(dbName, text)) await saveLarge(dbName, text);
  else if (wasLarge) await deleteUnmarked();
}

/** Deletes the databases whose names contain the event's id and that of a user; the event's own stays. */
export async function deleteUserDatabases(eventId: string): Promise<void> {
  const isUsers = (name: string) =>
    name.startsWith(`${databaseNamePrefix}${eventId}-`) ||
    (name.startsWith(databaseNamePrefix) && name.includes(`-${eventId}-`));
  const names = storageKeys().filter(isUsers);
  for (const name of names) removeKey(name);
  if (names.length) await deleteUnmarked();
}

export const browserDatabaseAdapter = {
  async loadDatabase(dbName) {
    if (!isCleanedUp) deleteUnmarked();
    isCleanedUp = true;
    return isLarge(dbName) ? largeDatabases.read(dbName) : (readText(dbName) ?? '');
  },

  saveDatabase,

  savePieces(dbName, pieces) {
    const length = pieces.reduce((sum, { records }) => sum + records.length, 0);
    return length > maxLocalLength
      ? saveLarge(dbName, pieces)
      : saveDatabase(dbName, toLatin(toText(pieces)));
  },

  async deleteDatabase(dbName) {
    removeKey(dbName);
    await deleteUnmarked();
  },
} satisfies DatabaseAdapter;
