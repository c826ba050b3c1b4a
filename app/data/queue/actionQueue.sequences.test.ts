import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import { ActionQueue } from './actionQueue.ts';
import type { ActionQueueMessage } from './queueMessages.ts';

/**
 * People act, networks fail, phones die and change hands, in random order. Whatever happens, the server ends up
 * with everything that was done. A failure names its seed: put it into `seeds` to run that sequence alone.
 */
const seeds = Array.from({ length: 400 }, (_none, index) => index + 1);

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

interface Deed {
  id: number;
  person: string;
  /** What it sets; a later deed on the same thing replaces it. */
  thing: string;
}

const after = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

class World {
  readonly random;
  readonly storage = new Map<string, string>();
  readonly stored: Deed[] = [];
  readonly accepted: Deed[] = [];
  readonly refused = new Set<number>();
  readonly problems: string[] = [];
  isHealthy = false;
  person = 'ana';
  #deeds = 0;
  #life = 0;
  queue: ActionQueue;

  constructor(seed: number) {
    this.random = randomFor(`action queue ${seed}`);
    this.queue = this.#start();
  }

  readonly getState = () => ({ person: this.person }) as unknown as AppState;
  readonly dispatch = (() => {}) as unknown as AppDispatch;

  /** A new life of the app; what the one before still does changes nothing any more. */
  #start(): ActionQueue {
    this.#life += 1;
    const life = this.#life;
    const isAlive = () => life === this.#life;
    const acknowledged = new Set<number>();
    let failedWrites = 0;

    const queue = new ActionQueue({
      load: async (key) => {
        await after(this.random.int(0, 19));
        return JSON.parse(this.storage.get(key) ?? '[]');
      },
      save: async (key, messages) => {
        const text = JSON.stringify(messages);
        await after(this.random.int(0, 4));
        // Never more failures in a row than a save has tries.
        if (!key.includes('deadqueue')) {
          const fails = failedWrites < 3 && this.random.chance(1 / 5);
          failedWrites = fails ? failedWrites + 1 : 0;
          if (fails) throw new Error('storage is full');
        }
        if (isAlive()) this.storage.set(key, text);
      },
    });
    queue.getUserId = (state) => (state as unknown as World).person;
    queue.registerHandlers({
      deed: async ({ payload }) => {
        const deed = payload as Deed;
        if (!isAlive()) return new Promise(() => {});
        if (acknowledged.has(deed.id)) this.problems.push(`${deed.id} is sent again`);
        const waiting = this.#storedIds(deed.person);
        if (waiting.some((id) => acknowledged.has(id))) {
          this.problems.push(`a restart at ${deed.id} would send accepted deeds again`);
        }
        if (deed.person !== this.person) this.problems.push(`${deed.id} is sent as ${this.person}`);
        const outcome = this.isHealthy
          ? 200
          : this.random.pick([200, 200, 200, 400, 401, 500, 503, 'cut', 'lost']);
        await after(this.random.int(0, 399));
        if (outcome === 200 || outcome === 'lost') this.accepted.push(deed);
        if (outcome === 'cut' || outcome === 'lost') throw new TypeError('Failed to fetch');
        if (outcome === 400 && isAlive()) this.refused.add(deed.id);
        if (outcome !== 200) throw { status: outcome };
        acknowledged.add(deed.id);
        return () => {
          if (this.random.chance(1 / 5)) throw new Error('the answer does not fit the local data');
        };
      },
    });
    queue.watchOnLineState(this.dispatch, this.getState);
    return queue;
  }

  #storedIds(person: string): number[] {
    const stored = JSON.parse(this.storage.get(`pendinguseractions-${person}`) ?? '[]');
    return stored.map(({ payload }: { payload: Deed }) => payload.id);
  }

  act(): void {
    const deed: Deed = { id: ++this.#deeds, person: this.person, thing: this.random.pick(['a', 'b', 'c']) };
    const message: ActionQueueMessage = {
      type: 'deed',
      payload: deed,
      correlationid: `${deed.person}-${deed.thing}`,
    };
    const life = this.#life;
    this.queue.enqueue(message, this.dispatch, this.getState).then(() => {
      if (life === this.#life) this.stored.push(deed);
    });
  }

  run(): void {
    this.queue.processQueue(this.dispatch, this.getState).catch(() => {});
  }

  step(): void {
    const step = this.random.int(0, 11);
    if (step < 7) this.act();
    else if (step < 9) this.run();
    else if (step === 9) this.queue = this.#start();
    else if (step === 10) this.signIn(this.random.pick(['ana', 'ben', 'anonymous']));
  }

  signIn(person: string): void {
    this.person = person;
    this.queue.watchOnLineState(this.dispatch, this.getState);
  }
}

/** The last deed on every thing, in the order given. */
const outcomeOf = (deeds: Deed[]) =>
  Object.fromEntries(deeds.map(({ person, thing, id }) => [`${person} ${thing}`, id]));

const inOrderOfDeeds = (deeds: Deed[]) => deeds.toSorted((one, other) => one.id - other.id);

test('everything done reaches the server, once and in order', async () => {
  for (const seed of seeds) {
    const world = new World(seed);
    for (let step = 0; step < 40; step += 1) {
      world.step();
      await vi.advanceTimersByTimeAsync(world.random.pick([0, 3, 50, 700, 3000, 31_000]));
    }
    world.isHealthy = true;
    for (const person of ['ana', 'ben', 'anonymous']) {
      await vi.advanceTimersByTimeAsync(31_000);
      world.signIn(person);
      world.run();
      await vi.advanceTimersByTimeAsync(31_000);
      expect(world.queue.getQueueCount(), `seed ${seed}: what still waits`).toBe(0);
    }
    const arrived = new Set(world.accepted.map(({ id }) => id));
    const lost = world.stored.filter(({ id }) => !arrived.has(id) && !world.refused.has(id));
    expect({ lost, problems: world.problems }, `seed ${seed}`).toEqual({ lost: [], problems: [] });
    expect(outcomeOf(world.accepted), `seed ${seed}: the last choices`).toEqual(
      outcomeOf(inOrderOfDeeds(world.accepted)),
    );
  }
}, 60_000);
