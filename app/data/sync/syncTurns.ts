/** How a sync shares the network and the database with the others of its run. */
export interface SyncTurn {
  /** Sends the request once fewer than three of the run are in flight, in the order of the calls. */
  send<T>(request: () => Promise<T>): Promise<T>;
  /** Resolves when the sync may store its records. */
  ready: Promise<unknown>;
}

/** The turn of a sync that runs on its own. */
export const ownTurn: SyncTurn = { send: (request) => request(), ready: Promise.resolve() };

const maxRequests = 3;

/** Runs the steps of a sync, which ask for their records at once and store them one step after the other. */
export class SyncTurns {
  #free = maxRequests;
  readonly #waiting: (() => void)[] = [];
  #ready: Promise<unknown> = Promise.resolve();

  start<T>(step: (turn: SyncTurn) => Promise<T>): Promise<T> {
    const stored = step({ send: (request) => this.#send(request), ready: this.#ready });
    // After a failure the turn of the later steps never comes.
    this.#ready = stored.catch(() => new Promise(() => {}));
    return stored;
  }

  /** Drops the requests that have not been sent. */
  stop(): void {
    this.#waiting.length = 0;
  }

  async #send<T>(request: () => Promise<T>): Promise<T> {
    if (this.#free > 0) this.#free--;
    else await new Promise<void>((resolve) => this.#waiting.push(resolve));
    try {
      return await request();
    } finally {
      const next = this.#waiting.shift();
      if (next) next();
      else this.#free++;
    }
  }
}
