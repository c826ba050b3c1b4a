// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { expect, it } from 'vitest';
import type { ShellDirectory } from '#app/platform/plugins.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { browserDatabaseAdapter } from './browserDatabaseAdapter.ts';
import { DeviceFileDatabaseAdapter } from './DeviceFileDatabaseAdapter.ts';

it('stores a database in local storage, or in IndexedDB when it is too large', async () => {
  const { loadDatabase, saveDatabase, deleteDatabase } = browserDatabaseAdapter;
  const large = 'x'.repeat(6_000_000);
  expect(await loadDatabase('db')).toBe('');
  for (const text of ['small', large, 'small again', large]) {
    await saveDatabase('db', text);
    expect(await loadDatabase('db')).toBe(text);
    expect(localStorage.getItem('db')?.length).toBeLessThan(100);
  }
  // A sign-out empties the storage.
  localStorage.clear();
  expect(await loadDatabase('db')).toBe('');
  await saveDatabase('db', 'text');
  await deleteDatabase('db');
  expect(await loadDatabase('db')).toBe('');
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
      if (!files.has(name)) files.set(name, '');
      return {
        name,
        url: `file:///${name}`,
        async readText() {
          attempt('readText');
          return files.get(name) ?? '';
        },
        async write(data) {
          files.set(name, 'half of it');
          attempt('write');
          const reader = new FileReader();
          reader.readAsText(data);
          await new Promise((resolve) => reader.addEventListener('loadend', resolve));
          files.set(name, String(reader.result));
        },
        async rename(newName) {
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
  return files;
}

it('stores a database in a file on a phone, and an interrupted save leaves it intact', async () => {
  const files = phoneWithFiles(['write']);
  const adapter = new DeviceFileDatabaseAdapter({ prefix: 'companion' });
  files.set('companion__db', 'old');
  await expect(adapter.saveDatabase('db', 'new')).rejects.toThrow('Unable to write file{');
  expect(await adapter.loadDatabase('db')).toBe('old');
  await adapter.saveDatabase('db', 'new');
  expect([...files]).toEqual([['companion__db', 'new']]);
  await adapter.deleteDatabase('db');
  expect(files.size).toBe(0);
});

it('retries a failed file read once', async () => {
  const files = phoneWithFiles(['readText', 'readText', 'readText']);
  files.set('companion__db', 'text');
  const adapter = new DeviceFileDatabaseAdapter({ prefix: 'companion' });
  await expect(adapter.loadDatabase('db')).rejects.toThrow('no readText');
  expect(await adapter.loadDatabase('db')).toBe('text');
});
