/*
 * Checks what holds when a queued change is sent late and the same record has also been changed
 * elsewhere. The entries in `cases` pair a user's action with a competing change, made directly in
 * the sandbox's store, and name the outcome for either order. Tables of tests run them with skewed
 * clocks, with dates in other zones, sent at once and after a failed try, and the last tests
 * follow single sequences. The sandboxes and the action queue are shared, so each test signs in a
 * person of its own.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { requestsTo, signInPerson, useDevice } from '#app/testing/fakeUser.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import type { EventStore } from '#sandbox/store.ts';
import { ids, testPlatform } from '#sandbox/testPlatform.ts';
import '#app/data/sync/queueRuns.ts';
import { actionQueue, actions } from './actionQueueService.ts';
import { contactRequestActions } from './actions/contactRequestActionsQueue.ts';
import { discussionThreadActions } from './actions/discussionThreadActions.ts';
import { exhibitorScansActions } from './actions/exhibitorScansActions.ts';
import { meetingActions } from './actions/meetingActions.ts';
import { surveyActions } from './actions/surveyAnswerQueue.ts';

/**
 * Vitest moves `vi.mock` above the imports, so the mock function must come from `vi.hoisted` to
 * exist when the factory runs.
 */
const renderToast = vi.hoisted(() => vi.fn());
vi.mock('#app/components/overlays/renderToast.ts', () => ({ renderToast }));

let sandbox: Sandbox;
let strict: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ pages: 'none', platform: testPlatform });
  strict = await startSandbox({ pages: 'none', platform: testPlatform, strict: true });
  // The stubbed `window` names the identity service of the first sandbox, also for people who sign
  // in on the strict one.
  vi.stubGlobal('window', { velmar: { config: { authority: `${sandbox.url}/identity` } } });
});
afterAll(() => Promise.all([sandbox.close(), strict.close()]));
// The toast mock is shared, and calls left over from one test would break the exact comparison of
// `mock.calls` in the next.
beforeEach(() => {
  useDevice();
  renderToast.mockClear();
});

type User = Awaited<ReturnType<typeof signInPerson>>;

/** What the user does without a network, and what is changed on the platform by somebody else or on another device. */
interface Case {
  /** Two people may work on it, so it is read before it is saved. A decision is sent in one request. */
  isEdited?: true;
  /** What both have read. */
  before?(event: EventStore, user: User): unknown;
  /**
   * The user's id also serves as the id of the meetings, scans and threads that `before` creates,
   * so an action can name them without a lookup.
   */
  act(userId: string): AppThunk<Promise<unknown>>;
  /**
   * Writes straight to the sandbox's store, so it takes no request and doesn't pass through the
   * queue.
   */
  elsewhere(event: EventStore, userId: string): unknown;
  stored(event: EventStore, userId: string): unknown;
  /** What holds in the end, by what was done last. */
  holds: Record<'the action' | 'the other change', unknown>;
  /** What the user learns if the other change holds. They know their own. */
  told?: string;
}

/**
 * The multiline and the plain text keep what both people typed. For the list and the localizable
 * text, the later version replaces the other.
 */
const fields = [
  { key: 'notes', type: 'MultilineText' },
  { key: 'topic', type: 'Text' },
  { key: 'interest', type: 'SelectList' },
  { key: 'stand', type: 'Text', isLocalizable: true },
  { key: 'count', type: 'Number' },
];
/**
 * `read` is what both started from. The user adds the line 'Forty', while the others replace
 * 'Doors' with 'Stairs', so both new lines remain, in the order of the changes. The user leaves
 * `count` at 1, so the 2 of the others holds in either order.
 */
const [read, own, others] = [
  { notes: 'Doors', topic: '', interest: 'warm', stand: { en: 'A1' }, count: 1 },
  { notes: 'Doors\nForty', topic: 'Oak', interest: 'cold', stand: { en: 'A2' }, count: 1 },
  { notes: 'Stairs', topic: 'Elm', interest: 'hot', stand: { en: 'A3' }, count: 2 },
];
/** Nothing that was typed is lost. */
const answers: Case['holds'] = {
  'the action': {
    notes: 'Forty\nStairs',
    topic: 'Oak / Elm',
    interest: 'cold',
    stand: { en: 'A2' },
    count: 2,
  },
  'the other change': {
    notes: 'Stairs\nForty',
    topic: 'Elm / Oak',
    interest: 'hot',
    stand: { en: 'A3' },
    count: 2,
  },
};

/**
 * The answer is put without a chosen id, so it is found by its person, who is new in each test.
 */
const answerOf = (event: EventStore, userId: string) =>
  event.all('surveyanswer').find(({ personId }) => personId === userId);
const feedbackOf = (event: EventStore, userId: string) =>
  event.all('meetingfeedback').find(({ personId }) => personId === userId);

/**
 * An entry added here runs in all tables that are built from `cases`. Only the test with two tries
 * leaves out entries whose two outcomes are the same.
 */
const cases: Record<string, Case> = {
  'consent to networking': {
    act: () => actions.allowNetworking(true),
    elsewhere: (event, id) => event.put('person', { id, allowNetworking: false, hasArrived: true }),
    stored: (event, id) => event.get('person', id)?.allowNetworking,
    holds: { 'the action': true, 'the other change': false },
  },
  'a refusal to network, after an earlier consent and before a check-in': {
    before: (event, { data }) => event.put('person', { id: data.userId, allowNetworking: true }),
    act: () => actions.allowNetworking(false),
    // The check-in changes the person's record later but says nothing about consent, so the
    // refusal has to hold in both orders.
    elsewhere: (event, id) => event.put('person', { id, hasArrived: true }),
    stored: (event, id) => event.get('person', id)?.allowNetworking,
    holds: { 'the action': false, 'the other change': false },
  },
  'a company name': {
    isEdited: true,
    act: () => actions.profileInfos({ company: 'Oak & Elm' }),
    elsewhere: (event, id) => event.put('person', { id, company: 'Oak and Elm' }),
    stored: (event, id) => event.get('person', id)?.company,
    holds: { 'the action': 'Oak & Elm', 'the other change': 'Oak and Elm' },
  },
  interests: {
    isEdited: true,
    // The same preferences go to the platform and into the signed-in user's state, so that the
    // action starts from what the platform holds.
    before: (event, { state }) => {
      const preferences = { themes: [{ eventThemeId: 'water', search: ['rain'] }] };
      const { detail } = state.user.currentUser!;
      event.put('person', { id: detail.id, preferences });
      Object.assign(detail, { preferences });
    },
    act: () =>
      actions.networkingPreferences({ themes: [{ eventThemeId: 'water', search: ['rain', 'mud'] }] }),
    // The user adds 'mud' while the theme is removed elsewhere. The two are not mixed: the later
    // version holds as a whole.
    elsewhere: (event, id) => event.put('person', { id, preferences: { themes: [] } }),
    stored: (event, id) => event.get('person', id)?.preferences,
    holds: {
      'the action': { themes: [{ eventThemeId: 'water', search: ['rain', 'mud'] }] },
      'the other change': { themes: [] },
    },
  },
  'the answer to a contact request': {
    // Bo has asked the user for contact. The request is put on the platform and in the user's own
    // data, and the user has joined networking, without which the server refuses the answer.
    before: (event, { data }) => {
      const request = { id: data.userId, personId: ids.bo, targetPersonId: data.userId };
      event.put('contactrequest', { ...request, status: 'Requested' });
      event.put('person', { id: data.userId, allowNetworking: true });
      data.receivedContactRequests.upsert({ personId: ids.bo, status: 'Requested' });
    },
    act: () => contactRequestActions.acceptContactRequest(ids.bo),
    elsewhere: (event, id) => event.put('contactrequest', { id, status: 'Declined' }),
    stored: (event, id) => event.get('contactrequest', id)?.status,
    holds: { 'the action': 'Accepted', 'the other change': 'Declined' },
  },
  'the answer to a meeting request': {
    before: (event, { data }) => {
      const meetingPersons = [{ id: 'part', personId: data.userId, status: 'Requested' as const }];
      const meeting = { id: data.userId, status: 'Requested' as const, meetingPersons };
      event.put('meeting', meeting);
      // A copy, so that the user's data and the sandbox's store can't share the nested list of
      // participants.
      data.meetings.upsert(structuredClone(meeting));
    },
    act: (id) =>
      meetingActions.acceptMeetingRequest(
        '',
        '',
        id,
        null,
        null,
        '2030-05-01T14:00:00',
        '2030-05-01T14:30:00',
      ),
    elsewhere: (event, id) => event.put('meeting', { id, status: 'Canceled' }),
    stored: (event, id) => event.get('meeting', id)?.status,
    holds: { 'the action': 'Accepted', 'the other change': 'Canceled' },
    told: 'You could not accept this meeting.',
  },
  'the answer to an invitation to a meeting': {
    // One id serves for the thread, the meeting, the message and the user, which is why `act`
    // passes the same value three times.
    before: (event, { data: { userId: id } }) => {
      event.put('discussionthread', { id, participants: [{ id: ids.bo }, { id }] });
      event.put('meeting', { id, meetingPersons: [{ id: 'bo', personId: ids.bo, status: 'Accepted' }] });
      const extendedFields = JSON.stringify({ type: 'meetinginvitation', payload: { meeting: { id } } });
      event.put('discussionmessage', { id, discussionThreadId: id, extendedFields });
    },
    act: (id) => discussionThreadActions.acceptMeetingInvitation(id, id, null, id),
    elsewhere: (event, id) =>
      event.put('discussionmessage', { id, extendedFields: '{ "payload": { "status": 1 } }' }),
    // Counts the participants: Bo alone makes 1, and the user becomes the second by accepting.
    stored: (event, id) => (event.get('meeting', id)?.meetingPersons as unknown[] | undefined)?.length,
    holds: { 'the action': 2, 'the other change': 1 },
  },
  'the answers of a lead': {
    isEdited: true,
    // `updateLeadMetadata` isn't given the fields, as `sendSurvey` is, so they are put among the
    // event's templates.
    before: (event, { data, eventData }) => {
      event.put('scan', { id: data.userId, ownerId: data.userId, ...read });
      eventData.fieldtemplates.upsert({ entityName: 'ExhibitorScan', template: { fields } });
    },
    act: (id) => exhibitorScansActions.updateLeadMetadata(id, own, read),
    elsewhere: (event, id) => event.put('scan', { id, ...others }),
    stored: (event, id) => event.get('scan', id),
    holds: answers,
  },
  'the answers to a survey': {
    isEdited: true,
    before: (event, { data }) => {
      event.put('survey', { id: 'survey' });
      event.put('surveyanswer', { surveyId: 'survey', personId: data.userId, ...read });
    },
    // `sendAnswer` stores the answer object itself on the device, so it gets a copy and the shared
    // `own` stays as it is.
    act: () => surveyActions.sendSurvey('survey', { ...own }, undefined, undefined, read, fields),
    // Spreading the person's present answer keeps its id, so this overwrites that record and
    // doesn't add another.
    elsewhere: (event, id) => event.put('surveyanswer', { ...answerOf(event, id), ...others }),
    stored: answerOf,
    holds: answers,
  },
  'feedback on a meeting': {
    isEdited: true,
    before: (event, { data, eventData }) => {
      const { userId } = data;
      event.put('meeting', { meetingPersons: [{ id: userId, personId: userId }] });
      event.put('meetingfeedback', { id: userId, personId: userId, meetingPersonId: userId, ...read });
      eventData.fieldtemplates.upsert({ entityName: 'MeetingFeedback', template: { fields } });
    },
    // Both versions carry the same ids, so they differ only in the answers.
    act: (id) => {
      const record = { id, meetingPersonId: id };
      return meetingActions.sendMeetingFeedback({ ...record, ...own }, { ...record, ...read });
    },
    elsewhere: (event, id) => event.put('meetingfeedback', { id, ...others }),
    stored: feedbackOf,
    holds: answers,
  },
};

/** Shorter than the life of a token, since the sandbox has the same clock. */
const quarter = 900_000;
const devices = {
  'a device': 0,
  'a device whose clock is fast': 2 * quarter,
  'a device whose clock is slow': -2 * quarter,
};
/**
 * Each case gives six rows: two orders on three devices.
 */
const rows = Object.entries(cases).flatMap(([what, row]) =>
  (['the action', 'the other change'] as const).flatMap((last) =>
    Object.entries(devices).map(([device, skew]) => ({ what, last, device, skew, row })),
  ),
);

/**
 * Creates a registered person on the given platform and signs them in with a token of their own.
 * The user's state gets a copy of the record, so changing a detail there doesn't change the
 * platform's.
 */
async function signIn(platform = sandbox): Promise<User & { userId: string }> {
  const event = platform.platform.event('demo')!;
  const { id: userId } = event.put('person', { isRegistered: true });
  const rm = requestsTo(platform.url, ids.event, await platform.issueToken(userId));
  const user = await signInPerson({ ...event.get('person', userId) } as UserDetail, rm);
  return { ...user, userId };
}

it.each(rows)('$what: $last holds if it was the last one, on $device', async ({ last, skew, row }) => {
  const event = sandbox.platform.event('demo')!;
  const user = await signIn();
  const { userId } = user;
  row.before?.(event, user);

  const { now } = Date;
  const clock = vi.spyOn(Date, 'now');
  // The order is set by the action's distance from the sending, both on the device's clock. On the
  // fast device, an action that is last happens at +45 minutes and is sent at +30, while one that
  // came first happens at +15. Only `Date.now` is replaced: `new Date()` still gives the real
  // time.
  clock.mockImplementation(() => now() + skew + (last === 'the action' ? quarter : -quarter));
  await user.dispatch(row.act(userId));
  row.elsewhere(event, userId);
  clock.mockImplementation(() => now() + skew);
  await actionQueue.processQueue(user.dispatch, user.getState);
  clock.mockRestore();
  const expected = row.holds[last];
  // Stored records have more fields than a case names, so objects are matched in part and plain
  // values exactly.
  if (typeof expected === 'object') expect(row.stored(event, userId)).toMatchObject(expected as object);
  else expect(row.stored(event, userId)).toBe(expected);
  // An action that loses has to leave the queue as well, or it would be tried again.
  expect(actionQueue.getQueueCount()).toBe(0);
  const told = last === 'the other change' && row.told ? [[row.told, 'error', undefined]] : [];
  // A toast may come after the queue has finished, hence the wait. If nothing is to be told, the
  // first check already passes.
  await vi.waitFor(() => expect(renderToast.mock.calls).toEqual(told));
});

/**
 * The real `fetch`, which `datesInZone` wraps. It is put back after each test so that a zone
 * doesn't carry over into the next.
 */
const respond = fetch;
afterEach(() => void vi.stubGlobal('fetch', respond));

/** From now on the platform dates its records in the local time of that zone, without an offset. */
function datesInZone(hours: number): void {
  // Shifts the time and cuts off the final 'Z'. With 13 hours, '2030-05-01T14:00:00.000Z' becomes
  // '2030-05-02T03:00:00.000'.
  const local = (date: string) => new Date(Date.parse(date) + hours * 3_600_000).toISOString().slice(0, -1);
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    const response = await respond(url, init);
    if (!response.headers.get('content-type')?.includes('json')) return response;
    const text = (await response.text()).replace(/(?<=")[\d-]+T[\d:.]+Z?(?=")/g, local);
    // The old response serves as the options of the new one, which thus keeps its status and
    // headers.
    return new Response(text, response);
  });
}

it.each(
  Object.entries(cases).flatMap(([what, row]) => [
    // People are dated in UTC, where that would be a later refusal.
    ...(what === 'consent to networking' ? [] : [{ what, row, platform: 'ahead of UTC', hours: 13 }]),
    { what, row, platform: 'behind UTC', hours: -10 },
  ]),
)('$what: the action holds if it was the last one, on a platform $platform', async ({ row, hours }) => {
  const event = strict.platform.event('demo')!;
  const user = await signIn(strict);
  row.before?.(event, user);
  // Here the other change comes first. Read as UTC, its date on the platform ahead of UTC would
  // seem 13 hours later than it was, yet the action has to hold.
  row.elsewhere(event, user.userId);
  await user.dispatch(row.act(user.userId));
  const { now } = Date;
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now() + quarter);
  // Starts only after signing in and acting, so just the responses during the sending have local
  // dates.
  datesInZone(hours);
  await actionQueue.processQueue(user.dispatch, user.getState);
  clock.mockRestore();
  const expected = row.holds['the action'];
  // `toMatchObject` accepts objects only, and some cases store a boolean, a text or a number, so
  // the value is wrapped.
  expect({ stored: row.stored(event, user.userId) }).toMatchObject({ stored: expected });
});

it.each(Object.entries(cases))('%s: what is sent at once holds', async (_what, row) => {
  const event = sandbox.platform.event('demo')!;
  const user = await signIn();
  row.before?.(event, user);
  await user.dispatch(row.act(user.userId));
  row.elsewhere(event, user.userId);
  const { now } = Date;
  // The other change was made after the action, but the message goes out only five seconds later.
  // That counts as sent at once, so the action holds.
  const clock = vi.spyOn(Date, 'now').mockImplementation(() => now() + 5000);
  // Forgets the requests of signing in and of earlier tests, so that the count below covers this
  // sending alone.
  sandbox.requests.length = 0;
  await actionQueue.processQueue(user.dispatch, user.getState);
  clock.mockRestore();
  expect({ stored: row.stored(event, user.userId) }).toMatchObject({ stored: row.holds['the action'] });
  const requests = sandbox.requests.filter(({ url }) => !url.includes('recommandations'));
  expect(requests).toHaveLength(row.isEdited ? 2 : 1);
});

/**
 * Leaves out the refusal to network, which is false either way. Outcomes that are objects are
 * compared by identity, so those cases stay in.
 */
const contested = Object.entries(cases).filter(
  ([, { holds }]) => holds['the action'] !== holds['the other change'],
);

it.each(contested)('%s: what is changed elsewhere between two tries holds', async (_what, row) => {
  const event = sandbox.platform.event('demo')!;
  const now = Date.now();
  // Times count back from one fixed moment: signing in at 5 minutes, the action at 4, the failed
  // try at 2, the other change at 1 and the second try at 0.
  const minutesAgo = (minutes: number) => vi.setSystemTime(now - minutes * 60_000);
  vi.useFakeTimers({ toFake: ['Date'] });
  // Restores the real clock even if an expectation fails on the way.
  onTestFinished(() => void vi.useRealTimers());
  minutesAgo(5);
  const user = await signIn();
  const send = () => actionQueue.processQueue(user.dispatch, user.getState);
  row.before?.(event, user);
  minutesAgo(4);
  await user.dispatch(row.act(user.userId));
  minutesAgo(2);
  // The pattern spares paths with 'query' or 'myleads', so what is read through those still
  // succeeds and the first other POST fails with 503.
  sandbox.faults.push({ path: '^(?!.*(query|myleads))', method: 'POST', status: 503 });
  await send();
  // The fault has been used up and the message is still waiting, so the first try did reach the
  // platform and fail.
  expect([sandbox.faults, actionQueue.getQueueCount()]).toEqual([[], 1]);
  minutesAgo(1);
  row.elsewhere(event, user.userId);
  minutesAgo(0);
  await send();
  expect({ stored: row.stored(event, user.userId) }).toMatchObject({ stored: row.holds['the other change'] });
});

it('does not make those visible who have refused since, where dates have no offset', async () => {
  const event = sandbox.platform.event('demo')!;
  const user = await signIn();
  // A fixed time: both actions happen at the same moment, a quarter of an hour before the refusal.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() - quarter);
  await user.dispatch(actions.profileInfos({ company: 'Oak & Elm' }));
  await user.dispatch(actions.allowNetworking(true));
  clock.mockRestore();
  event.put('person', { id: user.userId, allowNetworking: false });
  // Zero hours leave the time as it is and only drop the 'Z'.
  datesInZone(0);
  await actionQueue.processQueue(user.dispatch, user.getState);
  expect(event.get('person', user.userId)?.allowNetworking).toBe(false);
  // The user's own state has to show the refusal too, and not the consent that was given on this
  // device.
  await vi.waitFor(() => expect(user.state.user.currentUser?.detail.allowNetworking).toBe(false));
});

it('takes the parts of an answer that were sent before for its own', async () => {
  const event = sandbox.platform.event('demo')!;
  const user = await signIn();
  event.put('survey', { id: 'parts' });
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() - quarter);
  // `earlier` is empty both times, but the second message has the first answer as `sent`. When it
  // goes out, the platform's 'warm' and 'Oak' equal that and count as the user's own. Otherwise
  // 'Oak' would be kept as a line beside 'Elm'.
  for (const answer of [
    { interest: 'warm', notes: 'Oak' },
    { interest: 'hot', notes: 'Elm' },
  ])
    await user.dispatch(surveyActions.sendSurvey('parts', answer, undefined, undefined, {}, fields));
  clock.mockRestore();
  await actionQueue.processQueue(user.dispatch, user.getState);
  expect(answerOf(event, user.userId)).toMatchObject({ interest: 'hot', notes: 'Elm' });
});

it('leaves out an answer that was removed on another device, if this one has sent none', async () => {
  const event = sandbox.platform.event('demo')!;
  const user = await signIn();
  event.put('survey', { id: 'removed' });
  event.put('surveyanswer', { surveyId: 'removed', personId: user.userId, interest: 'warm', notes: '' });
  // The user changes only `interest`, and `notes` still has the 'Oak' that was removed elsewhere.
  // This device has stored no answer before, so `sent` is undefined and the removal counts as
  // somebody else's change.
  const before = { interest: 'warm', notes: 'Oak' };
  const answer = { interest: 'hot', notes: 'Oak' };
  await user.dispatch(surveyActions.sendSurvey('removed', answer, undefined, undefined, before, fields));
  await actionQueue.processQueue(user.dispatch, user.getState);
  expect(answerOf(event, user.userId)).toMatchObject({ interest: 'hot', notes: '' });
});

it.each([
  ['the answers of a lead', 'in one run'],
  ['the answers of a lead', 'in two runs'],
  ['the answers to a survey', 'in one run'],
  ['the answers to a survey', 'in two runs'],
])(
  '%s: the second of two late changes holds over what others have changed between them, sent %s',
  async (what, runs) => {
    const event = sandbox.platform.event('demo')!;
    const user = await signIn();
    const { userId } = user;
    const row = cases[what]!;
    // The second change of each kind. The lead names just the changed field and its previous
    // value, while the survey sends a whole answer, still based on `read`.
    const last: Record<string, () => AppThunk<Promise<unknown>>> = {
      'the answers of a lead': () =>
        exhibitorScansActions.updateLeadMetadata(userId, { interest: 'tepid' }, { interest: 'cold' }),
      'the answers to a survey': () =>
        surveyActions.sendSurvey('survey', { ...own, interest: 'tepid' }, undefined, undefined, read, fields),
    };
    row.before?.(event, user);
    const minute = 60_000;
    // The first action happens three minutes back, the other change two and the second action one,
    // so the sending starts at about the present time.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - 3 * minute });
    const inAMinute = () => vi.setSystemTime(Date.now() + minute);
    try {
      await user.dispatch(row.act(userId));
      inAMinute();
      row.elsewhere(event, userId);
      inAMinute();
      await user.dispatch(last[what]!());
      inAMinute();
      if (runs === 'in two runs') {
        const failAfterFirst = () => sandbox.faults.push({ path: '/api/', status: 503 });
        // Once the queue reports a new count, requests under '/api/' fail with 503. The first
        // message gets through and the second stays behind, which the count of 1 confirms.
        const stopWatching = actionQueue.queueCount$.subscribe(failAfterFirst);
        await actionQueue.processQueue(user.dispatch, user.getState);
        stopWatching();
        // Removes faults that no request has used up, since they would make the second run fail
        // too.
        sandbox.faults.length = 0;
        expect(actionQueue.getQueueCount()).toBe(1);
        // Moves the clock on by the retry delay, so that the message that failed is due again.
        vi.setSystemTime(Date.now() + actionQueue.messageRetryDelay);
      }
      await actionQueue.processQueue(user.dispatch, user.getState);
    } finally {
      vi.useRealTimers();
    }
    // 'tepid' is later than the 'hot' set elsewhere, and the 2 shows that the others' `count`,
    // which the user never changed, has survived both messages.
    expect(row.stored(event, userId)).toMatchObject({ interest: 'tepid', count: 2 });
  },
);
