import { writeMakingRoom } from '#app/data/storage/browserDatabaseAdapter.ts';
import { getLogger } from '#app/helpers/logging.ts';
import {
  readJson,
  readText,
  removeKey,
  storageKeys,
  writeJson,
  writeText,
} from '#app/helpers/storage/keyValueStorage.ts';
import { withCrossTabLock } from '#app/signin/withCrossTabLock.ts';
import type { Collection, LocalDatabase } from '#app/types/database.ts';
import type { ActionQueueMessage, QueuedMessage } from './queueMessages.ts';
import { addTombstone, readTombstones } from './tombstones.ts';

/** Storage for the action queue's lists; `key` names a list. */
export interface ActionQueuePersistence {
  /** Returns the messages in any order. */
  load(key: string): Promise<QueuedMessage[]>;
  /** Adds the message, or replaces the one with its id. */
  save(key: string, message: QueuedMessage): Promise<void>;
  remove(key: string, message: QueuedMessage): Promise<void>;
  /** For storage that tabs share: runs the task in one tab at a time. */
  withLock?(key: string, task: () => Promise<void>): Promise<void>;
  /** For storage that tabs share: reports the other tabs' changes. Returns a function that unsubscribes. */
  watch?(key: string, onChange: (change: 'saved' | 'removed') => void): () => void;
}

const logger = () => getLogger('Actionqueue');

const entryKey = (key: string, id = '') => `${key}/${id}`;

/**
 * Stores each message under a key of its own. A tab sees the other tabs' writes to local storage late, so tabs
 * that rewrote a shared list would overwrite each other's messages.
 */
export class ActionQueueLocalStorage implements ActionQueuePersistence {
  readonly withLock = withCrossTabLock;

  async load(key: string): Promise<QueuedMessage[]> {
    await this.#splitList(key);
    const removed = await readTombstones();
    return storageKeys()
      .filter((name) => name.startsWith(entryKey(key)) && !removed.has(name))
      .flatMap((name) => readJson<QueuedMessage>(name) ?? []);
  }

  save(key: string, message: QueuedMessage): Promise<void> {
    return writeMakingRoom(entryKey(key, message.id), JSON.stringify(message));
  }

  remove(key: string, { id }: QueuedMessage): Promise<void> {
    removeKey(entryKey(key, id));
    return addTombstone(entryKey(key, id));
  }

  watch(key: string, onChange: (change: 'saved' | 'removed') => void): () => void {
    const listener = (event: StorageEvent) => {
      if (event.key?.startsWith(entryKey(key))) onChange(event.newValue === null ? 'removed' : 'saved');
    };
    window.addEventListener('storage', listener);
    return () => window.removeEventListener('storage', listener);
  }

  /**
   * Converts the list that earlier versions stored whole under `key`. The ids derive from the key and the positions: tabs
   * that convert it at the same time write the same entries, and a message can move to another list.
   */
  async #splitList(key: string): Promise<void> {
    const text = readText(key);
    if (!text) return;
    const list = readJson<ActionQueueMessage[]>(key);
    if (!Array.isArray(list)) {
      // Keeps a backup, so that the user's actions can be recovered.
      removeKey(key);
      writeText(`${key}-unreadable`, text);
      logger().error(`error loading action queue ${key}`);
      return;
    }
    for (const [index, message] of list.entries()) {
      const fromEnd = list.length - index;
      await this.save(key, { ...message, id: `${key}-${fromEnd}`, queuedAt: -fromEnd });
      // Frees the room for the next entry.
      writeJson(key, list.slice(index + 1));
    }
    removeKey(key);
  }
}

export class ActionQueueDbPersistence implements ActionQueuePersistence {
  readonly #databaseFor: (key: string) => LocalDatabase;

  constructor(databaseFor: (key: string) => LocalDatabase) {
    this.#databaseFor = databaseFor;
  }

  async load(key: string): Promise<QueuedMessage[]> {
    try {
      return [...(await this.#open(key)).messages.data];
    } catch (error) {
      logger().error('error loading action queue', error);
      throw error;
    }
  }

  save(key: string, message: QueuedMessage): Promise<void> {
    return this.#change(key, (messages) => messages.replace(message));
  }

  remove(key: string, message: QueuedMessage): Promise<void> {
    return this.#change(key, (messages) => messages.removeWhere(({ id }) => id === message.id));
  }

  async #open(key: string) {
    const db = this.#databaseFor(key);
    await db.load();
    return { db, messages: db.addCollection<QueuedMessage>('messages', 'id') };
  }

  async #change(key: string, change: (messages: Collection<QueuedMessage>) => void): Promise<void> {
    try {
      const { db, messages } = await this.#open(key);
      change(messages);
      await db.save();
    } catch (error) {
      logger().error(`error saving action queue ${key}`, error);
      throw error;
    }
  }
}
