/*
 * Tests the board's store against a fake hub, with fake timers and requests that the tests answer
 * by hand. The requests are kept in the order they were sent, so an index picks one load and the
 * length tells how many there were. Most tests begin with a loaded board, then play the hub or the
 * organiser, answer what the store has asked for, and let time pass before they look at its data.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import type { LiveSessionRealtime } from '#modules/livesession/shared/LiveSessionRealtime.ts';
import type { LiveSession } from '#modules/livesession/shared/liveRecords.ts';
import { BoardStore } from './boardStore.ts';

/**
 * `vi.mock` is moved above the imports, so its factory can use only what is hoisted with it. The
 * fakes are collected here to let a test call the handlers that the store has put on them.
 */
const hubs = vi.hoisted(() => [] as Partial<LiveSessionRealtime>[]);
vi.mock('#modules/livesession/shared/LiveSessionRealtime.ts', () => ({
  LiveSessionRealtime: class {
    constructor() {
      hubs.push(this);
    }
    shutdown() {}
  },
}));

beforeEach(() => {
  // Emptied in place, because the mock goes on pushing to this same array.
  hubs.length = 0;
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

const running: LiveSession = {
  id: 'l1',
  isActive: true,
  liveSessionSteps: [{ id: 'q1', stepKind: 'ClosedQuestion', isActive: true }],
};
const stopped = { ...running, isActive: false };
/**
 * The running live as the platform would return it with this many answers stored.
 */
const withTotal = (total: number): LiveSession => ({
  ...running,
  liveSessionSteps: running.liveSessionSteps!.map((step) => ({
    ...step,
    results: [{ stepResult: { total } }],
  })),
});
/**
 * Even with 0 it lets the callbacks of settled promises run, so it is needed after each `resolve`
 * before the store is read.
 */
const settle = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds);

type Pending = ReturnType<typeof withResolvers<void>>;

/** Each request waits until the test responds to it. */
function pendingRequests<T>() {
  const requests: ReturnType<typeof withResolvers<T>>[] = [];
  // `push` returns the new length, so the first call gives 1 and reads index 0, the request just
  // added.
  const send = () => requests[requests.push(withResolvers<T>()) - 1]!.promise;
  return [requests, send] as const;
}

function openBoard() {
  const [lives, getLiveSession] = pendingRequests<LiveSession>();
  const [passwords, getSecondScreenPwd] = pendingRequests<{ password?: string }>();
  const store = new BoardStore(
    { eventId: 'e1', liveSessionId: 'l1', getLiveSession, getSecondScreenPwd },
    'hub',
  );
  const close = store.open(() => {});
  // Closes the board even when an expectation fails. A test may also close it earlier, since
  // closing twice does no harm.
  onTestFinished(close);
  return { store, lives, passwords, close };
}

/**
 * Leaves exactly one request in each list, so the next load is `lives[1]`.
 */
async function loadedBoard() {
  const board = openBoard();
  board.lives[0]!.resolve(running);
  board.passwords[0]!.resolve({ password: '2468' });
  await settle();
  return board;
}

const sendState = ({ receive }: BoardStore, total: number, isEnded = false) =>
  receive({
    detail: { liveSessionStepId: 'q1', isLiveActive: true, isEnded, data: { total } },
  });

it('drops the responses that were requested before a change', async () => {
  const { store, lives, passwords } = await loadedBoard();
  sendState(store, 1);
  store.update({ ...running, isActive: false }, '1357');
  lives[1]!.resolve(running);
  passwords[1]!.resolve({ password: '2468' });
  await settle();
  expect(store.getData()).toMatchObject({ live: { isActive: false }, password: '1357' });
  // Request 0 was the first load, 1 followed the vote and was dropped as out of date, and 2 is the
  // reload that the change had queued behind it.
  expect(lives).toHaveLength(3);
});

it('shows what it has loaded since the last state, which is old when the hub is out of reach', async () => {
  const { store, lives } = await loadedBoard();
  sendState(store, 1);
  lives.at(-1)!.resolve(withTotal(1));
  await settle();
  // The platform has stored 1 answer and the hub has counted 1, so the state still counts as
  // current.
  expect(store.getData().currentState).toBeDefined();
  store.update(running);
  lives.at(-1)!.resolve(withTotal(5));
  await settle();
  // Now 5 are stored against the hub's 1. The state has fallen behind, and keeping it would hide
  // four votes.
  expect(store.getData()).toMatchObject({ live: withTotal(5), currentState: undefined });
});

it('keeps the votes that arrived while a change was sent', async () => {
  const { store } = await loadedBoard();
  sendState(store, 7);
  // The change was built on a live with 3 answers, while the hub had already counted 7.
  store.update(withTotal(3));
  expect(store.getData().live).toEqual(withTotal(7));
});

// The hub is at 7 and the platform at 3. After 2000 ms the difference may still be a delay in
// storing, so 7 stays; at 10,000 ms the time allowed is used up and 3 is taken.
it.each([
  ['keeps the count while the platform is still storing the answers', 2000, 7],
  ['takes the stored count in the end', 10_000, 3],
])('%s', async (_name, wait, total) => {
  const { store, lives } = await loadedBoard();
  sendState(store, 7);
  lives.at(-1)!.resolve(withTotal(3));
  await settle(wait);
  store.reload();
  lives.at(-1)!.resolve(withTotal(3));
  await settle();
  expect(store.getData().live).toEqual(withTotal(total));
});

it('starts at zero after a reset', async () => {
  const { store, lives } = await loadedBoard();
  sendState(store, 7);
  store.reset();
  // This answers the load sent before the reset, whose response is dropped. Only then does the
  // queued reload send its own request, which is answered after the wait.
  for (const live of lives) live.resolve(withTotal(0));
  await settle();
  lives.at(-1)!.resolve(withTotal(0));
  await settle();
  expect(store.getData().live).toEqual(withTotal(0));
});

it('follows the changes of another board', async () => {
  const { lives } = await loadedBoard();
  hubs[0]!.onRefreshLive!();
  expect(lives).toHaveLength(2);
});

it('shows each of 500 votes at once, and reloads twice for all of them', async () => {
  const { store, lives } = await loadedBoard();
  for (let total = 1; total <= 500; total++) {
    sendState(store, total);
    expect(store.getData().live?.liveSessionSteps?.[0]?.results).toEqual([{ stepResult: { total } }]);
    lives.at(-1)!.resolve(running);
    await settle(1);
  }
  await settle(5000);
  // The votes take about 500 ms together, well within the 2000 ms interval: one load at the first
  // vote and one when the interval ends, after the board's first.
  expect(lives).toHaveLength(1 + 2);
});

it('keeps results that arrived during a reload, and reloads at once when a step ends', async () => {
  const { store, lives } = await loadedBoard();
  sendState(store, 1);
  sendState(store, 2, true);
  sendState(store, 3, true);
  lives[1]!.resolve(running);
  await settle();
  // The response holds no results, but newer states came in while it was on its way, so the last
  // of them is laid over it.
  expect(store.getData().live?.liveSessionSteps?.[0]?.results).toEqual([{ stepResult: { total: 3 } }]);
  // Both ended states arrived during request 1 and share the one reload that follows it.
  expect(lives).toHaveLength(3);
});

it.each([
  ['is refused', true],
  ['never comes', false],
])('opens and goes on loading although the access code %s', async (_name, isRefused) => {
  const { store, lives, passwords } = openBoard();
  if (isRefused) passwords[0]!.reject(new Response(null, { status: 403 }));
  lives[0]!.resolve(running);
  await settle();
  expect(store.getData()).toMatchObject({ live: running, hasFailed: false });
  store.update(running);
  // The second request shows that loading the live doesn't wait for the code.
  expect(lives).toHaveLength(2);
});

it('starts over after a failed first load', async () => {
  const { store, lives } = openBoard();
  lives[0]!.reject(new Error('offline'));
  await settle();
  // Set only because no live is shown yet; a later failure is logged and leaves the live in place.
  expect(store.getData().hasFailed).toBe(true);
  store.retry();
  lives[1]!.resolve(running);
  await settle(2000);
  expect(store.getData()).toMatchObject({ hasFailed: false, live: running });
});

it('does not connect to the hub for a live that arrives after the board has closed', async () => {
  const { lives, close } = openBoard();
  close();
  lives[0]!.resolve(running);
  await settle(2000);
  // The response still arrives, but the store connects only while somebody listens for its
  // changes.
  expect(hubs).toEqual([]);
});

const lost = ({ reject }: Pending) => reject(new Error('cut'));

// With no response at all, the store asks for the live after 5000 ms. A rejected request makes it
// ask at once, hence the wait of 0, and what the live then shows decides between success and
// failure.
it.each([
  ['ends when the live shows it, though no response comes', () => {}, 5000, stopped, true],
  ['succeeds when only its response was lost', lost, 0, stopped, true],
  ['fails when the live has not changed', lost, 0, running, false],
])('a change %s', async (_name, respond, wait, live, isDone) => {
  const { store, lives } = await loadedBoard();
  const request = withResolvers<void>();
  const outcome = store
    .settle(request.promise, ({ isActive }) => !isActive)
    .then(
      () => true,
      () => false,
    );
  respond(request);
  await settle(wait);
  lives.at(-1)!.resolve(live);
  expect(await outcome).toBe(isDone);
});

it('does not take what a live showed before a change for its effect', async () => {
  const { store } = await loadedBoard();
  const request = withResolvers<void>();
  // The live is active from the start, so the condition holds before the request has done
  // anything. Only the request's own outcome may count then.
  const outcome = store.settle(request.promise, ({ isActive }) => Boolean(isActive));
  sendState(store, 1);
  request.reject(new Error('refused'));
  await expect(outcome).rejects.toThrow('refused');
});
