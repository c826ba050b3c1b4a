import { createStore, promisifyRequest } from 'idb-keyval';
import type { DatabasePiece } from '#app/types/database.ts';

/**
 * Databases in IndexedDB: either one text under the database's name, or pieces under [name, index]. Each
 * operation is one transaction, so a database is never half written. Pieces are moved one request after the
 * other, because copying a large value in or out blocks the page.
 */

const transaction = createStore('companion-databases', 'databases');

const piecesOf = (name: string) => IDBKeyRange.bound([name, 0], [name, Number.POSITIVE_INFINITY]);

function remove(store: IDBObjectStore, name: string): void {
  store.delete(name);
  store.delete(piecesOf(name));
}

export const largeDatabases = {
  names: (): Promise<string[]> =>
    transaction('readonly', async (store) => {
      const keys = await promisifyRequest(store.getAllKeys());
      return [...new Set(keys.map((key) => String(Array.isArray(key) ? key[0] : key)))];
    }),

  read: (name: string): Promise<string | DatabasePiece[]> =>
    transaction('readonly', async (store) => {
      const text = await promisifyRequest<string | undefined>(store.get(name));
      if (text !== undefined) return text;
      const pieces: DatabasePiece[] = [];
      for (;;) {
        const piece = await promisifyRequest<DatabasePiece | undefined>(store.get([name, pieces.length]));
        if (!piece) return pieces;
        pieces.push(piece);
      }
    }),

  write: (name: string, content: string | DatabasePiece[]): Promise<void> =>
    transaction('readwrite', async (store) => {
      const put = async () => {
        remove(store, name);
        if (typeof content === 'string') store.put(content, name);
        else
          for (const [index, piece] of content.entries())
            await promisifyRequest(store.put(piece, [name, index]));
      };
      await Promise.all([promisifyRequest(store.transaction), put()]);
    }),

  delete: (names: string[]): Promise<void> =>
    transaction('readwrite', (store) => {
      for (const name of names) remove(store, name);
      return promisifyRequest(store.transaction);
    }),
};
