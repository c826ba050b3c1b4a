import { whenIdle } from '#app/helpers/async/whenIdle.ts';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppStore, AppThunk } from '#app/types/state.ts';
import { untilLoaded } from './untilLoaded.ts';

/**
 * One socket to the platform's hub for the app's lifetime. The app subscribes to an event, website or user; what the hub
 * then sends is handled in `hubConnection.ts`, which loads with the socket's library.
 */

const logger = getLogger('Realtime');

export let realtimeHost: string | undefined;

interface Hub {
  emit(message: string, fields: Record<string, unknown>): unknown;
}
let connection: Promise<Hub | undefined> | undefined;
/** Resolves when the connection may open. */
const opening = withResolvers<void>();

/** Without a hub there is no socket, and nothing is sent. */
function send(message: string, fields: Record<string, unknown>): void {
  // The app subscribes to an event once the first page has its content, which leaves the network and the processor to
  // that page. The rest can't wait: a user misses what is announced between the end of their sync and their login.
  if (message === 'joinevent') whenIdle(opening.resolve);
  else opening.resolve();
  connection?.then((hub) => hub?.emit(message, fields));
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

/** The hub drops subscriptions on disconnect, so subscribe again from the current state. */
const resubscribe = (): AppThunk => (dispatch, getState) => {
  const { event, user, rootwebsite } = getState();
  if (event.eventid && user.currentUser) {
    dispatch(realtimeActions.registerUser(event.eventid, user.currentUser.detail.id));
  } else {
    const followed = event.eventid ?? rootwebsite.websiteid;
    if (followed) dispatch(realtimeActions.registerEvent(followed));
  }
};

export function initRealtimeService(host: string | undefined, store: AppStore): void {
  realtimeHost = host;
  if (!host) {
    logger.debug('[Realtime] host is not defined');
    return;
  }
  logger.info(`starting realtime on ${host}`);
  connection = connect(host, store).catch((error) => {
    logger.error('[Realtime] error', error);
    return undefined;
  });
}

/** How long the connection waits for the first message, in milliseconds. */
const maxDelay = 5000;

async function connect(host: string, store: AppStore): Promise<Hub> {
  setTimeout(opening.resolve, maxDelay);
  await opening.promise;
  // Loaded on demand to keep the client off the first page; messages sent meanwhile are delivered in order.
  const { connectHub } = await untilLoaded(() => import('./hubConnection.ts'));
  return connectHub(host, store, resubscribe);
}
