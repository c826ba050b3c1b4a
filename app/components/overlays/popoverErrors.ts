import type { ErrorInfo } from 'react';

type ErrorHandler = (error: unknown, info?: ErrorInfo) => void;

let handler: ErrorHandler | undefined;

/** Sets the handler called when a popover's content throws while rendering. */
export function setPopoverGlobalErrorHandler(errorHandler: ErrorHandler | undefined): void {
  handler = errorHandler;
}

export function reportPopoverError(error: unknown, info: ErrorInfo): void {
  handler?.(error, info);
}
