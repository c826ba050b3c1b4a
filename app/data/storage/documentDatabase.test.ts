/*
 * Checks the document database against an in-memory adapter, from single lookups to whole saves.
 * Random operations run side by side on a collection and on a plain array, which must end up equal
 * in content and order. Smaller cases cover the comparison of keys, unreadable or keyless stored
 * data, and the queueing of saves. Reloading is done by saving with one instance and loading with
 * another on the same adapter, before the collection is requested.
 */
import { expect, it, vi } from 'vitest';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import type { Collection } from '#app/types/database.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import { createDatabase } from './documentDatabase.ts';

interface Entry {
  id: string;
  text: number;
}

it('matches a plain array in lookups by unique field, after random operations', async () => {
  for (let seed = 1; seed <= 50; seed++) {
    const random = randomFor(`collection ${seed}`);
    const adapter = memoryAdapter();
    let collection: Collection<Entry> = createDatabase('db', adapter).addCollection('entries', 'id');
    let plain: Entry[] = [];

    for (let step = 0; step < 100; step++) {
      // The few ids recur within 100 steps, so the operations meet both a stored id and a free
      // one.
      const entry = { id: `id${random.int(1, 15)}`, text: step };
      const existing = plain.find(({ id }) => id === entry.id);
      const operations = {
        insert() {
          if (existing) return expect(() => collection.insert(entry)).toThrow(`"${entry.id}"`);
          collection.insert(entry);
          // The collection keeps the object it is given. The array needs a copy, or a later upsert
          // would change both sides at once and hide a difference.
          plain.push({ ...entry });
        },
        upsert() {
          collection.upsert(entry);
          // Changes the entry in place, because upsert and replace must keep a record's position.
          if (existing) existing.text = step;
          else plain.push({ ...entry });
        },
        replace() {
          collection.replace(entry);
          if (existing) existing.text = step;
          else plain.push({ ...entry });
        },
        rename() {
          const stored = collection.findOne({ id: entry.id });
          if (!existing || !stored) return;
          existing.id = `new${step}`;
          // The key changes on the stored object itself, and update is told afterwards. The step
          // number makes the new id unique, so update can't meet a taken key.
          stored.id = existing.id;
          collection.update(stored);
        },
        remove() {
          const stored = collection.findOne({ id: entry.id });
          if (stored) collection.remove(stored);
          plain = plain.filter((each) => each !== existing);
        },
        async reload() {
          const written = createDatabase('db', adapter);
          // Passes through three instances: the records are copied into a second, saved, and
          // parsed by a third, which has to build its index from stored data.
          for (const each of collection.data) written.addCollection<Entry>('entries', 'id').insert(each);
          await written.save();
          const read = createDatabase('db', adapter);
          await read.load();
          collection = read.addCollection('entries', 'id');
        },
      };
      await random.pick(Object.values(operations))();
    }
    expect(collection.data).toEqual(plain);
    for (const entry of plain) expect(collection.findOne({ id: entry.id })).toEqual(entry);
  }
});

it('compares ids without case, and other keys exactly', () => {
  const db = createDatabase('db', memoryAdapter());
  const entries = db.addCollection<Entry>('entries', 'id');
  entries.insert({ id: 'A1', text: 1 });
  // Finds the record stored as 'A1' and copies all fields over it, so the stored id takes the new
  // spelling too.
  entries.merge({ id: 'a1', text: 2 });
  expect(entries.data).toEqual([{ id: 'a1', text: 2 }]);
  expect(entries.findOne({ id: 'A1' })?.text).toBe(2);
  const stubs = db.addCollection<{ personId: string; key: string }>('stubs', 'key');
  stubs.insert({ personId: 'P1', key: 'Role' });
  // personId is not the unique field, so this lookup scans the records, yet it ignores case
  // because the name ends in "Id".
  expect(stubs.findOne({ personId: 'p1' })).toBeDefined();
  expect(stubs.findOne({ key: 'role' })).toBeUndefined();
});

it('opens empty from corrupt JSON, which the next save overwrites', async () => {
  const adapter = memoryAdapter();
  adapter.files.set('db', '{"collections":[{"na');
  const db = createDatabase('db', adapter);
  await db.load();
  db.addCollection<Entry>('entries', 'id').insert({ id: 'a', text: 1 });
  await db.save();
  expect(adapter.files.get('db')).toContain('"text":1');
});

it("keeps each record of another version's form once, where no key was stored", async () => {
  const adapter = memoryAdapter();
  const data = [
    { id: 'a', text: 1 },
    { id: 'b', text: 1 },
    { id: 'a', text: 2 },
  ];
  // The load reads uniqueField, which is absent here, so the collection opens without a key and
  // with both records of 'a'.
  adapter.files.set('db', JSON.stringify({ collections: [{ name: 'entries', uniqueNames: ['id'], data }] }));
  const db = createDatabase('db', adapter);
  await db.load();
  const entries = db.addCollection<Entry>('entries', 'id');
  // Adding the key upserts the records in order: the second 'a' updates the first at position 0,
  // which gives 2 before the 1 of 'b'.
  expect(entries.data.map(({ text }) => text)).toEqual([2, 1]);
  // The collection has its key by now, so this returns the same object and the change shows in
  // `entries`.
  db.addCollection<Entry>('entries', 'id').upsert({ id: 'b', text: 3 });
  expect(entries.data.map(({ text }) => text)).toEqual([2, 3]);
});

it('runs one save at a time, with the latest changes', async () => {
  const written: string[] = [];
  let isWriting = false;
  const adapter = {
    ...memoryAdapter(),
    saveDatabase: vi.fn(async (_name: string, text: string) => {
      expect(isWriting).toBe(false);
      isWriting = true;
      // Gives another save the chance to start in the middle of this one, which the check of
      // isWriting would catch.
      await Promise.resolve();
      written.push(text);
      isWriting = false;
    }),
  };
  const db = createDatabase('db', adapter);
  const other = createDatabase('db', adapter);
  const entries = db.addCollection<Entry>('entries', 'id');
  const saves = [db.save(), other.save()];
  await Promise.resolve();
  entries.insert({ id: 'a', text: 1 });
  // The first save has already started, so these two calls share a new one. With the save of the
  // other instance that makes three writes.
  saves.push(db.save(), db.save());
  // Comes after the last call to save but before that save runs, and must still be in it.
  entries.insert({ id: 'b', text: 2 });
  await Promise.all(saves);
  expect(written).toHaveLength(3);
  expect(written.at(-1)).toContain('"id":"b"');
});
