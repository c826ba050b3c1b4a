import { readText, removeKey, writeJson, writeText } from '#app/helpers/keyValueStorage.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { LocalDatabase } from '#app/types/database.ts';
import { holdOwnTab, ifGone, ownTab } from './livingTabs.ts';
import type { ActionQueueMessage } from './queueMessages.ts';

/** Where the action queue keeps its lists, each under a key of its own. */
export interface ActionQueuePersistence {
  load(key: string): Promise<ActionQueueMessage[] | undefined>;
  save(key: string, messages: readonly ActionQueueMessage[]): Promise<void>;
}

const logger = () => getLogger('Actionqueue');

/** A stored message belongs to the tab in which the person acted, until that tab is gone. */
interface OwnedMessage extends ActionQueueMessage {
  tab?: string;
}

/**
 * Keeps the lists in the browser's key-value storage, which all its tabs share. Each tab sends what was done in it,
 * and a tab that starts takes over what closed ones have left: so nothing is sent twice, and nothing is overwritten.
 */
export class ActionQueueLocalStorage implements ActionQueuePersistence {
  async load(key: string): Promise<ActionQueueMessage[]> {
    const tabs = new Set(this.#read(key).map(({ tab }) => tab));
    tabs.delete(ownTab);
    if (tabs.size > 0) await holdOwnTab();
    for (const tab of tabs) {
      const takeOver = () => {
        const messages = this.#read(key);
        for (const message of messages) if (message.tab === tab) message.tab = ownTab;
        this.#write(key, messages);
      };
      if (tab) await ifGone(tab, takeOver);
      else takeOver();
    }
    return this.#read(key).flatMap(({ tab, ...message }) => (tab === ownTab ? [message] : []));
  }

  async save(key: string, messages: readonly ActionQueueMessage[]): Promise<void> {
    await holdOwnTab();
    const others = this.#read(key).filter(({ tab }) => tab && tab !== ownTab);
    this.#write(key, [...others, ...messages.map((message) => ({ ...message, tab: ownTab }))]);
  }

  #read(key: string): OwnedMessage[] {
    const text = readText(key);
    if (!text) return [];
    try {
      return JSON.parse(text);
    } catch (error) {
      // The key is needed for what comes next; people's work may still be read out of the text.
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
