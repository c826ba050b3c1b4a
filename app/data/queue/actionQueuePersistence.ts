import { readText, removeKey, writeJson, writeText } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { LocalDatabase } from '#app/types/database.ts';
import type { ActionQueueMessage } from './queueMessages.ts';
import { acquireTabLock, currentTabId, runIfTabClosed } from './tabLocks.ts';

/** Storage for the action queue's lists, one key per list. */
export interface ActionQueuePersistence {
  load(key: string): Promise<ActionQueueMessage[] | undefined>;
  save(key: string, messages: readonly ActionQueueMessage[]): Promise<void>;
}

const logger = () => getLogger('Actionqueue');

/** A stored message is owned by the tab that queued it, until that tab closes. */
interface OwnedMessage extends ActionQueueMessage {
  tab?: string;
}

/**
 * Stores the lists in local storage, which all tabs share. Each tab sends only its own messages, and a new
 * tab takes over those of closed tabs, so no message is sent twice or overwritten.
 */
export class ActionQueueLocalStorage implements ActionQueuePersistence {
  async load(key: string): Promise<ActionQueueMessage[]> {
    const tabs = new Set(this.#read(key).map(({ tab }) => tab));
    tabs.delete(currentTabId);
    if (tabs.size > 0) await acquireTabLock();
    for (const tab of tabs) {
      const takeOver = () => {
        const messages = this.#read(key);
        for (const message of messages) if (message.tab === tab) message.tab = currentTabId;
        this.#write(key, messages);
      };
      if (tab) await runIfTabClosed(tab, takeOver);
      else takeOver();
    }
    return this.#read(key).flatMap(({ tab, ...message }) => (tab === currentTabId ? [message] : []));
  }

  async save(key: string, messages: readonly ActionQueueMessage[]): Promise<void> {
    await acquireTabLock();
    const others = this.#read(key).filter(({ tab }) => tab && tab !== currentTabId);
    this.#write(key, [...others, ...messages.map((message) => ({ ...message, tab: currentTabId }))]);
  }

  #read(key: string): OwnedMessage[] {
    const text = readText(key);
    if (!text) return [];
    try {
      return JSON.parse(text);
    } catch (error) {
      // Frees the key for new messages, and keeps a backup so that the user's actions can be recovered.
      removeKey(key);
      writeText(`${key}-unreadable`, text);
      logger().error(`error loading action queue ${key}`, error);
      throw error;
    }
  }

  #write(key: string, messages: OwnedMessage[]): void {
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
      stored.clear();
      for (const message of messages) stored.insert(message);
      await db.save();
    } catch (error) {
      logger().error(`error saving action queue ${key}`, error);
      throw error;
    }
  }
}
