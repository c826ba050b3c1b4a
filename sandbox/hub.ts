import type { Server as HttpServer } from 'node:http';
import { type DefaultEventsMap, Server } from 'socket.io';

/** The realtime hub: pushes messages to the sockets that follow an event, a person or a live session. */
export interface Hub {
  /** Sends a message to everyone who follows an event, a person ("<eventId>/<personId>") or a live session. */
  send(room: string, message: string, content?: Record<string, unknown>): void;
  /** Drops every connection; the clients reconnect by themselves. */
  cut(): void;
  /** While silent, the hub keeps its connections but neither receives nor sends messages. */
  silence(on: boolean): void;
  close(): void;
}

export const personRoom = (eventId: string, personId: string): string => `${eventId}/${personId}`;

export function createHub(server: HttpServer): Hub {
  // Other sockets live on the same server (the pages reload through one), so unknown upgrades are left alone.
  const io = new Server<DefaultEventsMap, DefaultEventsMap>(server, {
    destroyUpgrade: false,
    serveClient: false,
    cors: { origin: '*' },
  });
  const companion = io.of('/companion');
  let silent = false;

  companion.on('connection', (socket) => {
    // A join leaves the previous rooms: the app follows one event, as one person, at a time.
    const follow = (...rooms: string[]) => {
      for (const room of socket.rooms) if (room !== socket.id) socket.leave(room);
      socket.join(rooms);
    };
    const on = (message: string, handle: (content: Record<string, string | undefined>) => void) =>
      socket.on(message, (content) => {
        if (!silent && typeof content === 'object' && content !== null) handle(content);
      });
    on('joinevent', ({ eventid }) => eventid && follow(eventid));
    on('login', ({ eventid, userid }) => eventid && userid && follow(eventid, personRoom(eventid, userid)));
    on('joinlive', ({ liveid }) => liveid && socket.join(liveid));
    on('leavelive', ({ liveid }) => liveid && socket.leave(liveid));
  });

  return {
    send(room, message, content = {}) {
      if (!silent) companion.to(room).emit(message, content);
    },
    cut: () => companion.disconnectSockets(true),
    silence(on) {
      silent = on;
    },
    close: () => io.engine.close(),
  };
}
