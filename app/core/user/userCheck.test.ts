// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { storeFactory } from '#app/core/store.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { actionQueue } from '#app/data/queue/actionQueueService.ts';
import { fakeManagers, fakePages, fakeSignIn, storePerson } from '#app/testing/fakeCore.ts';
import type { EventDetail, Person } from '#app/types/records.ts';
import { actions, setOnUserSigned } from './userService.ts';

vi.mock('#app/data/sync/userSync.ts', () => ({ userSync: vi.fn(async () => true) }));

const event: EventDetail = { id: 'E1', tinyUrl: 'demo' };
const ada: Person = { id: 'P1', firstname: 'Ada', lastname: 'Lovelace' };
const bo: Person = { id: 'P2', mail: 'bo@example.com' };
const offline = () => Promise.reject(new TypeError('no network'));

beforeEach(() => {
  localStorage.clear();
  fakePages();
});

function openStore(signIn = fakeSignIn('account-1')) {
  const requestManagers = fakeManagers(signIn);
  const store = storeFactory({
    event: { detail: event, eventid: 'E1', requestManagers, eventReady: true },
  });
  return { store, signIn, check: () => store.dispatch(actions.checkCurrentUser()) };
}

const remember = (more = {}) => {
  const stored = { '': 'P1', '-details': JSON.stringify(ada), '-subject': 'account-1', ...more };
  for (const [key, text] of Object.entries(stored)) localStorage.setItem(`E1-currentuser${key}`, text);
};

type Answer = () => Promise<Person | null>;
const answers =
  (person: Person | null): Answer =>
  async () =>
    person;

it.each<[string, { before?: () => unknown; server: Answer[]; found: string | null; renewals?: number }]>([
  [
    'the device',
    { before: () => storePerson('E1', { ...ada, id: 'account-1' }), server: [], found: 'account-1' },
  ],
  ['the server', { server: [answers(ada)], found: 'P1' }],
  ['the server, with a new token', { server: [answers(null), answers(ada)], found: 'P1', renewals: 1 }],
  ['the server’s last answer, offline', { before: remember, server: [offline], found: 'P1' }],
  [
    'its last answer, when it knows nobody',
    { before: remember, server: [answers(null), answers(null)], found: 'P1', renewals: 1 },
  ],
  ['nobody, offline without any of these', { server: [offline], found: null }],
  [
    'nobody in what another account left',
    { before: () => remember({ '-subject': 'account-2' }), server: [offline], found: null },
  ],
])('finds who is signed in from %s', async (_case, { before, server, found, renewals = 0 }) => {
  await before?.();
  const me = vi.spyOn(personApi, 'me');
  for (const answer of server) me.mockImplementationOnce(answer as typeof personApi.me);
  const { store, signIn, check } = openStore();
  await check();
  expect(store.getState().user.currentUser?.detail.id ?? null).toBe(found);
  expect(store.getState().user.checked).toBe(true);
  expect(me).toHaveBeenCalledTimes(server.length);
  expect(signIn.refreshToken).toHaveBeenCalledTimes(renewals);
});

it('takes a visitor for nobody, whoever was there before, and sends what they do', async () => {
  remember();
  const watch = vi.spyOn(actionQueue, 'watchOnLineState');
  const { store, signIn, check } = openStore(fakeSignIn());
  await check();
  expect(signIn.getToken).toHaveBeenCalled();
  expect(store.getState().user).toMatchObject({ currentUser: null, checked: true });
  expect(watch).toHaveBeenCalledOnce();
});

it('opens the person’s own database in each event', async () => {
  vi.spyOn(personApi, 'me').mockResolvedValue(ada);
  const { store, check } = openStore();
  await check();
  const first = store.getState().user.currentUser?.data;
  await check();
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
  expect(store.getState().user.currentUser?.data.eventId).toBe('E2');
});

it('starts the person’s work: queue, hook, first sync', async () => {
  vi.spyOn(personApi, 'me').mockResolvedValue(ada);
  const stop = vi.fn();
  vi.spyOn(actionQueue, 'watchOnLineState').mockReturnValue(stop);
  const hook = vi.fn();
  setOnUserSigned(hook);
  const { store, check } = openStore();
  await check();
  await check();
  expect(stop).toHaveBeenCalledOnce();
  expect(hook).toHaveBeenCalledTimes(2);
  store.dispatch(actions.clearCurrentUser());
  expect(stop).toHaveBeenCalledTimes(2);
});

it('signs out after the last actions, and keeps what the server has not received', async () => {
  vi.spyOn(personApi, 'me').mockResolvedValue(bo);
  const { store, signIn, check } = openStore();
  await check();
  localStorage.setItem('pendinguseractions-P2', '[{"type":"exhibitorscan"}]');
  vi.spyOn(actionQueue, 'hasItems').mockReturnValue(true);
  const send = vi.spyOn(actionQueue, 'processQueue').mockImplementation(offline);
  signIn.signOut.mockImplementation(async () => {
    expect(send).toHaveBeenCalled();
    throw new Error('no window');
  });
  await store.dispatch(actions.logout(false));
  expect(store.getState().user.currentUser).toBeNull();
  expect(Object.keys(localStorage)).toEqual(['pendinguseractions-P2']);
});

it.each([
  [{ id: 'P1', firstname: 'Ada', lastname: 'Lovelace', mail: 'a@b.c' }, 'Ada Lovelace'],
  [{ id: 'P1', lastname: 'Lovelace' }, 'Lovelace'],
  [{ id: 'P1', mail: 'a@b.c' }, 'a@b.c'],
  [{ id: 'P1' }, 'P1'],
])('calls %o %s', async (person, fullname) => {
  vi.spyOn(personApi, 'me').mockResolvedValue(person);
  const { store, check } = openStore();
  await check();
  expect(store.getState().user.currentUser?.fullname).toBe(fullname);
});
