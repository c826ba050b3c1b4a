import { delay } from '#app/helpers/async/delay.ts';
import type { ContextLogger } from '#app/helpers/logging.ts';
import type { DatabaseAdapter, LocalDatabase } from '#app/types/database.ts';
import { browserDatabaseAdapter, databaseNamePrefix } from './browserDatabaseAdapter.ts';
import { createDatabase } from './documentDatabase.ts';

/** Creates the storage adapter of each database that is opened. */
export type AdapterFactory = () => DatabaseAdapter;

let defaultAdapter: AdapterFactory | null = null;

export function setDefaultAdapter(factory: AdapterFactory | null): void {
  defaultAdapter = factory;
}

/** @public Other builds call it. */
export function getDefaultAdapter(): AdapterFactory | null {
  return defaultAdapter;
}

export function getDb(name: string): LocalDatabase {
  return createDatabase(`${databaseNamePrefix}${name}.json`, defaultAdapter?.() ?? browserDatabaseAdapter);
}

/** Saves the database, retrying after each of `retryDelays` (in milliseconds). */
export async function saveDatabase(
  db: LocalDatabase,
  logger: ContextLogger,
  message: string,
  retryDelays: number[] = [],
): Promise<void> {
  for (const [attempt, milliseconds] of retryDelays.entries()) {
    try {
      return await db.save();
    } catch (error) {
      logger.warn(attempt === 0 ? `${message}, will retry` : message, error);
      await delay(milliseconds);
    }
  }
  try {
    await db.save();
  } catch (error) {
    logger.error(message, error);
    throw error;
  }
}

/**
 * Cache of open and opening databases: two instances with the same name would overwrite each other's records.
 */
const shared = new Map<string, Promise<LocalDatabase>>();

/** Returns the single shared instance of the named database. */
export function openShared(name: string): Promise<LocalDatabase> {
  const opened = shared.get(name);
  if (opened) return opened;
  const db = getDb(name);
  const opening = db.load().then(() => db);
  shared.set(name, opening);
  // A failed load is not cached, so that the next call retries.
  opening.catch(() => shared.delete(name));
  return opening;
}
