/*
 * Checks that syncs miss no records when clocks disagree, responses overlap with saves, or the
 * device changes its time zone. The first test runs whole syncs against a sandbox platform in the
 * same process, so it moves the one faked clock to the device's time for a sync and back to the
 * platform's time afterwards. The others drive the sync engine and its stored dates directly, with
 * an event repository built for the purpose.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { getDiscussionMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { fromJSON } from '#app/data/storage/localRepositories.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { requestsTo, signInPerson, useDevice } from '#app/testing/fakeUser.ts';
import type { EventConfiguration, UserDetail } from '#app/types/records.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, testPlatform } from '#sandbox/testPlatform.ts';
import { coreSync } from './eventSync.ts';
import { clearLastSync } from './eventSyncPolicy.ts';
import { stampReceived, syncedUntil } from './lastSyncs.ts';
import { processCall, syncEntity, syncSingleEntity, withoutTimezone } from './syncEngine.ts';
import { syncEventMessages } from './syncEventMessages.ts';
import { userSync } from './userSync.ts';

/** Devices whose clock is wrong, beside a platform whose clock is right. */

const configuration: EventConfiguration = {
  companion: { useFavorites: true, useExhibitorFavorites: true, eventMessages: { enabled: true } },
  content: { hasSessions: true },
  networking: { hasNetworking: true },
};

let sandbox: Sandbox;
beforeAll(async () => {
  const platform = () => {
    const content = testPlatform();
    // Writes the configuration into the platform's first event, the same one that the device signs
    // in with below.
    Object.assign(content.events[0]?.detail ?? {}, { configuration });
    return content;
  };
  sandbox = await startSandbox({ pages: 'none', platform });
});
afterAll(() => sandbox.close());

/** The platform's time. Each test starts a day after the one before. */
let now = Date.now();
beforeEach(() => {
  now += 86_400_000;
  // Only `Date` is faked and it stands still until a test sets it. Real timers keep running, which
  // the 50 ms waits below depend on.
  vi.useFakeTimers({ toFake: ['Date'], now });
  useDevice();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Asks the platform for the event at each call instead of keeping a reference.
 */
const event = () => sandbox.platform.event('demo')!;
const seconds = (count: number) => count * 1000;

// The two numbers are how far the device's clock is ahead of the platform's at the first and at
// the second sync; a negative number means behind.
it.each([
  ['right', 0, 0],
  ['3 s fast', seconds(3), seconds(3)],
  ['a minute fast', seconds(60), seconds(60)],
  ['an hour slow', seconds(-3600), seconds(-3600)],
  ['set back by a day between the syncs', 0, seconds(-86_400)],
  // No further ahead, or the platform, which shares the clock while it responds, would find the token expired.
  ['set ahead between the syncs', 0, seconds(1800)],
  ['set right between the syncs', seconds(1800), 0],
])('what is saved just after a sync arrives with the next one, with a clock that is %s', async (...clock) => {
  const [, first, second] = clock;
  const person = { ...event().get('person', ids.ada) } as UserDetail;
  const managers = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(ids.ada));
  const ada = await signInPerson(person, managers, configuration);
  const thread = event().put('discussionthread', { participants: [{ id: ids.ada }, { id: ids.bo }] }).id;
  const { messages } = await getDiscussionMessages(ids.ada, ids.event, thread);
  // Received contact requests are unique by `personId`. With the same sender twice, the request
  // saved after the sync could not stand beside the one saved before it.
  const newPerson = () => event().put('person', { isRegistered: true, allowNetworking: true }).id;
  // Saves one record of each kind that the device should receive, and returns their ids in order.
  const save = (text: string) => [
    event().put('discussionmessage', { discussionThreadId: thread, personId: ids.bo, text }).id,
    event().put('scan', { exhibitorId: ids.exhibitor, ownerId: ids.ada, personId: ids.bo, text }).id,
    event().put('meeting', { meetingPersons: [{ personId: ids.ada }], text }).id,
    event().put('contactrequest', { personId: newPerson(), targetPersonId: ids.ada, status: 'Requested' }).id,
    event().put('session', { title: { en: text } }).id,
    event().put('eventmessage', { text }).id,
  ];
  // The device's time holds just during the syncs. The clock then returns to `now`, so that what
  // is saved next carries the platform's time.
  const syncOnDevice = async (offset: number) => {
    vi.setSystemTime(now + offset);
    clearLastSync();
    const { dispatch, getState, eventData } = ada;
    await coreSync(managers, ids.event, eventData, false, dispatch, getState);
    await syncSingleEntity(managers, false, dispatch, getState, null, syncEventMessages);
    await userSync(managers, ada.data, false, dispatch, getState);
    vi.setSystemTime(now);
  };
  const { userleads, meetings, receivedContactRequests } = ada.data;
  const { sessions, eventmessage } = ada.eventData;
  // Gathers the ids from all six collections, so that a single assertion covers every kind of
  // record.
  const local = () =>
    [messages, userleads, meetings, receivedContactRequests, sessions, eventmessage].flatMap(({ data }) =>
      data.map((record) => record.id),
    );

  const before = save('before');
  await syncOnDevice(first);
  // The device may also hold other records of the platform, so the assertion asks just that these
  // ids are among them.
  expect(local()).toEqual(expect.arrayContaining(before));

  // The records are saved one second after the sync. With a clock 3 s fast, the device's own sync
  // time would be 2 s later than they are, and asking for changes since that time would skip them.
  now += seconds(1);
  vi.setSystemTime(now);
  const after = save('after');
  now += seconds(1);
  await syncOnDevice(second);
  expect(local()).toEqual(expect.arrayContaining(after));
  // The first sync brought a message as well, but it is the one saved after it that has to leave
  // the thread unread.
  expect(ada.data.discussionThreads.findOne({ id: thread })?.hasUnread).toBe(true);
});

it('receives what was saved while an earlier response was being made', async () => {
  const repository = fromJSON('E', '');
  const server = new Map([['early', '2030-05-01T12:00:00.000Z']]);
  // Stands in for a server that reads its records, takes 50 ms to answer, and has two more saved
  // in the meantime.
  const fetch = async (since?: Date) => {
    // The dates are all in the same UTC format, so comparing them as text gives their order in
    // time.
    const read = [...server].filter(([, date]) => !since || date >= since.toISOString());
    await new Promise((resolve) => setTimeout(resolve, 50));
    // Saved in this order, while the server had read one of the two.
    if (!since) server.set('missed', '2030-05-01T12:00:00.020Z').set('read', '2030-05-01T12:00:00.030Z');
    // The first response contains `read` (.030) but not `missed` (.020). Asking next for changes
    // since the newest date received would lose `missed`, so the engine has to ask from further
    // back.
    return [...read, ...(since ? [] : [['read', server.get('read')]])].map(([id, lastUpdate]) => ({
      id,
      lastUpdate,
    }));
  };
  const known = new Set<unknown>();
  // Reports whether a record was new. Overlapping requests return known records again, and those
  // must not count as changes.
  const apply = (records: { id: unknown }[]) => {
    const hasChanges = records.some(({ id }) => !known.has(id));
    for (const { id } of records) known.add(id);
    return hasChanges;
  };
  const sync = () => processCall(getLogger('Data').context({}), repository, false, 'key', fetch, apply);
  await sync();
  expect([...known]).toEqual(['early', 'read']);
  await sync();
  expect([...known]).toEqual(['early', 'read', 'missed']);
  // Nothing is received again and again.
  await sync();
  // After a sync that brings nothing new, the stored date has moved up to the newest record, at
  // .030.
  expect(syncedUntil(repository, 'key')?.toISOString()).toBe(server.get('read'));
});

it('asks for changes of records without dates since before their request, though the date came after it', async () => {
  const repository = fromJSON('E', '');
  const fetch = async () => {
    await new Promise((resolve) => setTimeout(resolve, 50));
    return [{ entityName: 'Person', template: { fields: [] } }];
  };
  // Gives the time at which the response is complete, which is too late: a record changed during
  // the 50 ms wait might not be in it.
  const undatedSince = () => new Date(now).toISOString();
  await syncEntity(getLogger('Data').context({}), repository, false, fetch, 'fieldtemplates', {
    undatedSince,
  });
  // The stored date has to lie before the request, about 50 ms earlier than `now`. The limit of 40
  // leaves room for a timer that fires slightly early.
  expect(Number(syncedUntil(repository, 'fieldtemplates'))).toBeLessThan(now - 40);
});

it('asks for changes in the time that the server gave, wherever the device travels', () => {
  const repository = fromJSON('E', '');
  const received = { hasChanges: false, milliseconds: 0, since: undefined };
  // The date names no time zone, so what it means depends on the `format` given below.
  const records = [{ validFrom: '2030-05-01T12:00:00' }];
  vi.stubEnv('TZ', 'Europe/Paris');
  // A local date has to survive the journey as clock time. Kept as the instant 10:00 UTC, noon in
  // Paris would read 06:00 in New York.
  stampReceived(repository, 'sessions', { ...received, records, format: 'local' });
  // As an instant, noon could belong to any zone. The earliest noon is at UTC+14, which is 22:00
  // UTC on the day before, so no change can be missed.
  stampReceived(repository, 'contacts', { ...received, records, format: 'instant' });
  vi.stubEnv('TZ', 'America/New_York');
  expect(withoutTimezone(syncedUntil(repository, 'sessions'))).toBe('2030-05-01T12:00:00');
  // No server's clock shows noon before.
  expect(syncedUntil(repository, 'contacts')?.toISOString()).toBe('2030-04-30T22:00:00.000Z');
  // `afterEach` restores the clock and the globals but not the environment, so the time zone is
  // put back here.
  vi.unstubAllEnvs();
});
