import type { ErrorInfo } from 'react';

type ErrorHandler = (error: unknown, info?: ErrorInfo) => void;

let handler: ErrorHandler | undefined;

/** Hears of every popover whose content fails to draw. */
export function setPopoverGlobalErrorHandler(errorHandler: ErrorHandler | undefined): void {
  handler = errorHandler;
}

export function reportPopoverError(error: unknown, info: ErrorInfo): void {
  handler?.(error, info);
}
