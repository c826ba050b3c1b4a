import type { Namespace, Socket } from 'socket.io';
import { throttled } from '#app/helpers/async/rateLimit.ts';
import type { EventStore, PlatformStore } from '../store.ts';
import { findLive, liveState } from './liveState.ts';

/**
 * The hub's live-session messages. Phones join a live on "/companion"; the player, the board and the second screen
 * also watch it on "/live".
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

const burstInterval = 500;

const statesRoom = (liveId: string) => `${liveId}/states`;
const clientsRoom = (liveId: string) => `${liveId}/clients`;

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
  const [limitVotes, limitCounts] = [throttledByLive(), throttledByLive()];

  const clientCount = (liveSessionId: string) => ({
    liveSessionId,
    // Hubs of the older generation keep their rooms in another way.
    nbclients: companion.adapter.rooms.get?.(liveSessionId)?.size ?? 0,
  });
  const sendCount = (liveId: string) =>
    limitCounts(liveId, () =>
      emit(watchers.to(clientsRoom(liveId)), 'livesessionclients', clientCount(liveId)),
    );

  function replyWithState(socket: Socket, eventId = '', liveId?: string): void {
    const event = platform.event(eventId);
    const live = findLive(event, liveId);
    if (event && live) emit(socket, 'livesessionstate', liveState(event, live));
  }

  companion.on('connection', (socket) => {
    const joined = new Set<string>();
    on(socket, 'joinlive', ({ eventid, liveid }) => {
      if (!liveid) return;
      socket.join(liveid);
      joined.add(liveid);
      replyWithState(socket, eventid, liveid);
      sendCount(liveid);
    });
    on(socket, 'leavelive', ({ liveid }) => {
      if (!liveid || !joined.delete(liveid)) return;
      socket.leave(liveid);
      sendCount(liveid);
    });
    on(socket, 'checklivestate', ({ eventid, liveid }) => replyWithState(socket, eventid, liveid));
    socket.on('disconnect', () => joined.forEach(sendCount));
  });

  watchers.on('connection', (socket) =>
    on(socket, 'watchlive', ({ eventid, liveid, clients, states }) => {
      if (!liveid) return;
      socket.join(liveid);
      if (clients) {
        socket.join(clientsRoom(liveid));
        emit(socket, 'livesessionclients', clientCount(liveid));
      }
      if (states) {
        socket.join(statesRoom(liveid));
        replyWithState(socket, eventid, liveid);
      }
    }),
  );

  function sendState(event: EventStore, liveId: string): void {
    const live = findLive(event, liveId);
    if (!live) return;
    const state = liveState(event, live);
    emit(watchers.to(statesRoom(liveId)), 'livesessionstate', state);
    emit(companion.to(liveId), 'livesessionstate', state);
  }

  return {
    announceStart: (event, liveSessionId) =>
      emit(companion.to(event.detail.id), 'livesessionstart', { liveSessionId }),
    sendState,
    sendVotes: (event, liveId) => limitVotes(liveId, () => sendState(event, liveId)),
    sendRefresh: (liveSessionId) => emit(watchers.to(liveSessionId), 'livesessionrefresh', { liveSessionId }),
    sendToWalls: (liveSessionId, data) =>
      emit(watchers.to(statesRoom(liveSessionId)), 'livesessionwall', { liveSessionId, data }),
  };
}
