import { inTurn } from '#app/helpers/inTurn.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { Collection, DatabaseAdapter, LocalDatabase } from '#app/types/database.ts';

/**
 * The document database: named collections of plain records, held in memory and kept whole, as one JSON text,
 * wherever the adapter puts it.
 */

interface StoredCollection {
  name: string;
  uniqueField?: string;
  data: unknown[];
}

/** Whether the stored record already says all that the other does. */
function says<T>(stored: T, record: T): boolean {
  return (Object.keys(record as object) as (keyof T)[]).every(
    (name) => stored[name] === record[name] || JSON.stringify(stored[name]) === JSON.stringify(record[name]),
  );
}

class RecordCollection<T> implements Collection<T> {
  readonly name: string;
  readonly uniqueField: (keyof T & string) | undefined;
  #records: T[];
  /** The place of each unique key in the list: made when first asked for, dropped when places shift. */
  #places: Map<unknown, number> | undefined;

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
    const names = Object.keys(fields) as (keyof T)[];
    const matches = (record: T) => names.every((name) => record[name] === fields[name]);
    const key = this.uniqueField && fields[this.uniqueField];
    if (key == null) return this.#records.find(matches);
    const stored = this.#at(key);
    return stored && matches(stored) ? stored : undefined;
  }

  insert(record: T): T {
    const key = this.#keyOf(record);
    if (key != null) this.#refuseTaken(key);
    return this.#add(key, record);
  }

  update(record: T): T {
    const key = this.#keyOf(record);
    if (key != null && this.#at(key) === record) return record;
    if (!this.#records.includes(record)) {
      throw new Error(`The record to update is not in the collection "${this.name}"`);
    }
    if (key != null) this.#refuseTaken(key);
    this.#places = undefined;
    return record;
  }

  upsert(record: T): T {
    const key = this.#keyOf(record);
    const stored = this.#at(key);
    return stored ? Object.assign(stored, record) : this.#add(key, record);
  }

  merge(record: T): boolean {
    const key = this.#keyOf(record);
    const stored = this.#at(key);
    if (!stored) this.#add(key, record);
    else if (says(stored, record)) return false;
    else Object.assign(stored, record);
    return true;
  }

  replace(record: T): T {
    const key = this.#keyOf(record);
    const place = this.#placeOf(key);
    if (place === undefined) return this.#add(key, record);
    this.#records[place] = record;
    return record;
  }

  remove(record: T): void {
    this.removeWhere((stored) => stored === record);
  }

  removeWhere(test: (record: T) => boolean): void {
    // Always a new list: whoever loops over the old one may remove as it goes.
    const kept = this.#records.filter((record) => !test(record));
    if (kept.length === this.#records.length) return;
    this.#records = kept;
    this.#places = undefined;
  }

  clear(): void {
    this.#records = [];
    this.#places = undefined;
  }

  #add(key: unknown, record: T): T {
    if (key != null) this.#index().set(key, this.#records.length);
    this.#records.push(record);
    return record;
  }

  #keyOf(record: T): unknown {
    return this.uniqueField && record[this.uniqueField];
  }

  #at(key: unknown): T | undefined {
    const place = this.#placeOf(key);
    return place === undefined ? undefined : this.#records[place];
  }

  #placeOf(key: unknown): number | undefined {
    return key == null ? undefined : this.#index().get(key);
  }

  #index(): Map<unknown, number> {
    if (!this.#places) {
      this.#places = new Map();
      for (const [place, record] of this.#records.entries()) {
        const key = this.#keyOf(record);
        if (key != null && !this.#places.has(key)) this.#places.set(key, place);
      }
    }
    return this.#places;
  }

  #refuseTaken(key: unknown): void {
    if (this.#placeOf(key) !== undefined) {
      throw new Error(`The collection "${this.name}" already has a record with ${this.uniqueField} "${key}"`);
    }
  }
}

/** How many records are written at once, and how many milliseconds a save may take before it lets others run. */
const slice = { records: 200, milliseconds: 8 };

/**
 * The text of a whole database. A large one takes long enough to hold up a tap, so it is written in slices. What
 * changes meanwhile is in the text or not; whoever changes something saves again.
 */
async function textOf(collections: Iterable<RecordCollection<never>>): Promise<string> {
  let startedAt = performance.now();
  const texts: string[] = [];
  for (const { name, uniqueField, data } of collections) {
    const slices: string[] = [];
    for (let start = 0; start < data.length; start += slice.records) {
      slices.push(JSON.stringify(data.slice(start, start + slice.records)).slice(1, -1));
      if (performance.now() - startedAt < slice.milliseconds) continue;
      await new Promise((resolve) => setTimeout(resolve));
      startedAt = performance.now();
    }
    const head = JSON.stringify({ name, uniqueField }).slice(0, -1);
    texts.push(`${head},"data":[${slices.join()}]}`);
  }
  return `{"collections":[${texts.join()}]}`;
}

/** Two objects over one name take turns: they must never read and write at once. */
class DocumentDatabase implements LocalDatabase {
  readonly name: string;
  readonly #adapter: DatabaseAdapter;
  #collections = new Map<string, RecordCollection<never>>();
  #waitingSave: Promise<void> | undefined;

  constructor(name: string, adapter: DatabaseAdapter) {
    this.name = name;
    this.#adapter = adapter;
  }

  async load(): Promise<void> {
    const text = await inTurn(this.name, () => this.#adapter.loadDatabase(this.name));
    try {
      this.loadJSON(text);
    } catch (error) {
      // A broken file must not lock a person out of the event: the next sync fills the database again.
      getLogger('Data').error(`database ${this.name} is unreadable, it opens empty`, error);
    }
  }

  save(): Promise<void> {
    // A save that hasn't begun yet will write the latest changes too.
    this.#waitingSave ??= inTurn(this.name, async () => {
      this.#waitingSave = undefined;
      await this.#adapter.saveDatabase(this.name, await textOf(this.#collections.values()));
    });
    return this.#waitingSave;
  }

  addCollection<T>(name: string, uniqueField?: keyof T & string): Collection<T> {
    const stored = this.#collections.get(name) as Collection<T> | undefined;
    if (stored) return stored;
    const added = new RecordCollection<T>(name, uniqueField);
    this.#collections.set(name, added as unknown as RecordCollection<never>);
    return added;
  }

  loadJSON(text: string): void {
    const stored: StoredCollection[] = text ? JSON.parse(text).collections : [];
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
