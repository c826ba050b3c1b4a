import { getLogger } from './logging.ts';

export interface Observable<T> {
  /** Returns a function that unsubscribes. */
  subscribe(handler: (value: T) => void): () => void;
}

/** Delivers each value to all subscribers, in emission order. */
export class SimpleEventEmitter<T = void> implements Observable<T> {
  readonly #handlers = new Set<(value: T) => void>();
  readonly #waiting: T[] = [];
  #delivering = false;

  emit(value: T): void {
    this.#waiting.push(value);
    // A value emitted from a handler is queued, so that all subscribers see the same order.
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
