import { SimpleEventEmitter } from '#app/helpers/eventEmitter.ts';
import { unsentKeyPrefix } from '#app/helpers/keyValueStorage.ts';
import { getLogger, rootLogger } from '#app/helpers/logging.ts';
import { debounced } from '#app/helpers/rateLimit.ts';
import { onOnline } from '#app/platform/network.ts';
import type { AppDispatch, AppState, GetState } from '#app/types/state.ts';
import { ActionQueueLocalStorage, type ActionQueuePersistence } from './actionQueuePersistence.ts';
import type { ActionQueueMessage, QueueRunFlags } from './queueMessages.ts';

/**
 * The offline queue that delivers user actions to the server. It survives restarts and user switches.
 *
 * A message stays in its user's list, in memory and in storage, until the server accepts or rejects it. The
 * stored list is therefore all that a restart needs, and it is in the order of the actions.
 */

let logger = getLogger('Actionqueue');

/** Logs all queue activity to the console, for debugging on a device. */
export function setLogger(): void {
  rootLogger.addAppender('Console');
  rootLogger.level = 'verbose';
  logger = getLogger('TESTS');
}

/**
 * Resolves once the server has accepted the message, optionally with a function that updates the local data.
 * That function runs after the message is removed from storage, so that a crash in between cannot resend it.
 */
export type QueueHandler<M extends ActionQueueMessage = ActionQueueMessage> = (
  message: M,
  flags: QueueRunFlags,
  dispatch: AppDispatch,
  getState: GetState,
) => Promise<(() => unknown) | undefined>;

interface UserQueue {
  live: ActionQueueMessage[];
  /** Dead-letter list: messages that the server rejected permanently. */
  dead: ActionQueueMessage[];
  /** Settles once the stored messages have been merged into the lists. */
  loaded: Promise<void>;
}

interface Run {
  userId: string;
  userQueue: UserQueue;
  flags: QueueRunFlags;
  /** Messages deferred to a later run. */
  deferred: ActionQueueMessage[];
  dispatch: AppDispatch;
  getState: GetState;
}

const maxWriteAttempts = 4;

/** Returns the HTTP status of a failure, or undefined if the server was not reached. */
export function statusOf(error: unknown): number | undefined {
  const { status, result } = (error ?? {}) as { status?: number; result?: { status?: number } };
  return (status ?? result?.status) || undefined;
}

/** Dates come back from storage as strings. */
function reviveDates(messages: ActionQueueMessage[] | undefined): ActionQueueMessage[] {
  return (messages ?? []).map((message) =>
    message.lastTry ? { ...message, lastTry: new Date(message.lastTry) } : message,
  );
}

export class ActionQueue {
  readonly queueCount$ = new SimpleEventEmitter<number>();
  readonly queueProcessing$ = new SimpleEventEmitter<boolean>();
  readonly queueAdd$ = new SimpleEventEmitter<ActionQueueMessage>();

  readonly handlers = new Map<string, QueueHandler>();
  /** Minimum delay between two attempts to send a message, in milliseconds. */
  messageRetryDelay = 30_000;
  getUserId: (state: AppState) => string = () => 'anonymous';
  onQueueProcessed?: (
    error: unknown,
    flags: QueueRunFlags,
    dispatch: AppDispatch,
    getState: GetState,
  ) => unknown;

  /** Starts a run, debounced. */
  readonly checkQueue: (dispatch: AppDispatch, getState: GetState) => void;

  readonly #persistence: ActionQueuePersistence;
  readonly #userQueues = new Map<string, UserQueue>();
  /** The queue that was most recently used or loaded. */
  #current: UserQueue | undefined;
  #running: { userId: string; run: Promise<void> } | undefined;
  #lastSavePromise: Promise<void> | undefined;

  constructor(persistence: ActionQueuePersistence = new ActionQueueLocalStorage(), debounceWait = 1000) {
    this.#persistence = persistence;
    this.checkQueue = debounced(
      (dispatch: AppDispatch, getState: GetState) => this.#start(dispatch, getState),
      debounceWait,
    );
  }

  /** All pending messages, oldest first, including the one being sent. */
  get queue(): readonly ActionQueueMessage[] {
    return this.#current?.live ?? [];
  }

  get deadqueue(): readonly ActionQueueMessage[] {
    return this.#current?.dead ?? [];
  }

  get queueProcessing(): Promise<void> | undefined {
    return this.#running?.run;
  }

  getQueueCount(): number {
    return this.queue.length;
  }

  getDeadQueueCount(): number {
    return this.deadqueue.length;
  }

  hasItems(): boolean {
    return this.queue.length > 0;
  }

  registerHandlers(handlers: Record<string, QueueHandler>): void {
    for (const [type, handler] of Object.entries(handlers)) this.handlers.set(type, handler);
  }

  /** Switches to that user's queue. It is read from storage only the first time. */
  async loadQueue(userId: string): Promise<void> {
    await this.#open(userId).loaded;
    this.#emitCount();
  }

  /** Resolves once the message is stored, and schedules a run unless `runNow` is false. */
  async enqueue(
    message: ActionQueueMessage | null | undefined,
    dispatch: AppDispatch,
    getState: GetState,
    runNow = true,
  ): Promise<void> {
    if (!message) return;
    logger.debug(`queuing ${message.type}`, message.payload);
    const userId = this.getUserId(getState());
    message.retry = 0;
    this.#open(userId).live.push(message);
    this.#emitCount();
    this.queueAdd$.emit(message);
    await this.saveQueue(userId);
    if (runNow) this.checkQueue(dispatch, getState);
  }

  /** Never rejects: after a failed write, the next save stores the same messages. */
  saveQueue(userId: string): Promise<void> {
    const save = (this.#lastSavePromise ?? Promise.resolve())
      .then(() => this.#write(userId))
      .then(() => {
        const isLast = this.#lastSavePromise === save;
        if (isLast) this.#lastSavePromise = undefined;
        logger.debug(`action queue saved (${isLast ? 'flush save promise' : 'still has pending save'})`);
      });
    this.#lastSavePromise = save;
    return save;
  }

  async retryDeadQueue(dispatch: AppDispatch, getState: GetState): Promise<void> {
    const userQueue = this.#current;
    if (!userQueue || userQueue.dead.length === 0) return;
    userQueue.live.push(...userQueue.dead.splice(0));
    await this.processQueue(dispatch, getState);
  }

  /** Sends the user's pending messages now, and again whenever the device comes back online. */
  watchOnLineState(dispatch: AppDispatch, getState: GetState): () => void {
    this.loadQueue(this.getUserId(getState()))
      .then(() => {
        if (this.hasItems()) this.checkQueue(dispatch, getState);
      })
      .catch((error) => logger.error('queue not loaded', error));
    return typeof window === 'undefined' ? () => {} : onOnline(() => this.#start(dispatch, getState));
  }

  /** Sends the pending messages one at a time. Rejects when the server is unreachable. */
  processQueue(dispatch: AppDispatch, getState: GetState): Promise<void> {
    const userId = this.getUserId(getState());
    if (!this.#running) {
      this.#running = { userId, run: this.#run(userId, dispatch, getState) };
      return this.#running.run;
    }
    logger.debug('queue already processing');
    const { run } = this.#running;
    if (this.#running.userId === userId) return run;
    // The previous user's run stops before its next message.
    return run.catch(() => {}).then(() => this.processQueue(dispatch, getState));
  }

  /** Fire and forget: the run logs its own failure. */
  #start(dispatch: AppDispatch, getState: GetState): void {
    this.processQueue(dispatch, getState).catch(() => {});
  }

  async #run(userId: string, dispatch: AppDispatch, getState: GetState): Promise<void> {
    const userQueue = this.#open(userId);
    // A failed load must not block the messages queued since.
    await userQueue.loaded.catch(() => {});
    const batch = [...userQueue.live];
    if (batch.length === 0) {
      this.#running = undefined;
      logger.debug('start processing action queue (empty)');
      return;
    }
    logger.info(`start processing action queue (${batch.length} items to process)`);
    this.queueProcessing$.emit(true);
    const run: Run = { userId, userQueue, flags: {}, deferred: [], dispatch, getState };
    let failure: { error: unknown } | undefined;
    try {
      for (const message of batch) {
        // The user has changed: the remaining messages must not be sent with the new user's token.
        if (this.getUserId(getState()) !== userId) break;
        if (this.#shouldDefer(message, run)) run.deferred.push(message);
        else await this.#send(message, run);
      }
    } catch (error) {
      logger.warn('queue processing error', error);
      failure = { error };
    }
    // Cleared before the hook, because the syncs that it starts must get a new run from `processQueue`.
    this.#running = undefined;
    this.#callHook(failure?.error ?? null, run);
    this.#emitCount();
    this.queueProcessing$.emit(false);
    if (failure) throw failure.error;
    if (userQueue.live.some((message) => !batch.includes(message))) this.#start(dispatch, getState);
    logger.info(`queue processing success (${run.deferred.length} failed messages)`);
  }

  #shouldDefer({ lastTry, correlationid }: ActionQueueMessage, { deferred }: Run): boolean {
    const elapsed = lastTry ? Date.now() - lastTry.getTime() : Number.POSITIVE_INFINITY;
    // A `lastTry` in the future means that the clock was set back.
    if (elapsed >= 0 && elapsed < this.messageRetryDelay) {
      logger.debug(`skip message from action queue because lastTry was ${elapsed}ms ago`);
      return true;
    }
    if (correlationid && deferred.some((earlier) => earlier.correlationid === correlationid)) {
      logger.debug('skip message from action queue because of previous failure');
      return true;
    }
    return false;
  }

  /** Throws when the run must stop. */
  async #send(message: ActionQueueMessage, run: Run): Promise<void> {
    const { type } = message;
    logger.debug(`processing ${type}`);
    let updateLocalData: (() => unknown) | undefined;
    try {
      const handler = this.handlers.get(type);
      if (!handler) throw new Error(`The action queue has no handler for ${type}`);
      updateLocalData = await handler(message, run.flags, run.dispatch, run.getState);
      logger.debug(`message ${type} processed`);
    } catch (error) {
      const status = statusOf(error);
      if (status === undefined || status === 401) throw error;
      if (status !== 400 && status !== 404) return this.#defer(message, run, error);
      logger.error(
        `error processing action queue item ${type} item will be dismissed`,
        message.payload,
        error,
      );
      run.userQueue.dead.push(message);
    }
    run.userQueue.live = run.userQueue.live.filter((pending) => pending !== message);
    this.#emitCount();
    await this.saveQueue(run.userId);
    try {
      await updateLocalData?.();
    } catch (error) {
      logger.error(`the server has accepted ${type}, but its answer could not be stored`, error);
    }
  }

  #defer(message: ActionQueueMessage, { userId, deferred }: Run, error: unknown): Promise<void> {
    const { type, payload, retry = 0 } = message;
    logger.error(`error processing action queue item ${type} requeue item (retry ${retry})`, payload, error);
    message.retry = retry + 1;
    message.lastTry = new Date();
    deferred.push(message);
    return this.saveQueue(userId);
  }

  #callHook(error: unknown, { flags, dispatch, getState }: Run): void {
    const call = async () => this.onQueueProcessed?.(error, flags, dispatch, getState);
    call().catch((failure) => logger.error('the follow-up of a queue run failed', failure));
  }

  #emitCount(): void {
    this.queueCount$.emit(this.getQueueCount());
  }

  #open(userId: string): UserQueue {
    let userQueue = this.#userQueues.get(userId);
    if (!userQueue) {
      userQueue = { live: [], dead: [], loaded: Promise.resolve() };
      userQueue.loaded = this.#load(userId, userQueue);
      // Avoids an unhandled rejection; callers that care await `loaded` themselves.
      userQueue.loaded.catch(() => {});
      this.#userQueues.set(userId, userQueue);
    }
    this.#current = userQueue;
    return userQueue;
  }

  async #load(userId: string, userQueue: UserQueue): Promise<void> {
    const [live, dead] = await Promise.all(storageKeysOf(userId).map((key) => this.#persistence.load(key)));
    // Stored messages are older than any queued during the load.
    userQueue.live.unshift(...reviveDates(live));
    userQueue.dead.unshift(...reviveDates(dead));
  }

  async #write(userId: string): Promise<void> {
    const userQueue = this.#userQueues.get(userId);
    if (!userQueue) return;
    await userQueue.loaded.catch(() => {});
    const [liveKey, deadKey] = storageKeysOf(userId);
    for (let attempt = 1; attempt <= maxWriteAttempts; attempt += 1) {
      logger.debug(`saving action queue : ${userQueue.live.length}`);
      try {
        // The dead list is written first, so that a message moving to it is never missing from both.
        await Promise.all([
          this.#persistence.save(deadKey, [...userQueue.dead]),
          this.#persistence.save(liveKey, [...userQueue.live]),
        ]);
        return;
      } catch (error) {
        logger.warn('error saving queue', error);
      }
    }
  }
}

const storageKeysOf = (userId: string): [live: string, dead: string] => [
  `${unsentKeyPrefix}${userId}`,
  `${unsentKeyPrefix}deadqueue-${userId}`,
];
