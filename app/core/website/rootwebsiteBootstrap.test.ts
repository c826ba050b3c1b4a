// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { storeFactory } from '#app/core/store.ts';
import { getWebsiteRepository } from '#app/data/storage/localRepositories.ts';
import { coreSync } from '#app/data/sync/rootWebsiteSync.ts';
import { fakePages, fakeSignIn, stubSignIn } from '#app/testing/fakeCore.ts';
import type { WebsiteRepository } from '#app/types/database.ts';
import type { RouteLocation, RouteMatch } from '#app/types/pages.ts';
import type { PagesState } from '#app/types/state.ts';
import { rootWebsiteActions } from './rootWebsiteService.ts';

// The sync is replaced as a whole, so each test decides when it answers and what the repository
// then contains.
vi.mock('#app/data/sync/rootWebsiteSync.ts', () => ({ coreSync: vi.fn() }));

const location: RouteLocation = { pathname: '/', search: '', hash: '' };
const match: RouteMatch = { params: {}, path: '/', url: '/', isExact: true };
const website = { id: 'W1', customerId: 'C1', authTenantId: 'T1', configuration: { tracking: {} } };

/**
 * Writes the website, a home template and both sync marks into the repository. The marks are
 * backdated: 200 minutes are 12,000,000 ms, so they lie 3 hours 20 minutes in the past.
 */
function fill(repository: WebsiteRepository, minutesOld = 0): WebsiteRepository {
  const date = new Date(Date.now() - minutesOld * 60_000).toISOString();
  repository.websiteDetail.replace({ ...website });
  const template = { application: 'rootwebsite', contentType: 'page', tinyUrl: 'home', config: {} };
  repository.templates.upsert({ id: 'home', ...template });
  repository.lastsyncs.upsert({ key: 'coresync', date });
  repository.lastsyncs.upsert({ key: 'fullsync', date });
  return repository;
}

let respond: () => void;

beforeEach(() => {
  localStorage.clear();
  window.velmar = { config: { frontApiUrl: 'https://front.example' } as never };
  stubSignIn(fakeSignIn());
  // The mocked sync waits for this promise, which lets a test look at the state before the server
  // has answered. Each test gets a new one.
  const responded = new Promise<void>((resolve) => {
    respond = resolve;
  });
  // Like the real one: a rebuild works on a repository of its own.
  vi.mocked(coreSync).mockImplementation(async (_requests, customerId, websiteId, data, force) => {
    await responded;
    return fill(force ? await getWebsiteRepository(customerId, websiteId).ready : data);
  });
});

/**
 * Only ids are preloaded, as on a first start. `opened` is returned without being awaited, because
 * without local data it can't resolve before `respond()`.
 */
function start(pages: PagesState = {}) {
  const rootwebsite = { websiteid: 'W1', customerid: 'C1', tenantid: 'T1' };
  const store = storeFactory({ rootwebsite, pages });
  return { store, opened: store.dispatch(rootWebsiteActions.initWebsite(location, match)) };
}

/**
 * Saves to the device, so that the bootstrap finds the data when it opens the repository itself.
 */
const storeWebsite = async (minutesOld: number) =>
  fill(await getWebsiteRepository('C1', 'W1').ready, minutesOld).save();

it('syncs first when there is no local data', async () => {
  fakePages();
  const { store, opened } = start();
  await vi.waitFor(() => expect(coreSync).toHaveBeenCalled());
  // Undefined rather than null, because the preloaded state takes the place of the reducer's
  // initial one.
  expect(store.getState().rootwebsite.detail).toBeUndefined();
  respond();
  await opened;
  expect(store.getState()).toMatchObject({
    rootwebsite: { detail: website, tenantid: 'T1' },
    tracking: { trackingid: 'W1' },
    appsplash: { services: {} },
  });
});

it('opens from the device, rebuilds in the background and reloads the page from the new data', async () => {
  const pages = fakePages();
  await storeWebsite(200);
  const context = { entityKind: null, entityid: null, contenttype: 'page', application: 'rootwebsite' };
  const home = { id: 'home', tinyurl: 'news', context, pageargs: null };
  // The page has no `pageargs` of its own, so it must be initialised with the route the website
  // was started with.
  const { store, opened } = start({ home, currentPage: { id: 'home' } });
  await opened;
  const first = store.getState().rootwebsite.data;
  expect(first).toBeDefined();
  respond();
  // The mock returns a different repository for a forced sync alone, so this also proves that data
  // 200 minutes old is due for a rebuild.
  await vi.waitFor(() => expect(store.getState().rootwebsite.data).not.toBe(first));
  // Once for the data on the device and once for the rebuilt data.
  await vi.waitFor(() => expect(pages.initCurrentPage).toHaveBeenCalledTimes(2));
  expect(pages.initCurrentPage).toHaveBeenLastCalledWith({ location, match }, null, 'news', context);
});

it('leaves an open event alone, and restores its own trackers afterwards', async () => {
  const pages = fakePages();
  await storeWebsite(200);
  const { store, opened } = start();
  await opened;
  const first = store.getState().rootwebsite.data;
  // Set after the first opening but before the sync answers, so the new data arrives while the
  // event is open.
  store.dispatch(rootWebsiteActions.hasCurrentEvent(true));
  store.dispatch({
    type: 'TRACKING_INIT',
    payload: { trackingid: 'E1', trackers: [], nonEssentialRegistered: true },
  });
  respond();
  await vi.waitFor(() => expect(store.getState().rootwebsite.data).not.toBe(first));
  // The new repository is stored, yet the event's trackers stay.
  expect(store.getState().tracking.trackingid).toBe('E1');
  // The first opening made no call either, as these tests start without a current page unless one
  // is given.
  expect(pages.initCurrentPage).not.toHaveBeenCalled();

  store.dispatch(rootWebsiteActions.hasCurrentEvent(false));
  // The event had this flag set to true, so false shows that the website's tracking began anew.
  expect(store.getState().tracking).toMatchObject({ trackingid: 'W1', nonEssentialRegistered: false });
});
