import type { Manager, Socket } from 'socket.io-client';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { throttled } from '#app/helpers/async/rateLimit.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { onOnline } from '#app/platform/network.ts';
import type { AppDispatch, AppStore, AppThunk } from '#app/types/state.ts';
import { maxReconnectDelay, reconnectBackoff } from './reconnectBackoff.ts';
import { lightSyncCurrentUser } from './user/currentUserSync.ts';

/**
 * One socket to the platform's hub for the app's lifetime. The app subscribes to an event, website or user; hub
 * messages are forwarded to the screens as DOM events on the body.
 */

const logger = getLogger('Realtime');

export let realtimeHost: string | undefined;
let socket: Promise<Socket> | undefined;

/** Without a hub there is no socket, and nothing is sent. */
function send(message: string, fields: Record<string, unknown>): void {
  socket?.then(
    (hub) => hub.emit(message, fields),
    () => logger.warn(`${message} is not sent: there is no realtime client`),
  );
}

const sendForLive =
  (message: 'joinlive' | 'leavelive') =>
  (liveid: string): AppThunk =>
  (_dispatch, getState) => {
    const { event, user } = getState();
    send(message, { eventid: event.eventid, userid: user.currentUser?.detail.id, liveid });
  };

export const realtimeActions = {
  /** Subscribes to an event, or to a root website by its id. */
  registerEvent:
    (eventid: string): AppThunk =>
    () => {
      logger.debug('register for event realtime');
      send('joinevent', { eventid });
    },
  registerUser:
    (eventid: string, userid: string): AppThunk =>
    () => {
      logger.debug('register for user realtime');
      send('login', { eventid, userid, isPreview: false });
    },
  joinLive: sendForLive('joinlive'),
  leaveLive: sendForLive('leavelive'),
  checkLiveState:
    (eventid: string, liveid: string): AppThunk =>
    () => {
      logger.debug('check live state');
      send('checklivestate', { eventid, liveid });
    },
};

/** Throttled, so that a burst of notifications doesn't start a sync for each. */
const throttledUserSync = throttled((dispatch: AppDispatch) => dispatch(lightSyncCurrentUser()), 300);

/** The hub drops subscriptions on disconnect, so subscribe again from the current state. */
const resubscribe = (): AppThunk => (dispatch, getState) => {
  const { event, user, rootwebsite } = getState();
  if (event.eventid && user.currentUser) {
    dispatch(realtimeActions.registerUser(event.eventid, user.currentUser.detail.id));
    // Catch up on notifications missed while disconnected.
    throttledUserSync(dispatch);
  } else {
    const followed = event.eventid ?? rootwebsite.websiteid;
    if (followed) dispatch(realtimeActions.registerEvent(followed));
  }
};

function dispatchOnBody(name: string, detail: unknown): void {
  try {
    document.body.dispatchEvent(new CustomEvent(name, { detail, bubbles: true, cancelable: true }));
  } catch (error) {
    logger.info(`cannot dispatch event ${name}`, error);
  }
}

const forwardLiveMessage = (kind: string, eventPrefix: string) => (message: { liveSessionId: string }) => {
  try {
    logger.debug(`[Realtime] livesession ${kind} `, message);
    dispatchOnBody(`${eventPrefix}${message.liveSessionId}`, message);
  } catch (error) {
    logger.error('error processing live session state', error);
  }
};

export function initRealtimeService(host: string | undefined, store: AppStore): void {
  realtimeHost = host;
  if (!host) {
    logger.debug('[Realtime] host is not defined');
    return;
  }
  logger.info(`starting realtime on ${host}`);
  socket = connect(host, store);
  socket.catch((error) => logger.error('[Realtime] error', error));
}

const managers = new Map<string, Promise<Manager>>();

/** The connection to a hub. All namespaces opened on it share one websocket. */
export function hubManager(host: string): Promise<Manager> {
  // Loaded on demand to keep it off the first page; messages sent meanwhile are delivered in order.
  const manager =
    managers.get(host) ??
    import('socket.io-client').then(
      ({ Manager }) =>
        new Manager(host, {
          transports: ['websocket'],
          reconnectionDelayMax: maxReconnectDelay,
          autoConnect: false,
        }),
    );
  managers.set(host, manager);
  return manager;
}

async function connect(host: string, store: AppStore): Promise<Socket> {
  const manager = await hubManager(host);
  const hub = manager.socket('/companion');

  hub.on('eventnotification', (message) => logger.info('[Realtime] event notification ', message));
  hub.on('contenttemplatenotification', (message) =>
    logger.info('[Realtime] contenttemplate notification ', message),
  );
  hub.on('usernotification', (message) => {
    logger.debug('[Realtime] user notification ', message);
    throttledUserSync(store.dispatch);
  });
  hub.on('livesessionstart', forwardLiveMessage('start', 'velmar.livesession.start.'));
  hub.on('livesessionstate', forwardLiveMessage('state', 'velmar.livesession.'));

  let attempts = 0;
  let hasFailed = false;
  let connectedAt: number | undefined;
  const pauseAfter = reconnectBackoff();
  manager.on('reconnect_attempt', (attempt) => {
    attempts = attempt;
  });
  hub.on('connect', () => {
    // On a crowded network the platform comes and goes without an "online" event, which the queue waits for.
    if (actionQueue.hasItems()) actionQueue.checkQueue(store.dispatch, store.getState);
    // Messages emitted before the first connection are buffered and sent by the socket.
    if (connectedAt !== undefined) {
      store.dispatch(resubscribe());
      logger.debug('[Realtime] reconnect socket', attempts);
      dispatchOnBody('velmar.realtime.reconnect', {});
    } else if (hasFailed && store.getState().user.currentUser) {
      // The app has started offline. Catch up on the notifications missed since.
      throttledUserSync(store.dispatch);
    }
    connectedAt = Date.now();
  });
  hub.on('disconnect', (reason) => {
    // socket.io reconnects automatically except after a server-side disconnect.
    if (reason !== 'io server disconnect') return;
    setTimeout(() => hub.connect(), pauseAfter(Date.now() - (connectedAt ?? Date.now())));
  });
  onOnline(() => {
    if (hub.connected) return;
    // Cancels the pause before the next attempt, which grows to a minute during an outage. The other namespaces follow.
    manager._close();
    hub.connect();
  });
  hub.on('connect_error', (error) => {
    hasFailed = true;
    logger.warn('[Realtime] connect error', error);
  });
  manager.on('error', (error) => logger.error('[Realtime] error', error));
  manager.on('reconnect_error', (error) => logger.warn('[Realtime] reconnect error', error));
  return hub.connect();
}
