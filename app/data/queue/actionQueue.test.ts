/*
 * Checks single runs of ActionQueue against storage in memory and a handler that plays the server
 * and answers with the status in the payload. Before each test the clock, the two stored lists,
 * the queue and the attempts log are made anew. Many tests queue with the enqueue helper, which
 * starts no run, then call run themselves and compare attempts, the queue's lists and the storage.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { ActionQueue } from './actionQueue.ts';
import type { QueuedMessage } from './queueMessages.ts';

/** The rules of a single run. The randomized test next to this file covers how they combine. */

const dispatch = (() => {}) as unknown as AppDispatch;
const getState = () => ({}) as AppState;
const liveKey = 'pendinguseractions-anonymous';
const deadKey = 'pendinguseractions-deadqueue-anonymous';

let stored: Map<string, QueuedMessage[]>;
let failingWrites: number;
let queue: ActionQueue;
let attempts: string[];

beforeEach(() => {
  vi.useFakeTimers();
  stored = new Map([
    [liveKey, []],
    [deadKey, []],
  ]);
  failingWrites = 0;
  attempts = [];
  const without = (key: string, { id }: QueuedMessage) =>
    stored.get(key)?.filter((other) => other.id !== id) ?? [];
  queue = new ActionQueue({
    // Copies on loading and saving, as real storage does. The queue changes retry and lastTry in
    // place, and with shared objects a missing save would go unnoticed.
    load: async (key) => structuredClone(stored.get(key) ?? []),
    save: async (key, message) => {
      // Counts saves to the live list: set to 3, three of them fail and the fourth succeeds.
      if (key === liveKey && failingWrites-- > 0) throw new Error('full');
      const messages = [...without(key, message), structuredClone(message)];
      stored.set(
        key,
        messages.toSorted((one, other) => one.queuedAt - other.queuedAt),
      );
    },
    remove: async (key, message) => void stored.set(key, without(key, message)),
  });
  // The payload is the status that the fake server responds with.
  queue.registerHandlers({
    action: async ({ payload, correlationid }, flags) => {
      attempts.push(`${correlationid}:${payload}`);
      flags.syncUser = true;
      if (payload === 'cut') throw new Error('Failed to fetch');
      if (payload !== 200) throw { result: { status: payload } };
      return undefined;
    },
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const enqueue = (correlationid: string, payload: unknown, type = 'action') =>
  queue.enqueue({ type, payload, correlationid }, dispatch, getState, false);
const run = () => queue.processQueue(dispatch, getState);
const pendingIds = () => queue.queue.map(({ correlationid }) => correlationid);

// Each row gives the arguments for enqueue and then the correlation ids attempted, still pending
// and dead, in order. In the row that leaves 'a a c d', the second a is held back by the first, b
// succeeds and clears the first loss, c is lost, and the 500 for d is a response, so c's loss does
// not end the run with an error.
it.each<
  [what: string, actions: [string, unknown, string?][], attemptedIds: string, remaining: string, dead: string]
>([
  [
    'continues after a permanent rejection',
    [
      ['a', 400],
      ['a', 200],
      ['b', 404],
    ],
    'a a b',
    '',
    'a b',
  ],
  [
    'defers messages with the correlation id of a failed one',
    [
      ['a', 500],
      ['b', 200],
      ['a', 200],
    ],
    'a b',
    'a a',
    '',
  ],
  [
    'stops at a 401',
    [
      ['a', 200],
      ['b', 401],
      ['c', 200],
    ],
    'a b',
    'b c',
    '',
  ],
  [
    'goes on after a message without a response, and keeps the order of those that belong together',
    [
      ['a', 'cut'],
      ['a', 200],
      ['b', 200],
      ['c', 'cut'],
      ['d', 500],
    ],
    'a b c d',
    'a a c d',
    '',
  ],
  [
    'stops after two messages without a response, since the network is gone',
    [
      ['a', 500],
      ['b', 'cut'],
      ['c', 'cut'],
      ['d', 200],
    ],
    'a b c',
    'a b c d',
    '',
  ],
  [
    'goes on after a message without a handler',
    [
      ['a', 200, 'unknown'],
      ['b', 200],
    ],
    'b',
    'a',
    '',
  ],
])('a run %s', async (_what, actions, attemptedIds, remaining, dead) => {
  const hook = vi.fn();
  queue.onQueueProcessed = hook;
  for (const action of actions) await enqueue(...action);
  const isComplete = await run().then(
    () => true,
    () => false,
  );
  // Takes the first character, so the ids in the table must be single letters.
  expect(attempts.map((entry) => entry[0]).join(' ')).toBe(attemptedIds);
  expect(pendingIds().join(' ')).toBe(remaining);
  expect(queue.deadqueue.map(({ correlationid }) => correlationid).join(' ')).toBe(dead);
  expect([stored.get(liveKey), stored.get(deadKey)]).toEqual([queue.queue, queue.deadqueue]);
  const flags = attemptedIds ? { syncUser: true } : {};
  expect(hook).toHaveBeenCalledExactlyOnceWith(
    isComplete ? null : expect.anything(),
    flags,
    dispatch,
    getState,
  );
});

// Run 1 loses a, d and e and stops there, with b and c sent. Run 2 starts with f, g and h, which
// have not been tried, then loses a and d. Only the four without a response are left, and run 3
// cannot change that.
it('sends all others in a few runs, whichever messages never get a response', async () => {
  for (const id of 'abcdefgh') await enqueue(id, 'adeg'.includes(id) ? 'cut' : 200);
  for (const _run of [1, 2, 3]) await run().catch(() => {});
  expect(pendingIds().join('')).toBe('adeg');
});

it('holds back what the server would refuse without an earlier message', async () => {
  await enqueue('consent', 'cut');
  await queue.enqueue({ type: 'action', payload: 200, after: 'consent' }, dispatch, getState, false);
  await enqueue('b', 200);
  for (const _run of [1, 2]) await run().catch(() => {});
  expect(attempts).toEqual(['consent:cut', 'b:200', 'consent:cut']);
});

it('sends what takes a consent back after what needed it, unless that fails again and again', async () => {
  await queue.enqueue({ type: 'action', payload: 'cut', after: 'consent' }, dispatch, getState, false);
  await enqueue('consent', 200);
  await enqueue('b', 200);
  // The first message has lost 1, then 2 responses, and below 3 the withdrawal waits. The third
  // run makes it 3, so consent is sent in that same run.
  for (const _run of [1, 2]) await run().catch(() => {});
  expect(attempts).toEqual(['undefined:cut', 'b:200', 'undefined:cut']);
  await run().catch(() => {});
  expect(attempts.slice(3)).toEqual(['undefined:cut', 'consent:200']);
});

it('forgets a message that the user takes back while it is refused once more', async () => {
  queue.registerHandlers({
    refused: async () => {
      // Removed while the request is under way. The 409 would otherwise put the message back with
      // a higher retry; the queue first checks that it is still pending.
      await queue.discard(queue.queue[0]!);
      throw { status: 409 };
    },
  });
  await enqueue('a', 1, 'refused');
  await run();
  expect([queue.queue, stored.get(liveKey)]).toEqual([[], []]);
});

it('retries a failed message after 30 seconds, or at once if the clock was set back', async () => {
  await enqueue('a', 500);
  await run();
  vi.advanceTimersByTime(10_000);
  await run();
  expect([attempts.length, queue.queue[0]?.retry]).toEqual([1, 1]);
  // Makes exactly 30 seconds since the attempt, at which the message counts as due again.
  vi.advanceTimersByTime(20_000);
  await run();
  expect([attempts.length, queue.queue[0]?.retry]).toEqual([2, 2]);
  // The last try now lies an hour ahead; a negative age does not count as recent.
  vi.setSystemTime(Date.now() - 3_600_000);
  await run();
  expect(attempts).toHaveLength(3);
});

it('runs once after a burst of actions, and again for actions queued during the run', async () => {
  const emitted: unknown[] = [];
  queue.queueProcessing$.subscribe((isRunning) => emitted.push(isRunning));
  queue.queueCount$.subscribe((count) => emitted.push(count));
  queue.registerHandlers({
    slow: () => {
      if (queue.getQueueCount() < 3) enqueue('late', 200);
      return new Promise((resolve) => setTimeout(() => resolve(undefined), 500));
    },
  });
  for (const id of ['a', 'b']) {
    await queue.enqueue({ type: 'slow', payload: 1, correlationid: id }, dispatch, getState);
    await vi.advanceTimersByTimeAsync(900);
  }
  // 900 ms is less than the debounce of 1000, so the second action has postponed the run.
  expect(emitted).toEqual([1, 2]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(attempts).toEqual(['late:200', 'late:200']);
  // The first false follows a count of 2 for the late messages, which were queued without asking
  // for a run: the end of the first run starts the second. The repeated 2 and 0 are the counts
  // emitted once more after the hook.
  expect(emitted).toEqual([1, 2, true, 3, 2, 3, 2, 2, false, true, 1, 0, 0, false]);
});

it('retries a failed storage write, then rejects the message and never sends it', async () => {
  failingWrites = 3;
  await enqueue('a', 200);
  // One failure more than a save survives; the message must then be absent from the queue too, or
  // run would send it.
  failingWrites = 4;
  await expect(enqueue('b', 200)).rejects.toThrow('full');
  await enqueue('c', 200);
  await run();
  expect(attempts).toEqual(['a:200', 'c:200']);
});

it('runs again for an action queued during a run that fails', async () => {
  let isReachable = false;
  queue.registerHandlers({
    swallowed: async () => {
      if (isReachable) return undefined;
      isReachable = true;
      await enqueue('later', 200);
      throw new Error('request timeout');
    },
  });
  await enqueue('a', 1, 'swallowed');
  await expect(run()).rejects.toThrow('request timeout');
  // Already the second run, which is started before the first one rejects.
  await queue.queueProcessing;
  expect([attempts, pendingIds()]).toEqual([['later:200'], []]);
});

it('sends again what loses its response while the network returns', async () => {
  // Must come before watchOnLineState, which listens to nothing when there is no window.
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('navigator', {});
  queue.watchOnLineState(dispatch, getState);
  const send = vi
    .fn(async () => undefined)
    .mockImplementationOnce(async () => {
      window.dispatchEvent(new Event('online'));
      throw new Error('Failed to fetch');
    });
  queue.registerHandlers({ interrupted: send });
  await enqueue('a', 1, 'interrupted');
  await enqueue('b', 200);
  await run();
  await vi.waitFor(() => expect(pendingIds()).toEqual([]));
  expect([send.mock.calls.length, attempts]).toEqual([2, ['b:200']]);
});

it('takes over what a visitor did before signing in, and nothing that somebody else may have left', async () => {
  await enqueue('refused', 400);
  await run();
  const left = { type: 'action', payload: 200, correlationid: 'left', id: 'left', queuedAt: 1 };
  // Put straight into storage and without a visit, so it does not belong to the current one.
  for (const list of stored.values()) list.push(left);
  await enqueue('a', 200);
  queue.getUserId = () => 'ada';
  await enqueue('b', 200);
  queue.watchOnLineState(dispatch, getState);
  queue.watchOnLineState(dispatch, getState);
  await vi.advanceTimersByTimeAsync(2000);
  expect(attempts.toSorted()).toEqual(['a:200', 'b:200', 'refused:400']);
  expect([stored.get(liveKey), stored.get(deadKey)]).toEqual([[left], [left]]);
  expect(queue.deadqueue.map(({ correlationid }) => correlationid)).toEqual(['refused']);
});

it('retries dead messages after the pending ones', async () => {
  await enqueue('a', 400);
  await run();
  await enqueue('b', 200);
  await queue.retryDeadQueue(dispatch, getState);
  expect(attempts).toEqual(['a:400', 'b:200', 'a:400']);
});

it('loads the handlers for a message that has none, and keeps the message while they cannot be loaded', async () => {
  const late = vi.fn(async () => undefined);
  queue.loadHandlers = () => Promise.reject(new Error('Failed to fetch'));
  await enqueue('a', 200, 'late');
  await expect(run()).rejects.toThrow('Failed to fetch');
  expect(pendingIds()).toEqual(['a']);

  queue.loadHandlers = async () => queue.registerHandlers({ late });
  // No time has to pass: failing to load handlers sets no lastTry.
  await run();
  expect(late).toHaveBeenCalledOnce();
  expect(pendingIds()).toEqual([]);
});
