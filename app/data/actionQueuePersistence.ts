/*
 * Keeps lists of queued action messages in one of two interchangeable stores: JSON text in
 * key-value storage, or a `messages` collection in a database obtained for the key. A save
 * replaces the whole list under its key. Text that cannot be parsed and database errors are logged
 * and then thrown again, so a caller can tell an unreadable queue from an empty one.
 */
import { readText, writeJson, writeText } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { LocalDatabase } from '#app/types/database.ts';
import type { ActionQueueMessage } from './queueMessages.ts';

/** Where the action queue keeps its lists, each under a key of its own. */
export interface ActionQueuePersistence {
  load(key: string): Promise<ActionQueueMessage[] | undefined>;
  save(key: string, messages: readonly ActionQueueMessage[]): Promise<void>;
}

const logger = () => getLogger('Actionqueue');

export class ActionQueueLocalStorage implements ActionQueuePersistence {
  async load(key: string): Promise<ActionQueueMessage[]> {
    const text = readText(key);
    // Missing or empty text counts as an empty queue, not as an error.
    if (!text) return [];
    try {
      return JSON.parse(text);
    } catch (error) {
      // The next save takes the key: the text stays beside it, since people's work may be read out of it.
      writeText(`${key}-unreadable`, text);
      logger().error(`error loading action queue ${key}`, error);
      throw error;
    }
  }

  async save(key: string, messages: readonly ActionQueueMessage[]): Promise<void> {
    // A refused write comes back as a falsy result. Without the throw, the caller would take
    // unsaved messages for stored ones.
    if (!writeJson(key, messages)) throw new Error(`The device refuses to store ${key}`);
  }
}

export class ActionQueueDbPersistence implements ActionQueuePersistence {
  readonly #databaseFor: (key: string) => LocalDatabase;

  constructor(databaseFor: (key: string) => LocalDatabase) {
    this.#databaseFor = databaseFor;
  }

  async load(key: string): Promise<ActionQueueMessage[]> {
    try {
      const db = this.#databaseFor(key);
      await db.load();
      // The array is copied so that a caller who adds or removes messages does not change the
      // collection itself.
      return [...db.addCollection<ActionQueueMessage>('messages').data];
    } catch (error) {
      logger().error('error loading action queue', error);
      throw error;
    }
  }

  async save(key: string, messages: readonly ActionQueueMessage[]): Promise<void> {
    try {
      const db = this.#databaseFor(key);
      const stored = db.addCollection<ActionQueueMessage>('messages');
      // Without clearing first, a message that has left the queue would remain stored beside the
      // current ones.
      stored.clear();
      for (const message of messages) stored.insert(message);
      await db.save();
    } catch (error) {
      logger().error(`error saving action queue ${key}`, error);
      throw error;
    }
  }
}
