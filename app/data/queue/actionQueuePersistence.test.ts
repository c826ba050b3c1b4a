import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createDatabase } from '#app/data/storage/documentDatabase.ts';
import { useDevice } from '#app/testing/fakeUser.ts';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';

const key = 'pendinguseractions-ada';
let stored: Map<string, string>;

beforeEach(() => {
  stored = useDevice();
});
afterEach(() => vi.unstubAllGlobals());

/** Simulates a browser tab with a fresh instance of the module. */
async function openTab() {
  vi.resetModules();
  const { ActionQueueLocalStorage } = await import('./actionQueuePersistence.ts');
  return new ActionQueueLocalStorage();
}

/** Stubs the Web Locks API. `close` releases all locks, as closing the tabs would. */
function stubLocks() {
  const held = new Set<string>();
  const request = async (name: string, ...rest: unknown[]) => {
    const options = rest.length > 1 ? (rest[0] as { signal: AbortSignal }) : undefined;
    const work = rest.at(-1) as () => unknown;
    while (held.has(name)) {
      if (options?.signal.aborted) throw new Error('aborted');
      await new Promise((resolve) => setTimeout(resolve, 10));
    }
    held.add(name);
    await work();
    held.delete(name);
  };
  vi.stubGlobal('navigator', { locks: { request } });
  return { close: () => held.clear() };
}

it('keeps the messages of open tabs apart and takes over those of closed ones', async () => {
  const { close } = stubLocks();
  const first = await openTab();
  await first.save(key, [{ type: 'first', payload: 1 }]);
  const second = await openTab();
  expect(await second.load(key)).toEqual([]);
  await second.save(key, [{ type: 'second', payload: 2 }]);
  expect(await first.load(key)).toEqual([{ type: 'first', payload: 1 }]);

  close();
  const later = [await openTab(), await openTab()];
  const takenOver = (await Promise.all(later.map((tab) => tab.load(key)))).flat();
  expect(takenOver.map(({ type }) => type).toSorted()).toEqual(['first', 'second']);
});

it('backs up unparsable JSON and continues', async () => {
  stored.set(key, '[{"type":');
  const storage = await openTab();
  await expect(storage.load(key)).rejects.toThrow(SyntaxError);
  await storage.save(key, [{ type: 'next', payload: 1 }]);
  expect(await storage.load(key)).toHaveLength(1);
  expect(stored.get(`${key}-unreadable`)).toBe('[{"type":');
});

it('can store the lists in a database', async () => {
  const { ActionQueueDbPersistence } = await import('./actionQueuePersistence.ts');
  const adapter = memoryAdapter();
  const storage = new ActionQueueDbPersistence((name) => createDatabase(name, adapter));
  await storage.save(key, [{ type: 'old', payload: 1 }]);
  await storage.save(key, [{ type: 'new', payload: 2 }]);
  expect(await storage.load(key)).toEqual([{ type: 'new', payload: 2 }]);
});
