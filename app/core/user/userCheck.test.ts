// @vitest-environment jsdom
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { guardUnload } from '#app/components/overlays/navigationGuards.ts';
import { storeFactory } from '#app/core/store.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { actionQueue } from '#app/data/queue/actionQueueService.ts';
import { stampSync } from '#app/data/sync/lastSyncs.ts';
import { userSync } from '#app/data/sync/userSync.ts';
import { fakeManagers, fakePages, fakeSignIn, storePerson } from '#app/testing/fakeCore.ts';
import type { EventDetail, Person } from '#app/types/records.ts';
import { actions, setOnUserSigned } from './userService.ts';

/**
 * `vi.mock` is hoisted above the imports, so its factory can use this mock only if it is hoisted
 * too.
 */
const toasts = vi.hoisted(() => vi.fn());
vi.mock('#app/components/overlays/renderToast.ts', () => ({ renderToast: toasts }));
// Resolves without stamping a sync date, so a bootstrap doesn't count its first sync as done.
vi.mock('#app/data/sync/userSync.ts', () => ({ userSync: vi.fn(async () => true) }));

const event: EventDetail = { id: 'E1', tinyUrl: 'demo' };
const ada: Person = { id: 'P1', firstname: 'Ada', lastname: 'Lovelace' };
const bo: Person = { id: 'P2', mail: 'bo@example.com' };
/**
 * Rejects as `fetch` does when no response arrives, unlike a refusal, which carries a `status`.
 */
const offline = () => Promise.reject(new TypeError('no network'));

beforeEach(() => {
  localStorage.clear();
  toasts.mockClear();
  fakePages();
});

function openStore(signIn = fakeSignIn('account-1')) {
  const requestManagers = fakeManagers(signIn);
  const store = storeFactory({
    event: { detail: event, eventid: 'E1', requestManagers, eventReady: true },
  });
  return { store, signIn, check: () => store.dispatch(actions.checkCurrentUser()) };
}

/**
 * Stores what `rememberedUser.ts` reads for `E1`. The keys of `more` are suffixes: `{ '-subject':
 * 'account-2' }` replaces the value of `E1-currentuser-subject`.
 */
const remember = (more = {}) => {
  const stored = { '': 'P1', '-details': JSON.stringify(ada), '-subject': 'account-1', ...more };
  for (const [key, text] of Object.entries(stored)) localStorage.setItem(`E1-currentuser${key}`, text);
};

type MeResponse = () => Promise<Person | null>;
const respondsWith =
  (person: Person | null): MeResponse =>
  async () =>
    person;

// `server` lists the responses of `me` in order, and its length is also the expected number of
// calls. In the first case no id is remembered, so `getRememberedId` returns the subject
// `account-1`, under which the person was stored. In the last, the subject differs from
// `account-2`, so the remembered id and details are forgotten and nothing is left to fall back on.
it.each<[string, { before?: () => unknown; server: MeResponse[]; found: string | null; renewals?: number }]>([
  [
    'the device',
    { before: () => storePerson('E1', { ...ada, id: 'account-1' }), server: [], found: 'account-1' },
  ],
  ['the server', { server: [respondsWith(ada)], found: 'P1' }],
  [
    'the server, with a new token',
    { server: [respondsWith(null), respondsWith(ada)], found: 'P1', renewals: 1 },
  ],
  ['the cached response, offline', { before: remember, server: [offline], found: 'P1' }],
  [
    'the cached response, when the server returns no user',
    { before: remember, server: [respondsWith(null), respondsWith(null)], found: 'P1', renewals: 1 },
  ],
  ['nowhere, offline without a cache', { server: [offline], found: null }],
  [
    'nowhere, with the cache of another account',
    { before: () => remember({ '-subject': 'account-2' }), server: [offline], found: null },
  ],
])('finds who is signed in from %s', async (_case, { before, server, found, renewals = 0 }) => {
  await before?.();
  const me = vi.spyOn(personApi, 'me');
  for (const response of server) me.mockImplementationOnce(response as typeof personApi.me);
  const { store, signIn, check } = openStore();
  await check();
  expect(store.getState().user.currentUser?.detail.id ?? null).toBe(found);
  expect(store.getState().user.checked).toBe(true);
  expect(me).toHaveBeenCalledTimes(server.length);
  expect(signIn.refreshToken).toHaveBeenCalledTimes(renewals);
});

it('asks again who is signed in after a lost response, and says so, but not after a refusal', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const me = vi.spyOn(personApi, 'me').mockImplementation(offline);
  const { store, check } = openStore();
  await check();
  expect(toasts).toHaveBeenCalledExactlyOnceWith('error.dataload', 'error');
  me.mockResolvedValue(ada);
  await vi.advanceTimersByTimeAsync(5000);
  expect(store.getState().user.currentUser?.detail.id).toBe('P1');

  // Removes what the first store remembered of Ada, so that the refusal meets an empty cache.
  localStorage.clear();
  me.mockReset().mockRejectedValue({ status: 403 });
  await openStore().check();
  await vi.advanceTimersByTimeAsync(600_000);
  // `mockReset` dropped the earlier calls of `me`, so this counts the second store's alone. The
  // toasts were not reset: one in total means that the refusal showed none.
  expect(me).toHaveBeenCalledOnce();
  expect(toasts).toHaveBeenCalledOnce();
});

it('sets no user for a visitor, forgets a cached one, and watches the queue', async () => {
  remember();
  const watch = vi.spyOn(actionQueue, 'watchOnLineState');
  const { store, signIn, check } = openStore(fakeSignIn());
  await check();
  expect(signIn.getToken).toHaveBeenCalled();
  expect(store.getState().user).toMatchObject({ currentUser: null, checked: true });
  expect(watch).toHaveBeenCalledOnce();
  // The three remembered keys are gone, and the check has stored nothing in their place.
  expect(Object.keys(localStorage)).toEqual([]);
});

it('opens the user’s own database in each event', async () => {
  vi.spyOn(personApi, 'me').mockResolvedValue(ada);
  const { store, check } = openStore();
  await check();
  const first = store.getState().user.currentUser?.data;
  await check();
  // The same object, not just an equal one: a repeated check keeps the open database.
  expect(store.getState().user.currentUser?.data).toBe(first);

  store.dispatch({
    type: 'EVENT_SET',
    payload: {
      event: { ...event, id: 'E2' },
      data: null,
      requestManagers: fakeManagers(fakeSignIn('account-1')),
    },
  });
  await check();
  expect(store.getState().user.currentUser?.data).toMatchObject({ eventId: 'E2', userId: 'P1' });

  // A sync of the first event ends late.
  if (first) store.dispatch(actions.setCurrentUser(ada, first));
  // `setCurrentUser` compares the event of the data with the open one, so it drops data of `E1`
  // while `E2` is open. The user id couldn't tell them apart: it is `P1` in both.
  expect(store.getState().user.currentUser?.data.eventId).toBe('E2');
});

it('bootstraps the user: queue, hook, first sync', async () => {
  vi.spyOn(personApi, 'me').mockResolvedValue(ada);
  const stop = vi.fn();
  vi.spyOn(actionQueue, 'watchOnLineState').mockReturnValue(stop);
  const hook = vi.fn();
  setOnUserSigned(hook);
  const { store, check } = openStore();
  await check();
  await check();
  // The second bootstrap stops the first one's watcher before it starts its own. Clearing the user
  // below stops the remaining one.
  expect(stop).toHaveBeenCalledOnce();
  expect(hook).toHaveBeenCalledTimes(2);
  store.dispatch(actions.clearCurrentUser());
  expect(stop).toHaveBeenCalledTimes(2);
});

// The numbers are the failing syncs and the expected syncs. With 1 failure, the repeat after 3 s
// stamps `coresync`, which ends the loop: 2 syncs. With 4, the first sync and the repeats after 3,
// 10 and 60 s fail, and no pause is left: 4 syncs, however long the test waits.
it.each([
  ['the data is complete', 1, 2],
  ['it has failed four times', 4, 4],
])('repeats the first sync on a device until %s', async (_end, failures, count) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  vi.spyOn(personApi, 'me').mockResolvedValue(ada);
  const sync = vi.mocked(userSync).mockReset();
  sync.mockImplementation(async (_managers, data) => {
    // The current call is already counted, so `failures` of 1 rejects the first call alone.
    // `forCurrentUser` logs the rejection and resolves, which lets the repeats go on.
    if (sync.mock.calls.length <= failures) throw { status: 503 };
    if (data) stampSync(data, 'coresync');
    return true;
  });
  await openStore().check();
  await vi.advanceTimersByTimeAsync(600_000);
  expect(sync).toHaveBeenCalledTimes(count);
});

it('flushes the queue before signing out, and keeps unsent actions', async () => {
  vi.spyOn(personApi, 'me').mockResolvedValue(bo);
  const { store, signIn, check } = openStore();
  await check();
  localStorage.setItem('pendinguseractions-P2', '[{"type":"exhibitorscan"}]');
  // Without items, `flushQueue` would return before it sends.
  vi.spyOn(actionQueue, 'hasItems').mockReturnValue(true);
  const send = vi.spyOn(actionQueue, 'processQueue').mockImplementation(offline);
  signIn.signOut.mockImplementation(async () => {
    expect(send).toHaveBeenCalled();
    throw new Error('no window');
  });
  // `false` means no reload, and so no question about typed text either. The failed sign-out still
  // clears the user, but leaves the key of the unsent actions.
  await store.dispatch(actions.logout(false));
  expect(store.getState().user.currentUser).toBeNull();
  expect(Object.keys(localStorage)).toEqual(['pendinguseractions-P2']);
});

it('asks before signing out loses a text that was not sent', async () => {
  const { store, signIn } = openStore();
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  // The guard makes the page count as holding typed text. The function it returns runs when the
  // test has finished.
  onTestFinished(guardUnload(() => true));
  // `reload` defaults to true, without which `logout` wouldn't ask. A declined question ends it
  // before `endSession`.
  await store.dispatch(actions.logout());
  expect(confirm).toHaveBeenCalledExactlyOnceWith('logout.losestext');
  expect(signIn.signOut).not.toHaveBeenCalled();
});

// The name is made of the name parts that exist, or else is the mail, or else the id.
it.each([
  [{ id: 'P1', firstname: 'Ada', lastname: 'Lovelace', mail: 'a@b.c' }, 'Ada Lovelace'],
  [{ id: 'P1', lastname: 'Lovelace' }, 'Lovelace'],
  [{ id: 'P1', mail: 'a@b.c' }, 'a@b.c'],
  [{ id: 'P1' }, 'P1'],
])('names %o as %s', async (person, fullname) => {
  vi.spyOn(personApi, 'me').mockResolvedValue(person);
  const { store, check } = openStore();
  await check();
  expect(store.getState().user.currentUser?.fullname).toBe(fullname);
});
