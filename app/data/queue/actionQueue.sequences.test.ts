/*
 * Plays random users, storage faults and server answers against a real ActionQueue, then lets the
 * server recover and compares what was stored with what arrived. Simulation is storage, server and
 * signed-in person in one: its map and its records outlive a restart, while each restart gets a
 * new queue. Time is faked and the choices are drawn from one generator per seed, so a draw that
 * is added, dropped or moved changes what follows in that seed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { runExclusive } from '#app/helpers/async/runExclusive.ts';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import { ActionQueue } from './actionQueue.ts';
import type { ActionQueueMessage, QueuedMessage } from './queueMessages.ts';

/**
 * Randomized test: user actions, network failures, app restarts and user switches in random order. Every
 * action must reach the server in the end, and those to which a proxy lets no response through hold back nothing but
 * what follows on the same target. A failure reports its seed: put that in `seeds` to reproduce it.
 */
const seeds = Array.from({ length: 400 }, (_none, index) => index + 1);

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

interface UserAction {
  id: number;
  user: string;
  /** What the action changes; a later action on the same target overrides it. */
  target: string;
  isBlocked: boolean;
}

const sleep = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

class Simulation {
  readonly random;
  readonly storage = new Map<string, string>();
  /**
   * Filled only when enqueue resolves in the instance that called it, so these are the actions the
   * queue has promised to deliver.
   */
  readonly stored: UserAction[] = [];
  readonly accepted: UserAction[] = [];
  readonly rejected = new Set<number>();
  readonly problems: string[] = [];
  isHealthy = false;
  hasProxy = true;
  user = 'ana';
  #actionCount = 0;
  #instance = 0;
  queue: ActionQueue;

  constructor(seed: number) {
    this.random = randomFor(`action queue ${seed}`);
    this.queue = this.#start();
  }

  readonly getState = () => ({ user: this.user }) as unknown as AppState;
  readonly dispatch = (() => {}) as unknown as AppDispatch;

  /** Simulates an app restart. Work still pending in the previous instance has no effect. */
  #start(): ActionQueue {
    // The closures below compare their own number with this counter, so raising it cuts off the
    // storage writes and requests of the previous queue.
    this.#instance += 1;
    const instance = this.#instance;
    const isAlive = () => instance === this.#instance;
    // A lock ends with its tab.
    const lockId = crypto.randomUUID();
    // Ids whose success this instance has been told of. An action whose response was lost is not
    // among them, so sending it again is allowed.
    const acknowledged = new Set<number>();
    let failedWrites = 0;

    const write = async (key: string, { id }: QueuedMessage, ...added: QueuedMessage[]) => {
      await sleep(this.random.int(0, 4));
      // Fewer consecutive failures than the attempts of one save.
      if (!key.includes('deadqueue')) {
        // After three failures in a row the fourth write succeeds and the count starts again at 0.
        const fails = failedWrites < 3 && this.random.chance(1 / 5);
        failedWrites = fails ? failedWrites + 1 : 0;
        if (fails) throw new Error('storage is full');
      }
      // Read after the delay and written without a further wait, so that overlapping writes do not
      // drop each other's messages. A saved message goes to the front: the stored order is not the
      // order of the actions.
      const others = this.#read(key).filter((message) => message.id !== id);
      if (isAlive()) this.storage.set(key, JSON.stringify([...added, ...others]));
    };
    const queue = new ActionQueue({
      load: async (key) => {
        await sleep(this.random.int(0, 19));
        return this.#read(key);
      },
      save: (key, message) => write(key, message, message),
      remove: write,
      withLock: (key, task) => runExclusive(`${key} ${lockId}`, task),
    });
    queue.getUserId = (state) => (state as unknown as Simulation).user;
    queue.registerHandlers({
      action: async ({ payload }) => {
        const action = payload as UserAction;
        // Never settles, which freezes the old run. The lock it still holds has another id in its
        // name, so the new queue does not wait for it.
        if (!isAlive()) return new Promise(() => {});
        if (acknowledged.has(action.id)) this.problems.push(`${action.id} is sent again`);
        // An accepted message has to leave storage before the next one is sent; if it were still
        // there, a crash now would repeat it.
        const pendingIds = this.#storedIds(action.user);
        if (pendingIds.some((id) => acknowledged.has(id))) {
          this.problems.push(`a restart at ${action.id} would send accepted actions again`);
        }
        // A visitor's actions go with the person who signs in.
        if (![this.user, 'anonymous'].includes(action.user))
          this.problems.push(`${action.id} is sent as ${this.user}`);
        const others = this.isHealthy ? [200] : [200, 200, 200, 400, 401, 500, 503, 'cut', 'lost'];
        const outcome = action.isBlocked && this.hasProxy ? 'cut' : this.random.pick(others);
        await sleep(this.random.int(0, 399));
        // With 'lost' the server has taken the action but the queue sees a network error, so the
        // same action may be accepted twice.
        if (outcome === 200 || outcome === 'lost') this.accepted.push(action);
        if (outcome === 'cut' || outcome === 'lost') throw new TypeError('Failed to fetch');
        if (outcome === 400 && isAlive()) this.rejected.add(action.id);
        if (outcome !== 200) throw { status: outcome };
        acknowledged.add(action.id);
        return () => {
          // Fails after the message was accepted and removed; the queue may log this but must not
          // send again.
          if (this.random.chance(1 / 5)) throw new Error('the response does not match the local data');
        };
      },
    });
    queue.watchOnLineState(this.dispatch, this.getState);
    return queue;
  }

  #read(key: string): QueuedMessage[] {
    return JSON.parse(this.storage.get(key) ?? '[]');
  }

  #storedIds(user: string): number[] {
    return this.#read(`pendinguseractions-${user}`).map(({ payload }) => (payload as UserAction).id);
  }

  act(): void {
    const action: UserAction = {
      id: ++this.#actionCount,
      user: this.user,
      target: this.random.pick(['a', 'b', 'c', 'd', 'e', 'f']),
      isBlocked: this.random.chance(1 / 20),
    };
    const message: ActionQueueMessage = {
      type: 'action',
      payload: action,
      correlationid: `${action.user}-${action.target}`,
    };
    const instance = this.#instance;
    this.queue.enqueue(message, this.dispatch, this.getState).then(() => {
      if (instance === this.#instance) this.stored.push(action);
    });
  }

  run(): void {
    this.queue.processQueue(this.dispatch, this.getState).catch(() => {});
  }

  /** The pending actions that no proxy blocks, neither themselves nor what they follow on. */
  heldBack(): UserAction[] {
    // Relies on the queue being oldest first. If ana's action on a is blocked, her later one on a
    // is exempt and one on b is returned.
    const blocked = new Set<string>();
    return this.queue.queue.flatMap(({ payload }) => {
      const action = payload as UserAction;
      const key = `${action.user} ${action.target}`;
      if (action.isBlocked && this.hasProxy) blocked.add(key);
      return blocked.has(key) ? [] : action;
    });
  }

  step(): void {
    const step = this.random.int(0, 11);
    if (step < 7) this.act();
    else if (step < 9) this.run();
    else if (step === 9) this.queue = this.#start();
    else if (step === 10) this.signIn(this.random.pick(['ana', 'ben', 'anonymous']));
  }

  signIn(user: string): void {
    this.user = user;
    this.queue.watchOnLineState(this.dispatch, this.getState);
  }
}

/** The id of each person's last action on each target. A visitor's actions may wait in the queues of several people. */
const lastActionIds = (actions: UserAction[]) =>
  Object.fromEntries(
    actions.flatMap(({ user, target, id }) => (user === 'anonymous' ? [] : [[`${user} ${target}`, id]])),
  );

const sortedById = (actions: UserAction[]) => actions.toSorted((one, other) => one.id - other.id);

test('every action reaches the server, once and in order', async () => {
  for (const seed of seeds) {
    const simulation = new Simulation(seed);
    for (let step = 0; step < 40; step += 1) {
      simulation.step();
      await vi.advanceTimersByTimeAsync(simulation.random.pick([0, 3, 50, 700, 3000, 31_000]));
    }
    simulation.isHealthy = true;
    for (const hasProxy of [true, false]) {
      simulation.hasProxy = hasProxy;
      for (const user of ['ana', 'ben', 'anonymous']) {
        simulation.signIn(user);
        // Two losses in a row end a run and move those messages to the back of the next, so
        // several runs are needed while a proxy blocks some.
        for (const _run of hasProxy ? [1, 2, 3, 4] : [1]) {
          // Longer than the 30 seconds for which a failed message is skipped.
          await vi.advanceTimersByTimeAsync(31_000);
          simulation.run();
        }
        await vi.advanceTimersByTimeAsync(31_000);
        expect(simulation.heldBack(), `seed ${seed}: pending messages`).toEqual([]);
      }
    }
    const arrived = new Set(simulation.accepted.map(({ id }) => id));
    const lost = simulation.stored.filter(({ id }) => !arrived.has(id) && !simulation.rejected.has(id));
    expect({ lost, problems: simulation.problems }, `seed ${seed}`).toEqual({ lost: [], problems: [] });
    // Arrivals 3, 5, 3 on one target end with 3 where sorting by id gives 5, which fails; 3, 3, 5
    // passes.
    expect(lastActionIds(simulation.accepted), `seed ${seed}: last action per target`).toEqual(
      lastActionIds(sortedById(simulation.accepted)),
    );
  }
}, 60_000);
