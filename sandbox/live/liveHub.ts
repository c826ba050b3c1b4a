/*
 * Sends live-session messages to two groups of sockets: those that follow a live on the companion
 * namespace, and the watchers, which are boards, second screens and whoever wants the number of
 * clients. Sockets join rooms named after the live, and the returned functions send to those
 * rooms. The hub remembers who joined which live in order to count the attendees, and limits how
 * often votes and counts go out.
 */
import type { Namespace, Socket } from 'socket.io';
import { throttled } from '#app/helpers/async/rateLimit.ts';
import type { EventStore, PlatformStore } from '../store.ts';
import { findLive, liveState } from './liveState.ts';

/**
 * The hub's live-session messages. All screens join a live on "/companion", where they get its states. What "/live"
 * brings besides is this platform's own.
 */
export interface LiveHub {
  announceStart(event: EventStore, liveId: string): void;
  sendState(event: EventStore, liveId: string): void;
  /** The state again, but at most twice a second however many votes arrive. */
  sendVotes(event: EventStore, liveId: string): void;
  sendRefresh(liveId: string): void;
  sendToWalls(liveId: string, data: unknown): void;
}

/** What the hub lends to its live part; both respect its silence. */
export interface HubChannels {
  companion: Namespace;
  watchers: Namespace;
  on(socket: Socket, message: string, handle: (content: Record<string, string | undefined>) => void): void;
  emit(target: { emit(message: string, content: object): unknown }, message: string, content: object): void;
}

/**
 * In milliseconds, which makes two sends a second.
 */
const burstInterval = 500;

/**
 * Rooms within the watchers' namespace: the bare id reaches all watchers of a live, and these two
 * only its screens or those that asked for the count.
 */
const screensRoom = (liveId: string) => `${liveId}/screens`;
const clientsRoom = (liveId: string) => `${liveId}/clients`;

/**
 * Keeps one limiter for each live, so that a busy live does not hold up another. The limiter must
 * be kept between calls, since a new one would know nothing of the last send.
 */
function throttledByLive(): (liveId: string, send: () => void) => void {
  const runners = new Map<string, (send: () => void) => void>();
  return (liveId, send) => {
    const run = runners.get(liveId) ?? throttled((latest: () => void) => latest(), burstInterval);
    runners.set(liveId, run);
    run(send);
  };
}

export function createLiveHub(
  platform: PlatformStore,
  { companion, watchers, on, emit }: HubChannels,
): LiveHub {
  // Votes and counts have limiters of their own; with a shared one, a count could push out a state
  // that is due.
  const [limitVotes, limitCounts] = [throttledByLive(), throttledByLive()];

  /** By live. */
  const joined = new Map<string, Set<Socket>>();
  const joinedTo = (liveId: string) => {
    const sockets = joined.get(liveId) ?? new Set();
    joined.set(liveId, sockets);
    return sockets;
  };
  /** The connections of boards and second screens, which join a live too, but are no attendees. */
  const screens = new WeakSet<object>();
  // Screens are recognised by their connection, because a client has a separate socket in each
  // namespace but one connection below them. With three sockets joined, one of them a screen's,
  // the count is 2.
  const clientCount = (liveSessionId: string) => ({
    liveSessionId,
    nbclients: [...joinedTo(liveSessionId)].filter(({ conn }) => !screens.has(conn)).length,
  });
  // The count is taken when the message goes out, not when it is asked for, so it covers everyone
  // who came or left in between.
  const sendCount = (liveId: string) =>
    limitCounts(liveId, () =>
      emit(watchers.to(clientsRoom(liveId)), 'livesessionclients', clientCount(liveId)),
    );

  // Answers only the socket that asked, and stays silent when the event or the live is unknown.
  function replyWithState(socket: Socket, eventId = '', liveId?: string): void {
    const event = platform.event(eventId);
    const live = findLive(event, liveId);
    if (event && live) emit(socket, 'livesessionstate', liveState(event, live));
  }

  companion.on('connection', (socket) => {
    on(socket, 'joinlive', ({ eventid, liveid }) => {
      if (!liveid) return;
      socket.join(liveid);
      joinedTo(liveid).add(socket);
      replyWithState(socket, eventid, liveid);
      sendCount(liveid);
    });
    on(socket, 'leavelive', ({ liveid }) => {
      // "delete" is false for a socket that had not joined, so a stray message sends no new count.
      if (!liveid || !joinedTo(liveid).delete(socket)) return;
      socket.leave(liveid);
      sendCount(liveid);
    });
    on(socket, 'checklivestate', ({ eventid, liveid }) => replyWithState(socket, eventid, liveid));
    // Listens directly and not through "on", so that the count stays right even while the hub is
    // silent.
    socket.on('disconnect', () => {
      for (const [liveId, sockets] of joined) if (sockets.delete(socket)) sendCount(liveId);
    });
  });

  watchers.on('connection', (socket) =>
    on(socket, 'watchlive', ({ liveid, clients, screen }) => {
      if (!liveid) return;
      socket.join(liveid);
      // A screen may have joined the live before it says what it is and was then counted as an
      // attendee, so the count is sent again.
      if (screen) {
        socket.join(screensRoom(liveid));
        screens.add(socket.conn);
        sendCount(liveid);
      }
      if (clients) {
        socket.join(clientsRoom(liveid));
        // A new watcher gets the count at once and does not wait for the next change.
        emit(socket, 'livesessionclients', clientCount(liveid));
      }
    }),
  );

  function sendState(event: EventStore, liveId: string): void {
    // Looked up at each send, so a delayed one carries the current state, or nothing if the live
    // is gone.
    const live = findLive(event, liveId);
    if (!live) return;
    emit(companion.to(liveId), 'livesessionstate', liveState(event, live));
  }

  return {
    // Goes to the room of the event and not of the live, since nobody has joined a live that is
    // only starting.
    announceStart: (event, liveSessionId) =>
      emit(companion.to(event.detail.id), 'livesessionstart', { liveSessionId }),
    sendState,
    sendVotes: (event, liveId) => limitVotes(liveId, () => sendState(event, liveId)),
    sendRefresh: (liveSessionId) => emit(watchers.to(liveSessionId), 'livesessionrefresh', { liveSessionId }),
    sendToWalls: (liveSessionId, data) =>
      emit(watchers.to(screensRoom(liveSessionId)), 'livesessionwall', { liveSessionId, data }),
  };
}
