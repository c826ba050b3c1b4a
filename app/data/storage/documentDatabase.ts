/*
 * Keeps named collections of records in memory and stores them whole through an adapter. A load
 * turns the stored text or pieces into collections, callers then get them with addCollection and
 * change them, and a save serializes them all again. Collections hand out their live records, so a
 * changed key has to be reported through update. A load replaces the collection objects, so
 * collections must be requested after it.
 */
import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { idKey, sameId } from '#app/helpers/records/ids.ts';
import type { Collection, DatabaseAdapter, LocalDatabase } from '#app/types/database.ts';
import { parsePieces, parseText, type StoredCollection, toPieces, toText } from './databaseFormat.ts';

/** The document database: named collections of plain records, held in memory and saved whole through an adapter. */

/** Whether `stored` already has every field of `record`, with an equal value. */
function containsFields<T>(stored: T, record: T): boolean {
  // Fields that only `stored` has are ignored: { id: 1, a: 2 } contains { a: 2 }. Nested values
  // are compared as JSON, so the same keys in another order count as different.
  return (Object.keys(record as object) as (keyof T)[]).every(
    (name) => stored[name] === record[name] || JSON.stringify(stored[name]) === JSON.stringify(record[name]),
  );
}

/**
 * Goes by the end of the name in any case, so 'id' and 'personId' match, and 'key' or no name does
 * not.
 */
const isIdField = (name: string | undefined) => /id$/i.test(name ?? '');

class RecordCollection<T> implements Collection<T> {
  readonly name: string;
  readonly uniqueField: (keyof T & string) | undefined;
  #records: T[];
  /** Maps each unique key to its array position. Built lazily, and discarded when positions shift. */
  #positions: Map<unknown, number> | undefined;

  /**
   * Takes over the array without copying it or checking it for duplicate keys.
   */
  constructor(name: string, uniqueField?: keyof T & string, records: T[] = []) {
    this.name = name;
    this.uniqueField = uniqueField;
    this.#records = records;
  }

  get data(): readonly T[] {
    return this.#records;
  }

  count(): number {
    return this.#records.length;
  }

  findOne(fields: Partial<T>): T | undefined {
    const names = Object.keys(fields) as (keyof T & string)[];
    const ids = new Set(names.filter(isIdField));
    const matches = (record: T) =>
      names.every(
        (name) =>
          record[name] === fields[name] ||
          (ids.has(name) && sameId(record[name] as string, fields[name] as string)),
      );
    const key = this.#keyOf(fields);
    // Without a key the records are scanned in order and the first match wins.
    if (key == null) return this.#records.find(matches);
    const stored = this.#findByKey(key);
    // The key alone is not enough: the record found must also match the other fields asked for.
    return stored && matches(stored) ? stored : undefined;
  }

  /**
   * Throws when the key is taken. A record without a key is accepted, but stays out of the index,
   * so only a scan finds it.
   */
  insert(record: T): T {
    const key = this.#keyOf(record);
    if (key != null) this.#assertKeyIsFree(key);
    return this.#add(key, record);
  }

  /**
   * Call this after changing a stored record in place. It copies nothing; it checks that the
   * record belongs here and brings the index up to date.
   */
  update(record: T): T {
    const key = this.#keyOf(record);
    // The key still leads to this very record, so the index is right and the search through the
    // array is spared.
    if (key != null && this.#findByKey(key) === record) return record;
    if (!this.#records.includes(record)) {
      throw new Error(`The record to update is not in the collection "${this.name}"`);
    }
    // A position found for the key now belongs to another record, since the line above has ruled
    // out this one.
    if (key != null) this.#assertKeyIsFree(key);
    this.#positions = undefined;
    return record;
  }

  /**
   * Copies the fields onto the stored object, so fields missing from `record` survive and
   * references held by callers stay valid. A record without a key is added each time.
   */
  upsert(record: T): T {
    const key = this.#keyOf(record);
    const stored = this.#findByKey(key);
    return stored ? Object.assign(stored, record) : this.#add(key, record);
  }

  /**
   * Works like upsert, but returns whether anything was new or different, so that callers can skip
   * a save.
   */
  merge(record: T): boolean {
    const key = this.#keyOf(record);
    const stored = this.#findByKey(key);
    if (!stored) this.#add(key, record);
    else if (containsFields(stored, record)) return false;
    else Object.assign(stored, record);
    return true;
  }

  replace(record: T): T {
    const key = this.#keyOf(record);
    const position = this.#positionOf(key);
    if (position === undefined) return this.#add(key, record);
    // Swaps the object itself, so fields missing from the new record are gone, unlike with upsert.
    // Key and position stay the same, and so the index stays valid.
    this.#records[position] = record;
    return record;
  }

  remove(record: T): void {
    // Compares by identity: an equal copy of a record removes nothing.
    this.removeWhere((stored) => stored === record);
  }

  removeWhere(test: (record: T) => boolean): void {
    // Creates a new array, so that callers can remove records while iterating over `data`.
    const kept = this.#records.filter((record) => !test(record));
    if (kept.length === this.#records.length) return;
    this.#records = kept;
    this.#positions = undefined;
  }

  clear(): void {
    this.#records = [];
    this.#positions = undefined;
  }

  #add(key: unknown, record: T): T {
    // The length before the push is the position the record is about to get. Appending shifts no
    // other record, so the index can be kept.
    if (key != null) this.#index().set(key, this.#records.length);
    this.#records.push(record);
    return record;
  }

  #keyOf(record: Partial<T>): unknown {
    const key = this.uniqueField && record[this.uniqueField];
    return isIdField(this.uniqueField) ? idKey(key as string | undefined) : key;
  }

  #findByKey(key: unknown): T | undefined {
    const position = this.#positionOf(key);
    return position === undefined ? undefined : this.#records[position];
  }

  #positionOf(key: unknown): number | undefined {
    return key == null ? undefined : this.#index().get(key);
  }

  #index(): Map<unknown, number> {
    if (!this.#positions) {
      this.#positions = new Map();
      for (const [position, record] of this.#records.entries()) {
        const key = this.#keyOf(record);
        // Stored data may hold a key twice. The first record keeps it, as in a scan from the
        // start.
        if (key != null && !this.#positions.has(key)) this.#positions.set(key, position);
      }
    }
    return this.#positions;
  }

  #assertKeyIsFree(key: unknown): void {
    if (this.#positionOf(key) !== undefined) {
      throw new Error(`The collection "${this.name}" already has a record with ${this.uniqueField} "${key}"`);
    }
  }
}

/**
 * Loads and saves are serialized by database name, so that two instances never access the storage at once.
 */
class DocumentDatabase implements LocalDatabase {
  readonly name: string;
  readonly #adapter: DatabaseAdapter;
  #collections = new Map<string, RecordCollection<never>>();
  #pendingSave: Promise<void> | undefined;

  constructor(name: string, adapter: DatabaseAdapter) {
    this.name = name;
    this.#adapter = adapter;
  }

  async load(): Promise<void> {
    // Only the reading is serialized. It stands outside the try block, so a failing adapter
    // rejects the load, while content that can't be parsed is logged and leaves the collections as
    // they were.
    const stored = await runExclusive(this.name, () => this.#adapter.loadDatabase(this.name));
    try {
      this.#fill(typeof stored === 'string' ? parseText(stored) : await parsePieces(stored));
    } catch (error) {
      // A corrupt file must not lock the user out of the event; the next sync refills the database.
      getLogger('Data').error(`database ${this.name} is unreadable, it opens empty`, error);
    }
  }

  save(): Promise<void> {
    // Calls share a save that has not started yet, since it will include their changes.
    this.#pendingSave ??= runExclusive(this.name, async () => {
      // Cleared before the records are read: a call from here on may bring changes that this save
      // misses, so it must queue another one.
      this.#pendingSave = undefined;
      const pieces = await toPieces(this.#collections.values());
      if (this.#adapter.savePieces) await this.#adapter.savePieces(this.name, pieces);
      else await this.#adapter.saveDatabase(this.name, toText(pieces));
    });
    return this.#pendingSave;
  }

  addCollection<T>(name: string, uniqueField?: keyof T & string): Collection<T> {
    const stored = this.#collections.get(name) as unknown as RecordCollection<T> | undefined;
    // A collection that already has a unique field is returned as it is, whichever field is asked
    // for.
    if (stored?.uniqueField || (stored && !uniqueField)) return stored;
    const added = new RecordCollection<T>(name, uniqueField);
    // Another version has stored it without the key, and maybe a record several times.
    for (const record of stored?.data ?? []) added.upsert(record);
    // Takes the place of the keyless collection under the same name. An object obtained from an
    // earlier call without a key is no longer the one that gets saved.
    this.#collections.set(name, added as unknown as RecordCollection<never>);
    return added;
  }

  loadJSON(text: string): void {
    // Parses before anything is replaced, so invalid JSON throws to the caller and leaves the
    // collections untouched. An empty text empties the database.
    this.#fill(parseText(text));
  }

  #fill(stored: StoredCollection[]): void {
    this.#collections = new Map(
      stored.map(({ name, uniqueField, data }) => [
        name,
        new RecordCollection<never>(name, uniqueField as never, data as never[]),
      ]),
    );
  }
}

export function createDatabase(name: string, adapter: DatabaseAdapter): LocalDatabase {
  return new DocumentDatabase(name, adapter);
}
