// @vitest-environment jsdom
import { describe, expect, it, vi } from 'vitest';
import { renderToast } from '#app/components/overlays/renderToast.ts';
import { getI18nResource } from '#app/data/storage/getI18nResource.ts';
import { type AppOptions, openApp } from '#app/testing/renderInApp.tsx';
import type { Session } from '#app/types/records.ts';
import { at } from '../testing/fakeContent.ts';
import { exhibitorActions } from './exhibitorActions.ts';
import { loadNetworking, loadSurveys } from './otherFeatures.ts';
import { getRegisteredSessionIds } from './registrations.ts';
import { sessionActions } from './sessionActions.ts';

// Vitest hoists both mocks above the imports. The loaders are replaced so that each test decides
// what the other features deliver, and the toast so that its text can be checked.
vi.mock('./otherFeatures.ts');
vi.mock('#app/components/overlays/renderToast.ts');

/**
 * Seven of the 10 seats are free. The quota above 0 makes registering wait for the server, unlike
 * the quota of 0 in the queueing test.
 */
const workshop: Session = { id: 's1', quota: 10, registered: 3 };

/**
 * By default the API answers with an empty object. `options` is spread last, so a test's own `api`
 * wins, and even a key that is present but undefined replaces the default.
 */
async function open(options: AppOptions = {}) {
  const app = await openApp({ api: () => ({}), ...options });
  const { dispatch, getState } = app.store;
  return {
    ...app,
    // These helpers go through the store at each call, so they show the state after the actions
    // that ran before.
    register: (session: Session) => dispatch(sessionActions.register(null, null, session)),
    leave: (session: Session) => dispatch(sessionActions.unregister(null, session)),
    agenda: () => [...getRegisteredSessionIds(getState().user.currentUser)],
    prompt: () => (getState().usermessage.currentMessage?.props as { message: string } | undefined)?.message,
  };
}

describe('registering', () => {
  it.each([
    [null, 'sessionfavorite.requirelogin'],
    [{ isRegistered: false }, 'sessionfavorite.requireregistration'],
  ])('prompts the user %j, and counts that as success', async (user, message) => {
    const app = await open({ user });
    // Besides the prompt, the empty request list matters: a user who cannot register yet must not
    // cause any traffic.
    expect(await app.register(workshop)).toBe(true);
    expect([app.prompt(), app.requests]).toEqual([message, []]);
  });

  // The columns after the name are changes to the session, the API's answer, the expected code and
  // the number of POSTs. The first two rows are rejected before anything is sent. In the last two,
  // an answer with code 101 keeps its code, while a missing answer ends as -1.
  it.each([
    ['known to be full', { registered: 10 }, {}, -1, 0],
    ['for another audience', { forKinds: ['vip'] }, {}, -1, 0],
    ['refused by the server', {}, { code: 101 }, 101, 1],
    ['whose request fails', {}, undefined, -1, 1],
  ])('rejects a session %s', async (_case, session, response, code, requests) => {
    const app = await open({ api: () => response });
    await expect(app.register({ ...workshop, ...session })).rejects.toEqual({ code });
    // Only POSTs count, so a read that checks the outcome would not change the number.
    const sent = app.requests.filter(({ method }) => method === 'POST');
    expect([app.agenda(), sent.length]).toEqual([[], requests]);
  });

  it('shows an accepted registration once, even when the device cannot save it', async () => {
    const app = await open();
    // Reading the agenda first fills the cache of `getRegisteredSessionIds` for the current user.
    // If registering did not replace that user object, the final check would still see the old,
    // empty set.
    app.agenda();
    vi.spyOn(app.userData, 'save').mockRejectedValue(new Error('The storage is full'));
    await app.register(workshop);
    await app.register(workshop);
    // The ids come from a set, which would hide a duplicate, so the stored records are counted as
    // well.
    expect([app.agenda(), app.userData.registeredSessions.count()]).toEqual([['s1'], 1]);
  });

  it('takes back the last seat of a session that was left by mistake', async () => {
    // All 10 seats are taken, one of them by this user, so registering again only works if leaving
    // has freed a place.
    const session = { ...workshop, registered: 10, placesAvailable: 0 };
    const registration = { sessionId: 's1', personId: 'p1', status: 'Active' as const };
    const app = await open({
      eventData: { sessions: [session] },
      userData: { registeredSessions: [registration] },
    });
    // Looks the session up anew each time, so that the places are those in the store after each
    // action: 0 at first, 1 after leaving, 0 after registering again.
    const stored = () => app.store.getState().event.data?.sessions.findOne({ id: 's1' }) ?? session;
    await app.leave(stored());
    expect(stored().placesAvailable).toBe(1);
    await app.register(stored());
    expect([app.agenda(), stored().placesAvailable]).toEqual([['s1'], 0]);
  });

  it('queues a session whose quota is 0, so that it needs no server', async () => {
    // This promise never settles. If either action waited for the server, the test would time out.
    const app = await open({ api: () => new Promise(() => {}) });
    await app.register({ id: 's1', quota: 0 });
    expect(app.agenda()).toEqual(['s1']);
    await app.leave({ id: 's1', quota: 0 });
    expect(app.agenda()).toEqual([]);
  });
});

// The columns after the name are changes to the registration, the API's answer, the expected
// outcome, the agenda afterwards and the toast's text. The attended session is kept although the
// API would answer.
it.each([
  ['removes it', {}, {}, true, [], undefined],
  ['keeps it when it is refused', {}, undefined, false, ['s1'], /^This session was not removed/],
  [
    'keeps it once attended',
    { participationDate: '2026-06-12T09:00:00' },
    {},
    false,
    ['s1'],
    /^You attended/,
  ],
])('leaving a session with a quota %s', async (_case, record, response, outcome, agenda, reason) => {
  const registration = { sessionId: 's1', personId: 'p1', status: 'Active' as const, ...record };
  const app = await open({ userData: { registeredSessions: [registration] }, api: () => response });
  // The `catch` turns a rejection into its reason, so the check covers the value and not whether
  // the promise resolved or rejected.
  expect(await app.leave(workshop).catch((reason) => reason)).toBe(outcome);
  expect(app.agenda()).toEqual(agenda);
  if (reason) expect(renderToast).toHaveBeenLastCalledWith(expect.stringMatching(reason), 'error');
});

it.each(['register', 'leave'] as const)('takes "%s" for done when only its response is lost', async (act) => {
  const registration = { sessionId: 's2', personId: 'p1', status: 'Active' as const };
  // `after` is what the server holds once the action has taken effect: nothing for leaving, the
  // registration for registering.
  const [before, after] = act === 'leave' ? [[registration], []] : [[], [registration]];
  const app = await open({
    userData: { registeredSessions: before },
    // Each path but the user's own list gets no answer, so the action can learn of its success
    // only by reading that list.
    api: ({ path }) => (path.endsWith('/mine') ? after : undefined),
  });
  await app[act]({ ...workshop, id: 's2' });
  expect(app.agenda()).toEqual(after.map(({ sessionId }) => sessionId));
});

// An empty object stands for a signed-in user and null for a visitor, who is prompted only if the
// survey refuses anonymous answers.
it.each([
  [{}, false, undefined],
  [null, true, undefined],
  [null, false, 'sessionevaluation.requirelogin'],
])('evaluating as %j, with anonymous answers %s, prompts with %s', async (user, allowAnonymous, prompt) => {
  const showSurveyAction = vi.fn(() => () => {});
  vi.mocked(loadSurveys).mockResolvedValue({ surveysActions: { showSurveyAction } });
  const survey = { id: 'q', scope: 'Session', isDefault: true, allowAnonymous };
  const app = await open({ user, eventData: { surveys: [survey] } });
  app.store.dispatch(sessionActions.evaluate(null, { id: 's1', timeslots: at('09:00', '10:00') }));
  // The result of `evaluate` is not awaited, so this gives the work it started a turn of the
  // microtask queue before the checks.
  await Promise.resolve();
  expect(app.prompt()).toBe(prompt);
  const opened = ['sessionevaluation.evaluate', survey, 'Session', 's1'];
  expect(showSurveyAction.mock.calls).toEqual(prompt ? [] : [opened]);
});

describe('asking an exhibitor for a meeting', () => {
  const timeslots = [{ key: 'k', startDate: '2030-05-01T09:00:00', endDate: '2030-05-01T09:30:00' }];
  const payload = { capacity: 2, meetingKind: 'demo', location: 'A4', timeslots };
  const filled = { ...payload, message: 'Hello', exhibitorAccountId: 'a1' };

  // Runs `requestMeeting` against a fake form. `answer` is what the user submits, or undefined for
  // a dismissed form.
  async function ask(answer: typeof filled | undefined, api?: AppOptions['api']) {
    type Send = (request: typeof filled) => Promise<unknown>;
    const showMeetingRequest = (...args: unknown[]) => {
      // The sender is the fifth argument that `requestMeeting` passes to `showMeetingRequest`, so
      // a change of their order must be made here too.
      const send = args[4] as Send;
      return async () => answer && (await send(answer));
    };
    vi.mocked(loadNetworking).mockResolvedValue({ networkingActions: { showMeetingRequest } } as never);
    const { store, requests } = await open({ api });
    const done = store.dispatch(
      exhibitorActions.requestMeeting('x1', getI18nResource(store.getState()), null),
    );
    // Turns a rejection into a flag, so that the requests can be checked whether the action
    // succeeds or fails.
    const failed = await done.then(
      () => false,
      () => true,
    );
    return { failed, requests: requests.filter(({ path }) => path === '/api/front/e1/meeting/exhibitor') };
  }

  it('posts the form, with the request as JSON text', async () => {
    const { requests } = await ask(filled, () => ({}));
    // The inner request is compared as text, so the order of its keys must match the one in
    // `meetingRequestSender`.
    expect(JSON.parse(String(requests[0]?.body))).toEqual({
      title: 'Hello',
      exhibitorId: 'x1',
      kind: 'demo',
      exhibitorAccountId: 'a1',
      request: JSON.stringify({ type: 'meetingrequest', payload }),
    });
  });

  // The first row differs in key order and spacing. The second is an object whose start has
  // milliseconds and whose slot lacks its key and end. Both still match, because `isRequestFor`
  // compares only the location, the kind and the parsed starts.
  it.each([
    ['as other text', JSON.stringify({ payload, type: 'meetingrequest' }, null, 2)],
    ['as an object', { payload: { ...payload, timeslots: [{ startDate: '2030-05-01T09:00:00.000' }] } }],
  ])('takes a request whose response is lost for sent if the platform has it %s', async (_how, request) => {
    const { failed, requests } = await ask(filled, ({ method }) => {
      // `fetch` rejects with a `TypeError` when the network fails, so the POST looks lost although
      // the list below already holds the meeting.
      if (method === 'POST') throw new TypeError('Failed to fetch');
      return [{ id: 'm', title: 'Hello', request }];
    });
    expect([failed, requests.length]).toEqual([false, 1]);
  });

  it('posts nothing when the form is dismissed', async () => {
    expect(await ask(undefined)).toEqual({ failed: false, requests: [] });
  });

  it('tells the user to check the connection when the form cannot be fetched', async () => {
    // The one-time rejection is used up before the resolved value that `ask` sets afterwards, so
    // the loader fails here although `ask` makes it succeed.
    vi.mocked(loadNetworking).mockRejectedValueOnce(new TypeError('Failed to fetch'));
    expect((await ask(filled)).failed).toBe(true);
    expect(renderToast).toHaveBeenCalledWith(expect.stringMatching(/connection/), 'error');
  });
});
