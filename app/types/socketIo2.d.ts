/** The older generation comes without types. What is used of it hasn't changed since. */
declare module 'socket.io-client-2' {
  import { Manager as CurrentManager } from 'socket.io-client';

  export class Manager extends CurrentManager {
    close(): void;
  }
}
