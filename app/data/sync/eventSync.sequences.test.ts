/*
 * Runs the real `coreSync` against a server simulated in memory. `Simulation` holds the server's
 * records and answers the requests, with random order, edits and failures; `runSequence` applies
 * twelve random steps to it, then syncs once without disturbance and compares each collection by
 * id and text. The random numbers come from the seed and the clock is faked, so that a seed
 * repeats its sequence.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getEventRepository, setDefaultAdapter } from '#app/data/storage/localRepositories.ts';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import { coreSync } from './eventSync.ts';
import { clearLastSync } from './eventSyncPolicy.ts';

/**
 * Randomized test: server edits, network failures, app restarts and rebuilds in random order. After any
 * sequence, a successful sync must leave the local data equal to the server's. A failure reports its seed.
 */
const seeds = Array.from({ length: 40 }, (_none, index) => index + 1);

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2030-05-01T08:00:00'), toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
  setDefaultAdapter(null);
});

interface ServerRecord {
  id: string;
  text: number;
  validFrom: string;
}

/** API path by local collection name. */
const paths = {
  sessions: 'session',
  speakers: 'speaker',
  eventthemes: 'eventtheme',
  templates: '',
  fieldtemplates: '',
} as const;
type Kind = keyof typeof paths;

class Simulation {
  readonly random;
  readonly records = new Map<Kind, Map<string, ServerRecord>>();
  readonly removed: { path: string; id: string; at: string }[] = [];
  /** Probability that a request fails. */
  failureChance = 0;
  /** Maximum number of server edits while a request is in flight. */
  editsPerRequest = 4;
  #edits = 0;

  /**
   * Up to 2000 edits on five kinds with 500 ids each often give a collection more than 100
   * records, so that its sync needs several pages.
   */
  constructor(seed: number) {
    this.random = randomFor(`event sync ${seed}`);
    for (const kind of Object.keys(paths) as Kind[]) this.records.set(kind, new Map());
    for (let count = this.random.int(0, 2000); count > 0; count--) this.edit();
    const adapter = memoryAdapter();
    setDefaultAdapter(() => adapter);
  }

  /**
   * Adds, changes or removes a record on the server. Skips the cases that only a rebuild repairs: removed
   * templates, and removals during a paged sync.
   */
  edit(mayRemove = true): void {
    vi.advanceTimersByTime(this.random.int(0, 5000));
    const kind = this.random.pick(Object.keys(paths) as Kind[]);
    const records = this.records.get(kind)!;
    const id = `${kind}-${this.random.int(1, 500)}`;
    // A removed id can return with a later edit while its entry stays in `removed`, so a sync may
    // get the same id as both removed and changed.
    if (mayRemove && records.has(id) && paths[kind] && this.random.chance(0.3)) {
      records.delete(id);
      this.removed.push({ path: paths[kind], id, at: new Date().toISOString() });
    } else {
      // A number that is used once tells each version of a record from the others, so a stale copy
      // can't pass the comparison.
      records.set(id, { id, text: this.#edits++, validFrom: new Date().toISOString() });
    }
  }

  /**
   * The data is read after the delay and the edits, so the answer holds what changed while the
   * request was under way. The edits also stay when the request then fails. The clone keeps the
   * sync from altering the server's records.
   */
  async #respond<T>(read: () => T): Promise<T> {
    // Requests that are sent together reach the server in any order.
    for (let turns = this.random.int(0, 20); turns > 0; turns--) await undefined;
    for (let edits = this.random.int(0, this.editsPerRequest); edits > 0; edits--) this.edit(false);
    if (this.random.chance(this.failureChance)) throw new Error('cut off');
    return structuredClone(read());
  }

  #changed(kind: Kind, since: string | undefined): ServerRecord[] {
    // ISO dates in UTC sort as text in order of time. Converting `since` first brings it to the
    // same form as `validFrom`.
    const from = since ? new Date(since).toISOString() : '';
    return [...this.records.get(kind)!.values()].filter(({ validFrom }) => validFrom > from);
  }

  readonly requestManagers = {
    apiFront: {
      eventId: 'event',
      getJson: () =>
        this.#respond(() => ({
          id: 'event',
          configuration: { content: { hasSessions: true, hasSpeakers: true, hasEventThemes: true } },
        })),
    },
    apiv2: {
      getEventJson: (url: string) =>
        this.#respond(() => {
          // `a/removed?x=2030-05-01` gives the path `a/removed` and the date `2030-05-01`.
          const [path = '', since = ''] = url.split(/\?.*?=/);
          if (path === 'fieldstemplates') {
            const changed = this.#changed('fieldtemplates', since.replace(/&.*/, ''));
            return changed.map(({ validFrom: _none, ...undated }) => ({
              ...undated,
              entityName: undated.id,
            }));
          }
          if (path.includes('/removed')) {
            const from = new Date(since).toISOString();
            return this.removed.filter((entry) => path.startsWith(`${entry.path}/`) && entry.at >= from);
          }
          const isEvent = path.includes('/event/');
          // Each template belongs to one application by its last digit: `templates-12` is in the
          // event's list, `templates-7` in the companion's.
          return this.#changed('templates', since).filter(({ id }) => /[02468]$/.test(id) === isEvent);
        }),
      postEventJson: (url: string, body: string) =>
        this.#respond(() => {
          const { page, expression } = JSON.parse(body);
          // A query for anything else, such as the surveys, finds no kind and gets an empty list.
          const kind = Object.entries(paths).find(([, path]) => path && url.startsWith(`${path}/`))?.[0];
          const changed = kind ? this.#changed(kind as Kind, expression?.val) : [];
          if (page.returnTotalCount) return { page: [], totalCount: changed.length };
          return changed.slice(page.index * page.size, (page.index + 1) * page.size);
        }),
    },
  } as unknown as RequestManagers;
}

const state = { appMetaData: {}, user: {}, event: {} } as AppState;
const dispatch = ((action: unknown) => action) as AppDispatch;

const contentOf = (records: Iterable<object>) =>
  Object.fromEntries(
    [...records].map((record) => [(record as ServerRecord).id, (record as ServerRecord).text]).sort(),
  );

async function runSequence(seed: number): Promise<void> {
  const simulation = new Simulation(seed);
  const { random } = simulation;
  let repository: EventRepository = await getEventRepository('event').ready;
  const sync = async (force: boolean) => {
    clearLastSync();
    vi.advanceTimersByTime(random.int(0, 2000));
    const run = coreSync(simulation.requestManagers, 'event', repository, force, dispatch, () => state);
    // A rebuild returns a new repository; after a failure the assignment is not reached and the
    // old one stays in use.
    repository = (await run).eventData;
  };

  for (let step = 0; step < 12; step++) {
    simulation.failureChance = random.pick([0, 0.02, 0.1]);
    // Of ten rolls, three edit the server, one saves, one opens the repository anew and five sync,
    // about a fifth of these as rebuilds. A failed sync is ignored here, since the next steps
    // build on whatever it leaves behind.
    const roll = random.int(1, 10);
    if (roll <= 3) for (let edits = random.int(1, 300); edits > 0; edits--) simulation.edit();
    else if (roll === 4) await repository.save();
    else if (roll === 5) repository = await getEventRepository('event').ready;
    else await sync(random.chance(0.2)).catch(() => {});
  }
  simulation.failureChance = 0;
  simulation.editsPerRequest = 0;
  // This sync is not forced, because a rebuild would cover up a gap left by the earlier steps.
  await sync(false);

  for (const [kind, records] of simulation.records) {
    const message = `${kind} of seed ${seed}`;
    expect(contentOf(repository[kind].data), message).toEqual(contentOf(records.values()));
  }
}

test('a successful sync matches the server after any sequence of edits and failures', async () => {
  // One after the other, because they share the clock and the default adapter.
  for (const seed of seeds) await runSequence(seed);
}, 60_000);
