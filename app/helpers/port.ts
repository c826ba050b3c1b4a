/**
 * A place where a lower floor says what it needs of the floors above; the entry puts it in at start-up, so that
 * imports keep pointing down.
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
