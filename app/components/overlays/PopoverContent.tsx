/*
 * Renders what a popover holds inside an error boundary, so that a crash in the content is logged,
 * reported and replaced by a text instead of reaching the popover around it. Once the popover is
 * closing, the memo comparison skips further renders.
 */
import { Component, cloneElement, type ErrorInfo, isValidElement, memo, type ReactNode } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import type { PopoverDismissManager } from './PopoverContext.ts';
import { reportPopoverError } from './popoverErrors.ts';

class ErrorBoundary extends Component<{ children: ReactNode }, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: unknown, info: ErrorInfo) {
    getLogger('UI').error('popover error', error, info);
    reportPopoverError(error, info);
  }

  override render() {
    return this.state.hasError ? 'An error has occured...' : this.props.children;
  }
}

interface PopoverContentProps {
  popover: PopoverDismissManager;
  /** A closing popover keeps its last rendered content. */
  isClosing: boolean;
  children: ReactNode;
}

/** Renders a popover's child; a component child receives `popover` and `onCompleted` to close it. */
export const PopoverContent = memo(
  ({ popover, children }: PopoverContentProps) => {
    // DOM tags have a string as type and fragments a symbol; neither can use the dismiss props.
    const isComponent =
      isValidElement(children) && typeof children.type !== 'string' && typeof children.type !== 'symbol';
    // A truthy value closes without asking the can-close handlers.
    const dismissProps = { popover, onCompleted: (value?: unknown) => popover.close(value) };
    return <ErrorBoundary>{isComponent ? cloneElement(children, dismissProps) : children}</ErrorBoundary>;
  },
  (_before, { isClosing }) => isClosing,
);
