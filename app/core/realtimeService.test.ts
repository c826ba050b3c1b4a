// @vitest-environment jsdom
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Server, type Socket } from 'socket.io';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { UserRepository } from '#app/types/database.ts';
import type { UserDetail } from '#app/types/records.ts';
import type { AppState } from '#app/types/state.ts';
import { hubManager } from './hubManager.ts';
import { initRealtimeService, realtimeActions } from './realtimeService.ts';
import { storeFactory } from './store.ts';
import { lightSyncCurrentUser } from './user/currentUserSync.ts';

// Keeps the real functions but records their calls, so that light syncs can be counted.
vi.mock('./user/currentUserSync.ts', { spy: true });

const http = createServer();
const hub = new Server(http);
let received: unknown[][];
let sockets: Socket[];

beforeEach(async () => {
  received = [];
  sockets = [];
  hub.of('/companion').on('connection', (socket) => {
    sockets.push(socket);
    socket.onAny((...message) => received.push(message));
  });
  // Port 0 lets the system pick a free port, which the tests then read from `http.address()`.
  await new Promise<void>((resolve) => http.listen(0, 'localhost', resolve));
});
afterEach(() => {
  // Closes the HTTP server too, so that the next test can listen again.
  hub.close();
});

/** Real sockets need more than the default second on a busy machine. */
const eventually = (check: () => void) => vi.waitFor(check, 15_000);

const user = { currentUser: { detail: { id: 'P1' } as UserDetail }, checked: true } as AppState['user'];

it('joins in order, forwards hub messages, and rejoins with the current state after a disconnect', async () => {
  const store = storeFactory({ event: { eventid: 'E1' }, rootwebsite: { websiteid: 'W1' } });
  // The phone is too busy with the first page to be idle.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // Sent before there is a hub, this join never reaches the server: the messages expected below
  // begin with E1.
  store.dispatch(realtimeActions.registerEvent('before any hub'));
  initRealtimeService(`http://localhost:${(http.address() as AddressInfo).port}`, store);
  store.dispatch(realtimeActions.registerEvent('E1'));
  store.dispatch(realtimeActions.joinLive('L1'));
  vi.useRealTimers();
  await eventually(() =>
    expect(received).toEqual([
      ['joinevent', { eventid: 'E1' }],
      ['joinlive', { eventid: 'E1', liveid: 'L1' }],
    ]),
  );

  const raised: [string, unknown][] = [];
  for (const name of ['velmar.livesession.L1', 'velmar.livesession.start.L1', 'velmar.realtime.reconnect']) {
    document.addEventListener(name, (event) => raised.push([name, (event as CustomEvent).detail]));
  }
  // Reading the session id of null throws inside the handler, which logs it; the valid message
  // that follows must still arrive.
  sockets[0]?.emit('livesessionstate', null);
  sockets[0]?.emit('livesessionstate', { liveSessionId: 'L1', open: true });
  sockets[0]?.emit('usernotification', {});
  sockets[0]?.emit('usernotification', {});
  // Nobody is signed in yet, so the first connection started no sync, and both calls come from the
  // two notifications.
  await eventually(() => expect(lightSyncCurrentUser).toHaveBeenCalledTimes(2));
  expect(raised).toEqual([['velmar.livesession.L1', { liveSessionId: 'L1', open: true }]]);

  // Each reconnection adds a server-side socket, so the last one is the live one. The list is
  // emptied before the cut, and must then hold exactly one message: the rejoin, without a repeated
  // `joinlive`.
  const cut = async (expected: unknown[]) => {
    received = [];
    // After a server-side disconnect, socket.io doesn't reconnect by default.
    sockets.at(-1)?.disconnect(true);
    await eventually(() => expect(received).toEqual([expected]));
    await eventually(() => expect(raised.at(-1)).toEqual(['velmar.realtime.reconnect', {}]));
  };
  // The three cuts change the state in between: without a user the event is joined, with one the
  // user logs in, and with no event open the website's id takes the event's place.
  await cut(['joinevent', { eventid: 'E1' }]);
  store.dispatch({
    type: 'USER_SETCURRENT',
    payload: { detail: user.currentUser?.detail as UserDetail, data: {} as never },
  });
  await cut(['login', { eventid: 'E1', userid: 'P1', isPreview: false }]);
  store.dispatch({ type: 'EVENT_SET', payload: { event: null, data: null } });
  await cut(['joinevent', { eventid: 'W1' }]);
});

// On a first connection without earlier failures, a light sync starts only if no sync is running
// that would bring the missed notifications.
it.each([
  [false, 1],
  [true, 0],
])('with a user sync running: %s, the first connection starts %i light syncs', async (isRunning, count) => {
  const data = { syncInProgess: isRunning } as UserRepository;
  const currentUser = { detail: { id: 'P1' }, data } as AppState['user']['currentUser'];
  const store = storeFactory({ event: { eventid: 'E1' }, user: { currentUser, checked: true } });
  // Drops the calls counted in earlier tests and rows.
  vi.mocked(lightSyncCurrentUser).mockClear();
  initRealtimeService(`http://localhost:${(http.address() as AddressInfo).port}`, store);
  store.dispatch(realtimeActions.registerUser('E1', 'P1'));
  // Waiting for the login proves that the connection is up. Without it, the row that expects no
  // sync would pass before anything had happened.
  await eventually(() => expect(received[0]?.[0]).toBe('login'));
  await eventually(() => expect(lightSyncCurrentUser).toHaveBeenCalledTimes(count));
});

it('reconnects every namespace as soon as the network is back, and still does so by itself afterwards', async () => {
  const host = `http://localhost:${(http.address() as AddressInfo).port}`;
  // Creates the namespace on the server, which refuses connections to unknown ones.
  hub.of('/live');
  const store = storeFactory({});
  initRealtimeService(host, store);
  store.dispatch(realtimeActions.registerEvent('E1'));
  // Returns the manager that the service already uses for this host, so the test can change its
  // delays and share its connection.
  const manager = hubManager(host);
  const clients = [manager.socket('/companion'), manager.socket('/live').connect()];
  const expectConnected = () =>
    eventually(() => expect(clients.map((client) => client.connected)).toEqual([true, true]));
  // Closing the underlying connection looks like a network failure to the client, unlike the
  // server-side disconnect used above. Waiting for `close` makes sure that the client has noticed
  // before the test goes on.
  const drop = async () => {
    sockets.at(-1)?.conn.close();
    await new Promise<void>((resolve) => manager.once('close', () => resolve()));
  };
  await expectConnected();

  // Far longer than `eventually` waits, so only the "online" event can explain the reconnection.
  manager.reconnectionDelay(60_000);
  await drop();
  window.dispatchEvent(new Event('online'));
  await expectConnected();

  // The "online" handler closed the manager before connecting again. This second drop comes
  // without an event, and shows that automatic reconnection still works after that.
  manager.reconnectionDelay(10);
  await drop();
  await expectConnected();
});
