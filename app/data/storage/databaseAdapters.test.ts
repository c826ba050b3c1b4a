// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { expect, it } from 'vitest';
import type { ShellDirectory } from '#app/platform/plugins.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { browserDatabaseAdapter, StorageFullError, writeMakingRoom } from './browserDatabaseAdapter.ts';
import { DeviceFileDatabaseAdapter } from './DeviceFileDatabaseAdapter.ts';
import { createDatabase } from './documentDatabase.ts';

it('stores a database in local storage, or in IndexedDB when it is too large', async () => {
  const { loadDatabase, saveDatabase, deleteDatabase } = browserDatabaseAdapter;
  // Longer than the 5 million characters that jsdom's quota allows, so this text can't be held in
  // local storage.
  const large = 'x'.repeat(6_000_000);
  expect(await loadDatabase('db')).toBe('');
  // Alternating the sizes moves the database between both stores in each direction. A copy left
  // behind in the other store would show up as the wrong text on the next load.
  for (const text of ['small', large, 'small again', large]) {
    await saveDatabase('db', text);
    expect(await loadDatabase('db')).toBe(text);
    // A short item has to stay under the name even when the text itself is large: toBeLessThan
    // fails on undefined, so a missing item would not pass.
    expect(localStorage.getItem('db')?.length).toBeLessThan(100);
  }
  // A sign-out empties the storage.
  localStorage.clear();
  // The last save was the large text, which went to IndexedDB and is not touched by clearing local
  // storage. The load must not bring it back.
  expect(await loadDatabase('db')).toBe('');
  await saveDatabase('db', 'text');
  await deleteDatabase('db');
  expect(await loadDatabase('db')).toBe('');
});

it('reads a large database stored as one text, and stores it in pieces from then on', async () => {
  const data = Array.from({ length: 450 }, (_none, id) => ({ id, text: 'x'.repeat(6000) }));
  const collections = [
    { name: 'empty', data: [] },
    { name: 'entries', uniqueField: 'id', data },
  ];
  // Calls the adapter directly to store the one-text form, because saving through the document
  // database would write pieces.
  await browserDatabaseAdapter.saveDatabase('db', JSON.stringify({ collections }));
  const open = async () => {
    const db = createDatabase('db', browserDatabaseAdapter);
    await db.load();
    return { db, entries: db.addCollection<{ id: number }>('entries') };
  };
  // Shrinking must leave no piece of the previous save behind.
  for (const [count, pieces] of [
    [450, 4],
    [300, 3],
  ] as const) {
    const { db, entries } = await open();
    // The first round removes nothing (no id reaches 450), so it tests the change from one text to
    // pieces alone. The second drops ids 300 to 449.
    entries.removeWhere(({ id }) => id >= count);
    await db.save();
    // The empty collection takes one piece and the entries one per 200 records. 450 records make
    // 200 + 200 + 50, so 1 + 3 = 4 pieces; 300 make 200 + 100, so 1 + 2 = 3.
    expect(await browserDatabaseAdapter.loadDatabase('db')).toHaveLength(pieces);
    expect((await open()).entries.data).toEqual(data.slice(0, count));
  }
});

it('makes room in a full local storage by moving the largest database to IndexedDB', async () => {
  // Items left by the tests above would count towards the quota and upset the sums below.
  localStorage.clear();
  const { loadDatabase, saveDatabase } = browserDatabaseAdapter;
  const large = 'x'.repeat(900_000);
  await saveDatabase('prod-small', 'a small database');
  await saveDatabase('prod-large', large);
  // jsdom's quota is 5 million characters.
  localStorage.setItem('other', 'x'.repeat(4_099_000));
  // With both databases in local storage, 4,099,000 + 900,000 + 16 characters leave fewer than
  // 1,000 free, so 2,000 more fit only after the large one has moved out.
  await writeMakingRoom('action', 'x'.repeat(2000));
  expect(localStorage.getItem('action')).toHaveLength(2000);
  expect(localStorage.getItem('prod-small')).toBe('a small database');
  expect(await loadDatabase('prod-large')).toBe(large);
  // 'other' and 'action' alone take 4,101,000 characters, which leaves less than 900,000. Moving
  // every database out would still not make room for a million.
  await expect(writeMakingRoom('huge', 'x'.repeat(1_000_000))).rejects.toThrow(StorageFullError);
});

it.each([
  ['escapes the rare', 'La Rivière – “L’Agora” 😀'.padEnd(100), true],
  ['keeps the many', '川沿いの街 😀', false],
])('%s characters beyond Latin-1 in local storage', async (_name, title, isEscaped) => {
  const db = createDatabase('db', browserDatabaseAdapter);
  db.addCollection<{ title: string }>('entries').insert({ title });
  await db.save();
  // The first title gives a JSON text of 158 characters with 6 beyond Latin-1 (the emoji counts as
  // two, the è not at all), below the tenth of 15.8, so it is escaped. The second gives 66
  // characters with 7 beyond, above 6.6, so it stays as it is.
  expect(/^[\0-\xff]*$/.test(localStorage.getItem('db') ?? '')).toBe(isEscaped);
  const stored = createDatabase('db', browserDatabaseAdapter);
  await stored.load();
  expect(stored.addCollection('entries').data).toEqual([{ title }]);
});

/** An in-memory file system for the phone. Each entry of `fail` makes that operation fail once. */
function phoneWithFiles(fail: string[] = []) {
  const files = new Map<string, string>();
  const attempt = (operation: string) => {
    const index = fail.indexOf(operation);
    if (index < 0) return;
    fail.splice(index, 1);
    throw new Error(`no ${operation}`);
  };
  const directory: ShellDirectory = {
    list: async () => [],
    async getFile(name) {
      attempt('getFile');
      // Getting a file creates it empty, so a file that the adapter only asks for also appears in
      // the map and counts in the tests' checks.
      if (!files.has(name)) files.set(name, '');
      return {
        name,
        url: `file:///${name}`,
        async readText() {
          attempt('readText');
          return files.get(name) ?? '';
        },
        async write(data) {
          // Damages the content before the possible failure, as an interrupted write would. An
          // adapter that wrote straight to the database's own file would lose the old text here.
          files.set(name, 'half of it');
          attempt('write');
          const reader = new FileReader();
          reader.readAsText(data);
          await new Promise((resolve) => reader.addEventListener('loadend', resolve));
          files.set(name, String(reader.result));
        },
        async rename(newName) {
          // Replaces a file that already has the new name, so a finished file can take the place
          // of the old one in one step.
          files.set(newName, files.get(name) ?? '');
          files.delete(name);
        },
        remove: async () => void files.delete(name),
      };
    },
  };
  fakeShell('ios', {
    device: { platform: 'iOS' },
    files: { directories: { documents: 'file:///documents' }, resolveDirectory: async () => directory },
  });
  // This is the live map, so a test can put files in it beforehand and inspect what the adapter
  // left.
  return files;
}

it('stores a database in a file on a phone, and an interrupted save leaves it intact', async () => {
  const files = phoneWithFiles(['write']);
  const adapter = new DeviceFileDatabaseAdapter({ prefix: 'companion' });
  files.set('companion__db', 'old');
  await expect(adapter.saveDatabase('db', 'new')).rejects.toThrow('Unable to write file{');
  expect(await adapter.loadDatabase('db')).toBe('old');
  await adapter.saveDatabase('db', 'new');
  // The exact list also proves that neither the failed save nor the successful one leaves a second
  // file behind.
  expect([...files]).toEqual([['companion__db', 'new']]);
  await adapter.deleteDatabase('db');
  expect(files.size).toBe(0);
});

it('retries a failed file read once', async () => {
  // The first load uses up two failures, its read and its retry, and rejects. The second load
  // meets the third failure and succeeds on its retry.
  const files = phoneWithFiles(['readText', 'readText', 'readText']);
  files.set('companion__db', 'text');
  const adapter = new DeviceFileDatabaseAdapter({ prefix: 'companion' });
  await expect(adapter.loadDatabase('db')).rejects.toThrow('no readText');
  expect(await adapter.loadDatabase('db')).toBe('text');
});
