import { createContext } from 'react';
import { type CanClose, CanCloseGuards } from './CanCloseContext.ts';

/** What the content of a popover gets to close itself, or to keep itself open. */
export class PopoverDismissManager {
  readonly #handlers = new CanCloseGuards();

  /** With a result it closes at once; without one the can-close handlers are asked. Filled in by the popover. */
  close: (result?: unknown) => void = () => {};
  /** Places the box again. Filled in by the popover. */
  refreshLayout: () => void = () => {};

  addCanCloseHandler = (handler: CanClose): (() => void) => this.#handlers.register(handler);
  removeCanCloseHandler = (handler: CanClose): void => this.#handlers.unregister(handler);
  canClose = (): Promise<boolean> => this.#handlers.canClose();
}

/** The dismiss manager of the popover around a component. */
export const PopoverContext = createContext<PopoverDismissManager | null>(null);

/** Whether the popover around a component is on its way out, still seen but no longer there. */
export const PopoverIsClosing = createContext(false);
