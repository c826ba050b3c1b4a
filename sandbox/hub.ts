import type { Server as HttpServer } from 'node:http';
import { createRequire } from 'node:module';
import { type DefaultEventsMap, Server, type Socket } from 'socket.io';
import { createLiveHub, type HubChannels, type LiveHub } from './live/liveHub.ts';
import type { PlatformStore } from './store.ts';

const require = createRequire(import.meta.url);

/** The realtime hub: pushes messages to the sockets that follow an event, a person or a live session. */
export interface Hub {
  /** Sends a message to everyone who follows an event, a person ("<eventId>/<personId>") or a live session. */
  send(room: string, message: string, content?: Record<string, unknown>): void;
  live: LiveHub;
  /** Drops every connection; the clients reconnect by themselves. */
  cut(): void;
  /** While silent, the hub keeps its connections but neither receives nor sends messages. */
  silence(on: boolean): void;
  close(): void;
}

export const personRoom = (eventId: string, personId: string): string => `${eventId}/${personId}`;

export function createHub(server: HttpServer, platform: PlatformStore, strict: boolean): Hub {
  // Other sockets live on the same server (the pages reload through one), so unknown upgrades are left alone.
  const HubServer: typeof Server = strict ? require('socket.io-2') : Server;
  const io = new HubServer<DefaultEventsMap, DefaultEventsMap>(server, {
    destroyUpgrade: false,
    serveClient: false,
    cors: { origin: '*' },
  });
  const companion = io.of('/companion');
  let silent = false;

  const on: HubChannels['on'] = (socket, message, handle) =>
    socket.on(message, (content) => {
      if (!silent && typeof content === 'object' && content !== null) handle(content);
    });
  const emit: HubChannels['emit'] = (target, message, content) => {
    if (!silent) target.emit(message, content);
  };

  const sockets = new Set<Socket>();
  companion.on('connection', (socket) => {
    sockets.add(socket);
    socket.on('disconnect', () => sockets.delete(socket));
    let followed: string[] = [];
    // A join leaves the previous rooms: the app follows one event, as one person, at a time.
    const follow = (...rooms: string[]) => {
      for (const room of followed) socket.leave(room);
      followed = rooms;
      socket.join(rooms);
    };
    on(socket, 'joinevent', ({ eventid }) => eventid && follow(eventid));
    on(
      socket,
      'login',
      ({ eventid, userid }) => eventid && userid && follow(eventid, personRoom(eventid, userid)),
    );
  });

  return {
    send: (room, message, content = {}) => emit(companion.to(room), message, content),
    live: createLiveHub(platform, {
      companion,
      // What is sent there reaches nobody on the strict side.
      watchers: (strict ? new Server() : io).of('/live'),
      on,
      emit,
    }),
    cut() {
      for (const socket of sockets) socket.disconnect(true);
    },
    silence(on) {
      silent = on;
    },
    close: () => io.engine.close(),
  };
}
