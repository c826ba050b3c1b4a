/*
 * Checks that a queue's list survives storage: lists kept whole under one key, text that cannot be
 * parsed, and storage in a database. The tests that start from old data write raw text into the
 * fake device's map and then read through new lists, so the results come from storage and not from
 * a list's memory.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createDatabase } from '#app/data/storage/documentDatabase.ts';
import { useDevice } from '#app/testing/fakeUser.ts';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import { ActionQueueDbPersistence, ActionQueueLocalStorage } from './actionQueuePersistence.ts';
import { MessageList } from './messageList.ts';

/** The generated sequences in `actions/` cover how tabs share the storage. */

const key = 'pendinguseractions-ada';
let stored: Map<string, string>;

beforeEach(() => {
  stored = useDevice();
});
afterEach(() => vi.unstubAllGlobals());

const openList = () => new MessageList(key, new ActionQueueLocalStorage());

/**
 * Opens a new list for each call, so that it sees only what an earlier list has stored.
 */
async function storedTypes(): Promise<string[]> {
  const list = openList();
  await list.reload();
  return list.messages.map(({ type }) => type);
}

it('converts the list of an earlier version once, in order and ahead of newer messages', async () => {
  // Twelve entries give positions of one and two digits. "old 0" gets the id ending in -12 and
  // `queuedAt` -12, "old 11" gets -1, so sorting the ids as text would break the expected order.
  const types = Array.from({ length: 12 }, (_none, index) => `old ${index}`);
  stored.set(
    key,
    JSON.stringify(types.map((type, index) => ({ type, tab: index % 2 ? 'closed' : undefined }))),
  );
  await openList().add({ type: 'new', payload: 1 });
  await Promise.all([storedTypes(), storedTypes()]);
  expect(await storedTypes()).toEqual([...types, 'new']);
  expect(stored.has(key)).toBe(false);
});

it('converts lists of an earlier version into messages that can move between them', async () => {
  const keys = [key, 'pendinguseractions-deadqueue-ada'];
  for (const name of keys) stored.set(name, '[{"type":"old"}]');
  const messages = await Promise.all(keys.map((name) => new ActionQueueLocalStorage().load(name)));
  // Each list holds one message, at position 1 from the end. Only the key in front keeps the two
  // ids apart.
  expect(new Set(messages.flat().map(({ id }) => id)).size).toBe(2);
});

it('backs up unparsable JSON and continues', async () => {
  stored.set(key, '[{"type":');
  await openList().add({ type: 'next', payload: 1 });
  expect(await storedTypes()).toEqual(['next']);
  expect(stored.get(`${key}-unreadable`)).toBe('[{"type":');
});

it('can store the lists in a database', async () => {
  const adapter = memoryAdapter();
  const storage = new ActionQueueDbPersistence((name) => createDatabase(name, adapter));
  const list = new MessageList(key, storage);
  const old = await list.add({ type: 'old', payload: 1 });
  await list.add({ type: 'new', payload: 2 });
  await list.remove(old);
  // Asks the storage itself, since the list could have dropped the message from its memory alone.
  expect(await storage.load(key)).toMatchObject([{ type: 'new', payload: 2 }]);
});
