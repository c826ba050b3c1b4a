/*
 * Checks when local data counts as stale, when it must be rebuilt and what an event then opens
 * with, mostly with ages just below and just above the limits. The tests stamp repositories with
 * past dates under a frozen clock and ask the policy modules for their verdict. The last test
 * moves that clock forward to let cached ids expire.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { dataFormat } from '#app/data/storage/databaseFormat.ts';
import { fromJSON, fromWebsiteJSON } from '#app/data/storage/localRepositories.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import * as eventSyncPolicy from './eventSyncPolicy.ts';
import { type OpeningDecision, openingDecision } from './freshness.ts';
import { stampSync, syncedUntil } from './lastSyncs.ts';
import * as rootWebsiteSyncPolicy from './rootWebsiteSyncPolicy.ts';
import { shouldForceSync } from './userSyncPolicy.ts';

// With the clock frozen, no time passes between a stamp and its check, so an age of 14 minutes is
// exactly 14.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000);

describe('the opening decision', () => {
  // complete, full sync due, background allowed, sync due
  it.each<[string, OpeningDecision]>([
    ['----', 'syncThenOpen'],
    ['---s', 'syncThenOpen'],
    ['-fbs', 'syncThenOpen'],
    ['c-b-', 'open'],
    ['c---', 'open'],
    ['c--s', 'openThenSync'],
    ['cf--', 'syncThenOpen'],
    ['cf-s', 'syncThenOpen'],
    ['cfb-', 'open'],
    ['cfbs', 'openThenSync'],
  ])('%s: %s', (flags, decision) => {
    // A letter in the row's name sets a flag and a dash clears it: '-fbs' is incomplete data,
    // which can't open first even though a background rebuild is allowed.
    const decided = openingDecision({
      complete: flags.includes('c'),
      fullSyncDue: flags.includes('f'),
      backgroundAllowed: flags.includes('b'),
      syncDue: flags.includes('s'),
    });
    expect(decided).toBe(decision);
  });
});

// The limits are 15 minutes for a sync, 1440 for a rebuild and 2880 for showing data during the
// rebuild, so 14 and 16, 1439 and 1441, and 48 * 60 + 1 = 2881 lie right beside them. An age of
// -525600 counts as 525600, because the distance from now is taken without its sign.
describe('an event', () => {
  const detail = { id: 'E', tinyUrl: 'event' };

  // Minutes since the last core sync and the last rebuild.
  it.each([
    [null, null, { sync: true, force: true, background: false }],
    [14, 1439, { sync: false, force: false, background: true }],
    [16, 1441, { sync: true, force: true, background: true }],
    [48 * 60 + 1, 1441, { sync: true, force: true, background: false }],
    // Recorded while the clock was a year ahead.
    [-525_600, -525_600, { sync: true, force: true, background: false }],
  ])('synced %s and rebuilt %s minutes ago', (core, full, { sync, force, background }) => {
    const repository = fromJSON('E', '');
    // A null age leaves the key without a stamp, as in a database that was never synced.
    if (core !== null) stampSync(repository, 'coresync', minutesAgo(core));
    if (full !== null) stampSync(repository, 'fullsync', minutesAgo(full));
    expect(eventSyncPolicy.shouldSync(detail, repository)).toBe(sync);
    // Without the event's record the answer is yes before any date is read.
    expect(eventSyncPolicy.shouldSync(null, repository)).toBe(true);
    expect(eventSyncPolicy.shouldForceSync(repository)).toBe(force);
    expect(eventSyncPolicy.allowBgFullSync(repository)).toBe(background);
  });

  it('stored in another format is rebuilt, and opens as it is until then', () => {
    const repository = fromJSON('E', '');
    for (const key of ['coresync', 'fullsync', 'sessions']) stampSync(repository, key);
    const isDue = () => [
      eventSyncPolicy.shouldSync(detail, repository),
      eventSyncPolicy.shouldForceSync(repository),
      syncedUntil(repository, 'sessions') === undefined,
    ];
    expect(isDue()).toEqual([false, false, false]);
    // The dates stay at the present moment, so whatever becomes due now is due to the format
    // alone.
    for (const entry of repository.lastsyncs.data) entry.format = dataFormat - 1;
    expect(isDue()).toEqual([true, true, true]);
    // This rule looks at the age of the core sync and not at its format, so the old data may still
    // be shown.
    expect(eventSyncPolicy.allowBgFullSync(repository)).toBe(true);
    // The websites' and users' rules are shared.
    expect(shouldForceSync(repository as never)).toBe(true);
  });

  it('has data only with its own record, its templates and a finished sync', () => {
    const repository = fromJSON('E', '');
    // A record under another id must not count, although the templates and the sync stamp are
    // there.
    repository.eventDetail.insert({ ...detail, id: 'another' });
    repository.templates.insert({ id: 'T', application: '', contentType: '', tinyUrl: '', config: {} });
    stampSync(repository, 'coresync');
    expect(eventSyncPolicy.hasData(repository)).toBe(false);
    repository.eventDetail.insert(detail);
    expect(eventSyncPolicy.hasData(repository)).toBe(true);
    // The field templates and the stamp of a full sync are still missing.
    expect(eventSyncPolicy.hasFullData(repository)).toBe(false);
  });
});

// The limits here are 5 and 120 minutes. Unlike an event, a website that was never rebuilt is not
// due for a rebuild, so the first row expects true and then false.
it.each([
  [null, null, true, false],
  [4, 119, false, false],
  [6, 121, true, true],
])('a root website synced %s and rebuilt %s minutes ago', (core, full, sync, force) => {
  const repository = fromWebsiteJSON('C', 'W', '');
  // Without this record the website would be stale at any age, and the row with 4 minutes would
  // fail.
  repository.websiteDetail.insert({ id: 'W', customerId: 'C' });
  if (core !== null) stampSync(repository, 'coresync', minutesAgo(core));
  if (full !== null) stampSync(repository, 'fullsync', minutesAgo(full));
  expect(rootWebsiteSyncPolicy.shouldSync(repository)).toBe(sync);
  expect(rootWebsiteSyncPolicy.shouldForceSync(repository)).toBe(force);
});

it('caches the ids of a tiny URL for two hours', async () => {
  const info = { eventId: 'E', authTenantId: 'T', customerId: 'C' };
  const getJson = vi.fn(async () => info);
  const managers = { apiFront: { getJson } } as unknown as RequestManagers;
  const dispatch = vi.fn();
  const resolveIds = () => eventSyncPolicy.getEventIdAsync(managers, 'event', dispatch);

  expect(await resolveIds()).toEqual(info);
  vi.advanceTimersByTime(119 * 60_000);
  expect(await resolveIds()).toMatchObject(info);
  expect(getJson).toHaveBeenCalledTimes(1);
  expect(dispatch).toHaveBeenLastCalledWith({
    type: 'EVENT_SETID',
    payload: { eventid: 'E', tenantid: 'T', customerid: 'C' },
  });
  // 119 + 1 minutes make the two hours, so the next call asks the server again.
  vi.advanceTimersByTime(60_000);
  getJson.mockRejectedValueOnce(new Error('offline'));
  await expect(resolveIds()).rejects.toThrow('offline');
  // The synchronous lookup still knows the id after the cache has run out and the new request has
  // failed.
  expect(eventSyncPolicy.getEventId('event')).toBe('E');
});
