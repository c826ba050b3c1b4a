import { getLogger } from '#app/helpers/logging.ts';
import { guid } from '#app/helpers/utils.ts';
import type { ActionQueuePersistence } from './actionQueuePersistence.ts';
import type { ActionQueueMessage, QueuedMessage } from './queueMessages.ts';

const maxWriteAttempts = 4;

const byTimeOfAction = (one: QueuedMessage, other: QueuedMessage) =>
  one.queuedAt - other.queuedAt || one.id.localeCompare(other.id);

/** Dates come back from storage as strings. */
const reviveDates = (message: QueuedMessage): QueuedMessage =>
  message.lastTry ? { ...message, lastTry: new Date(message.lastTry) } : message;

/** A stored list of messages with its copy in memory. Operations run one at a time, in call order. */
export class MessageList {
  readonly key: string;
  /** Oldest first. */
  messages: readonly QueuedMessage[] = [];
  readonly #persistence: ActionQueuePersistence;
  #lastOperation: Promise<unknown> = Promise.resolve();

  constructor(key: string, persistence: ActionQueuePersistence) {
    this.key = key;
    this.#persistence = persistence;
  }

  /** Picks up what other tabs and earlier starts have added, tried or removed. */
  reload(): Promise<void> {
    return this.#inTurn(async () => {
      const stored = await this.#persistence.load(this.key);
      const known = new Map(this.messages.map((message) => [message.id, message]));
      // A known message keeps its identity, unless another tab has tried to send it since.
      const latest = (message: QueuedMessage) => {
        const own = known.get(message.id);
        return own && (own.retry ?? 0) >= (message.retry ?? 0) ? own : reviveDates(message);
      };
      this.messages = stored.map(latest).sort(byTimeOfAction);
    });
  }

  /** Rejects, without adding the message, if it cannot be stored. */
  add(message: ActionQueueMessage): Promise<QueuedMessage> {
    return this.#inTurn(async () => {
      // Keeps the order within one millisecond, and when the clock was set back since an action in any tab.
      const earlier = [...this.messages, ...(await this.#loadOthers())];
      const queuedAt = earlier.reduce((time, other) => Math.max(time, other.queuedAt + 1), Date.now());
      const queued = { ...message, id: guid(), queuedAt };
      await this.#write(() => this.#persistence.save(this.key, queued));
      this.messages = [...this.messages, queued];
      return queued;
    });
  }

  /** Stores a message of another list, or one that was changed in place. */
  put(message: QueuedMessage): Promise<void> {
    return this.#inTurn(async () => {
      await this.#write(() => this.#persistence.save(this.key, message));
      const others = this.messages.filter(({ id }) => id !== message.id);
      this.messages = [...others, message].sort(byTimeOfAction);
    });
  }

  remove(message: QueuedMessage): Promise<void> {
    return this.#inTurn(() => {
      this.messages = this.messages.filter(({ id }) => id !== message.id);
      return this.#write(() => this.#persistence.remove(this.key, message));
    });
  }

  /** A list that cannot be read must not block new messages. */
  async #loadOthers(): Promise<QueuedMessage[]> {
    try {
      return await this.#persistence.load(this.key);
    } catch (error) {
      getLogger('Actionqueue').warn("a message is queued without reading the other tabs' messages", error);
      return [];
    }
  }

  async #write(write: () => Promise<void>): Promise<void> {
    for (let attempt = 1; attempt < maxWriteAttempts; attempt += 1) {
      try {
        return await write();
      } catch (error) {
        getLogger('Actionqueue').warn('error saving queue', error);
      }
    }
    await write();
  }

  #inTurn<T>(operation: () => Promise<T>): Promise<T> {
    const result = this.#lastOperation.then(operation);
    this.#lastOperation = result.catch(() => {});
    return result;
  }
}
