import { createContext } from 'react';
import { type CanClose, CanCloseGuards } from './CanCloseContext.ts';

/** Lets a popover's content close it or veto its closing. */
export class PopoverDismissManager {
  readonly #handlers = new CanCloseGuards();

  /** Closes immediately with a result; without one, runs the can-close handlers first. Set by the popover. */
  close: (result?: unknown) => void = () => {};
  /** Repositions the popover. Set by the popover. */
  refreshLayout: () => void = () => {};

  addCanCloseHandler = (handler: CanClose): (() => void) => this.#handlers.register(handler);
  removeCanCloseHandler = (handler: CanClose): void => this.#handlers.unregister(handler);
  canClose = (): Promise<boolean> => this.#handlers.canClose();
}

/** The dismiss manager of the popover around a component. */
export const PopoverContext = createContext<PopoverDismissManager | null>(null);

/** True during the enclosing popover's exit transition. */
export const PopoverIsClosing = createContext(false);
