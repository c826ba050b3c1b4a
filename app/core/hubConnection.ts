import type { Manager, Socket } from 'socket.io-client';
import { actionQueue } from '#app/data/queue/appActionQueue.ts';
import { throttled } from '#app/helpers/async/rateLimit.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { onOnline } from '#app/platform/network.ts';
import type { AppDispatch, AppStore, AppThunk } from '#app/types/state.ts';
import { hubManager } from './hubManager.ts';
import { reconnectBackoff } from './reconnectBackoff.ts';
import { untilLoaded } from './untilLoaded.ts';
import { lightSyncCurrentUser } from './user/currentUserSync.ts';

/** Keeps the socket connected, and forwards the hub's messages to the screens as DOM events on the body. */

const logger = getLogger('Realtime');

/** Throttled, so that a burst of notifications doesn't start a sync for each. */
const throttledUserSync = throttled((dispatch: AppDispatch) => dispatch(lightSyncCurrentUser()), 300);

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

/**
 * Connects, and calls `resubscribe` after each interruption. A hub of the Socket.IO 2 generation refuses the current
 * client, and gets that of its own.
 */
export function connectHub(host: string, store: AppStore, resubscribe: () => AppThunk) {
  const follow = (manager: Manager) =>
    followHub(manager, store, resubscribe, () => {
      hub = untilLoaded(() => import('./olderHubClient.ts')).then((older) =>
        follow(hubManager(host, older.Manager)),
      );
    });
  let hub = Promise.resolve(follow(hubManager(host)));
  return {
    emit: (message: string, fields: Record<string, unknown>) =>
      hub.then((socket) => socket.emit(message, fields)),
  };
}

function followHub(
  manager: Manager,
  store: AppStore,
  resubscribe: () => AppThunk,
  takeOlderClient: () => void,
): Socket {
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
    const { event, user } = store.getState();
    // Messages emitted before the first connection are buffered and sent by the socket.
    if (connectedAt !== undefined) {
      store.dispatch(resubscribe());
      // Catch up on notifications missed while disconnected.
      if (event.eventid && user.currentUser) throttledUserSync(store.dispatch);
      logger.debug('[Realtime] reconnect socket', attempts);
      dispatchOnBody('velmar.realtime.reconnect', {});
    } else if (user.currentUser && (hasFailed || !user.currentUser.data.syncInProgess)) {
      // Catch up on notifications missed since the user's data was read, which may be long ago on a slow network. A
      // running sync brings them, unless it began while the network was down and waits for a response that never comes.
      throttledUserSync(store.dispatch);
    }
    connectedAt = Date.now();
  });
  hub.on('disconnect', (reason) => {
    // socket.io reconnects automatically except after a server-side disconnect.
    if (reason !== 'io server disconnect') return;
    setTimeout(() => hub.connect(), pauseAfter(Date.now() - (connectedAt ?? Date.now())));
  });
  const stopWatchingNetwork = onOnline(() => {
    if (hub.connected) return;
    // Cancels the pause before the next attempt, which grows to a minute during an outage. The other namespaces follow.
    manager._close();
    hub.connect();
  });
  hub.on('connect_error', (error) => {
    hasFailed = true;
    logger.warn('[Realtime] connect error', error);
    if (!error.message?.includes('Socket.IO server in v2.x')) return;
    stopWatchingNetwork();
    manager._close();
    takeOlderClient();
    // What was sent meanwhile is lost with this socket.
    store.dispatch(resubscribe());
    dispatchOnBody('velmar.realtime.reconnect', {});
  });
  manager.on('error', (error) => logger.error('[Realtime] error', error));
  manager.on('reconnect_error', (error) => logger.warn('[Realtime] reconnect error', error));
  return hub.connect();
}
