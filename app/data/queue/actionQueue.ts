import { debounced } from '#app/helpers/async/rateLimit.ts';
import { SimpleEventEmitter } from '#app/helpers/eventEmitter.ts';
import { getLogger, rootLogger } from '#app/helpers/logging.ts';
import { unsentKeyPrefix } from '#app/helpers/storage/keyValueStorage.ts';
import { onOnline } from '#app/platform/network.ts';
import type { AppDispatch, AppState, GetState } from '#app/types/state.ts';
import { ActionQueueLocalStorage, type ActionQueuePersistence } from './actionQueuePersistence.ts';
import { currentVisit } from './currentVisit.ts';
import { MessageList } from './messageList.ts';
import type { ActionQueueMessage, QueuedMessage, QueueRunFlags } from './queueMessages.ts';

/**
 * The offline queue that delivers user actions to the server. It survives restarts and user switches.
 *
 * A message stays in its user's stored list until the server accepts or rejects it. All tabs share that list,
 * and take turns to send the whole of it: whichever tab runs next sends what a closed one left, and actions
 * reach the server in the order in which they were made. One that fails lets the others pass, except those with its
 * correlation id.
 */

let logger = getLogger('Actionqueue');

/**
 * Logs all queue activity to the console, for debugging on a device.
 *
 * @public Called from a browser console or by a debugging build.
 */
export function setLogger(): void {
  rootLogger.addAppender('Console');
  rootLogger.level = 'verbose';
  logger = getLogger('TESTS');
}

/**
 * Resolves once the server has accepted the message, optionally with a function that updates the local data.
 * That function runs after the message is removed from storage, so that a crash in between cannot resend it.
 */
export type QueueHandler<M extends ActionQueueMessage = QueuedMessage> = (
  message: M,
  flags: QueueRunFlags,
  dispatch: AppDispatch,
  getState: GetState,
) => Promise<(() => unknown) | undefined>;

interface UserQueue {
  live: MessageList;
  /** Dead-letter list: messages that the server rejected permanently. */
  dead: MessageList;
}

interface Run {
  userId: string;
  userQueue: UserQueue;
  flags: QueueRunFlags;
  /** The messages that were pending when the run started. */
  batch: readonly QueuedMessage[];
  /** Messages deferred to a later run. */
  deferred: QueuedMessage[];
  dispatch: AppDispatch;
  getState: GetState;
}

/** The user id of everybody who is not signed in. */
const visitor = 'anonymous';

/** Folds a burst of changes by other tabs into one reload, in milliseconds. */
const otherTabsDebounce = 200;

/** Returns the HTTP status of a failure, or undefined if the server was not reached. */
export function statusOf(error: unknown): number | undefined {
  const { status, result } = (error ?? {}) as { status?: number; result?: { status?: number } };
  return (status ?? result?.status) || undefined;
}

/** Whether the server will never accept the message. Any other failure is worth another try. */
export const isRejection = (error: unknown): boolean => [400, 404].includes(statusOf(error) ?? 0);

/** Messages with the same key are sent in the order in which they were made. */
const orderKey = ({ id, correlationid = id }: QueuedMessage): string => correlationid;

/** The user may have taken it back meanwhile. */
const isPending = ({ id }: QueuedMessage, { userQueue }: Run): boolean =>
  userQueue.live.messages.some((message) => message.id === id);

const logUnsaved = (error: unknown) => logger.error('error saving queue', error);

export class ActionQueue {
  readonly queueCount$ = new SimpleEventEmitter<number>();
  readonly queueProcessing$ = new SimpleEventEmitter<boolean>();
  readonly queueAdd$ = new SimpleEventEmitter<ActionQueueMessage>();

  readonly handlers = new Map<string, QueueHandler>();
  /** Called before a message without a handler is sent. If it rejects, the message stays queued. */
  loadHandlers?: () => Promise<unknown>;
  /**
   * Minimum delay between two attempts to send a message, in milliseconds. It gives a server that fails under load time
   * to recover. Nothing wakes the queue when it has passed: the next page, action, sync or return of the network does.
   */
  messageRetryDelay = 30_000;
  getUserId: (state: AppState) => string = () => visitor;
  onQueueProcessed?: (
    error: unknown,
    flags: QueueRunFlags,
    dispatch: AppDispatch,
    getState: GetState,
  ) => unknown;
  /** Called when another tab has queued messages, whose actions this tab's data therefore lacks. */
  onQueuedByOtherTab?: (dispatch: AppDispatch, getState: GetState) => void;
  /** Called when another tab has sent messages, whose responses this tab's data therefore lacks. */
  onSentByOtherTab?: (dispatch: AppDispatch) => void;

  /** Starts a run, debounced. */
  readonly checkQueue: (dispatch: AppDispatch, getState: GetState) => void;

  readonly #persistence: ActionQueuePersistence;
  readonly #userQueues = new Map<string, UserQueue>();
  /**
   * The messages that got no response when they were last tried, by `orderKey`, the latest last. With how often that has
   * happened while the network was there.
   */
  readonly #withoutResponse = new Map<string, number>();
  readonly #refusedElsewhere: QueuedMessage[] = [];
  /** The queue that was most recently used or loaded. */
  #current: UserQueue | undefined;
  #running: { userId: string; run: Promise<void> } | undefined;
  #failedAt = Number.NEGATIVE_INFINITY;

  constructor(persistence: ActionQueuePersistence = new ActionQueueLocalStorage(), debounceWait = 1000) {
    this.#persistence = persistence;
    this.checkQueue = debounced(
      (dispatch: AppDispatch, getState: GetState) => this.#start(dispatch, getState),
      debounceWait,
    );
  }

  /** Returns each message once whose refusal another tab has received. The caller undoes them in this tab's data. */
  takeRefusedElsewhere(): QueuedMessage[] {
    return this.#refusedElsewhere.splice(0);
  }

  /** All pending messages, oldest first, including the one being sent. */
  get queue(): readonly QueuedMessage[] {
    return this.#current?.live.messages ?? [];
  }

  get deadqueue(): readonly QueuedMessage[] {
    return this.#current?.dead.messages ?? [];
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

  /** Whether the last run has failed within `messageRetryDelay`. */
  get hasJustFailed(): boolean {
    return this.#isRecent(this.#failedAt);
  }

  registerHandlers(handlers: Record<string, QueueHandler>): void {
    for (const [type, handler] of Object.entries(handlers)) this.handlers.set(type, handler);
  }

  /** Switches to that user's queue and reads it from storage. */
  async loadQueue(userId: string): Promise<void> {
    await this.#reload(this.#open(userId));
    this.#emitCount();
  }

  /**
   * Resolves once the message is stored, and schedules a run unless `runNow` is false. Rejects if the message
   * cannot be stored; it is then never sent.
   */
  async enqueue(
    message: ActionQueueMessage | null | undefined,
    dispatch: AppDispatch,
    getState: GetState,
    runNow = true,
  ): Promise<void> {
    if (!message) return;
    logger.debug(`queuing ${message.type}`, message.payload);
    const userId = this.getUserId(getState());
    const visit = userId === visitor ? currentVisit() : undefined;
    const queued = await this.#open(userId).live.add({ ...message, retry: 0, visit });
    this.#emitCount();
    this.queueAdd$.emit(queued);
    if (runNow) this.checkQueue(dispatch, getState);
  }

  /** Gives a pending message up: it moves to the dead-letter list, if that has room. */
  async dismiss(message: QueuedMessage): Promise<void> {
    await this.#current?.dead.put(message).catch(logUnsaved);
    await this.#current?.live.remove(message);
  }

  /** Forgets a message that the user has taken back. */
  async discard(message: QueuedMessage): Promise<void> {
    await this.#current?.live.remove(message);
    await this.#current?.dead.remove(message);
    this.#emitCount();
  }

  async retryDeadQueue(dispatch: AppDispatch, getState: GetState): Promise<void> {
    if (!this.#current || this.deadqueue.length === 0) return;
    const { live, dead } = this.#current;
    for (const message of dead.messages) {
      await live.add({ ...message, isRefused: undefined });
      await dead.remove(message);
    }
    await this.processQueue(dispatch, getState);
  }

  /** Sends the user's pending messages now and whenever the device comes back online, and follows other tabs. */
  watchOnLineState(dispatch: AppDispatch, getState: GetState): () => void {
    const userQueue = this.#open(this.getUserId(getState()));
    const sendStored = async () => {
      await this.#tryReload(userQueue);
      this.#emitCount();
      if (this.hasItems()) this.checkQueue(dispatch, getState);
    };
    const sendAll = async () => {
      await sendStored();
      if (await this.#adoptVisitorActions(userQueue)) await sendStored();
    };
    sendAll().catch((error) => logger.error('the actions made before signing in are not sent', error));
    if (typeof window === 'undefined') return () => {};

    const reload = debounced(
      () => this.#tryReload(userQueue).then(() => this.onQueuedByOtherTab?.(dispatch, getState)),
      otherTabsDebounce,
    );
    const catchUp = debounced(() => this.onSentByOtherTab?.(dispatch), otherTabsDebounce);
    const stopWatchingTabs = this.#persistence.watch?.(userQueue.live.key, (change) => {
      reload();
      if (change === 'removed') catchUp();
    });
    const stopWatchingNetwork = onOnline(async () => {
      // What is being sent may still lose its response with the old connection.
      await this.queueProcessing?.catch(() => {});
      // The network was the cause: all are sent in the order of the actions again.
      this.#withoutResponse.clear();
      this.#start(dispatch, getState);
    });
    return () => {
      stopWatchingTabs?.();
      stopWatchingNetwork();
    };
  }

  /** Sends the pending messages one at a time. Rejects if the last one that it tried got no response. */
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
    const { live } = userQueue;
    const run: Run = { userId, userQueue, flags: {}, batch: [], deferred: [], dispatch, getState };
    const sendBatch = () => this.#sendBatch(run);
    let failure: { error: unknown } | undefined;
    try {
      await (this.#persistence.withLock?.(live.key, sendBatch) ?? sendBatch());
    } catch (error) {
      logger.warn('queue processing error', error);
      this.#failedAt = Date.now();
      failure = { error };
    }
    // Cleared before the hook, because the syncs that it starts must get a new run from `processQueue`.
    this.#running = undefined;
    if (run.batch.length > 0) {
      this.#callHook(failure?.error ?? null, run);
      this.#emitCount();
    }
    this.queueProcessing$.emit(false);
    // Even after a failure: the runs that these messages asked for have only joined this one.
    const tried = new Set(run.batch.map(({ id }) => id));
    if (tried.size > 0 && live.messages.some(({ id }) => !tried.has(id))) this.#start(dispatch, getState);
    if (failure) throw failure.error;
  }

  async #sendBatch(run: Run): Promise<void> {
    await this.#tryReload(run.userQueue);
    run.batch = this.#withoutResponseLast(run.userQueue.live.messages);
    if (run.batch.length === 0) return logger.debug('start processing action queue (empty)');
    logger.info(`start processing action queue (${run.batch.length} items to process)`);
    this.queueProcessing$.emit(true);
    let lost: { error: unknown } | undefined;
    for (const message of run.batch) {
      // The user has changed: the remaining messages must not be sent with the new user's token.
      if (this.getUserId(run.getState()) !== run.userId) break;
      if (!isPending(message, run)) continue;
      if (this.#shouldDefer(message, run)) {
        run.deferred.push(message);
        continue;
      }
      const key = orderKey(message);
      const losses = this.#withoutResponse.get(key) ?? 0;
      this.#withoutResponse.delete(key);
      try {
        await this.#send(message, run);
        lost = undefined;
      } catch (error) {
        this.#withoutResponse.set(key, losses + 1);
        run.deferred.push(message);
        // One message alone may be the cause itself, as when a proxy resets the connection at its text. After two in a
        // row the network is gone, and each of the others would cost a timeout.
        if (lost || statusOf(error) === 401) {
          for (const each of this.#withoutResponse.keys()) this.#withoutResponse.set(each, 0);
          throw error;
        }
        lost = { error };
      }
    }
    if (lost) throw lost.error;
    logger.info(`queue processing success (${run.deferred.length} failed messages)`);
  }

  /** Those that never get a response would otherwise delay the others at each run, or end it before they are tried. */
  #withoutResponseLast(messages: readonly QueuedMessage[]): QueuedMessage[] {
    const ranks = new Map([...this.#withoutResponse.keys()].map((key, rank) => [key, rank]));
    const rankOf = (key = '') => ranks.get(key) ?? -1;
    return messages
      .map((message) => {
        const { after } = message;
        const rank = Math.max(rankOf(orderKey(message)), rankOf(after));
        if (after && this.#holdsBack(message)) ranks.set(after, rank);
        return { message, rank };
      })
      .sort((one, other) => one.rank - other.rank)
      .map(({ message }) => message);
  }

  /**
   * Whether a later message that takes back what this one needs waits for it. One that fails again and again must not hold
   * back a withdrawn consent.
   */
  #holdsBack(message: QueuedMessage): boolean {
    return (message.retry ?? 0) + (this.#withoutResponse.get(orderKey(message)) ?? 0) < 3;
  }

  /** A time in the future means that the clock was set back. */
  #isRecent(time: number): boolean {
    const elapsed = Date.now() - time;
    return elapsed >= 0 && elapsed < this.messageRetryDelay;
  }

  #shouldDefer({ lastTry, correlationid, after }: QueuedMessage, { deferred }: Run): boolean {
    if (lastTry && this.#isRecent(lastTry.getTime())) {
      logger.debug(
        `skip message from action queue because lastTry was ${Date.now() - lastTry.getTime()}ms ago`,
      );
      return true;
    }
    // A refusal is an outcome: the user may have corrected what was refused.
    const isBlocking = (earlier: QueuedMessage) =>
      !earlier.isRefused &&
      ((earlier.correlationid && [correlationid, after].includes(earlier.correlationid)) ||
        (earlier.after && earlier.after === correlationid && this.#holdsBack(earlier)));
    if (deferred.some(isBlocking)) {
      logger.debug('skip message from action queue because of previous failure');
      return true;
    }
    return false;
  }

  /** Throws if there was no response, or none to the message itself, as without a valid token. */
  async #send(message: QueuedMessage, run: Run): Promise<void> {
    const { type } = message;
    logger.debug(`processing ${type}`);
    let updateLocalData: (() => unknown) | undefined;
    try {
      if (!this.handlers.has(type)) await this.loadHandlers?.();
      const handler = this.handlers.get(type);
      if (!handler) throw new Error(`The action queue has no handler for ${type}`);
      updateLocalData = await handler(message, run.flags, run.dispatch, run.getState);
      logger.debug(`message ${type} processed`);
    } catch (error) {
      const status = statusOf(error);
      if (status === undefined || status === 401) throw error;
      if (!isPending(message, run)) return;
      if (!isRejection(error)) return this.#defer(message, run, error);
      logger.error(
        `error processing action queue item ${type} item will be dismissed`,
        message.payload,
        error,
      );
      try {
        await run.userQueue.dead.put(message);
      } catch (failure) {
        // If the dead-letter list cannot be saved, the message stays in the queue and is refused again.
        return this.#defer(message, run, failure);
      }
    }
    await run.userQueue.live.remove(message).catch(logUnsaved);
    this.#emitCount();
    try {
      await updateLocalData?.();
    } catch (error) {
      logger.error(`the server has accepted ${type}, but its response could not be stored`, error);
    }
  }

  #defer(message: QueuedMessage, { userQueue, deferred }: Run, error: unknown): Promise<void> {
    const { type, payload, retry = 0 } = message;
    logger.error(`error processing action queue item ${type} requeue item (retry ${retry})`, payload, error);
    message.retry = retry + 1;
    message.lastTry = new Date();
    deferred.push(message);
    return userQueue.live.put(message).catch(logUnsaved);
  }

  #callHook(error: unknown, { flags, dispatch, getState }: Run): void {
    const call = async () => this.onQueueProcessed?.(error, flags, dispatch, getState);
    call().catch((failure) => logger.error('the follow-up of a queue run failed', failure));
  }

  #emitCount(): void {
    this.queueCount$.emit(this.getQueueCount());
  }

  #open(userId: string): UserQueue {
    this.#current = this.#userQueues.get(userId) ?? this.#listsOf(userId);
    this.#userQueues.set(userId, this.#current);
    return this.#current;
  }

  #listsOf(userId: string): UserQueue {
    return {
      live: new MessageList(`${unsentKeyPrefix}${userId}`, this.#persistence),
      dead: new MessageList(`${unsentKeyPrefix}deadqueue-${userId}`, this.#persistence),
    };
  }

  async #reload({ live, dead }: UserQueue): Promise<void> {
    const listed = () =>
      JSON.stringify(
        [live, dead].map(({ messages }) => messages.map(({ id, isRefused }) => [id, isRefused])),
      );
    const before = listed();
    const waiting = live.messages;
    await Promise.all([live.reload(), dead.reload()]);
    const refused = [...live.messages.filter(({ isRefused }) => isRefused), ...dead.messages];
    const refusedIds = new Set(refused.map(({ id }) => id));
    this.#refusedElsewhere.push(...waiting.filter(({ id, isRefused }) => !isRefused && refusedIds.has(id)));
    if (listed() !== before) this.#emitCount();
  }

  /**
   * Moves what a visitor did to the queue of the person who has signed in since: no token of the visitor is left to send
   * it with. What earlier visits have left may be somebody else's, so it waits for the next visitor's token. Resolves
   * with whether there was anything.
   */
  async #adoptVisitorActions(userQueue: UserQueue): Promise<boolean> {
    const visitors = this.#listsOf(visitor);
    if (visitors.live.key === userQueue.live.key) return false;
    let count = 0;
    const adopt = async () => {
      for (const list of ['live', 'dead'] as const) {
        await visitors[list].reload();
        const own = visitors[list].messages.filter(({ visit }) => visit === currentVisit());
        count += own.length;
        for (const message of own) {
          await userQueue[list].put({ ...message, visit: undefined });
          await visitors[list].remove(message);
        }
      }
    };
    // The visitor's own run may still be sending them.
    await (this.#persistence.withLock?.(visitors.live.key, adopt) ?? adopt());
    return count > 0;
  }

  /** A failed load must not block the messages queued since. */
  #tryReload(userQueue: UserQueue): Promise<void> {
    return this.#reload(userQueue).catch((error) => logger.error('queue not loaded', error));
  }
}
