import { createContext } from 'react';

export type CanClose = () => boolean | Promise<boolean>;

/** Handlers that can veto closing, in registration order. */
export class CanCloseGuards {
  readonly #handlers: CanClose[] = [];

  /** Returns a function that unregisters the handler. */
  register = (canClose: CanClose): (() => void) => {
    if (!this.#handlers.includes(canClose)) this.#handlers.push(canClose);
    return () => this.unregister(canClose);
  };

  unregister = (canClose: CanClose): void => {
    const index = this.#handlers.indexOf(canClose);
    if (index >= 0) this.#handlers.splice(index, 1);
  };

  get isEmpty(): boolean {
    return this.#handlers.length === 0;
  }

  /** Calls the handlers in order and stops at the first refusal. */
  canClose = async (): Promise<boolean> => {
    for (const canClose of [...this.#handlers]) {
      if (!(await canClose())) return false;
    }
    return true;
  };
}

/** Lets a descendant veto the closing of its container. */
export const CanCloseContext = createContext<Pick<CanCloseGuards, 'register'> | null>(null);
