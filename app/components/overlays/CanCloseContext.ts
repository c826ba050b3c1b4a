import { createContext } from 'react';

export type CanClose = () => boolean | Promise<boolean>;

/** Those who may keep something open, in the order in which they came. */
export class CanCloseGuards {
  readonly #asked: CanClose[] = [];

  /** Gives the function that ends it. */
  register = (canClose: CanClose): (() => void) => {
    if (!this.#asked.includes(canClose)) this.#asked.push(canClose);
    return () => this.unregister(canClose);
  };

  unregister = (canClose: CanClose): void => {
    const index = this.#asked.indexOf(canClose);
    if (index >= 0) this.#asked.splice(index, 1);
  };

  /** Asks one after another; the first refusal decides. */
  canClose = async (): Promise<boolean> => {
    for (const canClose of [...this.#asked]) {
      if (!(await canClose())) return false;
    }
    return true;
  };
}

/** Lets anything inside say whether what is around it may close. */
export const CanCloseContext = createContext<Pick<CanCloseGuards, 'register'> | null>(null);
