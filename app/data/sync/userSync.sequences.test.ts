/*
 * Plays random sequences of choices and syncs against a fake server that delays or fails its
 * requests, and compares what the device shows after each step with the latest choices. Timers are
 * fake, so minutes of waiting pass at once and each seed replays the same delays and faults. At
 * the end the server recovers, the queue is emptied and both sides must agree. A second test
 * counts the requests made while nothing gets through.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { actionQueue, actions } from '#app/data/queue/actionQueueService.ts';
import { signInPerson, useDevice } from '#app/testing/fakeUser.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { RequestManagers } from '#app/types/requests.ts';
import { randomFor } from '#sandbox/demo/random.ts';
import { sessionActions } from '../queue/actions/sessionRegistrationQueue.ts';
import { lightSync, userSync } from './userSync.ts';

/**
 * Randomized test: a user changes settings during syncs whose responses may be late, stale or lost. The local
 * data must always show the latest choice, and the server must receive it. A failure reports its seed.
 */
const seeds = Array.from({ length: 100 }, (_none, index) => index + 1);

// The fake timers must be in place before a test signs in, since both the fake server and the code
// under test may wait on them.
beforeEach(() => {
  vi.useFakeTimers();
  useDevice();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Maps a setting's name to its value: a status for sessions and exhibitors, a boolean for
 * networking.
 */
type Choices = Record<string, unknown>;

const configuration = {
  companion: { useFavorites: true, useExhibitorFavorites: true },
  networking: { hasNetworking: true },
};

/** A fake server that stores one user's choices. */
function fakeServer(random: ReturnType<typeof randomFor>, eventId: string, choices: Choices) {
  const server = { isHealthy: false };
  // Picks the choices by the prefix of their name, so `session1` and `session2` are listed as
  // sessions but `exhibitor1` is not.
  const list = (kind: string, field: string) =>
    Object.entries(choices).flatMap(([name, status]) =>
      name.startsWith(kind) ? [{ [field]: name, personId: 'ada', status }] : [],
    );
  const routes: [path: RegExp, handler: (id: string, body: Choices) => unknown][] = [
    [/^person\/front\/me\?/, () => ({ id: 'ada', isRegistered: true, allowNetworking: choices.networking })],
    [
      /^person\/front\/me\/allow/,
      (_id, body) => Object.assign(choices, { networking: body.allowNetworking }),
    ],
    [/^session\/front\/mine/, () => list('session', 'sessionId')],
    [/^session\/front\/(.*)\/register/, (id) => Object.assign(choices, { [id]: 'Active' })],
    [/^session\/front\/(.*)\/unregister/, (id) => Object.assign(choices, { [id]: 'Deleted' })],
    [/^favorite-exhibitors\/front\/query/, () => list('exhibitor', 'exhibitorId')],
    [/^favorite-exhibitors\/front\/add\/(.*)/, (id) => Object.assign(choices, { [id]: 'Active' })],
    [/^favorite-exhibitors\/front\/remove\/(.*)/, (id) => Object.assign(choices, { [id]: 'Deleted' })],
  ];
  // Waits up to 1.5 seconds before and again after handling the request. The response is taken
  // between the two waits, so it may be outdated when it arrives if another request changes the
  // choices meanwhile.
  const call = async (path: string, body?: string) => {
    const wait = () => new Promise((resolve) => setTimeout(resolve, random.int(0, 1500)));
    // A draw below 0.1 is a lost connection, and one from 0.1 up to 0.25 is a server error, so a
    // quarter of the requests fail. A healthy server uses 1, which is above both limits. Failing
    // requests never reach the handler and change nothing.
    const fault = server.isHealthy ? 1 : random();
    await wait();
    if (fault < 0.1) throw new TypeError('Failed to fetch');
    if (fault < 0.25) throw { status: 500 };
    // A path without a route is answered with an empty list, which lets the other syncs run
    // without data.
    const [pattern, handler] = routes.find(([candidate]) => candidate.test(path)) ?? [/$/, () => []];
    const [, id = ''] = pattern.exec(path) ?? [];
    // The copy freezes the response: handlers may return the live choices, which later requests
    // change.
    const response = structuredClone(handler(id, JSON.parse(body || '{}')));
    await wait();
    return response;
  };
  // Reading drops any further arguments, while posting passes the body on to the handler.
  const api = { eventId, getEventJson: (path: string) => call(path), postEventJson: call };
  const managers = { apiv2: api, apiFront: api } as unknown as RequestManagers;
  return { server, managers };
}

test('the last choice wins, on the device and on the server', async () => {
  for (const seed of seeds) {
    // The seed fixes all random draws and the event id, so each run has its own event and a
    // failing one can be repeated alone.
    const random = randomFor(`user sync ${seed}`);
    const onServer: Choices = { networking: false };
    const { server, managers } = fakeServer(random, `event-${seed}`, onServer);
    const ada = await signInPerson(
      { id: 'ada', isRegistered: true, allowNetworking: false },
      managers,
      configuration,
    );
    // Holds only what the user has chosen so far, so settings never touched are not compared.
    const chosen: Choices = {};

    const choose = () => {
      const isWanted = random.chance(0.5);
      const status = isWanted ? 'Active' : 'Deleted';
      // With only two sessions and two exhibitors, choices often hit the same target again and
      // override one another.
      const number = random.int(1, 2);
      const [name, value, action] = random.pick([
        ['networking', isWanted, actions.allowNetworking(isWanted)],
        [
          `session${number}`,
          status,
          sessionActions[isWanted ? 'register' : 'unregister'](`session${number}`),
        ],
        [
          `exhibitor${number}`,
          status,
          actions[isWanted ? 'addExhibitorToFavorites' : 'removeExhibitorFromFavorites'](
            `exhibitor${number}`,
          ),
        ],
      ]);
      // Recorded before the dispatch, as the device has to show the choice at once and not when
      // the server answers.
      chosen[name] = value;
      return ada.dispatch(action);
    };
    // A session or exhibitor without a record counts as deleted. Networking is read from both the
    // app state and the user's database, as the two copies could drift apart.
    const shown = (): Choices => {
      const { registeredSessions, favoriteExhibitors, userDetail } = ada.data;
      const statusOf = (name: string) =>
        (registeredSessions.findOne({ sessionId: name }) ?? favoriteExhibitors.findOne({ exhibitorId: name }))
          ?.status ?? 'Deleted';
      const networking = [ada.state.user.currentUser?.detail, userDetail.data[0]].map(
        (detail) => (detail as UserDetail).allowNetworking,
      );
      return Object.fromEntries(
        Object.keys(chosen).map((name) => [name, name === 'networking' ? networking : statusOf(name)]),
      );
    };
    // Networking is expected twice, once for each copy that `shown` reads.
    const expected = () =>
      'networking' in chosen ? { ...chosen, networking: [chosen.networking, chosen.networking] } : chosen;
    const sync = () => {
      const isFullSync = random.chance(0.7);
      const force = random.chance(0.5);
      const run = isFullSync ? userSync : lightSync;
      // Syncs are bound to fail with this server. Only the data they leave behind matters here.
      return run(managers, ada.data, force, ada.dispatch, ada.getState).catch(() => false);
    };

    for (let step = 0; step < 30; step += 1) {
      const work = random.chance(0.6) ? choose() : sync();
      // The steps range from no time at all to 31 seconds, so a choice may fall before, during or
      // after a running sync.
      await vi.advanceTimersByTimeAsync(random.pick([0, 10, 500, 2000, 31_000]));
      // Half of the steps wait for the work, for at most a minute of fake time. The others leave
      // it running, so that choices and syncs overlap.
      if (random.chance(0.5)) await Promise.race([work, vi.advanceTimersByTimeAsync(60_000)]);
      expect(shown(), `seed ${seed}, step ${step}`).toEqual(expected());
    }
    // From here on no request fails. The minute lets running work end before the queue is
    // processed for the last time.
    server.isHealthy = true;
    await vi.advanceTimersByTimeAsync(60_000);
    const end = actionQueue.processQueue(ada.dispatch, ada.getState);
    await vi.advanceTimersByTimeAsync(120_000);
    await end;
    // A forced sync reads everything back, which would reveal any choice that the server has not
    // received.
    const last = userSync(managers, ada.data, true, ada.dispatch, ada.getState);
    await vi.advanceTimersByTimeAsync(120_000);
    await last;
    expect(shown(), `seed ${seed}, at the end`).toEqual(expected());
    // The server also holds its initial networking value, so it may contain more than was chosen.
    expect(onServer, `seed ${seed}, the server`).toMatchObject(chosen);
  }
}, 60_000);

test('an action that cannot be sent does not cause a request loop', async () => {
  const requests: string[] = [];
  // Each request is recorded, then fails after a second, as if the device were offline.
  const call = async (path: string) => {
    requests.push(path);
    await new Promise((resolve) => setTimeout(resolve, 1000));
    throw new TypeError('Failed to fetch');
  };
  const api = { eventId: 'out-of-reach', getEventJson: call, postEventJson: call };
  const managers = { apiv2: api, apiFront: api } as unknown as RequestManagers;
  const ada = await signInPerson({ id: 'ada', isRegistered: true }, managers, configuration);
  const sync = async () => {
    // Simulates the dynamic import of the sync module.
    await new Promise((resolve) => setTimeout(resolve, 1));
    await userSync(managers, ada.data, false, ada.dispatch, ada.getState).catch(() => {});
  };
  // Lets the queue start a real user sync where the fake user has only a mock. This closes the
  // circle in which an action starts a sync and the sync sends the action again.
  ada.services.syncCurrentUser.mockImplementation((() => sync) as never);
  await ada.dispatch(actions.allowNetworking(true));
  await vi.advanceTimersByTimeAsync(60_000);
  // The action is tried twice, and the sync asks for the record.
  const tries = requests.filter((path) => path.includes('allownetworking')).length;
  // More tries would mean that the action and the sync keep starting each other.
  expect([tries, requests.filter((path) => path.includes('front/me?')).length]).toEqual([2, 1]);
});
