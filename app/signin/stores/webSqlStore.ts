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
  rows: { length: number; item(index: number): { vkey: string; value: string } };
}

declare global {
  var openDatabase:
    | ((name: string, version: string, displayName: string, size: number) => SqlDatabase)
    | undefined;
}

let database: SqlDatabase | undefined;

/** Fails when the database can't be opened. */
export async function openWebSqlStore(table: OidcStoreName): Promise<OidcStore> {
  database ??= globalThis.openDatabase?.('__oidc__', '1.0', '__oidc__', 2_097_152);
  if (!database) throw new Error('There is no SQL database');
  const opened = database;

  const query = (statement: string, ...values: string[]): Promise<SqlResult['rows']> =>
    new Promise((resolve, reject) => {
      opened.transaction(
        (transaction) => transaction.executeSql(statement, values, (_, { rows }) => resolve(rows)),
        reject,
      );
    });
  const get = async (key: string) => {
    const rows = await query(`SELECT value FROM ${table} WHERE vkey = ?`, key);
    return rows.length > 0 ? rows.item(0).value : undefined;
  };

  await query(
    `CREATE TABLE IF NOT EXISTS ${table} (id INTEGER NOT NULL PRIMARY KEY AUTOINCREMENT, vkey TEXT UNIQUE, value TEXT)`,
  );
  return {
    get,
    async set(key, value) {
      await query(`INSERT OR REPLACE INTO ${table} (vkey, value) VALUES (?, ?)`, key, value);
    },
    async remove(key) {
      const value = await get(key);
      await query(`DELETE FROM ${table} WHERE vkey = ?`, key);
      return value;
    },
    async getAllKeys() {
      const rows = await query(`SELECT vkey FROM ${table}`);
      return Array.from({ length: rows.length }, (_none, index) => rows.item(index).vkey);
    },
  };
}
