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

const never = new Promise<never>(() => {});

/** Runs the steps of a sync, which ask for their records at once and store them one step after the other. */
export class SyncTurns {
  #free = maxRequests;
  #isStopped = false;
  readonly #waiting: (() => void)[] = [];
  #ready: Promise<unknown> = Promise.resolve();

  start<T>(step: (turn: SyncTurn) => Promise<T>): Promise<T> {
    const stored = step({ send: (request) => this.#send(request), ready: this.#ready });
    // After a failure the turn of the later steps never comes.
    this.#ready = stored.catch(() => new Promise(() => {}));
    return stored;
  }

  /**
   * Ends the run where it is: no more requests are sent, and the steps never see the responses on their way. The next
   * run may be filling the same collections by then.
   */
  stop(): void {
    this.#isStopped = true;
    this.#waiting.length = 0;
  }

  async #send<T>(request: () => Promise<T>): Promise<T> {
    if (this.#isStopped) return never;
    if (this.#free > 0) this.#free--;
    else await new Promise<void>((resolve) => this.#waiting.push(resolve));
    try {
      return await request();
    } finally {
      if (this.#isStopped) await never;
      const next = this.#waiting.shift();
      if (next) next();
      else this.#free++;
    }
  }
}
