import { createContext } from 'react';
import { type CanClose, CanCloseGuards } from './CanCloseContext.ts';

/** Lets a popover's content close it or veto its closing. */
export class PopoverDismissManager {
  readonly #handlers = new CanCloseGuards();

  /**
   * Closes immediately with a result; without one, runs the can-close handlers first. Resolves with whether it has
   * closed. Set by the popover.
   */
  close: (result?: unknown) => Promise<boolean> = async () => false;
  /** Repositions the popover. Set by the popover. */
  refreshLayout: () => void = () => {};

  addCanCloseHandler = (handler: CanClose): (() => void) => this.#handlers.register(handler);
  removeCanCloseHandler = (handler: CanClose): void => this.#handlers.unregister(handler);
  /** Whether something may veto the closing. */
  isGuarded = (): boolean => !this.#handlers.isEmpty;
  canClose = (): Promise<boolean> => this.#handlers.canClose();
}

/** The dismiss manager of the popover around a component. */
export const PopoverContext = createContext<PopoverDismissManager | null>(null);

/** True during the enclosing popover's exit transition. */
export const PopoverIsClosing = createContext(false);
