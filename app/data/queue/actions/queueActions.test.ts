/*
 * Drives the real queue actions as one signed-in user against a sandbox server started once for
 * the whole run. A test usually prepares records in the sandbox and in the user's local data,
 * dispatches an action, checks the optimistic change, then calls `run` and compares the requests,
 * the queue and both sets of data. Failures come from entries pushed onto `sandbox.faults`, and
 * retries become due by mocking `Date.now`. The user is signed in anew before each test, but the
 * sandbox keeps its records, so tests use their own ids or filter for their own texts.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { notificationPreferencesOf } from '#app/data/endpoints/ownRecord.ts';
import { sendOwnAnswer } from '#app/data/endpoints/ownSurveyAnswer.ts';
import { getDiscussionMessages } from '#app/data/storage/discussionMessagesDb.ts';
import { getNotifications } from '#app/data/storage/notificationsDb.ts';
import '#app/data/sync/queueRuns.ts';
import { requestsTo, signInPerson, useDevice } from '#app/testing/fakeUser.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppState, AppThunk } from '#app/types/state.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, testPlatform } from '#sandbox/testPlatform.ts';
import { actionQueue, actions, getQueuedByType } from '../actionQueueService.ts';
import { queueHandlers } from '../queueHandlers.ts';
import type { QueuedMessage } from '../queueMessages.ts';
import { getRefusedOf, resend } from '../refusedActions.ts';
import { contactRequestActions } from './contactRequestActionsQueue.ts';
import { discussionThreadActions } from './discussionThreadActions.ts';
import { eventMessageActions } from './eventMessageActions.ts';
import { exhibitorScansActions } from './exhibitorScansActions.ts';
import { meetingActions } from './meetingActions.ts';
import { sessionMessageActions } from './sessionMessageQueue.ts';
import { sessionActions } from './sessionRegistrationQueue.ts';
import { surveyActions } from './surveyAnswerQueue.ts';

vi.mock('#app/components/overlays/renderToast.ts');

/** Tests each queue action from its dispatch to the request that the sandbox receives. */

let sandbox: Sandbox;
/**
 * Built once with a single token for Ada, and passed again to each sign-in.
 */
let requestManagers: RequestManagers;
/**
 * Replaced before each test. The tables below therefore hold functions that read it when the test
 * runs, because their rows are built before anyone has signed in.
 */
let ada: Awaited<ReturnType<typeof signInPerson>>;

const event = () => sandbox.platform.event('demo')!;
/**
 * One pass over the queue. It can reject when a request fails, which is why the tests with faults
 * often catch it and check the queue instead.
 */
const run = () => actionQueue.processQueue(ada.dispatch, ada.getState);

beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
  requestManagers = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(ids.ada));
});
afterAll(() => sandbox.close());

beforeEach(async () => {
  useDevice();
  // Ada's record in the sandbox may carry changes from earlier tests, so the local user starts
  // from what the server holds now. The copy keeps assignments to its top-level fields out of the
  // sandbox's record.
  const detail = { ...event().get('person', ids.ada) } as UserDetail;
  ada = await signInPerson(detail, requestManagers);
  // Empties the sandbox's own array in place, so that requests recorded up to here do not count as
  // the test's.
  sandbox.requests.length = 0;
});
afterEach(() => vi.unstubAllGlobals());

/**
 * The id is fixed, so repeated calls refer to the same discussion, and `meetingRequest` can return
 * it as a literal.
 */
const thread = () =>
  event().put('discussionthread', { id: 'thread', participants: [{ id: ids.ada }, { id: ids.bo }] }).id;

/** Sets up a meeting request from Bo, with its message and meeting already in the local data. */
async function meetingRequest(): Promise<[threadId: string, messageId: string, meetingId: string]> {
  // The feedback test refers to this participant as `part`.
  const meetingPersons = [{ id: 'part', personId: ids.ada, status: 'Requested' as const }];
  const meeting = { id: 'meeting', status: 'Requested' as const, meetingPersons };
  event().put('meeting', meeting);
  // A clone, because the optimistic update changes the local meeting. With a shared object it
  // would change the sandbox's meeting too, before any request had arrived.
  ada.data.meetings.upsert(structuredClone(meeting));
  const discussion = await getDiscussionMessages(ids.ada, ids.event, thread());
  // The extended fields are a JSON string. Its payload starts empty, and answering the request
  // writes a status into it.
  discussion.messages.upsert({ id: 'request', extendedFields: '{"type":"meetingrequest","payload":{}}' });
  // In the order of the first three parameters of the accept and decline actions, so that callers
  // can spread the result.
  return ['thread', 'request', 'meeting'];
}

/**
 * Start, end and gathering type. The accepted meeting request is expected to carry the first and
 * the last of them as `startDate` and `gatheringType`.
 */
const slot = ['2030-05-01T14:00:00', '2030-05-01T14:30:00', 2] as const;
/**
 * The order matters: the names of the syncs that ran are filtered from this list, so a case with
 * several follow-ups has to name them in the same order.
 */
const followUps = [
  'syncCurrentUser',
  'syncCurrentUserLeads',
  'syncCurrentUserMeetings',
  'syncCurrentEvent',
] as const;

/**
 * `act` may first prepare records, even asynchronously, before it returns the action. `request` is
 * the end of the URL and becomes part of a regular expression. `body` may be an exact value or a
 * matcher.
 */
type Case = [
  name: string,
  act: () => AppThunk<Promise<unknown>> | Promise<AppThunk<Promise<unknown>>>,
  request: string,
  body: unknown,
  /** Checks the optimistic update, before the request is sent. */
  optimisticUpdate?: () => unknown,
  followUp?: (typeof followUps)[number][],
];

/**
 * Returns a function, so that the field is read after the dispatch and not while the table is
 * built.
 */
const userField = (field: string) => () => ada.data.userDetail.data[0]?.[field];

it.each<Case>([
  [
    'registering for a session',
    () => sessionActions.register(ids.talk),
    `session/front/${ids.talk}/register`,
    null,
    () => ada.data.registeredSessions.findOne({ sessionId: ids.talk, status: 'Active' }),
  ],
  [
    'leaving a session',
    () => sessionActions.unregister(ids.talk),
    `session/front/${ids.talk}/unregister`,
    null,
  ],
  [
    'a favourite exhibitor',
    () => actions.addExhibitorToFavorites(ids.exhibitor),
    `favorite-exhibitors/front/add/${ids.exhibitor}`,
    {},
    () => ada.data.favoriteExhibitors.findOne({ exhibitorId: ids.exhibitor }),
    ['syncCurrentUser'],
  ],
  [
    'a liked message',
    () => actions.addToFavorites(event().put('eventmessage', { id: 'liked' }).id, 'EventMessage'),
    'person/front/favorite/add/EventMessage/liked',
    null,
    () => ada.data.favoriteEventMessages.findOne({ entityId: 'liked' }),
  ],
  [
    'joining the networking',
    () => actions.allowNetworking(true),
    'person/front/me/allownetworking',
    { allowNetworking: true },
    userField('allowNetworking'),
    ['syncCurrentUser'],
  ],
  [
    'networking interests',
    () => actions.networkingPreferences({ themes: [{ eventThemeId: 'mud' }] }),
    'person/front/me/preferences',
    { themes: [{ eventThemeId: 'mud' }] },
    userField('preferences'),
    ['syncCurrentUser'],
  ],
  [
    'notification choices',
    () => actions.notificationsPreferences(false, true, false, false, false, false),
    'person/front/me/notification-preferences',
    expect.objectContaining({ allowNotifications: true, allowMailAlerts: false }),
    userField('notificationPreferences'),
  ],
  [
    'profile changes',
    () => actions.profileInfos({ company: 'New Ltd' }),
    'person/front/me/details',
    { company: 'New Ltd' },
    () => ada.data.userDetail.findOne({ company: 'New Ltd' }),
  ],
  [
    'a device for notifications',
    () => actions.registerDevice('phone', 'android', 'channel', new Date(0)),
    'person/front/me/device',
    expect.objectContaining({ deviceId: 'phone', notificationChannelDate: '1970-01-01T00:00:00.000Z' }),
  ],
  [
    'a dismissed recommendation',
    () => actions.removeFromRecommandations(ids.cy),
    'person/front/me/networking-exclude',
    { personId: ids.cy },
    () => ada.data.sendedContactRequests.findOne({ targetPersonId: ids.cy, status: 'Exclude' }),
  ],
  [
    'a dismissed notification',
    async () => {
      // The same id goes to the sandbox and to the local notifications: the request then names a
      // stored record, and the optimistic update has one to dismiss.
      event().put('notification', { id: 'news', personId: ids.ada });
      (await getNotifications(ids.event, ids.ada)).notifications.upsert({ id: 'news' });
      return actions.dismissNotification(['news']);
    },
    'person/front/notification/dismiss/news',
    null,
    () => ada.data.unreadNotifications === 0,
    ['syncCurrentUser'],
  ],
  [
    'a public message',
    () => eventMessageActions.sendEventMessage('Hello', null, null, { source: 'wall' }),
    'eventmessage/front',
    expect.objectContaining({ text: 'Hello', source: 'wall' }),
    undefined,
    ['syncCurrentEvent'],
  ],
  [
    'a question to the speaker',
    () => sessionMessageActions.sendSessionMessage(ids.talk, new Date(0), 'Why?'),
    'sessionmessage/front',
    { sessionId: ids.talk, text: 'Why?', date: '1970-01-01T00:00:00.000Z', replyTo: null },
    undefined,
    ['syncCurrentEvent'],
  ],
  [
    'a survey',
    () => surveyActions.sendSurvey(event().put('survey', { id: 'survey' }).id, { stars: 5 }, 'Session', 'S1'),
    'survey/front/survey/answer',
    expect.objectContaining({ stars: 5, relatedKind: 'Session', relatedTo: 'S1' }),
    undefined,
    ['syncCurrentUser'],
  ],
  [
    'a scanned badge',
    () => exhibitorScansActions.sendExhibitorScan(ids.exhibitor, 'BO-1', { note: 'warm' }),
    `partnerscans/${ids.exhibitor}/front`,
    expect.objectContaining({ badgeId: 'BO-1', note: 'warm' }),
    () => getQueuedByType('exhibitorscan').length === 1,
    ['syncCurrentUserLeads'],
  ],
  [
    'a lead’s notes',
    () => {
      const lead = { id: 'lead', exhibitorId: null, ownerId: ids.ada };
      // No earlier answers are passed, so the body holds just the new note and the id. The test
      // with a second device passes them and gets a merged body.
      return exhibitorScansActions.updateLeadMetadata(event().put('scan', lead).id, { note: 'cold' });
    },
    'scans/front/update/lead',
    { id: 'lead', note: 'cold' },
    undefined,
    ['syncCurrentUserLeads'],
  ],
  [
    'a lead form',
    () => exhibitorScansActions.setExhibitorScanTemplate(ids.event, ids.exhibitor, { fields: [] }),
    `exhibitor/${ids.event}/${ids.exhibitor}/exhibitorscantemplate`,
    { fields: [] },
    () => ada.eventData.fieldtemplates.findOne({ entityName: `ExhibitorScan-${ids.exhibitor}` }),
  ],
  [
    'an accepted contact',
    () => {
      // The sandbox needs the request in order to accept it, and the local data needs it for the
      // optimistic change to `Accepted`.
      event().put('contactrequest', { personId: ids.bo, targetPersonId: ids.ada, status: 'Requested' });
      ada.data.receivedContactRequests.upsert({ personId: ids.bo, status: 'Requested' });
      return contactRequestActions.acceptContactRequest(ids.bo);
    },
    `contactrequest/front/accept/${ids.bo}`,
    null,
    () => ada.data.receivedContactRequests.findOne({ personId: ids.bo, status: 'Accepted' }),
    ['syncCurrentUser'],
  ],
  [
    'an accepted meeting request',
    async () => {
      const request = await meetingRequest();
      return discussionThreadActions.acceptMeetingRequest(...request, 'Yes', null, ...slot, 'Bar', 'Free');
    },
    'timeslot/front/acceptrequestmeeting',
    expect.objectContaining({ threadMessageId: 'request', gatheringType: 2, startDate: slot[0] }),
    () => ada.data.meetings.data[0]?.meetingPersons?.[0]?.status === 'Accepted',
    ['syncCurrentUser', 'syncCurrentUserMeetings'],
  ],
  [
    'a declined meeting',
    async () => meetingActions.declineMeetingRequest(...(await meetingRequest()), 'Busy'),
    `${ids.event}/meeting/meeting/decline`,
    { reason: 'Busy' },
    () => ada.data.meetings.findOne({ status: 'Declined' }),
    ['syncCurrentUser'],
  ],
])('sends %s to the platform', async (_name, act, request, body, optimisticUpdate, followUp = []) => {
  // The inner `await` finishes the preparation. The outer one resolves when the action is queued,
  // not when it is sent, which leaves room to check the optimistic update before `run`.
  await ada.dispatch(await act());
  if (optimisticUpdate) expect(optimisticUpdate()).toBeTruthy();
  await run();
  // Some messages read a record with GET before they write. Those reads are not what a case
  // describes.
  const writes = sandbox.requests.filter(({ method }) => method === 'POST');
  // Matching against an array also compares its length, so a second write would fail the case as
  // surely as none.
  expect(writes).toMatchObject([
    { status: 200, url: expect.stringMatching(new RegExp(`/${request}$`)), body },
  ]);
  // A case without follow-ups thereby asserts that none of the four syncs was started.
  expect(followUps.filter((name) => ada.services[name].mock.calls.length > 0)).toEqual(followUp);
  expect(actionQueue.getQueueCount()).toBe(0);
});

it.each([
  [
    'that is full by now',
    'sessions.action.errorsessionfull',
    () => event().put('session', { id: 'late', quota: 0 }),
  ],
  ['that is gone', 'This session was not added to your agenda.', () => event().remove('session', 'late')],
])('takes a session %s out of the agenda again, and says so', async (_case, text, change) => {
  // The title is in the local event data, where the toast gets it even when the sandbox no longer
  // has the session.
  ada.eventData.sessions.upsert({ id: 'late', title: 'Boat trip' });
  await ada.dispatch(sessionActions.register('late'));
  // The session changes after the registration is queued, so the user has already seen it in the
  // agenda when the server turns it down.
  change();
  await run();
  // The local registration may be taken back slightly after the run has resolved, hence the wait.
  await vi.waitFor(() => expect(ada.data.registeredSessions.findOne({ sessionId: 'late' })).toBeUndefined());
  expect(renderToast).toHaveBeenLastCalledWith(text, 'error', 'Boat trip');
});

// The edit is merged as a difference. From `beams` to `beams, doors` the user added `doors`; the
// stored lead has `beams, stairs`, so `beams, doors, stairs` is sent. The notes, which the user
// did not touch, come from the stored lead.
it('adds to what another device has chosen for the same lead, and sends its other answers too', async () => {
  const template = { fields: ['needs', 'notes', 'rating'].map((key) => ({ key })) };
  ada.eventData.fieldtemplates.upsert({ entityName: 'ExhibitorScan', template });
  // Another lead of the same owner. Its `a quiet room` must not turn up in the body, which shows
  // that the stored version is chosen by id.
  event().put('scan', { ownerId: ids.ada, needs: ['a quiet room'] });
  const { id } = event().put('scan', { ownerId: ids.ada, needs: ['beams', 'stairs'], notes: 'Warm' });
  const [before, after] = [{ needs: ['beams'] }, { needs: ['beams', 'doors'] }];
  await ada.dispatch(exhibitorScansActions.updateLeadMetadata(id, after, before));
  await run();
  const answers = { needs: ['beams', 'doors', 'stairs'], notes: 'Warm' };
  expect(sandbox.requests.at(-1)?.body).toEqual({ ...answers, id });
});

// The user changes 5 stars to 4. The comment is taken from the stored answer because it belongs to
// a listed question, whereas the stored `personId` and `surveyId` are not sent back. The exact
// comparison below would fail on them.
it('sends a corrected survey answer with what another device has answered, and with nothing else', async () => {
  const about = { surveyId: event().put('survey', { id: 'twice' }).id, relatedTo: 'S1' };
  const before = { stars: 5, computed: 1 };
  event().put('surveyanswer', { ...about, ...before, personId: ids.ada, comment: 'Fine' });
  const questions = ['stars', 'comment'].map((key) => ({ key }));
  await ada.dispatch(
    surveyActions.sendSurvey('twice', { ...before, stars: 4 }, 'Session', 'S1', before, questions),
  );
  await run();
  expect(sandbox.requests.at(-1)?.body).toEqual({
    stars: 4,
    comment: 'Fine',
    computed: 1,
    relatedKind: 'Session',
    relatedTo: 'S1',
    creationDate: expect.any(String),
  });
});

it('sends a changed notification choice alone, and whole choices that an earlier version has queued', async () => {
  const stored = () => event().get('person', ids.ada)?.notificationPreferences;
  const before = notificationPreferencesOf(null);
  await ada.dispatch(actions.notificationsPreferences(false, true, true, true, true, true, before));
  // Another device changes a different preference while the message waits. Both changes must
  // survive, so the message cannot simply overwrite what is stored with what this device had on
  // screen.
  event().put('person', { id: ids.ada, notificationPreferences: { notifyOnMessage: false } });
  await run();
  expect(stored()).toMatchObject({ allowMailAlerts: false, notifyOnMessage: false });

  const prefs = { allowMailAlerts: true, notifyOnMessage: true };
  // This payload has complete preferences and no earlier ones to compare with. They replace the
  // stored ones as they are, hence the exact comparison afterwards.
  const whole = { type: 'notificationspreferences', payload: { eventId: ids.event, prefs } };
  await actionQueue.enqueue(whole, ada.dispatch, ada.getState);
  await run();
  expect(stored()).toEqual(prefs);
});

it('marks an answered meeting request in its discussion', async () => {
  const [threadId, messageId, meetingId] = await meetingRequest();
  await ada.dispatch(discussionThreadActions.declineMeetingRequest(threadId, messageId, meetingId, 'No'));
  // Read before the run, so this is the local mark and not an answer from the server. If the
  // message were gone, parsing the empty string would throw and fail the test.
  const { messages } = await getDiscussionMessages(ids.ada, ids.event, threadId);
  expect(JSON.parse(messages.findOne({ id: messageId })?.extendedFields ?? '')).toMatchObject({
    type: 'meetingrequest',
    payload: { status: 1 },
  });
  // Sends the decline as well, so that it does not stay behind in the queue that the tests share.
  await run();
});

it('replaces the temporary local record with the server’s', async () => {
  const text = 'Lunch?';
  await ada.dispatch(contactRequestActions.addContactRequest({ id: ids.bo, firstname: 'Bo' }, text));
  // The dispatch resolves with the queued message. Its `tempId` is the id of the local message
  // until the server has assigned one.
  const message = await ada.dispatch(discussionThreadActions.sendMessage(thread(), text));
  const { messages } = await getDiscussionMessages(ids.ada, ids.event, thread());
  expect(ada.data.sendedContactRequests.data).toMatchObject([{ text, $transient: expect.any(String) }]);
  expect(messages.findOne({ id: message.payload.tempId })?.$transient).toBeTruthy();

  await run();
  // The record is merged, not just swapped: it gains the server's id and loses `$transient`, but
  // keeps the name of the target person, which was passed to the action.
  const [request] = ada.data.sendedContactRequests.data;
  expect(request).toMatchObject({ id: expect.any(String), text, targetPerson: { firstname: 'Bo' } });
  expect(request?.$transient).toBeUndefined();
  const [sent] = event().all('discussionmessage').slice(-1);
  // The local message now has the server's id and remembers the temporary one in `$tempId`. No
  // entry may remain under the old id, or the discussion would show the text twice.
  expect(messages.findOne({ id: sent!.id })).toMatchObject({ text, $tempId: message.payload.tempId });
  expect(messages.findOne({ id: message.payload.tempId })).toBeUndefined();
});

it('stores one feedback for a meeting rated twice offline', async () => {
  await meetingRequest();
  // Both ratings share this id and `tempId`, so the second one updates the first. After the run,
  // one local feedback with 5 stars remains, under the id that the server gave.
  const first = { id: 'local', tempId: 'local', meetingPersonId: 'part', stars: 1 };
  await ada.dispatch(meetingActions.sendMeetingFeedback(first));
  await ada.dispatch(meetingActions.sendMeetingFeedback({ ...first, stars: 5 }));
  await run();
  const [stored] = event().all('meetingfeedback');
  expect(ada.data.meetingfeedbacks.data).toMatchObject([{ id: stored?.id, stars: 5 }]);
  expect(actionQueue.getQueueCount()).toBe(0);
});

it('does not send a message again when the body of its 200 response is cut', async () => {
  // The sandbox has stored the message by the time its response breaks off. The status alone must
  // therefore settle it, since a retry would store the text a second time.
  sandbox.faults.push({ path: 'eventmessage/front', connection: 'cutBody' });
  await ada.dispatch(eventMessageActions.sendEventMessage('Once'));
  await run();
  expect(
    event()
      .all('eventmessage')
      .filter(({ text }) => text === 'Once'),
  ).toHaveLength(1);
  expect(actionQueue.getQueueCount()).toBe(0);
});

/**
 * `reading` is the path of the request that fetches the stored version before the write. The
 * actions are created inside the test because several of them first put records into the sandbox.
 */
const edits: [what: string, reading: string, act: () => AppThunk<Promise<unknown>>][] = [
  ['interests', 'person/front/me', () => actions.networkingPreferences({ domains: [] })],
  [
    'notification choices',
    'person/front/me',
    () => actions.notificationsPreferences(true, false, true, true, true, true),
  ],
  ['a profile', 'person/front/me', () => actions.profileInfos({ company: 'Third Beam' })],
  [
    'the answers of a lead',
    'scans/front/myleads',
    () => {
      const { id } = event().put('scan', { ownerId: ids.ada, needs: [] });
      return exhibitorScansActions.updateLeadMetadata(id, { needs: ['doors'] }, { needs: [] });
    },
  ],
  [
    'a lead form',
    'exhibitorscantemplate',
    () => exhibitorScansActions.setExhibitorScanTemplate(ids.event, ids.exhibitor, { fields: [] }),
  ],
  [
    'a survey',
    'surveyanswer/read/front/query',
    () =>
      surveyActions.sendSurvey(event().put('survey', { id: 'read' }).id, { stars: 5 }, 'Session', 'S1', {}),
  ],
  [
    'feedback on a meeting',
    'meetingfeedback/front/query',
    () => {
      event().put('meeting', { id: 'read', meetingPersons: [{ id: 'reader', personId: ids.ada }] });
      const feedback = { id: 'read', meetingPersonId: 'reader' };
      return meetingActions.sendMeetingFeedback({ ...feedback, stars: 5 }, feedback);
    },
  ],
];
/**
 * Some reads are POST requests too, namely the queries and the list of leads, so the method alone
 * does not identify a write.
 */
const writes = () =>
  sandbox.requests.filter(({ method, url }) => method === 'POST' && !/query|myleads/.test(url));

it.each(edits)('keeps %s until the stored version has arrived whole', async (_what, reading, act) => {
  await ada.dispatch(act());
  // A lead form may be absent.
  const empty = reading === 'exhibitorscantemplate' ? [] : [{ path: reading, status: 204 }];
  // A cut body and an empty 204 both leave the stored version unknown. Writing anyway could
  // overwrite answers from another device.
  for (const fault of [{ path: reading, connection: 'cutBody' as const }, ...empty]) {
    sandbox.faults.push(fault);
    await run().catch(() => {});
    // The empty list of faults proves that the read was attempted and hit the fault. Nothing has
    // been written, and the message is still queued.
    expect([sandbox.faults, writes(), actionQueue.getQueueCount()]).toEqual([[], [], 1]);
  }
  // The clock is not moved here: once the read succeeds, the next run sends the message without
  // waiting for the retry delay.
  await run();
  expect([writes().length, actionQueue.getQueueCount()]).toEqual([1, 0]);
});

/**
 * Kept apart from `edits` because they take part only in the test of refused reads, not in the one
 * that holds a message until the stored version has arrived.
 */
const decisions: typeof edits = [
  [
    'consent to networking',
    'person/front/me',
    () => actions.allowNetworking(!ada.data.userDetail.data[0]?.allowNetworking),
  ],
  [
    'the answer to a contact request',
    'contactrequest/front/received',
    () => {
      ada.data.receivedContactRequests.upsert({ personId: ids.bo, status: 'Requested' });
      event().put('contactrequest', { personId: ids.bo, targetPersonId: ids.ada, status: 'Requested' });
      // The case before this one toggles Ada's consent, and accepting a contact requires it.
      event().put('person', { id: ids.ada, allowNetworking: true });
      return contactRequestActions.acceptContactRequest(ids.bo);
    },
  ],
];

it.each([...edits, ...decisions])(
  'sends %s also if the stored version is refused',
  async (_what, reading, act) => {
    // Keeps the real clock. The mock below calls it, and would call itself if it used `Date.now`.
    const { now } = Date;
    const page = { isWebPage: true };
    // Each inner list is one round, with one fault per run. After a 403 or a 404 web page the
    // write goes out in the same run; a 500 or a 502 web page has to come twice.
    for (const faults of [
      [{ status: 403 }],
      [{ status: 404, ...page }],
      [{ status: 500 }, { status: 500 }],
      [
        { status: 502, ...page },
        { status: 502, ...page },
      ],
    ]) {
      sandbox.requests.length = 0;
      await ada.dispatch(act());
      const clock = vi.spyOn(Date, 'now');
      for (const [tries, fault] of faults.entries()) {
        // Three retry delays ahead for the first run and four for the second, so a message that
        // failed in the first is due again in the second.
        clock.mockImplementation(() => now() + (tries + 3) * actionQueue.messageRetryDelay);
        sandbox.faults.push({ path: reading, ...fault });
        await run().catch(() => {});
      }
      // The next round dispatches its action with the real time again.
      clock.mockRestore();
      expect([sandbox.faults, writes().length, actionQueue.getQueueCount()]).toEqual([[], 1, 0]);
    }
  },
);

it.each([
  {
    kind: 'contactrequest',
    // A new person each time, so the request has not been answered before. The returned id is that
    // of the request, whose final status is checked.
    async answers() {
      const { id: personId } = event().put('person', { isRegistered: true, allowNetworking: true });
      const { id } = event().put('contactrequest', { personId, targetPersonId: ids.ada });
      ada.data.receivedContactRequests.upsert({ personId, status: 'Requested' });
      await ada.dispatch(contactRequestActions.acceptContactRequest(personId));
      await ada.dispatch(contactRequestActions.declineContactRequest(personId));
      return id;
    },
  },
  {
    kind: 'meeting',
    async answers() {
      const request = await meetingRequest();
      // The two answers come from different action objects, yet must keep their order.
      await ada.dispatch(discussionThreadActions.acceptMeetingRequest(...request, 'Yes', null, ...slot));
      await ada.dispatch(meetingActions.declineMeetingRequest(...request, 'No'));
      return request[2];
    },
  },
])('holds the decline of a $kind behind an acceptance that has failed', async ({ kind, answers }) => {
  const id = await answers();
  // Matches the path of either acceptance, for contacts and for meetings, and fails only its first
  // try.
  sandbox.faults.push({ path: 'accept', status: 503 });
  await run();
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + actionQueue.messageRetryDelay);
  await run();
  // Had the decline been sent in the first run, the repeated acceptance would have arrived last
  // and left the status at `Accepted`.
  expect([actionQueue.getQueueCount(), event().get(kind, id)?.status]).toEqual([0, 'Declined']);
});

it('gives a handler the local data of its message’s own event only', async () => {
  const send = vi.fn();
  const { registerdevice } = queueHandlers({ registerdevice: { send } });
  const data = { eventId: 'e1' };
  const getState = () => ({ user: { currentUser: { data } } }) as AppState;
  // `E1` differs from the loaded `e1` only in case and still gets the data. `e2` is another event,
  // so its handler receives `undefined` rather than the wrong event's records.
  for (const eventId of ['E1', 'e2'])
    await registerdevice?.({ payload: { eventId } } as QueuedMessage, {}, ada.dispatch, getState);
  expect(send.mock.calls.map(([, , context]) => context.data)).toEqual([data, undefined]);
});

it('answers a survey that bypasses the queue also if the earlier answer is refused', async () => {
  const { id } = event().put('survey', { id: 'direct' });
  sandbox.faults.push({ path: 'surveyanswer/direct', status: 404, isWebPage: true });
  // Called directly, without a dispatch, so there is no queue to try again: the answer has to go
  // out within this call although reading the earlier one fails.
  await sendOwnAnswer(requestManagers, id, { answer: { stars: 4 }, earlier: { stars: 5 } }, new Date());
  expect(writes()).toMatchObject([{ status: 200, body: { stars: 4 } }]);
});

/**
 * The path serves twice: to aim the fault at a step, and to recognise which step a recorded write
 * belongs to.
 */
type Step = [path: string, act: () => AppThunk<Promise<unknown>>];
const join: Step = ['allownetworking', () => actions.allowNetworking(true)];
const leave: Step = ['allownetworking', () => actions.allowNetworking(false)];
const contactActions: Step[] = [
  ['contactrequest/front/create', () => contactRequestActions.addContactRequest({ id: ids.bo }, 'Hello')],
  [
    'contactrequest/front/accept',
    () => {
      // Sets the request back to `Requested` on both sides, because the action is created again in
      // each round, after an earlier round has accepted it.
      event().put('contactrequest', { personId: ids.bo, targetPersonId: ids.ada, status: 'Requested' });
      ada.data.receivedContactRequests.upsert({ personId: ids.bo, status: 'Requested' });
      return contactRequestActions.acceptContactRequest(ids.bo);
    },
  ],
  ['networking-exclude', () => actions.removeFromRecommandations(ids.bo)],
];

// The platform refuses contacts from people who have not joined, or have left.
it.each(contactActions)(
  'sends %s after an earlier consent, and before a later withdrawal',
  async (...contact) => {
    event().put('person', { id: ids.ada, allowNetworking: true });
    for (const steps of [
      [join, contact],
      [contact, leave],
    ]) {
      for (const fault of [{ status: 503 }, { connection: 'cut' as const }]) {
        // The round that ends with a withdrawal leaves Ada without consent, and the next contact
        // would be refused.
        event().put('person', { id: ids.ada, allowNetworking: true });
        for (const [, act] of steps) await ada.dispatch(act());
        sandbox.faults.push({ path: steps[0]![0], ...fault });
        await run().catch(() => {});
        // Only the first step was made to fail. That both are still queued shows that the second
        // was held back behind it.
        expect(actionQueue.getQueueCount()).toBe(2);
        vi.spyOn(Date, 'now').mockReturnValue(Date.now() + actionQueue.messageRetryDelay);
        // Drops the failed try, so that the list below holds just the writes of the second run.
        sandbox.requests.length = 0;
        await run();
        // Compares the order and the status together. A write that belongs to neither step would
        // appear as `undefined`.
        expect(
          writes().map(({ url, status }) => [steps.find(([path]) => url.includes(path)), status]),
        ).toEqual(steps.map((step) => [step, 200]));
      }
    }
  },
);

// Texts do not depend on each other, unlike consent and contact above. `First` fails and waits,
// `Second` and `Third` pass it, and the retry puts `First` at the end. The exact lists also rule
// out duplicates.
it('sends the next texts of a discussion past one that fails, and each of them once', async () => {
  const texts = ['First', 'Second', 'Third'];
  for (const text of texts) await ada.dispatch(discussionThreadActions.sendMessage(thread(), text));
  sandbox.faults.push({ path: 'discussionthread/front/send', status: 503 });
  // Filters by text because the sandbox still holds messages from other tests.
  const received = () =>
    event()
      .all('discussionmessage')
      .map(({ text }) => text)
      .filter((text) => texts.includes(String(text)));
  await run();
  expect(received()).toEqual(['Second', 'Third']);
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + actionQueue.messageRetryDelay);
  await run();
  expect(received()).toEqual(['Second', 'Third', 'First']);
});

it('takes back a contact request that the server refuses', async () => {
  const sent = () => ada.data.sendedContactRequests.findOne({ targetPersonId: ids.bo })?.status;
  // A 400 is a refusal, not a passing failure like the 503 elsewhere: one run is enough to remove
  // the optimistic contact request, with no retry.
  sandbox.faults.push({ path: 'contactrequest', status: 400 });
  await ada.dispatch(contactRequestActions.addContactRequest({ id: ids.bo }, 'Hello'));
  expect(sent()).toBe('Requested');
  await run();
  expect(sent()).toBeUndefined();

  const [refused] = getRefusedOf('addcontactrequest', ids.event);
  await ada.dispatch(resend(refused!));
  // The message returns to the queue with its original `after`, so sending it again does not lose
  // its place relative to other messages.
  expect(actionQueue.queue).toMatchObject([{ after: refused!.after }]);
  // The fault has been used up, so this run can send the message instead of leaving it in the
  // queue.
  await run();
});

it('prompts an anonymous user to sign in before adding a favourite', async () => {
  // Signs out only in the local state, after the setup has signed Ada in. The action must then ask
  // for a login and queue nothing.
  ada.state.user.currentUser = null;
  await ada.dispatch(actions.addExhibitorToFavorites(ids.exhibitor));
  expect(ada.services.notifyRequireLogin).toHaveBeenCalledOnce();
  expect(actionQueue.hasItems()).toBe(false);
});
