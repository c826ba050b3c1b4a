/**
 * Dependency inversion: a lower layer declares what it needs from higher layers, and the entry point sets the
 * implementation at start-up, so that imports keep pointing down.
 */
export interface Port<T> {
  set(implementation: T): void;
  get(): T;
}

export function createPort<T>(name: string): Port<T> {
  let current: T | undefined;
  return {
    set(implementation) {
      current = implementation;
    },
    get() {
      if (current === undefined) {
        throw new Error(`The port "${name}" is used before the entry has filled it`);
      }
      return current;
    },
  };
}
