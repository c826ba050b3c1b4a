/*
 * Keeps sign-in values in a Web SQL database that all instances share, with one table per store
 * name. Each method goes through `#query`, which waits for the table to exist and then runs the
 * statement through the module's `query`, where the callback API becomes a promise.
 */
import type { OidcStore, OidcStoreName } from './oidcStore.ts';

/** The Web SQL API, still available in the web views of older phones. */
interface SqlDatabase {
  transaction(run: (transaction: SqlTransaction) => void, onError: (error: unknown) => void): void;
}

interface SqlTransaction {
  executeSql(
    statement: string,
    values: string[],
    onResult: (transaction: unknown, result: SqlResult) => void,
  ): void;
}

interface SqlResult {
  /**
   * Rows hold just the columns that the SELECT names, so those of getAllKeys have no `value`.
   */
  rows: { length: number; item(index: number): { vkey: string; value: string } };
}

declare global {
  var openDatabase:
    | ((name: string, version: string, displayName: string, size: number) => SqlDatabase)
    | undefined;
}

let database: SqlDatabase | undefined;

function query(statement: string, ...values: string[]): Promise<SqlResult['rows']> {
  return new Promise((resolve, reject) => {
    database ??= globalThis.openDatabase?.('__oidc__', '1.0', '__oidc__', 2_097_152);
    // Throwing inside the promise's executor rejects the promise. `database` stays undefined, so
    // the next call tries to open it again.
    if (!database) throw new Error('There is no SQL database');
    database.transaction(
      (transaction) => transaction.executeSql(statement, values, (_, { rows }) => resolve(rows)),
      reject,
    );
  });
}

export class WebSqlStore implements OidcStore {
  /**
   * Placeholders cannot stand for a table name, so it is put into the SQL text; its type allows
   * just two literals.
   */
  readonly #table: OidcStoreName;
  #created: Promise<unknown> | undefined;

  constructor(name: OidcStoreName) {
    this.#table = name;
  }

  async get(key: string): Promise<string | undefined> {
    const rows = await this.#query(`SELECT value FROM ${this.#table} WHERE vkey = ?`, key);
    return rows.length > 0 ? rows.item(0).value : undefined;
  }

  async set(key: string, value: string): Promise<void> {
    // Replacing relies on `vkey` being UNIQUE: setting the same key twice leaves one row, with the
    // second value.
    await this.#query(`INSERT OR REPLACE INTO ${this.#table} (vkey, value) VALUES (?, ?)`, key, value);
  }

  async remove(key: string): Promise<string | undefined> {
    const value = await this.get(key);
    await this.#query(`DELETE FROM ${this.#table} WHERE vkey = ?`, key);
    return value;
  }

  async getAllKeys(): Promise<string[]> {
    const rows = await this.#query(`SELECT vkey FROM ${this.#table}`);
    return Array.from({ length: rows.length }, (_none, index) => rows.item(index).vkey);
  }

  async #query(statement: string, ...values: string[]): Promise<SqlResult['rows']> {
    // The promise is kept, not its result, so calls that overlap wait for the same CREATE TABLE.
    this.#created ??= query(
      `CREATE TABLE IF NOT EXISTS ${this.#table} (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, vkey TEXT UNIQUE, value TEXT)`,
    );
    await this.#created;
    return query(statement, ...values);
  }
}

/** Fails when the database can't be opened. */
export async function openWebSqlStore(name: OidcStoreName): Promise<OidcStore> {
  const store = new WebSqlStore(name);
  // This first query opens the database and creates the table, so either failure rejects here.
  await store.getAllKeys();
  return store;
}
