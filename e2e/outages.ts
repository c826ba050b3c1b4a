import type { BrowserContext } from 'playwright-core';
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

declare const outageEnd: () => Promise<void>;
declare const closeSockets: () => void;

/**
 * Serialised and run in the page before the app, so it can't use anything from this module's scope. Playwright's
 * `routeWebSocket` would be shorter, but some of its sockets were seen to connect and then lose what the page sent.
 */
function holdSockets(): void {
  const BrowserSocket = WebSocket;
  const sockets: WebSocket[] = [];
  class HeldSocket {
    #socket: Promise<WebSocket>;
    constructor(...target: ConstructorParameters<typeof WebSocket>) {
      this.#socket = outageEnd().then(() => {
        // With the handlers that the app has set on this one meanwhile.
        const socket = Object.assign(new BrowserSocket(...target), this);
        sockets.push(socket);
        return socket;
      });
    }
    send(data: string) {
      this.#socket.then((socket) => socket.send(data));
    }
    close() {
      this.#socket.then((socket) => socket.close());
    }
  }
  const closeSockets = () => {
    for (const socket of sockets.splice(0)) socket.close();
  };
  Object.assign(window, { WebSocket: HeldSocket, closeSockets });
}

/**
 * Returns a function that keeps the device offline during an action. Unlike `setOffline` alone, it closes the
 * websockets too. New ones wait for the end of the outage, so that no journey waits for a reconnection's back-off.
 */
export async function outagesOf(device: BrowserContext, cut = airplaneMode(device)) {
  let outage = Promise.resolve();
  await device.exposeFunction('outageEnd', () => outage);
  await device.addInitScript(holdSockets);
  return async (action: () => Promise<unknown>) => {
    const end = withResolvers<void>();
    outage = end.promise;
    const restore = await cut();
    await Promise.all(device.pages().map((page) => page.evaluate(() => closeSockets())));
    await action();
    await restore();
    end.resolve();
  };
}
