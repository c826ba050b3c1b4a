/*
 * Exercises the local databases against an in-memory adapter: what opening a repository loads and
 * tidies, how saves are retried, how unread notifications and messages are counted, and which
 * survey a session gets. A new adapter is installed before each test, and a repository opened
 * later in the same test reads back what an earlier one saved there. The survey cases need no
 * files, since they fill an event repository directly and query it.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { memoryAdapter } from '#app/testing/memoryAdapter.ts';
import type { Session } from '#app/types/records.ts';
import type { SurveyDefinition } from '#app/types/surveys.ts';
import { appendMessages, getDiscussionMessages, markAsRead } from './discussionMessagesDb.ts';
import { fromJSON, getEventRepository, getUserRepository, setDefaultAdapter } from './localRepositories.ts';
import { getNotifications, syncNotifications } from './notificationsDb.ts';
import { getSessionSurvey } from './surveyAnswersDb.ts';

let adapter: ReturnType<typeof memoryAdapter>;

beforeEach(() => {
  adapter = memoryAdapter();
  setDefaultAdapter(() => adapter);
});

describe('a repository', () => {
  it('tidies the templates that an earlier version of the app has stored', async () => {
    // With `true`, `open` calls `initEvent` at once, and that attaches the collections before
    // anything asynchronous happens. This is why the inserts below can run without waiting for
    // `ready`.
    const stored = getEventRepository('E', true);
    stored.templates.insert({ id: 'T', config: { blocs: [null, { link: null }] } } as never);
    // This sync date has no `format`, so `tidyFormat1` doesn't find the current data format and
    // tidies the templates when the event is opened again.
    stored.lastsyncs.insert({ key: 'coresync', date: '2030-05-14' });
    await stored.save();
    const { templates } = await getEventRepository('E').ready;
    // The null block is gone and the block with a null link is left empty: two entries become one.
    expect(templates.data).toEqual([{ id: 'T', config: { blocs: [{}] } }]);
  });

  it('loads its file and sets hasData and hasFullData', async () => {
    const empty = await getEventRepository('E').ready;
    // `hasData` depends on the templates and `hasFullData` on the field templates, so the single
    // template saved below turns on the first flag but not the second.
    expect(empty).toMatchObject({ hasData: false, hasFullData: false });
    empty.templates.insert({
      id: 'T',
      application: 'event',
      contentType: 'page',
      tinyUrl: 'home',
      config: {},
    });
    await empty.save();
    expect([...adapter.files.keys()]).toEqual(['prod-E.json']);
    expect(await getEventRepository('E').ready).toMatchObject({ hasData: true, hasFullData: false });
    // A fresh repository ignores the stored data.
    expect((await getEventRepository('E', true).ready).hasData).toBe(false);
  });

  // An event repository retries with delays of 50 and 20 ms, so three attempts fit into 70 ms.
  // After two failures the third attempt succeeds; after three the save rejects.
  it.each([
    [2, 70, true],
    [3, 70, false],
  ])('retries a save that fails %i times', async (failures, milliseconds, isSaved) => {
    vi.useFakeTimers();
    const saveDatabase = vi.spyOn(adapter, 'saveDatabase');
    // Rejections are queued for the first calls; once they are used up, the spy falls through to
    // the adapter's own `saveDatabase`.
    for (let count = 0; count < failures; count++) saveDatabase.mockRejectedValueOnce(new Error('full'));
    const repository = await getEventRepository('E').ready;
    // Both outcomes are handled before the clock moves, so a rejection during the advance becomes
    // `false` instead of an unhandled rejection.
    const result = repository.save().then(
      () => true,
      () => false,
    );
    // The asynchronous variant lets promise callbacks run between timers. Without that, the failed
    // second attempt could not schedule its delay in time.
    await vi.advanceTimersByTimeAsync(milliseconds);
    expect(await result).toBe(isSaved);
    expect(saveDatabase).toHaveBeenCalledTimes(3);
    vi.useRealTimers();
  });
});

it('counts a user’s unread notifications in a database shared by all callers', async () => {
  const notifications = await getNotifications('E', 'ada');
  // Of the two notifications, `b` is dismissed, which leaves 1 unread.
  expect(syncNotifications(notifications, [{ id: 'a' }, { id: 'b', dismissed: true }])).toBe(1);
  // Nothing has been saved, yet this second call still sees `a`: with `c` that makes 2.
  expect(syncNotifications(await getNotifications('E', 'ada'), [{ id: 'c' }])).toBe(2);
  // A null list merges nothing and still returns the current count.
  expect(syncNotifications(notifications, null)).toBe(2);
  expect((await getUserRepository('E', 'ada').ready).unreadNotifications).toBe(2);
});

it('marks a discussion unread when a new message comes, until it is read', async () => {
  const user = await getUserRepository('E', 'bo').ready;
  // Looks the thread up again at each call, so that the assertions see its current state.
  const thread = () => user.discussionThreads.findOne({ id: 'T' });
  const messages = [{ id: '1', text: 'Hello', messageDate: '2030-05-01T09:00:00' }];

  // The first sync does not mark old messages as unread.
  expect(await appendMessages(user, 'T', messages, false)).toBe(true);
  expect(thread()).toMatchObject({ hasUnread: false, lastMessage: { id: '1' } });
  messages.push({ id: '2', text: 'Hello?', messageDate: '2030-05-01T09:01:00' });
  // Message 1 is sent again together with the new one. The final count of 2 shows that repeated
  // ids are not stored twice.
  expect(await appendMessages(user, 'T', messages, true)).toBe(true);
  expect(thread()).toMatchObject({ hasUnread: true, lastMessageDate: '2030-05-01T09:01:00' });
  await markAsRead(user, 'T');
  // The same list brings nothing new, so the result is false and the thread stays read.
  expect(await appendMessages(user, 'T', messages, true)).toBe(false);
  expect(thread()?.hasUnread).toBe(false);
  expect((await getDiscussionMessages('bo', 'E', 'T')).messages.count()).toBe(2);
});

describe('the survey of a session', () => {
  const own: SurveyDefinition = { id: 'own', scope: 'Session' };
  const general: SurveyDefinition = { id: 'general', scope: 'Session', isDefault: true };
  // The date is an instant in UTC. The end equals the start because `getSessionSurvey` looks at
  // the start alone.
  const at = (minutes: number, surveyId?: string): Session => {
    const startDate = new Date(Date.now() + minutes * 60_000).toISOString();
    return { id: 'S', surveyId, timeslots: [{ startDate, endDate: startDate }] };
  };
  const timeZone = 'Pacific/Auckland';
  const atEventTime = (minutes: number): Session => {
    const instant = new Date(Date.now() + minutes * 60_000);
    // The Swedish format is like `2030-05-14 21:00:00`, so replacing the space gives an ISO date
    // without an offset. That example is 09:00 UTC seen from Auckland; read as UTC, a session that
    // has just begun would seem to be hours away.
    const startDate = instant.toLocaleString('sv', { timeZone }).replace(' ', 'T');
    return { id: 'S', timeslots: [{ startDate, endDate: startDate }] };
  };

  it.each([
    ['has begun', at(-1, 'own'), own],
    ['has begun, without a survey of its own', at(-1), general],
    ['begins in an hour', at(60, 'own'), undefined],
    ['has begun in the event’s time zone', atEventTime(-1), general],
    ['begins in an hour in the event’s time zone', atEventTime(60), undefined],
    ['has no time', { id: 'S', surveyId: 'own' }, undefined],
  ])('that %s', (_when, session, survey) => {
    const repository = fromJSON('E', '');
    repository.eventDetail.insert({ id: 'E', tinyUrl: 'event', timeZone });
    // Both surveys are present in all cases, so the session's own one has to win over the default.
    repository.surveys.insert(own);
    repository.surveys.insert(general);
    expect(getSessionSurvey(repository, session)).toBe(survey);
  });
});
