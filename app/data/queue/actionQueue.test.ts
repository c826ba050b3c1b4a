import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { ActionQueue } from './actionQueue.ts';
import type { ActionQueueMessage } from './queueMessages.ts';

/** The rules of a run; what they add up to is held by the generated sequences beside this file. */

const dispatch = (() => {}) as unknown as AppDispatch;
const getState = () => ({}) as AppState;
const liveKey = 'pendinguseractions-anonymous';
const deadKey = 'pendinguseractions-deadqueue-anonymous';

let stored: Map<string, ActionQueueMessage[]>;
let failingWrites: number;
let queue: ActionQueue;
let tried: string[];

beforeEach(() => {
  vi.useFakeTimers();
  stored = new Map();
  failingWrites = 0;
  tried = [];
  queue = new ActionQueue({
    load: async (key) => structuredClone(stored.get(key)),
    save: async (key, messages) => {
      if (key === liveKey && failingWrites-- > 0) throw new Error('full');
      stored.set(key, structuredClone([...messages]));
    },
  });
  // The payload tells the server's answer.
  queue.registerHandlers({
    deed: async ({ payload, correlationid }, flags) => {
      tried.push(`${correlationid}:${payload}`);
      flags.syncUser = true;
      if (payload === 'cut') throw new Error('Failed to fetch');
      if (payload !== 200) throw { result: { status: payload } };
      return undefined;
    },
  });
});
afterEach(() => vi.useRealTimers());

const act = (correlationid: string, payload: unknown, type = 'deed') =>
  queue.enqueue({ type, payload, correlationid }, dispatch, getState, false);
const run = () => queue.processQueue(dispatch, getState);
const waiting = () => queue.queue.map(({ correlationid }) => correlationid);

it.each<[what: string, deeds: [string, unknown, string?][], triedIds: string, left: string, dead: string]>([
  [
    'goes on behind a refusal for good',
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
    'holds back what follows a failure on the same thing',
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
    'ends at a lost sign-in',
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
    'ends without a connection, keeping the order',
    [
      ['a', 500],
      ['b', 'cut'],
      ['c', 200],
    ],
    'a b',
    'a b c',
    '',
  ],
  [
    'ends at a message that nobody handles',
    [
      ['a', 200, 'unknown'],
      ['b', 200],
    ],
    '',
    'a b',
    '',
  ],
])('a run %s', async (_what, deeds, triedIds, left, dead) => {
  const hook = vi.fn();
  queue.onQueueProcessed = hook;
  for (const deed of deeds) await act(...deed);
  const isComplete = await run().then(
    () => true,
    () => false,
  );
  expect(tried.map((entry) => entry[0]).join(' ')).toBe(triedIds);
  expect(waiting().join(' ')).toBe(left);
  expect(queue.deadqueue.map(({ correlationid }) => correlationid).join(' ')).toBe(dead);
  expect([stored.get(liveKey), stored.get(deadKey)]).toEqual([queue.queue, queue.deadqueue]);
  const flags = triedIds ? { syncUser: true } : {};
  expect(hook).toHaveBeenCalledExactlyOnceWith(
    isComplete ? null : expect.anything(),
    flags,
    dispatch,
    getState,
  );
});

it('tries a failed message again after 30 seconds, also when the clock was put back', async () => {
  await act('a', 500);
  await run();
  vi.advanceTimersByTime(10_000);
  await run();
  expect([tried.length, queue.queue[0]?.retry]).toEqual([1, 1]);
  vi.advanceTimersByTime(20_000);
  await run();
  expect([tried.length, queue.queue[0]?.retry]).toEqual([2, 2]);
  vi.setSystemTime(Date.now() - 3_600_000);
  await run();
  expect(tried).toHaveLength(3);
});

it('runs once after a burst of actions, and again for what is done meanwhile', async () => {
  const announced: unknown[] = [];
  queue.queueProcessing$.subscribe((isRunning) => announced.push(isRunning));
  queue.queueCount$.subscribe((count) => announced.push(count));
  queue.registerHandlers({
    slow: () => {
      if (queue.getQueueCount() < 3) act('late', 200);
      return new Promise((resolve) => setTimeout(() => resolve(undefined), 500));
    },
  });
  for (const id of ['a', 'b']) {
    await queue.enqueue({ type: 'slow', payload: 1, correlationid: id }, dispatch, getState);
    await vi.advanceTimersByTimeAsync(900);
  }
  expect(announced).toEqual([1, 2]);
  await vi.advanceTimersByTimeAsync(2000);
  expect(tried).toEqual(['late:200', 'late:200']);
  expect(announced).toEqual([1, 2, true, 3, 2, 3, 2, 2, false, true, 1, 0, 0, false]);
});

it('writes again when storage refuses, and gives up without an error', async () => {
  failingWrites = 3;
  await act('a', 200);
  expect(stored.get(liveKey)).toHaveLength(1);
  failingWrites = 4;
  await act('b', 200);
  expect(stored.get(liveKey)).toHaveLength(1);
  await act('c', 200);
  expect(stored.get(liveKey)).toHaveLength(3);
});

it('offers refused messages again behind the others', async () => {
  await act('a', 400);
  await run();
  await act('b', 200);
  await queue.retryDeadQueue(dispatch, getState);
  expect(tried).toEqual(['a:400', 'b:200', 'a:400']);
});
