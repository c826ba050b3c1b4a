import type { ContextLogger } from '#app/helpers/logging.ts';
import type { DatabaseAdapter, LocalDatabase } from '#app/types/database.ts';
import { browserDatabaseAdapter } from './browserDatabaseAdapter.ts';
import { createDatabase } from './documentDatabase.ts';

/** Where databases are kept: a new adapter for each that opens. */
export type AdapterFactory = () => DatabaseAdapter;

let defaultAdapter: AdapterFactory | null = null;

export function setDefaultAdapter(factory: AdapterFactory | null): void {
  defaultAdapter = factory;
}

export function getDefaultAdapter(): AdapterFactory | null {
  return defaultAdapter;
}

export function getDb(name: string): LocalDatabase {
  return createDatabase(`prod-${name}.json`, defaultAdapter?.() ?? browserDatabaseAdapter);
}

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Saves, and once more after each of the given pauses while that fails. */
export async function saveDatabase(
  db: LocalDatabase,
  logger: ContextLogger,
  message: string,
  pauses: number[] = [],
): Promise<void> {
  for (const [attempt, milliseconds] of pauses.entries()) {
    try {
      return await db.save();
    } catch (error) {
      logger.warn(attempt === 0 ? `${message}, will retry` : message, error);
      await pause(milliseconds);
    }
  }
  try {
    await db.save();
  } catch (error) {
    logger.error(message, error);
    throw error;
  }
}

/** The small databases that are open or opening: two objects over one name would lose each other's records. */
const shared = new Map<string, Promise<LocalDatabase>>();

/** The one open database of that name. */
export function openShared(name: string): Promise<LocalDatabase> {
  const opened = shared.get(name);
  if (opened) return opened;
  const db = getDb(name);
  const opening = db.load().then(() => db);
  shared.set(name, opening);
  // What couldn't be read now may be readable later.
  opening.catch(() => shared.delete(name));
  return opening;
}
