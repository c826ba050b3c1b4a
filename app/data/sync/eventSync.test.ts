/*
 * Runs `coreSync`, `syncSingleEntity` and the root website's sync over HTTP against a sandbox
 * server that is started anew for each test. The tests change the content through
 * `sandbox.platform`, delay or fail requests through `sandbox.faults`, and then look at the
 * repository, the files of the memory adapter, the dispatched actions or the list of requests.
 * Throttling skips an unforced sync that follows another too soon, so a test calls `clearLastSync`
 * before one that has to reach the server.
 */
import { setTimeout as delay } from 'node:timers/promises';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TenantRequestManager } from '#app/data/requests/requestManagers.ts';
import {
  getEventRepository,
  getWebsiteRepository,
  setDefaultAdapter,
} from '#app/data/storage/localRepositories.ts';
import { requestsTo } from '#app/testing/fakeUser.ts';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import type { AppAction } from '#app/types/actions.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { EventConfiguration } from '#app/types/records.ts';
import type { AppDispatch, AppState } from '#app/types/state.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, tenants, testPlatform } from '#sandbox/testPlatform.ts';
import { coreSync } from './eventSync.ts';
import { clearLastSync, shouldForceSync } from './eventSyncPolicy.ts';
import * as rootWebsiteSync from './rootWebsiteSync.ts';
import * as rootWebsiteSyncPolicy from './rootWebsiteSyncPolicy.ts';
import { syncSingleEntity } from './syncEngine.ts';
import { syncEventMessages } from './syncEventMessages.ts';

/** Tests the syncs against the sandbox, over HTTP. */

let sandbox: Sandbox;
let adapter: ReturnType<typeof memoryAdapter>;
let repository: EventRepository;
let actions: AppAction[];

const configuration: EventConfiguration = {
  content: { hasSessions: true, hasEventThemes: true },
  exhibitors: { hasExhibitors: true, useExhibitorCockpit: true },
  companion: { eventMessages: { enabled: true } },
};
const template = (tinyUrl: string) => ({
  id: tinyUrl,
  application: 'companion',
  contentType: 'page',
  tinyUrl,
  state: 'published' as const,
  config: {},
});
/**
 * No user is signed in, so a protected event's programme can't be read. The event id has to be the
 * synced one, or `coreSync` would not dispatch `EVENT_DATACHANGED`.
 */
const state = { appMetaData: {}, user: {}, event: { eventid: ids.event } } as AppState;
const getState = () => state;
const dispatch = ((action: AppAction) => {
  actions.push(action);
  return action;
}) as AppDispatch;

// The adapter is set before the repository is opened, so that each test begins with an empty
// device. The times of the last syncs are kept outside the tests, so both kinds have to be
// cleared.
beforeEach(async () => {
  const platform = () => {
    const content = testPlatform();
    Object.assign(content.events[0]?.detail ?? {}, { configuration });
    content.events[0]?.templates.push(template('home'));
    content.websites[0]?.templates.push(template('welcome'));
    return content;
  };
  sandbox = await startSandbox({ pages: 'none', platform });
  adapter = memoryAdapter();
  setDefaultAdapter(() => adapter);
  repository = await getEventRepository(ids.event).ready;
  actions = [];
  clearLastSync();
  rootWebsiteSyncPolicy.clearLastSync();
});
afterEach(() => sandbox.close());

/**
 * Uses whatever `repository` refers to at the call. A rebuild returns another one, which a test
 * must assign itself to go on with it.
 */
async function sync(force = false, onProgress?: (percent: number) => void) {
  const requests = requestsTo(sandbox.url, ids.event, await sandbox.issueToken());
  return coreSync(requests, ids.event, repository, force, dispatch, getState, (progress) =>
    onProgress?.(progress.progressPercent),
  );
}

async function syncMessages() {
  const requests = requestsTo(sandbox.url, ids.event, await sandbox.issueToken());
  const stateWithData = () => ({ ...state, event: { ...state.event, data: repository } });
  return syncSingleEntity(requests, false, dispatch, stateWithData, null, syncEventMessages);
}

it('fetches the whole event, then only what changed', async () => {
  const progress: number[] = [];
  expect(await sync(false, (percent) => progress.push(percent))).toMatchObject({ hasChanges: true });
  expect(progress).toEqual(progress.toSorted((a, b) => a - b));
  expect(progress.at(-1)).toBeCloseTo(100);
  expect(repository).toMatchObject({ hasData: true, hasFullData: true, syncInProgess: false });
  expect(repository.sessions.findOne({ id: ids.talk })).toMatchObject({
    eventThemes: [{ id: ids.theme }],
    speakers: null,
  });
  expect(repository.exhibitoraccounts.data[0]?.person).toMatchObject({ firstname: 'Ada' });
  // `toEqual` ignores keys that are undefined: without a rebuild, `eventData` is not set in the
  // payload.
  expect(actions.at(-1)).toEqual({ type: 'EVENT_DATACHANGED', payload: {} });
  expect((await getEventRepository(ids.event).ready).sessions.count()).toBe(2);

  sandbox.requests.length = 0;
  expect(await sync()).toMatchObject({ hasChanges: false });
  expect(sandbox.requests).toEqual([]);

  // Records changed in the same second as the sync date are received again, but do not count as changes.
  clearLastSync();
  actions = [];
  expect(await sync()).toMatchObject({ hasChanges: false });
  expect(sandbox.requests).not.toEqual([]);
  expect(actions.map(({ type }) => type)).not.toContain('EVENT_DATACHANGED');

  const event = sandbox.platform.event(ids.event);
  event?.remove('session', ids.talk);
  event?.put('session', { id: ids.workshop, title: { en: 'Moved' } });
  clearLastSync();
  await sync();
  expect(repository.sessions.data).toMatchObject([{ id: ids.workshop, title: { en: 'Moved' } }]);
});

it('has three requests in flight, and never more', async () => {
  sandbox.faults.push({ path: '/api', delay: 30, times: 0 });
  const inFlight = new Set<number>();
  // A request without a status is still unanswered. Sampling every 2 ms catches the 30 ms delays,
  // and the exact maximum shows both that three are reached and that no sample has more.
  const timer = setInterval(() => inFlight.add(sandbox.requests.filter(({ status }) => !status).length), 2);
  await sync().finally(() => clearInterval(timer));
  expect(Math.max(...inFlight)).toBe(3);
});

it('rebuilds into a new database, so a failure leaves the old one intact', async () => {
  await sync();
  const text = adapter.files.get(`prod-${ids.event}.json`);
  sandbox.faults.push({ path: 'session/front/query', status: 503 });
  await expect(sync(true)).rejects.toMatchObject({ status: 503 });
  // The failed rebuild wrote to its own database, so the file and the open repository still hold
  // the old content.
  expect(adapter.files.get(`prod-${ids.event}.json`)).toBe(text);
  expect(repository.sessions.count()).toBe(2);

  const form = { entityName: 'ExhibitorScan-X', template: { fields: [] } };
  // Stands for a template that another sync has stored. This sync does not ask for that name, so
  // only the copy from the old repository can bring it into the new one.
  repository.fieldtemplates.insert(form);
  const { eventData } = await sync(true);
  expect(eventData).not.toBe(repository);
  expect(eventData.fieldtemplates.data).toContain(form);
  expect(actions.at(-1)).toEqual({ type: 'EVENT_DATACHANGED', payload: { eventData } });
  // A late save through the old repository writes the new one.
  adapter.files.clear();
  // The rebuild replaced this repository's `save` with the new one's, so emptying it must not show
  // in the file that is written.
  repository.sessions.clear();
  await repository.save();
  expect((await getEventRepository(ids.event).ready).sessions.count()).toBe(2);
});

it('stores nothing more once it has failed, since the next run may have begun', async () => {
  // The survey fails while the themes are still on their way, so their answer comes in after the
  // run has ended.
  sandbox.faults.push(
    { path: 'survey', status: 503 },
    { path: 'eventtheme/front/query', delay: 50, times: 0 },
  );
  await expect(sync()).rejects.toMatchObject({ status: 503 });
  await vi.waitUntil(() => sandbox.requests.every(({ status }) => status));
  // Leaves time for the late answer to be processed, or the checks below could pass too early.
  await delay(20);
  expect(repository.eventthemes.count()).toBe(0);
  expect(repository.lastsyncs.findOne({ key: 'eventthemes' })).toBeFalsy();
});

it('shares one run between concurrent callers', async () => {
  // Whoever comes first starts the run; the other gets the same result object, and its own `force`
  // has no effect.
  const [first, second] = await Promise.all([sync(), sync(true)]);
  expect(second).toBe(first);
});

it('opens from memory when the save fails', async () => {
  adapter.saveDatabase = () => Promise.reject(new Error('full'));
  expect(await sync()).toMatchObject({ hasChanges: true, eventData: repository });
});

/**
 * Changes only the server: the repository learns of the protection with its next sync. It also
 * replaces `companion`, so messages are no longer enabled.
 */
const protectEvent = () =>
  Object.assign(sandbox.platform.event(ids.event)?.detail ?? {}, {
    configuration: { ...configuration, companion: { requireAuthenticationForContent: true } },
  });

it('fetches only the pages of a protected event for an anonymous user', async () => {
  protectEvent();
  await sync();
  expect(repository.templates.count()).toBe(1);
  expect(repository.sessions.count()).toBe(0);
  // Without field templates the sync is not marked as complete, so a rebuild is still due.
  expect(shouldForceSync(repository)).toBe(true);
});

it('keeps the programme of a protected event when its rebuild is due before the user is known', async () => {
  await sync();
  protectEvent();
  clearLastSync();
  // Whether a rebuild is allowed depends on the stored detail, so this sync has to bring in the
  // protection first.
  await sync();
  // The old date makes the rebuild due, but `coreSync` drops the force for an anonymous user when
  // the repository has its full data. It goes on in the same database and leaves the date alone,
  // so the rebuild stays due.
  repository.lastsyncs.upsert({ key: 'fullsync', date: '2020-01-01T00:00:00Z' });
  const { eventData } = await sync(true);
  expect(eventData.sessions.count()).toBe(2);
  expect(shouldForceSync(eventData)).toBe(true);
});

it('syncs the wall’s messages separately, unless the event is syncing', async () => {
  await expect(syncMessages()).rejects.toThrow('event detail not found');
  await sync();
  const message = sandbox.platform.event(ids.event)!.put('eventmessage', { text: 'Hello' });
  repository.syncInProgess = true;
  expect(await syncMessages()).toBe(false);
  repository.syncInProgess = false;
  await syncMessages();
  expect(repository.eventmessage.data).toMatchObject([{ text: 'Hello' }]);
  // Reads the file anew at each call, to show that the message sync also saves.
  const stored = () => adapter.files.get(`prod-${ids.event}.json`);
  expect(stored()).toContain('Hello');
  // Not every platform lists what was removed.
  sandbox.faults.push({ path: 'eventmessage/front/removed', status: 404, isWebPage: true });
  sandbox.platform.event(ids.event)!.put('eventmessage', { id: message.id, text: 'Hello again' });
  await syncMessages();
  expect(stored()).toContain('Hello again');
  // An organiser deletes it.
  sandbox.platform.event(ids.event)?.remove('eventmessage', message.id);
  await syncMessages();
  expect(repository.eventmessage.data).toEqual([]);
  expect(stored()).not.toContain('Hello');
});

it('keeps the messages when it rebuilds the event, until their next sync replaces them', async () => {
  await sync();
  const message = sandbox.platform.event(ids.event)!.put('eventmessage', { text: 'Hello' });
  await syncMessages();
  sandbox.platform.event(ids.event)!.remove('eventmessage', message.id);
  // The message is gone from the server, but the rebuild copies it from the old repository.
  // `syncMessages` has to work on the new one from here.
  repository = (await sync(true)).eventData;
  expect(repository.eventmessage.data).toMatchObject([{ text: 'Hello' }]);
  await syncMessages();
  expect(repository.eventmessage.data).toEqual([]);
});

it('drops the messages with the next rebuild once an organiser has turned them off', async () => {
  await sync();
  sandbox.platform.event(ids.event)!.put('eventmessage', { text: 'Hello' });
  await syncMessages();
  // Without `eventMessages` in the new detail, the rebuild does not copy the stored messages.
  Object.assign(sandbox.platform.event(ids.event)?.detail ?? {}, { configuration: { companion: {} } });
  expect((await sync(true)).eventData.eventmessage.data).toEqual([]);
});

it('syncs a root website', async () => {
  const { oidcmgr } = requestsTo(sandbox.url, '', await sandbox.issueToken());
  const manager = new TenantRequestManager(tenants.event, `${sandbox.url}/api/front`, oidcmgr);
  const website = await getWebsiteRepository(ids.customer, ids.website).ready;
  const syncWebsite = (force: boolean) =>
    rootWebsiteSync.coreSync(manager, ids.customer, ids.website, website, force, dispatch, getState);

  expect(await syncWebsite(false)).toBe(website);
  expect(rootWebsiteSyncPolicy.hasData(website)).toBe(true);
  expect(website.templates.data).toMatchObject([{ tinyUrl: 'welcome' }]);

  // The second sync is throttled and returns the same website; a forced one gets past that and
  // fills a new repository.
  sandbox.requests.length = 0;
  expect(await syncWebsite(false)).toBe(website);
  expect(sandbox.requests).toEqual([]);
  const rebuilt = await syncWebsite(true);
  expect(rebuilt).not.toBe(website);
  expect(rebuilt.templates.count()).toBe(1);
});
