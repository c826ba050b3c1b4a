import type { BrowserContext, WebSocketRoute } from 'playwright-core';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';

/** Takes something down, and returns the function that brings it back. */
export type Cut = () => Promise<() => unknown>;

/** The device has no network, and knows it. */
export const airplaneMode =
  (device: BrowserContext): Cut =>
  async () => {
    await device.setOffline(true);
    return () => device.setOffline(false);
  };

/**
 * Returns a function that keeps the device offline during an action. Unlike `setOffline` alone, it closes the
 * websockets too. New ones wait for the end of the outage, so that no journey waits for a reconnection's back-off.
 */
export async function outagesOf(device: BrowserContext, cut = airplaneMode(device)) {
  const sockets: WebSocketRoute[] = [];
  let outage = Promise.resolve();
  await device.routeWebSocket(/./, async (socket) => {
    await outage;
    sockets.push(socket, socket.connectToServer());
  });
  return async (action: () => Promise<unknown>) => {
    const end = withResolvers<void>();
    outage = end.promise;
    const restore = await cut();
    await Promise.all(sockets.splice(0).map((socket) => socket.close()));
    await action();
    await restore();
    end.resolve();
  };
}
