import { debounced } from '#app/helpers/callRate.ts';
import { SimpleEventEmitter } from '#app/helpers/eventEmitter.ts';
import { unsentKeyPrefix } from '#app/helpers/keyValueStorage.ts';
import { getLogger, rootLogger } from '#app/helpers/logging.ts';
import { onOnline } from '#app/platform/network.ts';
import type { AppDispatch, AppState, GetState } from '#app/types/state.ts';
import { ActionQueueLocalStorage, type ActionQueuePersistence } from './actionQueuePersistence.ts';
import type { ActionQueueMessage, QueueRunFlags } from './queueMessages.ts';

/**
 * What people do reaches the server through here, also when they are offline, close the app or hand the phone on.
 *
 * A message stays in its person's list, in memory and in storage, until the server has taken or refused it. So
 * the stored list is always all that a restart needs, and its order is that of the actions.
 */

let logger = getLogger('Actionqueue');

/** For tests on a device: writes everything that the queue does to the console. */
export function setLogger(): void {
  rootLogger.addAppender('Console');
  rootLogger.level = 'verbose';
  logger = getLogger('TESTS');
}

/**
 * Resolves once the server has accepted the message, maybe with what remains to be done on the device. That part
 * comes after the message has left the stored list: an app that dies in between must not send it again.
 */
export type QueueHandler<M extends ActionQueueMessage = ActionQueueMessage> = (
  message: M,
  flags: QueueRunFlags,
  dispatch: AppDispatch,
  getState: GetState,
) => Promise<(() => unknown) | undefined>;

interface PersonQueue {
  live: ActionQueueMessage[];
  /** Refused by the server for good. */
  dead: ActionQueueMessage[];
  /** Settles when what was stored has joined the lists. */
  loaded: Promise<void>;
}

interface Run {
  userId: string;
  person: PersonQueue;
  flags: QueueRunFlags;
  /** What stays for a later run. */
  held: ActionQueueMessage[];
  dispatch: AppDispatch;
  getState: GetState;
}

const maxWrites = 4;

/** The answer's status; none when the server was not reached. */
export function statusOf(error: unknown): number | undefined {
  const { status, result } = (error ?? {}) as { status?: number; result?: { status?: number } };
  return (status ?? result?.status) || undefined;
}

/** A stored date is text. */
function revived(messages: ActionQueueMessage[] | undefined): ActionQueueMessage[] {
  return (messages ?? []).map((message) =>
    message.lastTry ? { ...message, lastTry: new Date(message.lastTry) } : message,
  );
}

export class ActionQueue {
  readonly queueCount$ = new SimpleEventEmitter<number>();
  readonly queueProcessing$ = new SimpleEventEmitter<boolean>();
  readonly queueAdd$ = new SimpleEventEmitter<ActionQueueMessage>();

  readonly handlers = new Map<string, QueueHandler>();
  /** The least time between two tries of one message. */
  messageRetryDelay = 30_000;
  getUserId: (state: AppState) => string = () => 'anonymous';
  onQueueProcessed?: (
    error: unknown,
    flags: QueueRunFlags,
    dispatch: AppDispatch,
    getState: GetState,
  ) => unknown;

  /** Starts one run when the calls have paused. */
  readonly checkQueue: (dispatch: AppDispatch, getState: GetState) => void;

  readonly #persistence: ActionQueuePersistence;
  readonly #people = new Map<string, PersonQueue>();
  /** Of the person who acted or was loaded last. */
  #current: PersonQueue | undefined;
  #running: { userId: string; run: Promise<void> } | undefined;
  #lastSavePromise: Promise<void> | undefined;

  constructor(persistence: ActionQueuePersistence = new ActionQueueLocalStorage(), debounceWait = 1000) {
    this.#persistence = persistence;
    this.checkQueue = debounced(
      (dispatch: AppDispatch, getState: GetState) => this.#start(dispatch, getState),
      debounceWait,
    );
  }

  /** Everything that the server hasn't taken yet, oldest first; what a run is sending too. */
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

  /** Makes the lists of that person the current ones; they are read from storage once in the app's life. */
  async loadQueue(userId: string): Promise<void> {
    await this.#open(userId).loaded;
    this.#announceCount();
  }

  /** Resolves once the message is stored; a run follows soon after, unless told otherwise. */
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
    this.#announceCount();
    this.queueAdd$.emit(message);
    await this.saveQueue(userId);
    if (runNow) this.checkQueue(dispatch, getState);
  }

  /** Never rejects: what can't be written now goes with the next save. */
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

  /** Offers the refused messages again. */
  async retryDeadQueue(dispatch: AppDispatch, getState: GetState): Promise<void> {
    const person = this.#current;
    if (!person || person.dead.length === 0) return;
    person.live.push(...person.dead.splice(0));
    await this.processQueue(dispatch, getState);
  }

  /** Sends what the person's earlier visits have left, now and whenever the device comes back online. */
  watchOnLineState(dispatch: AppDispatch, getState: GetState): () => void {
    this.loadQueue(this.getUserId(getState()))
      .then(() => {
        if (this.hasItems()) this.checkQueue(dispatch, getState);
      })
      .catch((error) => logger.error('queue not loaded', error));
    return typeof window === 'undefined' ? () => {} : onOnline(() => this.#start(dispatch, getState));
  }

  /** Sends what waits, one message after the other. Rejects when the server can't be reached. */
  processQueue(dispatch: AppDispatch, getState: GetState): Promise<void> {
    const userId = this.getUserId(getState());
    if (!this.#running) {
      this.#running = { userId, run: this.#run(userId, dispatch, getState) };
      return this.#running.run;
    }
    logger.debug('queue already processing');
    const { run } = this.#running;
    if (this.#running.userId === userId) return run;
    // The run of the person before ends at its next message.
    return run.catch(() => {}).then(() => this.processQueue(dispatch, getState));
  }

  /** For callers who don't wait: the run itself logs why it fails. */
  #start(dispatch: AppDispatch, getState: GetState): void {
    this.processQueue(dispatch, getState).catch(() => {});
  }

  async #run(userId: string, dispatch: AppDispatch, getState: GetState): Promise<void> {
    const person = this.#open(userId);
    // Unreadable lists don't hold up what was done since.
    await person.loaded.catch(() => {});
    const batch = [...person.live];
    if (batch.length === 0) {
      this.#running = undefined;
      logger.debug('start processing action queue (empty)');
      return;
    }
    logger.info(`start processing action queue (${batch.length} items to process)`);
    this.queueProcessing$.emit(true);
    const run: Run = { userId, person, flags: {}, held: [], dispatch, getState };
    let failure: { error: unknown } | undefined;
    try {
      for (const message of batch) {
        // Someone else has signed in: the rest must not go out in their name.
        if (this.getUserId(getState()) !== userId) break;
        if (this.#mustWait(message, run)) run.held.push(message);
        else await this.#send(message, run);
      }
    } catch (error) {
      logger.warn('queue processing error', error);
      failure = { error };
    }
    // From here on a request to run starts a new run: the syncs that the hook starts ask for one.
    this.#running = undefined;
    this.#callHook(failure?.error ?? null, run);
    this.#announceCount();
    this.queueProcessing$.emit(false);
    if (failure) throw failure.error;
    if (person.live.some((message) => !batch.includes(message))) this.#start(dispatch, getState);
    logger.info(`queue processing success (${run.held.length} failed messages)`);
  }

  #mustWait({ lastTry, correlationid }: ActionQueueMessage, { held }: Run): boolean {
    const elapsed = lastTry ? Date.now() - lastTry.getTime() : Number.POSITIVE_INFINITY;
    // A last try in the future means that the clock was put back since.
    if (elapsed >= 0 && elapsed < this.messageRetryDelay) {
      logger.debug(`skip message from action queue because lastTry was ${elapsed}ms ago`);
      return true;
    }
    if (correlationid && held.some((earlier) => earlier.correlationid === correlationid)) {
      logger.debug('skip message from action queue because of previous failure');
      return true;
    }
    return false;
  }

  /** Throws when the run can't go on. */
  async #send(message: ActionQueueMessage, run: Run): Promise<void> {
    const { type } = message;
    logger.debug(`processing ${type}`);
    let finish: (() => unknown) | undefined;
    try {
      const handler = this.handlers.get(type);
      if (!handler) throw new Error(`The action queue has no handler for ${type}`);
      finish = await handler(message, run.flags, run.dispatch, run.getState);
      logger.debug(`message ${type} processed`);
    } catch (error) {
      const status = statusOf(error);
      if (status === undefined || status === 401) throw error;
      if (status !== 400 && status !== 404) return this.#hold(message, run, error);
      logger.error(
        `error processing action queue item ${type} item will be dismissed`,
        message.payload,
        error,
      );
      run.person.dead.push(message);
    }
    run.person.live = run.person.live.filter((waiting) => waiting !== message);
    this.#announceCount();
    await this.saveQueue(run.userId);
    try {
      await finish?.();
    } catch (error) {
      logger.error(`the server has accepted ${type}, but its answer could not be stored`, error);
    }
  }

  #hold(message: ActionQueueMessage, { userId, held }: Run, error: unknown): Promise<void> {
    const { type, payload, retry = 0 } = message;
    logger.error(`error processing action queue item ${type} requeue item (retry ${retry})`, payload, error);
    message.retry = retry + 1;
    message.lastTry = new Date();
    held.push(message);
    return this.saveQueue(userId);
  }

  #callHook(error: unknown, { flags, dispatch, getState }: Run): void {
    const call = async () => this.onQueueProcessed?.(error, flags, dispatch, getState);
    call().catch((failure) => logger.error('the follow-up of a queue run failed', failure));
  }

  #announceCount(): void {
    this.queueCount$.emit(this.getQueueCount());
  }

  #open(userId: string): PersonQueue {
    let person = this.#people.get(userId);
    if (!person) {
      person = { live: [], dead: [], loaded: Promise.resolve() };
      person.loaded = this.#load(userId, person);
      // Whoever needs to know waits for the promise itself.
      person.loaded.catch(() => {});
      this.#people.set(userId, person);
    }
    this.#current = person;
    return person;
  }

  async #load(userId: string, person: PersonQueue): Promise<void> {
    const [live, dead] = await Promise.all(keysOf(userId).map((key) => this.#persistence.load(key)));
    // What was done before the storage answered comes behind.
    person.live.unshift(...revived(live));
    person.dead.unshift(...revived(dead));
  }

  async #write(userId: string): Promise<void> {
    const person = this.#people.get(userId);
    if (!person) return;
    await person.loaded.catch(() => {});
    const [liveKey, deadKey] = keysOf(userId);
    for (let write = 1; write <= maxWrites; write += 1) {
      logger.debug(`saving action queue : ${person.live.length}`);
      try {
        // The refused ones first: a message that changes lists is never in neither.
        await Promise.all([
          this.#persistence.save(deadKey, [...person.dead]),
          this.#persistence.save(liveKey, [...person.live]),
        ]);
        return;
      } catch (error) {
        logger.warn('error saving queue', error);
      }
    }
  }
}

const keysOf = (userId: string): [live: string, dead: string] => [
  `${unsentKeyPrefix}${userId}`,
  `${unsentKeyPrefix}deadqueue-${userId}`,
];
