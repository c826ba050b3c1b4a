import type { Socket } from 'socket.io-client';
import { throttled } from '#app/helpers/callRate.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { AppDispatch, AppStore, AppThunk } from '#app/types/state.ts';
import { lightSyncCurrentUser } from './user/currentUserSync.ts';

/**
 * One socket to the platform's hub for as long as the app runs. The hub is told which event, website or person
 * this app follows; its news go on to the screens as events of the document's body.
 */

const longestPause = 60_000;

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
  /** Follows an event, or a root website by its own id. */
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

/** Syncs of one person keep their distance; news that comes too soon after the last is fetched a moment later. */
const fetchNews = throttled((dispatch: AppDispatch) => dispatch(lightSyncCurrentUser()), 300);

/** After a cut the hub has forgotten this app. The state of now decides whom it is to know. */
const joinAgain = (): AppThunk => (dispatch, getState) => {
  const { event, user, rootwebsite } = getState();
  if (event.eventid && user.currentUser) {
    dispatch(realtimeActions.registerUser(event.eventid, user.currentUser.detail.id));
    // News of the time of the cut has been missed.
    fetchNews(dispatch);
  } else {
    const followed = event.eventid ?? rootwebsite.websiteid;
    if (followed) dispatch(realtimeActions.registerEvent(followed));
  }
};

function raise(name: string, detail: unknown): void {
  try {
    document.body.dispatchEvent(new CustomEvent(name, { detail, bubbles: true, cancelable: true }));
  } catch (error) {
    logger.info(`cannot dispatch event ${name}`, error);
  }
}

const raiseForLive = (news: string, eventPrefix: string) => (message: { liveSessionId: string }) => {
  try {
    logger.debug(`[Realtime] livesession ${news} `, message);
    raise(`${eventPrefix}${message.liveSessionId}`, message);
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

async function connect(host: string, store: AppStore): Promise<Socket> {
  // The first page doesn't wait for this client; what is sent meanwhile follows in its order.
  const { Manager } = await import('socket.io-client');
  const manager = new Manager(host, {
    transports: ['websocket'],
    reconnectionDelayMax: longestPause,
    autoConnect: false,
  });
  const hub = manager.socket('/companion');

  hub.on('eventnotification', (message) => logger.info('[Realtime] event notification ', message));
  hub.on('contenttemplatenotification', (message) =>
    logger.info('[Realtime] contenttemplate notification ', message),
  );
  hub.on('usernotification', (message) => {
    logger.debug('[Realtime] user notification ', message);
    fetchNews(store.dispatch);
  });
  hub.on('livesessionstart', raiseForLive('start', 'velmar.livesession.start.'));
  hub.on('livesessionstate', raiseForLive('state', 'velmar.livesession.'));

  let attempts = 0;
  let wasConnected = false;
  manager.on('reconnect_attempt', (attempt) => {
    attempts = attempt;
  });
  hub.on('connect', () => {
    // What was joined before the first connection is held by the socket and goes out by itself.
    if (wasConnected) {
      store.dispatch(joinAgain());
      logger.debug('[Realtime] reconnect socket', attempts);
      raise('velmar.realtime.reconnect', {});
    }
    wasConnected = true;
  });
  hub.on('disconnect', (reason) => {
    // The client takes up every connection again but one that the hub itself has ended.
    if (reason === 'io server disconnect') hub.connect();
  });
  hub.on('connect_error', (error) => logger.warn('[Realtime] connect error', error));
  manager.on('error', (error) => logger.error('[Realtime] error', error));
  manager.on('reconnect_error', (error) => logger.warn('[Realtime] reconnect error', error));
  return hub.connect();
}
