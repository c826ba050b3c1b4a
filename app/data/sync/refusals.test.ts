/*
 * Runs queued actions against a sandbox server that refuses them, and checks the toast, the return
 * to the earlier state and the text that is kept. Each test adds its own attendee to the shared
 * platform, opens a tab for them, dispatches an action and then processes the queue with faults in
 * place. A table supplies the action and the expected results for each message type. Opening a
 * second tab on the same `files` stands for a reload, which must neither bring the refused change
 * back nor tell of it again.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest';
import type { QueueMessageType } from '#app/data/queue/queueMessages.ts';
import type { EventConfiguration, UserDetail } from '#app/types/records.ts';
import type { AppThunk } from '#app/types/state.ts';
import { type Sandbox, startSandbox } from '#sandbox/server.ts';
import { ids, testPlatform } from '#sandbox/testPlatform.ts';

/** Every kind of queued action, refused by the platform: what the user is told, what shows then, and what is kept. */

const renderToast = vi.hoisted(() => vi.fn());
// The mock outlives `vi.resetModules`, so the toasts of a tab and of its reload are counted by the
// same function.
vi.mock('#app/components/overlays/renderToast.ts', () => ({ renderToast }));

let sandbox: Sandbox;
beforeAll(async () => {
  sandbox = await startSandbox({ strict: true, pages: 'none', platform: testPlatform });
});
afterAll(() => sandbox.close());
afterEach(() => {
  // The sandbox is shared by all tests, so a fault left over here would refuse the requests of the
  // next one.
  vi.unstubAllGlobals();
  renderToast.mockClear();
  sandbox.faults.length = 0;
});

/**
 * A function, because the sandbox only exists once `beforeAll` has run.
 */
const event = () => sandbox.platform.event('demo')!;
const configuration: EventConfiguration = {
  companion: { useFavorites: true, useExhibitorFavorites: true },
  networking: { hasNetworking: true },
  registered: { allowRegisteredScan: true },
};

/** Starts a fresh instance of the data layer, as a reload does, with the sync of each start. */
async function openTab(userId: string, files: Map<string, string>) {
  // Clears the module cache, so that the imports below create a new queue and new state. They have
  // to be dynamic: a static import would keep handing out the first instance.
  vi.resetModules();
  const { requestsTo, signInPerson, useDevice: restart } = await import('#app/testing/fakeUser.ts');
  // `files` is what survives between tabs. An empty map is a new device, and the map of an earlier
  // tab is the same device after a restart.
  restart(files);
  const modules = {
    ...(await import('#app/data/queue/actionQueueService.ts')),
    ...(await import('#app/data/queue/unsentActions.ts')),
    ...(await import('#app/data/queue/actions/contactRequestActionsQueue.ts')),
    ...(await import('#app/data/queue/actions/discussionThreadActions.ts')),
    ...(await import('#app/data/queue/actions/eventMessageActions.ts')),
    ...(await import('#app/data/queue/actions/exhibitorScansActions.ts')),
    ...(await import('#app/data/queue/actions/meetingActions.ts')),
    ...(await import('#app/data/queue/actions/sessionMessageQueue.ts')),
    ...(await import('#app/data/queue/actions/sessionRegistrationQueue.ts')),
    ...(await import('#app/data/queue/actions/surveyAnswerQueue.ts')),
    ...(await import('#app/data/storage/discussionMessagesDb.ts')),
    ...(await import('#app/data/storage/notificationsDb.ts')),
    ...(await import('./userSync.ts')),
  };
  // Lets a run retry a refused message straight after the run before it, as the tests with several
  // runs do.
  modules.actionQueue.messageRetryDelay = 0;
  const rm = requestsTo(sandbox.url, ids.event, await sandbox.issueToken(userId));
  // Spread into a new object, so that assigning a field of the signed-in user doesn't write into
  // the platform's own record.
  const user = await signInPerson({ ...event().get('person', userId) } as UserDetail, rm, configuration);
  // Brings what `addAttendee` stored on the platform to the device. Without it there would be no
  // request, meeting or favorite to act on.
  await modules.userSync(rm, user.data, true, user.dispatch, user.getState);
  // The user's id is passed twice because `addAttendee` gives the thread the same id as the
  // person.
  const thread = async () => (await modules.getDiscussionMessages(userId, ids.event, userId)).messages;
  return { ...user, ...modules, userId, thread };
}

type Tab = Awaited<ReturnType<typeof openTab>>;

interface Case {
  /**
   * Returns the thunk without dispatching it. The test does that itself, after it has noted what
   * shows before the action.
   */
  act(tab: Tab): AppThunk<Promise<unknown>>;
  /** What the action changes on the device, and the refusal takes back. */
  shown?(tab: Tab): unknown;
  /**
   * A plain string is a toast without a title. Where this is left out, the test expects no toast
   * at all.
   */
  told?: string | [title: string, text: string];
  /** What the user has written. */
  text?: string;
}

/**
 * Start, end and a last argument for accepting a meeting, spread at the end of those calls.
 */
const slot = ['2030-05-01T14:00:00', '2030-05-01T14:30:00', 2] as const;

const contactRequest = ({ data }: Tab) => data.receivedContactRequests.findOne({ personId: ids.bo })?.status;
/**
 * A meeting's status is held in three places: the meeting, its first participant and the JSON
 * inside the thread's message. Comparing them together fails the test if a refusal restores only
 * some of them.
 */
const meeting = async ({ data, thread }: Tab) => [
  data.meetings.data[0]?.status,
  data.meetings.data[0]?.meetingPersons?.[0]?.status,
  JSON.parse((await thread()).findOne({ text: 'Coffee?' })?.extendedFields ?? '').payload.status,
];
/**
 * Thread, message and meeting id, built the same way as in `addAttendee`. The two must change
 * together.
 */
const requestOf = ({ userId }: Tab) => [userId, `request-${userId}`, `meeting-${userId}`] as const;
/**
 * True only for an active registration, so a record that stays behind with another status counts
 * as not registered.
 */
const sessionStatus =
  (sessionId: string) =>
  ({ data }: Tab) =>
    data.registeredSessions.findOne({ sessionId, status: 'Active' }) !== undefined;
const favorites = ({ data }: Tab) =>
  data.favoriteExhibitors.data.filter(({ status }) => status === 'Active').length;
/**
 * Reads the field from the stored record and from the signed-in user in the state, since a refusal
 * has to take the change back in both.
 */
const detail =
  (field: string) =>
  ({ data, state }: Tab) => [data.userDetail.data[0]?.[field], state.user.currentUser?.detail[field]];

/**
 * Typed as a full record, so a new message type does not compile until it has a case here.
 */
const cases: Record<QueueMessageType, Case> = {
  addcontactrequest: {
    // Only a first name is passed along, and the expected title is 'Bo', not 'Bo Test' as in the
    // cases that follow.
    act: ({ contactRequestActions }) =>
      contactRequestActions.addContactRequest({ id: ids.bo, firstname: 'Bo' }, 'Shall we meet?'),
    shown: ({ data }) => data.sendedContactRequests.count(),
    told: ['Bo', 'Your contact request was not sent.'],
    text: 'Shall we meet?',
  },
  acceptcontactrequest: {
    act: ({ contactRequestActions }) => contactRequestActions.acceptContactRequest(ids.bo),
    shown: contactRequest,
    told: ['Bo Test', 'You could not accept this contact request.'],
  },
  declinecontactrequest: {
    act: ({ contactRequestActions }) => contactRequestActions.declineContactRequest(ids.bo),
    shown: contactRequest,
    told: ['Bo Test', 'You could not decline this contact request.'],
  },
  registertosession: {
    // The attendee isn't registered for the talk, so `shown` goes from false to true and back to
    // false.
    act: ({ sessionActions }) => sessionActions.register(ids.talk),
    shown: sessionStatus(ids.talk),
    told: ['Talk', 'This session was not added to your agenda.'],
  },
  unregistertosession: {
    // The opposite way: `addAttendee` has registered the person for this session, so `shown`
    // starts at true.
    act: ({ sessionActions }) => sessionActions.unregister('joined'),
    shown: sessionStatus('joined'),
    told: ['Boat trip', 'This session was not removed from your agenda.'],
  },
  addtofavoriteexhibitor: {
    // 'loved' is a favorite from the start, so the count goes from 1 to 2 and back to 1.
    act: ({ actions }) => actions.addExhibitorToFavorites(ids.exhibitor),
    shown: favorites,
    told: ['Stand', 'This exhibitor was not added to your favorites.'],
  },
  removeexhibitorfromfavorites: {
    // Here the same count goes from 1 to 0 and back to 1.
    act: ({ actions }) => actions.removeExhibitorFromFavorites('loved'),
    shown: favorites,
    told: ['Loved stand', 'This exhibitor was not removed from your favorites.'],
  },
  addtofavorites: {
    act: ({ actions }) => actions.addToFavorites('m1', 'EventMessage'),
    shown: ({ data }) => data.favoriteEventMessages.count(),
    told: 'Your like was not saved.',
  },
  removefromfavorites: {
    // The platform has no like to bring along, so one is put on the device before the removal is
    // created. That happens after the test has noted the earlier state, so this case has no
    // `shown` to compare.
    act: ({ actions, data }) => {
      data.favoriteSessionMessages.upsert({
        entityId: 'm2',
        entityKind: 'SessionMessage',
        personId: data.userId,
      });
      return actions.removeFromFavorites('m2', 'SessionMessage');
    },
    told: 'Your like could not be taken back.',
  },
  senddiscussionthreadmessage: {
    // The user's id serves as the thread's id.
    act: ({ discussionThreadActions, userId }) =>
      discussionThreadActions.sendMessage(userId, 'See you there'),
    told: ['Bo Test', 'Your message was not sent.'],
    text: 'See you there',
  },
  addmeetingrequest: { act: () => async () => undefined },
  acceptmeetingrequest: {
    act: (tab) => tab.discussionThreadActions.acceptMeetingRequest(...requestOf(tab), 'Yes', null, ...slot),
    shown: meeting,
    told: ['Bo Test', 'You could not accept this meeting.'],
  },
  declinemeetingrequest: {
    act: (tab) => tab.discussionThreadActions.declineMeetingRequest(...requestOf(tab), 'No'),
    shown: meeting,
    told: ['Bo Test', 'You could not decline this meeting.'],
  },
  acceptmeetinginvitation: {
    // The answer's text comes third here, where the calls for a meeting request take the meeting's
    // id. Spreading the whole tuple would shift the arguments.
    act: (tab) =>
      tab.discussionThreadActions.acceptMeetingInvitation(requestOf(tab)[0], requestOf(tab)[1], 'Yes', 'M'),
    shown: meeting,
    told: ['Bo Test', 'You could not accept this meeting.'],
  },
  declinemeetinginvitation: {
    act: (tab) =>
      tab.discussionThreadActions.declineMeetingInvitation(requestOf(tab)[0], requestOf(tab)[1], 'No', 'M'),
    shown: meeting,
    told: ['Bo Test', 'You could not decline this meeting.'],
  },
  'meeting-acceptmeetingrequest': {
    // The same answer as 'acceptmeetingrequest', sent through the meeting actions. It is queued
    // under a type of its own, but must restore the same three statuses.
    act: (tab) => tab.meetingActions.acceptMeetingRequest(...requestOf(tab), 'Yes', null, ...slot),
    shown: meeting,
    told: ['Bo Test', 'You could not accept this meeting.'],
  },
  'meeting-declinemeetingrequest': {
    act: (tab) => tab.meetingActions.declineMeetingRequest(...requestOf(tab), 'No'),
    shown: meeting,
    told: ['Bo Test', 'You could not decline this meeting.'],
  },
  sendmeetingfeedback: {
    act: ({ meetingActions, userId }) =>
      meetingActions.sendMeetingFeedback({
        id: 'new',
        tempId: 'new',
        meetingPersonId: userId,
        notes: 'Call back',
      }),
    told: 'Your feedback on the meeting was not sent.',
    text: 'Call back',
  },
  sendEventMessage: {
    act: ({ eventMessageActions }) => eventMessageActions.sendEventMessage('What a day'),
    told: 'Your message was not sent.',
    text: 'What a day',
  },
  sendSessionMessage: {
    act: ({ sessionMessageActions }) =>
      sessionMessageActions.sendSessionMessage(ids.talk, new Date(), 'Why?'),
    told: ['Talk', 'Your question was not sent.'],
    text: 'Why?',
  },
  surveyanswer: {
    act: ({ surveyActions }) =>
      surveyActions.sendSurvey('survey', { comment: 'Too loud' }, 'Session', ids.talk),
    told: ['How was it?', 'Your answers were not sent.'],
    text: 'Too loud',
  },
  exhibitorscan: {
    // The scan stays in the list after a refusal, as the toast says, so there is no `shown` that
    // would expect it to vanish.
    act: ({ exhibitorScansActions }) =>
      exhibitorScansActions.sendScan('BO-1', { notes: 'Wants forty doors' }),
    told: 'The scanned badge was not accepted. It stays in your list.',
    text: 'Wants forty doors',
  },
  updatescanmetadata: {
    // Changes the notes of the lead that `addAttendee` stored under this id.
    act: ({ exhibitorScansActions, userId }) =>
      exhibitorScansActions.updateLeadMetadata(`lead-${userId}`, { notes: 'Fifty doors' }),
    told: ['Bo Test', 'Your notes on this lead were not saved.'],
    text: 'Fifty doors',
  },
  sendexhibitorscantemplate: {
    act: ({ exhibitorScansActions }) =>
      exhibitorScansActions.setExhibitorScanTemplate(ids.event, ids.exhibitor, {
        fields: [{ key: 'budget' }],
      }),
    // The form is kept with the event's data and not with the user's. It is undefined before the
    // action and must be undefined again after the refusal.
    shown: ({ eventData }) =>
      eventData.fieldtemplates.findOne({ entityName: `ExhibitorScan-${ids.exhibitor}` }),
    told: 'The lead form was not saved.',
    text: 'budget',
  },
  dismissnotification: {
    act: ({ actions, userId }) => actions.dismissNotification([`news-${userId}`]),
    // Asks the storage anew on each call, so the count is the current one and not that of an
    // earlier read.
    shown: async ({ getNotifications, userId }) =>
      (await getNotifications(ids.event, userId)).notifications.count(),
    told: 'The notification could not be removed.',
  },
  allownetworking: {
    act: ({ actions }) => actions.allowNetworking(false),
    shown: detail('allowNetworking'),
    told: 'Your choice about networking was not saved.',
  },
  networkingpreferences: {
    act: ({ actions }) => actions.networkingPreferences({ themes: [] }),
    shown: detail('preferences'),
    told: 'Your interests were not saved.',
  },
  notificationspreferences: {
    act: ({ actions }) => actions.notificationsPreferences(true, true, true, true, true, true),
    shown: detail('notificationPreferences'),
    told: 'Your notification settings were not saved.',
  },
  userprofileinfos: {
    // The company goes from 'Acme', set in `addAttendee`, to 'New Ltd' and back.
    act: ({ actions }) => actions.profileInfos({ company: 'New Ltd' }),
    shown: detail('company'),
    told: 'The changes to your profile were not saved.',
    text: 'New Ltd',
  },
  registerdevice: { act: ({ actions }) => actions.registerDevice('phone', 'android', 'channel', new Date()) },
  removefromrecommandations: {
    act: ({ actions }) => actions.removeFromRecommandations(ids.bo),
    // A change in either count proves that the action showed, but both must be back to their old
    // values after the refusal.
    shown: ({ data }) => [data.contactRecommandations.count(), data.sendedContactRequests.count()],
    told: ['Bo Test', 'This person was not removed from your recommendations.'],
  },
};

/** Adds an attendee to whom every case applies. */
function addAttendee(type: QueueMessageType): string {
  // A new person for each test, so that what one case leaves on the shared platform can't change
  // the outcome of another.
  const store = event();
  const { id } = store.put('person', { isRegistered: true, allowNetworking: true, company: 'Acme' });
  store.put('session', { id: 'joined', title: { en: 'Boat trip' } });
  store.put('sessionperson', { sessionId: 'joined', personId: id, status: 'Active' });
  store.put('exhibitor', { id: 'loved', name: 'Loved stand' });
  store.put('favorite-exhibitors', { personId: id, exhibitorId: 'loved', status: 'Active' });
  store.put('exhibitor/account', { exhibitorId: ids.exhibitor, personId: id, roles: ['ADMIN'] });
  // Only accepting and declining need a request from Bo. 'addcontactrequest' has the same ending
  // and is left out, because there the user is the one who asks.
  if (type.endsWith('contactrequest') && type !== 'addcontactrequest')
    store.put('contactrequest', { personId: ids.bo, targetPersonId: id, status: 'Requested' });
  // The ids of this and the following records contain the person's id, which keeps the attendees
  // of different tests apart on one platform.
  store.put('notification', { id: `news-${id}`, personId: id, message: 'News' });
  store.put('scan', {
    id: `lead-${id}`,
    exhibitorId: null,
    ownerId: id,
    personId: ids.bo,
    notes: 'Forty doors',
  });
  // The thread takes the person's own id, which `thread` and `requestOf` rely on.
  store.put('discussionthread', { id, participants: [{ id }, { id: ids.bo }] });
  // The message that carries the meeting request. Its status sits in a JSON string, which
  // `meeting` parses.
  store.put('discussionmessage', {
    id: `request-${id}`,
    discussionThreadId: id,
    personId: ids.bo,
    text: 'Coffee?',
    messageDate: '2030-01-01T10:00:00Z',
    extendedFields: '{"type":"meetingrequest","payload":{"status":0}}',
  });
  const meetingPersons = [{ id, personId: id, status: 'Requested' }];
  store.put('meeting', { id: `meeting-${id}`, status: 'Requested', meetingPersons });
  return id;
}

/**
 * Both are refusals, but after a 409 the action is tried again and the toast says so.
 */
const statuses = [400, 409];
/**
 * Pairs every case with both statuses, so each message type is tested twice.
 */
const rows = Object.entries(cases).flatMap(([type, row]) =>
  statuses.map((status) => [type as QueueMessageType, status, row] as const),
);

it.each(rows)('%s, refused with %i', async (type, status, { act, shown, told, text }) => {
  const userId = addAttendee(type);
  const files = new Map<string, string>();
  const tab = await openTab(userId, files);
  // `openTab` syncs the user's data but not the event's, so the names that the toasts use as
  // titles are stored by hand.
  tab.eventData.sessions.upsert({ id: 'joined', title: { en: 'Boat trip' } });
  tab.eventData.sessions.upsert({ id: ids.talk, title: { en: 'Talk' } });
  tab.eventData.surveys.upsert({ id: 'survey', title: { en: 'How was it?' } });
  tab.eventData.exhibitors.upsert({ id: 'loved', name: 'Loved stand' });
  tab.eventData.exhibitors.upsert({ id: ids.exhibitor, name: 'Stand' });
  // A copy, because `shown` can return objects that the action then changes in place, which would
  // make the comparisons below meaningless.
  const before = structuredClone(await shown?.(tab));
  await tab.dispatch(act(tab));
  // The action must show at once, before anything is sent. Otherwise the later check that it was
  // taken back would pass without proving anything.
  if (shown) expect(await shown(tab)).not.toEqual(before);

  // Added only now, so that the sync in `openTab` went through undisturbed.
  sandbox.faults.push({ path: '/api/', method: 'POST', status });
  await tab.actionQueue.processQueue(tab.dispatch, tab.getState);
  const kept = () => JSON.stringify(tab.getRefused().map(({ payload }) => payload));
  if (text) expect(kept()).toContain(text);
  // Polls, since the restoring may still be going on when the run has ended.
  if (shown) await vi.waitFor(async () => expect(await shown(tab)).toEqual(before));
  const [title, sentence] = Array.isArray(told) ? told : [undefined, told];
  // For a like refused with 409 the toast reads 'Your like was not saved. We will keep trying.'
  const retry = status === 409 ? ' We will keep trying.' : '';
  // Compares the whole list of calls, so a second toast for the same refusal fails the test too.
  expect(renderToast.mock.calls).toEqual(told ? [[sentence + retry, 'error', title]] : []);

  sandbox.faults.length = 0;
  const refused = sandbox.requests.findLast((request) => request.status === status);
  // Refuses the same URL again after the reload. A retry that got through would show the action
  // after all, and the comparison with `before` would fail. An action that sent nothing has no
  // refused request to repeat.
  if (refused) sandbox.faults.push({ path: refused.url, method: 'POST', status, times: 0 });
  const reloaded = await openTab(userId, files);
  if (shown) expect(await shown(reloaded)).toEqual(before);
  // What the user wrote must have been saved on the device and not just held in the memory of the
  // first tab.
  if (text) expect(JSON.stringify(reloaded.getRefused())).toContain(text);
  // The mock has counted since the start of the test, so the same number means that the reload
  // raised no new toast.
  expect(renderToast).toHaveBeenCalledTimes(told ? 1 : 0);
});

it('tells of a refusal in an event that is no longer open', async () => {
  const tab = await openTab(addAttendee('registertosession'), new Map());
  await tab.dispatch(tab.sessionActions.register(ids.talk));
  // Makes the open data belong to another event while the action is still waiting. The copy leaves
  // `tab.data` itself unchanged.
  tab.state.user.currentUser!.data = { ...tab.data, eventId: ids.otherEvent };
  sandbox.faults.push({ path: '/register', status: 404 });
  await tab.actionQueue.processQueue(tab.dispatch, tab.getState);
  expect(renderToast).toHaveBeenCalledOnce();
  // A 404 doesn't keep the action in the queue.
  expect(tab.actionQueue.getQueueCount()).toBe(0);
});

it('tells of many refusals at once', async () => {
  const tab = await openTab(addAttendee('addtofavoriteexhibitor'), new Map());
  for (const id of ['1', '2', '3', '4']) {
    tab.eventData.exhibitors.upsert({ id, name: `Stand ${id}` });
    await tab.dispatch(tab.actions.addExhibitorToFavorites(id));
  }
  // The fault has to hold for all four requests, because the toast below sums up several refusals.
  sandbox.faults.push({ path: '/front/add/', status: 400, times: 0 });
  await tab.actionQueue.processQueue(tab.dispatch, tab.getState);
  // One toast instead of four: the title names the first three stands, and the ellipsis stands for
  // the fourth.
  expect(renderToast.mock.calls).toEqual([
    ['Several changes were not saved.', 'error', 'Stand 1, Stand 2, Stand 3, …'],
  ]);
});

it('keeps trying to save a setting after another one was saved', async () => {
  const userId = addAttendee('notificationspreferences');
  const tab = await openTab(userId, new Map());
  // Each call passes all six settings, but only the first and the fourth vary here. They end up as
  // `allowMailAlerts` and `notifyOnMessage`.
  const choose = (mails: boolean, messages: boolean) =>
    tab.dispatch(tab.actions.notificationsPreferences(mails, true, true, messages, true, true));
  // Two refusals: the first meets the run below, and the second is left for the runs after the
  // next choice.
  sandbox.faults.push({ path: '/api/', method: 'POST', status: 409, times: 2 });
  await choose(false, true);
  await tab.actionQueue.processQueue(tab.dispatch, tab.getState);
  // The refused choice must be off the screen before the next one is made, because the second call
  // passes `mails` as true, the way the settings then show it.
  await vi.waitFor(() =>
    expect(detail('notificationPreferences')(tab)[1]).not.toMatchObject({ allowMailAlerts: false }),
  );
  await choose(true, false);
  // One refusal is still waiting, so a second run gives what it hit another chance.
  for (const _run of [1, 2]) await tab.actionQueue.processQueue(tab.dispatch, tab.getState);
  const both = { allowMailAlerts: false, notifyOnMessage: false };
  // The second choice passed `mails` as true, yet the platform ends with false. The retried first
  // choice must survive, and each message may only change the setting that the user touched.
  expect(event().get('person', userId)?.notificationPreferences).toMatchObject(both);
});

it('lets a correction pass what was refused, and shows an action that is accepted after all', async () => {
  const userId = addAttendee('userprofileinfos');
  const tab = await openTab(userId, new Map());
  const run = () => tab.actionQueue.processQueue(tab.dispatch, tab.getState);
  const isRegistered = () => sessionStatus(ids.talk)(tab);
  // Each path has its own fault, so the registration and the profile are both refused in the first
  // run.
  sandbox.faults.push({ path: '/register', status: 409 }, { path: 'me/details', status: 422 });
  await tab.dispatch(tab.sessionActions.register(ids.talk));
  await tab.dispatch(tab.actions.profileInfos({ company: 'N/A' }));
  await run();
  await vi.waitFor(() => expect(isRegistered()).toBe(false));
  expect(renderToast).toHaveBeenCalledTimes(2);

  // One more refusal is ready for the profile, and the corrected company has to get through all
  // the same.
  sandbox.faults.push({ path: 'me/details', status: 422 });
  await tab.dispatch(tab.actions.profileInfos({ company: 'New Ltd' }));
  await run();
  // The registration is tried again in this run, where no fault stands in its way, and shows again
  // once it is accepted.
  await vi.waitFor(() => expect(isRegistered()).toBe(true));
  expect(event().get('person', userId)?.company).toBe('New Ltd');
  // Nothing waits any longer, and one message has been given up.
  expect([tab.actionQueue.getQueueCount(), tab.actionQueue.getDeadQueueCount()]).toEqual([0, 1]);
  // Still the two toasts of the first run: neither the second attempt nor the late success tells
  // the user anything.
  expect(renderToast).toHaveBeenCalledTimes(2);
});

it('keeps a like that was refused once and then accepted, also after a restart', async () => {
  const userId = addAttendee('addtofavorites');
  const messageIds = ['Hello', 'Bye'].map((text) => event().put('eventmessage', { text }).id);
  const files = new Map<string, string>();
  const first = await openTab(userId, files);
  const like = async ({ dispatch, actions, actionQueue, getState }: Tab, id = '') => {
    await dispatch(actions.addToFavorites(id, 'EventMessage'));
    await actionQueue.processQueue(dispatch, getState);
  };
  const likes = ({ data }: Tab) => data.favoriteEventMessages.data.map(({ entityId }) => entityId);
  sandbox.faults.push({ path: '/favorite/add/', status: 404 });
  await like(first, messageIds[0]);
  await vi.waitFor(() => expect(likes(first)).toEqual([]));
  // The same like again, now without a fault. The refusal noted for the first attempt must not
  // take this one back.
  await like(first, messageIds[0]);

  const reloaded = await openTab(userId, files);
  // A new like makes the queue run after the restart, when a refusal still on record could be
  // applied again.
  await like(reloaded, messageIds[1]);
  // Both likes are there, so the first one has survived the reload and the run.
  expect(likes(reloaded)).toEqual(messageIds);
});
