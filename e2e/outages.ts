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
 * Serialised and run in the page before the app, so it can't use anything from this module's scope. The browser driver
 * can route websockets too, but now and then such a socket connects and then loses what the page sends.
 */
function holdSockets(): void {
  const BrowserSocket = WebSocket;
  const sockets: WebSocket[] = [];
  class HeldSocket {
    [handler: `on${string}`]: ((event: Event) => void) | undefined;
    #socket?: WebSocket;
    #isClosed = false;
    constructor(...target: ConstructorParameters<typeof WebSocket>) {
      outageEnd().then(() => {
        if (this.#isClosed) return;
        this.#socket = new BrowserSocket(...target);
        sockets.push(this.#socket);
        for (const type of ['open', 'message', 'error', 'close'])
          this.#socket.addEventListener(type, (event) => this[`on${type}`]?.(event));
      });
    }
    send(data: string) {
      this.#socket?.send(data);
    }
    close() {
      this.#isClosed = true;
      this.#socket?.close();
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
