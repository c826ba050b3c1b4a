// @vitest-environment jsdom
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { storeFactory } from '#app/core/store.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { getEventRepository } from '#app/data/storage/localRepositories.ts';
import { coreSync } from '#app/data/sync/eventSync.ts';
import {
  type Ages,
  fakePages,
  fakeSignIn,
  fillEvent,
  storeEvent,
  storePerson,
  stubSignIn,
} from '#app/testing/fakeCore.ts';
import type { RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { EventDetail, Person } from '#app/types/records.ts';
import { actions } from './eventService.ts';
import { lookUpTinyUrl, rememberTinyUrl } from './eventTinyUrls.ts';

// Vitest hoists this above the imports, so the code under test gets the mock as well. Its
// behaviour is set before each test.
vi.mock('#app/data/sync/eventSync.ts', () => ({ coreSync: vi.fn() }));
vi.mock('#app/data/sync/userSync.ts', () => ({ userSync: async () => false }));

const location: RouteLocation = { pathname: '/demo', search: '', hash: '' };
const match: RouteMatch = { params: { eventtinyurl: 'demo' }, path: '/', url: '/demo', isExact: true };
const open: EventDetail = { id: 'E1', tinyUrl: 'demo', tenantId: 'T1', customerId: 'C1' };
/**
 * The same event, but its content requires signing in. The tests of a protected event serve or
 * store this one.
 */
const closed: EventDetail = {
  ...open,
  configuration: { companion: { requireAuthenticationForContent: true } },
};

/** The event that the server returns; a test can delay the sync through `server`. */
let served: EventDetail | undefined;
let server: Promise<unknown>;

// Tiny URLs are remembered outside the store, so a new store alone would not separate the tests.
beforeEach(() => {
  localStorage.clear();
  window.velmar = {
    config: { apiUrl: 'https://api.example', frontApiUrl: 'https://front.example' } as never,
  };
  served = open;
  server = Promise.resolve();
  // Also drops rejections that an earlier test queued or set, which clearing the calls would leave
  // in place.
  vi.mocked(coreSync).mockReset();
  // Stands in for a whole sync: it waits for the server and then fills the repository it was
  // given. If nothing is served, it still reports success but stores no event. The programme's age
  // is filled in only if a user is signed in at that moment, which is why a protected event may
  // need a second sync.
  vi.mocked(coreSync).mockImplementation(
    async (_managers, _eventId, eventData, _force, _dispatch, getState) => {
      await server;
      if (served)
        fillEvent(eventData, served, { core: 0, full: getState().user.currentUser ? 0 : undefined });
      return { hasChanges: true, eventData };
    },
  );
  fakePages();
});

/**
 * Starts opening the event without waiting, so that a test can look at the splash or leave the
 * event meanwhile. With null as the ID, the event has to be found by its tiny URL. Each call makes
 * a new store, but what was remembered outside the store stays.
 */
function start(eventId: string | null = 'E1') {
  const store = storeFactory();
  const opened = store.dispatch(actions.eventBootstrap(location, match, eventId, 'demo'));
  return { store, opened, splash: () => store.getState().appsplash.services };
}

/**
 * Gives background work time to finish, for tests that expect something not to happen and so have
 * no event to wait for.
 */
const flushAsyncWork = () => new Promise((resolve) => setTimeout(resolve, 20));

// "waits" means that the event opens only after the sync; otherwise it opens from the device
// first. Without "sync", no sync may run at all. For example, a core age of 20 with a full age of
// 60 opens at once and syncs unforced behind it, while a full age of 1500 makes that sync forced.
it.each<[string, Ages | null, { waits: boolean; sync?: 'forced' | 'unforced' }]>([
  ['nothing on the device', null, { waits: true, sync: 'forced' }],
  ['fresh data', { core: 5, full: 60 }, { waits: false }],
  ['stale data', { core: 20, full: 60 }, { waits: false, sync: 'unforced' }],
  ['data of yesterday', { core: 20, full: 1500 }, { waits: false, sync: 'forced' }],
  ['data of last week', { core: 9000, full: 9000 }, { waits: true, sync: 'forced' }],
  ['a first sync without the programme', { core: 5 }, { waits: true, sync: 'forced' }],
])('opens an event with %s', async (_case, ages, { waits, sync }) => {
  stubSignIn(fakeSignIn());
  if (ages) await storeEvent(open, ages);
  let respond = () => {};
  // Keeps the sync pending until respond() is called, which makes the state before the answer
  // observable.
  server = new Promise<void>((resolve) => {
    respond = resolve;
  });
  const { store, opened, splash } = start();
  // An event that waits is checked once its sync has begun, and one that doesn't must become ready
  // while the server is still silent.
  await vi.waitFor(() =>
    waits ? expect(coreSync).toHaveBeenCalled() : expect(store.getState().event.eventReady).toBe(true),
  );
  // Still before the answer: the splash must cover an event that isn't ready exactly in the cases
  // that wait.
  expect(Boolean(splash().eventbootstrap) && !store.getState().event.eventReady).toBe(waits);
  respond();
  await opened;
  expect(store.getState().event).toMatchObject({ eventid: 'E1', eventReady: true, detail: open });
  expect(splash().eventbootstrap).toBeUndefined();
  // The fourth argument of coreSync is the force flag.
  const syncs = vi.mocked(coreSync).mock.calls.map(([, , , force]) => (force ? 'forced' : 'unforced'));
  expect(syncs).toEqual(sync ? [sync] : []);
});

// The last value tells whether the old data opens. A 403 with an HTML body counts as a network
// problem, like having no connection, so the data on the device is used. A bare 403 is the
// server's own refusal and keeps the event closed.
it.each([
  ['unreachable', new TypeError('no network'), true],
  [
    "behind a proxy's page",
    new Response('<h1>No', { status: 403, headers: { 'content-type': 'text/html' } }),
    true,
  ],
  ['refusing it', new Response(null, { status: 403 }), false],
])('with the server %s, data of last week opens: %o %s', async (_case, failure, opens) => {
  stubSignIn(fakeSignIn());
  await storeEvent(open, { core: 9000, full: 9000 });
  vi.mocked(coreSync).mockRejectedValue(failure);
  const { store, opened } = start();
  // The refusal must reach the caller as the very same object, not wrapped in another error.
  await (opens ? opened : expect(opened).rejects.toBe(failure));
  expect(Boolean(store.getState().event.eventReady)).toBe(opens);
});

it('shows the configuration that a rebuild of the open event has brought', async () => {
  stubSignIn(fakeSignIn());
  await storeEvent(open, { core: 5, full: 60 });
  const { store, opened } = start();
  await opened;
  const changed = { ...open, configuration: { companion: { useFavorites: true } } };
  // A second repository for the open event. The store must take over both the repository and the
  // detail read from it, or the old configuration would stay in use.
  const rebuilt = getEventRepository('E1', true);
  fillEvent(rebuilt, changed, { core: 0, full: 0 });
  store.dispatch(actions.eventDataChanged(rebuilt));
  expect(store.getState().event).toMatchObject({ data: rebuilt, detail: changed });
});

it('resolves a tiny URL through the server unless it is cached', async () => {
  const forEvent = stubSignIn(fakeSignIn());
  const fetched = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => Response.json({ eventId: 'E1', authTenantId: 'T1', customerId: 'C1' }));
  // The first run has nothing cached and must ask the server.
  await start(null).opened;
  expect(String(fetched.mock.calls[0]?.[0])).toBe('https://front.example/event/demo');
  // Sign-in is first requested without a tenant, since it is unknown until the tiny URL is
  // resolved, and then again with the tenant from the response.
  expect(forEvent.mock.calls.map(([params]) => params.tenant)).toEqual([undefined, 'T1']);
  expect(lookUpTinyUrl('demo')).toEqual({ eventId: 'E1', authTenantId: 'T1', customerId: 'C1' });

  // Clears the calls but keeps the implementation, so a needless request would succeed and be
  // noticed only by the last expectation. The new store shows that the answer comes from outside
  // the store.
  fetched.mockClear();
  const { store, opened } = start(null);
  await opened;
  expect(store.getState().event.eventid).toBe('E1');
  expect(fetched).not.toHaveBeenCalled();
});

// "Demo" differs from the tiny URL only in case, and "e1" is the event's ID in lower case. Both
// must be found without the server.
it.each(['Demo', 'e1'])('opens an event on the device offline as "%s"', async (name) => {
  stubSignIn(fakeSignIn());
  await storeEvent(open, { core: 5, full: 60 });
  rememberTinyUrl(open);
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('no network'));
  const { getState, dispatch } = storeFactory();
  await dispatch(actions.eventBootstrap(location, match, null, name));
  expect(getState().event).toMatchObject({ eventid: 'E1', eventReady: true });
});

it('shows a failure whose retry resolves the tiny URL of a deleted event again', async () => {
  stubSignIn(fakeSignIn());
  // The remembered ID no longer exists on the server, while the tiny URL now resolves to E1.
  rememberTinyUrl({ ...open, id: 'dead' });
  // Fails once only, so the sync after the retry uses the default mock and succeeds.
  vi.mocked(coreSync).mockRejectedValueOnce(new Response(null, { status: 404 }));
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () =>
    Response.json({ eventId: 'E1', authTenantId: 'T1' }),
  );
  const { store, opened, splash } = start(null);
  await expect(opened).rejects.toMatchObject({ status: 404 });
  expect(splash().eventbootstrap).toMatchObject({ hasError: true, message: 'sync.notfound' });

  // A retry with the remembered ID would ask for the deleted event again, so it has to look the
  // tiny URL up anew.
  splash().eventbootstrap?.onRetry?.();
  await vi.waitFor(() => expect(store.getState().event).toMatchObject({ eventid: 'E1', eventReady: true }));
});

const eventKey = (eventId: string) => Response.json({ eventId });

// The event opens from the device by a remembered tiny URL, which is then checked with the server.
// Only a different event causes a reload: "e1" is the same event as E1, and a 404 or a page that
// isn't JSON proves nothing.
it.each<[string, () => Promise<Response>, { reloads: boolean; leaves?: boolean }]>([
  ['another event', async () => eventKey('E2'), { reloads: true }],
  ['the same event', async () => eventKey('e1'), { reloads: false }],
  ['no event', async () => new Response(null, { status: 404 }), { reloads: false }],
  ['a web page', async () => new Response('<h1>Wifi', { status: 200 }), { reloads: false }],
  ['another event, after the event was left', async () => eventKey('E2'), { reloads: false, leaves: true }],
])('with a former tiny URL that now belongs to %s: %o', async (_case, respond, { reloads, leaves }) => {
  stubSignIn(fakeSignIn());
  const reload = vi.fn();
  // The whole object is replaced because jsdom doesn't let its reload method be redefined.
  vi.stubGlobal('location', { ...window.location, reload });
  onTestFinished(() => void vi.unstubAllGlobals());
  await storeEvent(open, { core: 5, full: 60 });
  // Remembers "summit" for E1, although the stored event is now called "demo".
  rememberTinyUrl({ ...open, tinyUrl: 'summit' });
  const fetched = vi.spyOn(globalThis, 'fetch').mockImplementation(respond);
  const { dispatch, getState } = storeFactory();
  await dispatch(actions.eventBootstrap(location, match, null, 'summit'));
  expect(getState().event.eventReady).toBe(true);
  // Leaves before the answer has been dealt with, when a reload would disturb whatever the user
  // went to.
  if (leaves) dispatch(actions.clearCurrentEvent());
  await vi.waitFor(() => expect(fetched).toHaveBeenCalledOnce());
  // A reload that must not happen can only be ruled out after the answer has been handled.
  await flushAsyncWork();
  expect(reload).toHaveBeenCalledTimes(reloads ? 1 : 0);
  // The outdated entry is forgotten even when the reload is skipped because the event was left;
  // otherwise the next visit would open the wrong event.
  expect(lookUpTinyUrl('summit') === undefined).toBe(reloads || leaves === true);
});

it('fails when the sync stores no event', async () => {
  stubSignIn(fakeSignIn());
  // The sync succeeds but leaves the repository empty, which must end in an error rather than in
  // an empty event.
  served = undefined;
  const { opened, splash } = start();
  await expect(opened).rejects.toThrow('no record');
  expect(splash().eventbootstrap?.hasError).toBe(true);
});

it('forgets an event that was left before it had opened', async () => {
  stubSignIn(fakeSignIn());
  const { store, opened } = start();
  // Runs in the same tick as the start, so the opening is still under way. It must then resolve
  // quietly and not put its event into the store.
  store.dispatch(actions.clearCurrentEvent());
  await opened;
  expect(store.getState().event.eventid).toBeNull();
});

it('opens a protected event to a visitor once the user check has finished', async () => {
  stubSignIn(fakeSignIn());
  served = closed;
  // Installs the fake pages again to get hold of their spies.
  const pages = fakePages();
  const { store, opened, splash } = start();
  await opened;
  // The second and third arguments are the event's tiny URL and the page's: a visitor is sent to
  // the page "nouserlogged".
  expect(pages.initCurrentPage.mock.calls[0]?.slice(1, 3)).toEqual(['demo', 'nouserlogged']);
  expect(store.getState().event.eventReady).toBe(true);
  // No user is found, so there is no reason to sync a second time.
  expect(coreSync).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(splash()).toEqual({}));
});

const ada: Person = { id: 'P1', firstname: 'Ada' };

// The first sync runs before the user is known and brings no programme. A registered person or a
// speaker then gets a second sync that includes it, while somebody else stays with one. The event
// becomes ready in all three cases.
it.each<[string, Partial<Person>, { syncs: number }]>([
  ['a registered person', { isRegistered: true }, { syncs: 2 }],
  ['a speaker', { isRegistered: false, kinds: ['speaker'] }, { syncs: 2 }],
  ['somebody else', { isRegistered: false, kinds: [] }, { syncs: 1 }],
])('opens a protected event to %s', async (_case, rights, { syncs }) => {
  stubSignIn(fakeSignIn('P1'));
  served = closed;
  await storePerson('E1', { ...ada, ...rights });
  const { store, opened, splash } = start();
  await opened;
  await vi.waitFor(() => expect(store.getState().event.eventReady).toBe(true));
  expect(coreSync).toHaveBeenCalledTimes(syncs);
  await vi.waitFor(() => expect(splash()).toEqual({}));
});

// The programme is already on the device, so only the kind of failure decides: without a network
// the stored data opens, but a refusal by the server keeps the event closed.
it.each<[string, Ages, unknown, boolean]>([
  ['with the programme on the device, offline', { core: 5, full: 60 }, new TypeError('no network'), true],
  ['with the programme, refused', { core: 5, full: 60 }, new Response(null, { status: 403 }), false],
])('opens a protected event to an admitted user %s: %o', async (_case, ages, failure, isOpen) => {
  stubSignIn(fakeSignIn('P1'));
  await storeEvent(closed, ages);
  await storePerson('E1', { ...ada, isRegistered: true });
  vi.mocked(coreSync).mockRejectedValue(failure);
  const { store, opened, splash } = start();
  await opened;
  // Opening resolves in both cases, so the outcome has to be read from the store after the
  // background work.
  await flushAsyncWork();
  expect(Boolean(store.getState().event.eventReady)).toBe(isOpen);
  // Expecting false also requires the splash entry to be there still, since a missing one would
  // give undefined.
  expect(splash().usereventsync?.hasError).toBe(!isOpen);
});

it('offers a retry when the user check of a protected event fails', async () => {
  const signIn = fakeSignIn();
  stubSignIn(signIn);
  // Only the first request for a token fails, so the retry can succeed.
  signIn.getToken.mockRejectedValueOnce(new TypeError('no network'));
  served = closed;
  const { store, opened, splash } = start();
  // Resolves although the user check failed: the error is shown on the splash and the event stays
  // closed.
  await opened;
  expect(store.getState().event.eventReady).toBe(false);
  expect(splash().usercheck).toMatchObject({ hasError: true, message: 'sync.error' });

  splash().usercheck?.onRetry?.();
  await vi.waitFor(() => expect(splash()).toEqual({}));
  expect(store.getState()).toMatchObject({ event: { eventReady: true }, user: { checked: true } });
});

it('resets the user check when the event is left', async () => {
  stubSignIn(fakeSignIn('P1'));
  // The server knows no person, so the user in the store must come from the device.
  vi.spyOn(personApi, 'me').mockResolvedValue(null);
  await storePerson('E1', ada);
  const { store, opened } = start();
  await opened;
  await vi.waitFor(() => expect(store.getState().user.currentUser?.detail).toEqual(ada));
  // An unrelated key, to show that leaving an event doesn't empty the whole storage.
  localStorage.setItem('kept', 'yes');
  store.dispatch(actions.clearCurrentEvent());
  expect(store.getState().user).toMatchObject({ currentUser: null, checked: false });
  expect(localStorage.getItem('kept')).toBe('yes');
});
