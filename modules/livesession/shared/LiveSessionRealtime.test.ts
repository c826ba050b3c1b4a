// @vitest-environment jsdom
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Server } from 'socket.io';
import { expect, it, onTestFinished, vi } from 'vitest';
import { LiveSessionRealtime } from './LiveSessionRealtime.ts';

// Both watchers use the same socket. The first has to open it and may have missed a change
// meanwhile, so it refreshes. The second finds it connected and only asks to watch.
it('loads the live again when it may have changed before the socket was open', async () => {
  const http = createServer();
  const hub = new Server(http);
  const watch = vi.fn();
  hub.of('/live').on('connection', (socket) => socket.on('watchlive', watch));
  // Port 0 lets the system choose a free port, which the host below then reads back.
  await new Promise<void>((resolve) => http.listen(0, 'localhost', resolve));
  const host = `http://localhost:${(http.address() as AddressInfo).port}`;
  const follow = () => {
    const realtime = new LiveSessionRealtime(host, 'E1', 'L1');
    realtime.onRefreshLive = vi.fn();
    onTestFinished(() => realtime.shutdown());
    return realtime;
  };
  onTestFinished(() => void hub.close());

  const first = follow();
  await vi.waitFor(() => expect(watch).toHaveBeenCalledOnce(), 15_000);
  // The connect listener refreshes right after it emits "watchlive", so the call has happened by
  // the time the hub has received the message.
  expect(first.onRefreshLive).toHaveBeenCalledOnce();

  const second = follow();
  await vi.waitFor(() => expect(watch).toHaveBeenCalledTimes(2), 15_000);
  expect(second.onRefreshLive).not.toHaveBeenCalled();
});
