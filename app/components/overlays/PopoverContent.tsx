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
  /** A closing popover keeps its last drawing. */
  isClosing: boolean;
  children: ReactNode;
}

/** The one child of a popover; a component gets the means to close it. */
export const PopoverContent = memo(
  ({ popover, children }: PopoverContentProps) => {
    const isComponent =
      isValidElement(children) && typeof children.type !== 'string' && typeof children.type !== 'symbol';
    const means = { popover, onCompleted: (value?: unknown) => popover.close(value) };
    return <ErrorBoundary>{isComponent ? cloneElement(children, means) : children}</ErrorBoundary>;
  },
  (_before, { isClosing }) => isClosing,
);
