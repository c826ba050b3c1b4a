import { getLogger } from './logging.ts';

export interface Observable<T> {
  /** Gives the function that ends the subscription. */
  subscribe(handler: (value: T) => void): () => void;
}

/** Hands each value to everyone who is subscribed, in the order of the calls. */
export class SimpleEventEmitter<T = void> implements Observable<T> {
  readonly #handlers = new Set<(value: T) => void>();
  readonly #waiting: T[] = [];
  #delivering = false;

  emit(value: T): void {
    this.#waiting.push(value);
    // A value emitted by a handler waits, so that the others don't get it before the one being delivered.
    if (this.#delivering) return;
    this.#delivering = true;
    while (this.#waiting.length > 0) this.#deliver(this.#waiting.shift() as T);
    this.#delivering = false;
  }

  subscribe(handler: (value: T) => void): () => void {
    const own = (value: T) => handler(value);
    this.#handlers.add(own);
    return () => {
      this.#handlers.delete(own);
    };
  }

  asObservable(): Observable<T> {
    return { subscribe: (handler) => this.subscribe(handler) };
  }

  #deliver(value: T): void {
    for (const handler of [...this.#handlers]) {
      try {
        handler(value);
      } catch (error) {
        getLogger('Data').error('a subscriber failed', error);
      }
    }
  }
}
