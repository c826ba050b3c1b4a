import { Manager as OlderManager } from 'socket.io-client-2';

/** The client for hubs of the Socket.IO 2 generation, with the interface of the current one. */
export class Manager extends OlderManager {
  override _close(): void {
    this.close();
  }
}
