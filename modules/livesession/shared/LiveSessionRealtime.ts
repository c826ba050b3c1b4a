import type { Socket } from 'socket.io-client';
import { reconnectBackoff } from '#app/core/reconnectBackoff.ts';
import { untilLoaded } from '#app/core/untilLoaded.ts';
import { getLogger } from '#app/helpers/logging.ts';
import type { SecondScreenData } from './liveRecords.ts';

const logger = getLogger('LiveSession');

/** All watchers share one socket, and a page that leaves may shut down after the next one has started. */
let watcherCount = 0;

/**
 * Tells sooner what the live's states and the next load also bring, and what the board sends to the second screen. It
 * comes on the hub's "/live" namespace, which shares the app's websocket, and which not every platform has. Callers set
 * the callbacks they need.
 */
export class LiveSessionRealtime {
  /** The live's definition changed, or may have changed before the connection opened or while it was down. */
  onRefreshLive?: () => void;
  onNbClients?: (message: { nbclients: number }) => void;
  onReceiveWallState?: (data: SecondScreenData) => void;

  #isShutDown = false;
  #stopWatching?: () => void;

  constructor(
    host: string | undefined,
    eventId: string,
    liveSessionId: string,
    withClientCounts = false,
    /** A board or a second screen, which is no attendee and not counted. */
    isScreen = false,
  ) {
    if (!host) return;
    const request = {
      eventid: eventId,
      liveid: liveSessionId,
      clients: withClientCounts,
      screen: isScreen,
    };
    untilLoaded(() => import('#app/core/hubManager.ts')).then(
      ({ hubManager }) => {
        if (!this.#isShutDown) this.#stopWatching = this.#watch(hubManager(host).socket('/live'), request);
      },
      (error) => logger.error('cannot follow the live session', error),
    );
  }

  shutdown(): void {
    this.#isShutDown = true;
    this.#stopWatching?.();
    this.#stopWatching = undefined;
  }

  #watch(socket: Socket, request: { liveid: string }): () => void {
    const pauseAfter = reconnectBackoff();
    let connectedAt: number | undefined;
    let reconnectTimer: ReturnType<typeof setTimeout> | undefined;

    const ofThisLive =
      <Message extends object>(handle: (message: Message) => void) =>
      (message: Message & { liveSessionId?: string }) => {
        if (message?.liveSessionId === request.liveid) handle(message);
      };
    const watch = () => {
      socket.emit('watchlive', request);
      connectedAt = Date.now();
    };
    const listeners = Object.entries({
      connect: () => {
        watch();
        this.onRefreshLive?.();
      },
      disconnect: (reason: Socket.DisconnectReason) => {
        // socket.io reconnects automatically except after a server-side disconnect.
        if (reason !== 'io server disconnect') return;
        reconnectTimer = setTimeout(() => socket.connect(), pauseAfter(Date.now() - (connectedAt ?? 0)));
      },
      livesessionrefresh: ofThisLive(() => this.onRefreshLive?.()),
      livesessionwall: ofThisLive(({ data }: { data: SecondScreenData }) => this.onReceiveWallState?.(data)),
      livesessionclients: ofThisLive(({ nbclients }: { nbclients: number }) =>
        this.onNbClients?.({ nbclients }),
      ),
    });

    for (const [name, listener] of listeners) socket.on(name, listener);
    watcherCount++;
    if (socket.connected) watch();
    else socket.connect();

    return () => {
      clearTimeout(reconnectTimer);
      for (const [name, listener] of listeners) socket.off(name, listener);
      if (--watcherCount === 0) socket.disconnect();
    };
  }
}
