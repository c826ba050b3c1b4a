/*
 * Runs the user syncs over real requests to a sandbox server and checks both the stored data and
 * the paths that were requested. Tests prepare records through `event()`, inject faults, and then
 * compare the number or order of the requests: four paths mean a light sync alone, more than ten
 * mean that a user sync followed. The sandbox is shared and its records stay from one test to the
 * next, while the device and the signed-in user are new each time.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { discussionThreadApi } from '#app/data/endpoints/discussionThreadApi.ts';
import { personApi } from '#app/data/endpoints/personApi.ts';
import { actionQueue, actions } from '#app/data/queue/actionQueueService.ts';
import { exhibitorScansActions } from '#app/data/queue/actions/exhibitorScansActions.ts';
import { browserDatabaseAdapter } from '#app/data/storage/browserDatabaseAdapter.ts';
import { getDiscussionMessages, setLastMessage } from '#app/data/storage/discussionMessagesDb.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { requestsTo, signInPerson, useDevice } from '#app/testing/fakeUser.ts';
import type { EventConfiguration, UserDetail } from '#app/types/records.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, testPlatform } from '#sandbox/testPlatform.ts';
import { sessionActions } from '../queue/actions/sessionRegistrationQueue.ts';
import { checkUserData, lightSync, syncLeads, userSync } from './userSync.ts';

/** Tests the user sync against the sandbox. */

let sandbox: Sandbox;
/**
 * Replaced by each sign-in, so helpers read it when called and must not keep an older one.
 */
let ada: Awaited<ReturnType<typeof signInPerson>>;

const everything: EventConfiguration = {
  companion: { useFavorites: true, useExhibitorFavorites: true },
  networking: { hasNetworking: true },
};

beforeAll(async () => {
  sandbox = await startSandbox({ strict: true, pages: 'none', platform: testPlatform });
});
afterAll(() => sandbox.close());

const event = () => sandbox.platform.event('demo')!;

/**
 * Takes the person from the sandbox, so the device starts with the same profile as the server. A
 * test may sign in again with a narrower configuration.
 */
async function signIn(configuration = everything) {
  const managers = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(ids.ada));
  ada = await signInPerson({ ...event().get('person', ids.ada) } as UserDetail, managers, configuration);
}

/** Each test starts an hour after the one before. */
let hour = Date.now();

// Only the date is faked. Timers stay real, as the requests to the sandbox need them to finish.
beforeEach(async () => {
  hour += 3_600_000;
  vi.useFakeTimers({ toFake: ['Date'], now: hour });
  useDevice();
  await signIn();
  // Drops what the sign-in requested, so that tests count only their own requests.
  sandbox.requests.length = 0;
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const managers = () => ada.state.event.requestManagers!;
const sync = (force = false) => userSync(managers(), ada.data, force, ada.dispatch, ada.getState);
const light = () => lightSync(managers(), ada.data, false, ada.dispatch, ada.getState);
/** Advances the clock past the sync throttle, and returns the paths requested since the last call. */
function takeRequestedPaths(): string[] {
  // Advancing the clock is part of this helper's effect: two syncs without a call in between
  // happen at the same moment for the throttle.
  vi.advanceTimersByTime(1000);
  // Emptying the list makes each call start afresh. The paths are cut after the event id, so they
  // do not depend on the sandbox's address.
  return sandbox.requests.splice(0).map(({ url }) => url.split(`${ids.event}/`)[1] ?? '');
}

it('sends pending actions, then fetches everything, and later only the changes', async () => {
  // One registration is known to the server and the other is only queued, so the sync has to bring
  // both together.
  event().put('sessionperson', { sessionId: ids.workshop, personId: ids.ada, status: 'Active' });
  await ada.dispatch(sessionActions.register(ids.talk));
  expect(await sync()).toBe(true);

  const first = takeRequestedPaths();
  // The order matters: the registration is sent before the sessions are read, so the response
  // already includes it.
  expect(first.slice(0, 3)).toEqual([
    `session/front/${ids.talk}/register`,
    expect.stringMatching(/^person\/front\/me\?currentLng=en.*&expand=exhibitorAccounts&/),
    'session/front/mine',
  ]);
  expect(ada.data.registeredSessions.data.map(({ sessionId }) => sessionId)).toEqual([
    ids.workshop,
    ids.talk,
  ]);
  expect(ada.data.userDetail.data[0]?.exhibitorAccounts).toHaveLength(1);
  expect(ada.eventData.fieldtemplates.findOne({ entityName: 'MeetingFeedback' })).toBeDefined();
  expect(ada.data.lastsyncs.data.map(({ key }) => key)).toEqual(
    expect.arrayContaining(['coresync', 'fullsync', 'leads', 'recentMessages']),
  );

  // Nothing has changed since, so the second sync reports false, and messages are asked for from a
  // date on.
  expect(await sync()).toBe(false);
  expect(takeRequestedPaths()).toContainEqual(
    expect.stringMatching(/^discussionthread\/front\/messages\?fromDate=/),
  );
});

it('fetches what is new although an action gets no response', async () => {
  sandbox.faults.push({ path: '/register', connection: 'cut', times: 0 });
  await ada.dispatch(sessionActions.register(ids.talk));
  event().put('notification', { id: 'news', personId: ids.ada, message: 'News' });
  await sync();
  sandbox.faults.length = 0;
  expect(takeRequestedPaths()).toContainEqual(expect.stringMatching(/^person\/front\/notification\/me/));
  // The server's list lacks this registration, which still shows because the unsent action is
  // replayed on it.
  expect(ada.data.registeredSessions.findOne({ sessionId: ids.talk })?.status).toBe('Active');
  // With the fault gone, this sync delivers the action and the queue runs empty.
  await sync();
  expect(actionQueue.getQueueCount()).toBe(0);
});

it('removes registrations cancelled on another device', async () => {
  for (const { id } of event().all('sessionperson')) event().remove('sessionperson', id);
  // Exists only on the device, as if the server's record had been cancelled elsewhere.
  ada.data.registeredSessions.insert({ sessionId: ids.talk, personId: ids.ada, status: 'Active' });
  expect(await sync()).toBe(true);
  expect(ada.data.registeredSessions.data).toEqual([]);
});

it('keeps the leads of an exhibitor whose request fails, and retries from the same date', async () => {
  event().put('scan', { id: 'lead', exhibitorId: ids.exhibitor, ownerId: ids.ada, personId: ids.bo });
  await sync();
  const since = ada.data.lastsyncs.findOne({ key: 'leads' })?.date;
  takeRequestedPaths();
  sandbox.faults.push({ path: 'myleads', status: 500 });
  // The forced sync would rebuild the leads, yet it resolves although their request fails. The
  // stored lead stays, and so does the old sync date, from which the next sync asks again.
  await sync(true);
  expect(ada.data.userleads.data).toMatchObject([{ id: 'lead', person: { firstname: 'Bo' } }]);
  expect(ada.data.lastsyncs.findOne({ key: 'leads' })?.date).toBe(since);
});

it.each([
  { allowNetworking: false },
  { preferences: { themes: [{ eventThemeId: 'water', search: ['rain'] }] } },
  { company: 'Looms' },
])('keeps %j, changed outside the queue while the request was in flight', async (change) => {
  const me = personApi.me;
  // The change is made after the server has answered but before the sync sees the response, so the
  // response is outdated on arrival. The real method is kept above because the spy takes its
  // place.
  vi.spyOn(personApi, 'me').mockImplementationOnce(async (...call) => {
    const response = await me(...call);
    Object.assign(ada.state.user.currentUser!.detail, change);
    return response;
  });
  await sync();
  expect(ada.data.userDetail.data[0]).toMatchObject(change);
});

it('follows a light sync that found changes with a user sync, and marks new messages unread', async () => {
  const thread = event().put('discussionthread', { participants: [{ id: ids.ada }, { id: ids.bo }] }).id;
  const postMessage = (text: string) =>
    event().put('discussionmessage', { discussionThreadId: thread, personId: ids.bo, text });
  postMessage('An old one');
  takeRequestedPaths();
  await sync();
  const hasUnread = () => ada.data.discussionThreads.findOne({ id: thread })?.hasUnread;
  // The first sync brings in the history, which does not count as unread.
  expect(hasUnread()).toBe(false);
  takeRequestedPaths();

  // Without news a light sync makes its four requests and starts nothing else.
  expect(await light()).toBe(false);
  expect(takeRequestedPaths()).toHaveLength(4);
  postMessage('A new one');
  takeRequestedPaths();
  // The new message makes this light sync report a change, and the user sync that follows accounts
  // for the additional requests.
  expect(await light()).toBe(true);
  expect(takeRequestedPaths().length).toBeGreaterThan(10);
  expect(hasUnread()).toBe(true);
  // The id is given in upper case to check that it leads to the same stored messages.
  const { messages } = await getDiscussionMessages(ids.ada, ids.event, thread.toUpperCase());
  expect(messages.data.map(({ text }) => text)).toEqual(['An old one', 'A new one']);
});

it('removes the messages that an organiser has deleted with the next full sync, and no others', async () => {
  const thread = event().put('discussionthread', { participants: [{ id: ids.ada }, { id: ids.bo }] }).id;
  const [first, second, third] = ['One', 'Two', 'Three'].map(
    (text) => event().put('discussionmessage', { discussionThreadId: thread, personId: ids.bo, text }).id,
  );
  await sync();
  const { messages } = await getDiscussionMessages(ids.ada, ids.event, thread);
  const left = () => messages.data.map(({ id }) => id);
  const lastMessage = () => ada.data.discussionThreads.findOne({ id: thread })?.lastMessage;
  event().remove('discussionmessage', third!);
  // A platform may limit the history to recent messages.
  const recent = vi.spyOn(discussionThreadApi, 'recentmessages').mockResolvedValue([]);
  // The mocked history is empty, so all three messages look deleted at first. Only the thread
  // itself tells that two of them still exist.
  await sync(true);
  expect(left()).toEqual([first, second]);
  expect(lastMessage()?.id).toBe(second);

  recent.mockRestore();
  for (const id of [first, second]) event().remove('discussionmessage', id!);
  // With the real history back and no messages left, the last message of the thread has to be
  // cleared too.
  await sync(true);
  expect(left()).toEqual([]);
  expect(lastMessage()).toBeNull();
});

it('keeps a lead’s unsent notes through a forced sync', async () => {
  event().put('scan', {
    id: 'noted',
    exhibitorId: ids.exhibitor,
    ownerId: ids.ada,
    personId: ids.bo,
    notes: 'Old',
    rating: 1,
  });
  await sync();
  // The note is changed on the device and in the queue, while the server changes only the rating.
  // The result must combine the two.
  ada.data.userleads.upsert({ id: 'noted', notes: 'New' });
  await ada.dispatch(
    exhibitorScansActions.updateExhibitorLeadMetadata(ids.exhibitor, 'noted', { notes: 'New' }),
  );
  event().put('scan', { id: 'noted', rating: 5 });
  // Calls the lead sync directly, so that the action is not sent first as part of a whole user
  // sync.
  await syncLeads(managers(), getLogger('Data').context({}), everything, ada.data, true);
  expect(ada.data.userleads.findOne({ id: 'noted' })).toMatchObject({ notes: 'New', rating: 5 });
  // Sends the action at the end, as the queue is shared by the tests.
  await actionQueue.processQueue(ada.dispatch, ada.getState);
});

it('opens only the threads that may hold a transient message, and removes one that no queue holds', async () => {
  await sync();
  const [quiet, written] = [crypto.randomUUID(), crypto.randomUUID()];
  const orphan = { id: 'temporary', $transient: '2020-01-01T00:00:00.000Z' };
  const { messages } = await getDiscussionMessages(ids.ada, ids.event, written);
  messages.insert(orphan);
  // Storing a transient last message marks the thread. The reply set next hides that message from
  // the thread's entry, so only the mark still tells that the thread holds one.
  setLastMessage(ada.data, written, orphan, false);
  for (const id of [quiet, written]) setLastMessage(ada.data, id, { id: 'reply' }, false);
  const load = vi.spyOn(browserDatabaseAdapter, 'loadDatabase');
  await light();
  expect(messages.data).toEqual([]);
  expect(ada.data.discussionThreads.findOne({ id: written })?.hasTransient).toBe(false);
  // The quiet thread has no mark, and its database must not even be loaded.
  expect(load.mock.calls.join()).not.toContain(quiet);
});

it.each<[what: string, configuration: EventConfiguration, requests: string[]]>([
  ['nothing', { networking: {} }, []],
  [
    'meetings with exhibitors',
    { exhibitors: { attendeeToPartnerNetworking: { enabled: true } } },
    ['meeting/me'],
  ],
])('requests only the features that the event enables: %s', async (_what, configuration, requests) => {
  // Replaces the user that was signed in before the test with one whose event offers less.
  await signIn(configuration);
  // A first full sync gets the initial work out of the way, so that only the light sync's own
  // requests are compared.
  await sync();
  takeRequestedPaths();
  await light();
  expect(takeRequestedPaths().map((path) => path.split('?')[0])).toEqual(requests);
});

it('runs whichever sync is due when the user’s data is checked', async () => {
  const onChanged = vi.fn();
  const check = () => checkUserData(managers(), ada.data, onChanged, ada.dispatch, ada.getState);
  await light();
  takeRequestedPaths();
  // Together with the second added by the helper, 61 seconds have passed since the light sync,
  // which is too soon for another.
  vi.advanceTimersByTime(60_000);
  await check();
  expect(takeRequestedPaths()).toEqual([]);

  // A waiting action makes a sync due at once, and it is sent before anything is fetched.
  await ada.dispatch(sessionActions.unregister(ids.talk));
  await check();
  expect(takeRequestedPaths()[0]).toBe(`session/front/${ids.talk}/unregister`);
  expect(actionQueue.hasItems()).toBe(false);
  // After two more minutes a light sync is due again, with its four requests.
  vi.advanceTimersByTime(120_000);
  await check();
  expect(takeRequestedPaths()).toHaveLength(4);
});

it('fails with the first failure and can start again', async () => {
  sandbox.faults.push({ path: 'person/front/me', status: 503 });
  await expect(sync()).rejects.toMatchObject({ status: 503 });
  // The flag has to be reset after a failure, or every later sync would be taken for a second one.
  expect(ada.data.syncInProgess).toBe(false);
  expect(ada.data.lastsyncs.findOne({ key: 'coresync' })).toBeUndefined();
  takeRequestedPaths();
  const running = sync();
  // While one sync runs, another returns false at once, even if forced.
  expect(await sync(true)).toBe(false);
  await running;
  expect(ada.data.lastsyncs.findOne({ key: 'coresync' })).toBeDefined();
});

it('makes up for a failed user sync, and for changes found during one, with the next light sync only', async () => {
  // Empties the recorded paths first, so the result counts the requests of this light sync and of
  // any sync it starts.
  const lightPaths = async () => {
    takeRequestedPaths();
    await light();
    return takeRequestedPaths().length;
  };
  sandbox.faults.push({ path: 'session/front/mine', status: 503 });
  await expect(sync()).rejects.toMatchObject({ status: 503 });
  // The failure is made up for once. The second light sync is back to four requests, so the
  // reminder is cleared.
  expect(await lightPaths()).toBeGreaterThan(10);
  expect(await lightPaths()).toBe(4);

  sandbox.faults.push({ path: 'contactrequest/front/sended', delay: 500 });
  const running = sync();
  // Waits until the delayed request has arrived, so the notification is added while the user sync
  // is certainly still running.
  await vi.waitFor(() => expect(sandbox.requests.some(({ url }) => url.includes('/sended'))).toBe(true));
  event().put('notification', { id: 'late', personId: ids.ada, message: 'Late' });
  await light();
  await running;
  expect(await lightPaths()).toBeGreaterThan(10);
  expect(await lightPaths()).toBe(4);
});

it.each([
  ['asked for', () => sync()],
  [
    'due after an action',
    async () => {
      await ada.dispatch(actions.addExhibitorToFavorites(ids.exhibitor));
      await actionQueue.processQueue(ada.dispatch, ada.getState);
    },
  ],
])('makes up for a user sync that was %s during a light sync', async (_why, ask) => {
  await sync();
  takeRequestedPaths();
  sandbox.faults.push({ path: 'meeting/me', delay: 500 });
  // Not awaited: the delayed meeting request keeps the light sync open while the user sync is
  // asked for.
  const running = light();
  await ask();
  await running;
  // The request for the sessions shows that the user sync was run after all and not dropped.
  expect(takeRequestedPaths()).toContain('session/front/mine');
});

it('shows data that arrives after another request has failed', async () => {
  event().put('contactrequest', { personId: ids.bo, targetPersonId: ids.ada, status: 'Requested' });
  // The meetings fail at once, while the contact requests arrive 50 milliseconds later.
  sandbox.faults.push(
    { path: 'meeting/me', status: 500 },
    { path: 'contactrequest/front/received', delay: 50 },
  );
  await expect(sync()).rejects.toMatchObject({ status: 500 });
  // The sync rejects only after the slower response has been stored, and the last action
  // dispatched tells the app to show it.
  expect(ada.data.receivedContactRequests.findOne({ personId: ids.bo })).toBeDefined();
  expect(ada.actions.at(-1)).toBe('USER_DATACHANGED');
});
