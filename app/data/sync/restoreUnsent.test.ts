/*
 * Checks that an action stays visible after a reload when another tab has overwritten the
 * databases and the network is down. Tabs are simulated by loading the data layer several times
 * over one shared map of files. Each entry in `cases` pairs an action with a reading of what the
 * user sees, and a single test runs them all through the same steps.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { RequestManagers } from '#app/types/requests.ts';
import type { AppThunk } from '#app/types/state.ts';

/** Two tabs of one person: what is done in one must not vanish when the other saves its databases. */

afterEach(() => vi.unstubAllGlobals());

/**
 * Rejects as a browser's `fetch` may do when offline. The test waits for this same message, so the
 * sync must have got as far as a request.
 */
const fetchFails = async () => Promise.reject(new TypeError('Failed to fetch'));
const api = { eventId: 'E', getEventJson: fetchFails, postEventJson: fetchFails };
const managers = { apiv2: api, apiFront: api } as unknown as RequestManagers;

/** Starts a fresh instance of the data layer, as a reload does. */
async function openTab(files: Map<string, string>) {
  // Clears the module cache, so the imports below build new module state. They have to be dynamic
  // and come after this line, as static imports would be shared by all tabs and only `files` may
  // carry over.
  vi.resetModules();
  const { signInPerson, useDevice: restart } = await import('#app/testing/fakeUser.ts');
  restart(files);
  const modules = {
    ...(await import('#app/data/queue/actionQueueService.ts')),
    ...(await import('#app/data/queue/actions/contactRequestActionsQueue.ts')),
    ...(await import('#app/data/queue/actions/discussionThreadActions.ts')),
    ...(await import('#app/data/queue/actions/exhibitorScansActions.ts')),
    ...(await import('#app/data/queue/actions/meetingActions.ts')),
    ...(await import('#app/data/queue/actions/sessionRegistrationQueue.ts')),
    ...(await import('#app/data/queue/actions/surveyAnswerQueue.ts')),
    ...(await import('#app/data/storage/discussionMessagesDb.ts')),
    ...(await import('#app/data/storage/notificationsDb.ts')),
    ...(await import('#app/data/storage/surveyAnswersDb.ts')),
    ...(await import('./userSync.ts')),
  };
  const user = await signInPerson({ id: 'ada', allowNetworking: true }, managers);
  // A function, so that each call reads the current state and not the detail from the time of
  // signing in.
  const detail = () => user.state.user.currentUser?.detail;
  return { ...user, ...modules, detail };
}

type Tab = Awaited<ReturnType<typeof openTab>>;

/** Brings a tab's databases to the state before the actions, and saves them. */
async function prepare({ data, getDiscussionMessages, getNotifications }: Tab): Promise<void> {
  // Bo's request and the meeting start as `Requested`, so that accepting the one and declining the
  // other makes a visible difference.
  data.receivedContactRequests.insert({ personId: 'bo', status: 'Requested' });
  data.meetings.insert({ id: 'coffee', status: 'Requested', meetingPersons: [] });
  data.userleads.insert({ id: 'lead', notes: 'Old' });
  await data.save();
  const thread = await getDiscussionMessages('ada', 'E', 'T');
  // Declining also marks the request in its discussion, so that case compares these fields along
  // with the status of the meeting.
  thread.messages.insert({ id: 'request', extendedFields: '{"payload":{"status":0}}' });
  await thread.save();
  const notifications = await getNotifications('E', 'ada');
  notifications.notifications.insert({ id: 'news' });
  await notifications.save();
}

/**
 * `shown` may return a value or a promise, as the test awaits either. It must read from the tab it
 * is given, because the same function is used on the acting tab and on the reloaded one.
 */
const cases: Record<string, [act: (tab: Tab) => AppThunk<Promise<unknown>>, shown: (tab: Tab) => unknown]> = {
  'a session': [
    ({ sessionActions }) => sessionActions.register('talk'),
    ({ data }) => data.registeredSessions.findOne({ sessionId: 'talk' })?.status,
  ],
  'a liked message': [
    ({ actions }) => actions.addToFavorites('m1', 'EventMessage'),
    ({ data }) => data.favoriteEventMessages.data.map(({ entityId }) => entityId),
  ],
  'a withdrawn consent': [
    ({ actions }) => actions.allowNetworking(false),
    ({ detail }) => detail()?.allowNetworking,
  ],
  'a contact request': [
    ({ contactRequestActions }) => contactRequestActions.addContactRequest({ id: 'cy' }, 'Hello'),
    ({ data }) => data.sendedContactRequests.findOne({ targetPersonId: 'cy' })?.text,
  ],
  'an accepted contact': [
    ({ contactRequestActions }) => contactRequestActions.acceptContactRequest('bo'),
    ({ data }) => data.receivedContactRequests.findOne({ personId: 'bo' })?.status,
  ],
  'a declined meeting': [
    ({ meetingActions }) => meetingActions.declineMeetingRequest('T', 'request', 'coffee'),
    async ({ data, getDiscussionMessages }) => [
      data.meetings.findOne({ id: 'coffee' })?.status,
      (await getDiscussionMessages('ada', 'E', 'T')).messages.findOne({ id: 'request' })?.extendedFields,
    ],
  ],
  'a rating of a meeting': [
    ({ meetingActions }) =>
      meetingActions.sendMeetingFeedback({ id: 'new', tempId: 'new', meetingPersonId: 'bo', rating: 4 }),
    ({ data }) => data.meetingfeedbacks.findOne({ meetingPersonId: 'bo' })?.rating,
  ],
  'a message': [
    ({ discussionThreadActions }) => discussionThreadActions.sendMessage('T', 'Hello'),
    async ({ data, getDiscussionMessages }) => [
      data.discussionThreads.findOne({ id: 'T' })?.lastMessage?.text,
      (await getDiscussionMessages('ada', 'E', 'T')).messages.data.map(({ text }) => text),
    ],
  ],
  'a survey': [
    ({ surveyActions }) => surveyActions.sendSurvey('S', { stars: 5 }, 'Session', 'talk'),
    async ({ getSurvey }) =>
      (await getSurvey('E', 'ada', 'S', 'Session', 'talk')).map(({ survey }) => survey),
  ],
  'a dismissed notification': [
    ({ actions }) => actions.dismissNotification(['news']),
    ({ data }) => data.unreadNotifications,
  ],
};

it.each(Object.entries(cases))('shows %s after a reload, without a network', async (_what, [act, shown]) => {
  const files = new Map<string, string>();
  await prepare(await openTab(files));
  const isDatabase = (key: string) => key.startsWith('prod-');
  // A copy of the databases before the action, standing for what the other tab still holds.
  // Strings are copied out here, so later writes to `files` do not alter it.
  const ofOtherTab = [...files].filter(([key]) => isDatabase(key));
  const tab = await openTab(files);
  const before = await shown(tab);
  await tab.dispatch(act(tab));
  const after = await shown(tab);
  // Guards against an empty check: if the action changed nothing visible, the last comparison
  // would pass without proving anything.
  expect(after).not.toEqual(before);

  // Deleting first also removes databases that only the acting tab has created. Files without the
  // `prod-` prefix stay, so the reloaded tab still finds what the action left outside the
  // databases.
  for (const key of [...files.keys()].filter(isDatabase)) files.delete(key);
  for (const [key, text] of ofOtherTab) files.set(key, text);
  const reloaded = await openTab(files);
  const sync = reloaded.userSync(managers, reloaded.data, true, reloaded.dispatch, reloaded.getState);
  // The forced sync has to fail, which shows that the state compared below was rebuilt from the
  // device alone.
  await expect(sync).rejects.toThrow('Failed to fetch');
  expect(await shown(reloaded)).toEqual(after);
});
