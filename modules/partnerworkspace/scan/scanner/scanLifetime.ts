import type { ScanHandle } from './scanTypes.ts';

/**
 * Runs a scan with a signal that aborts on `dispose`. Devices respond late, so a scan checks the signal after
 * every wait.
 */
export function runScan(scan: (signal: AbortSignal) => void): ScanHandle {
  const controller = new AbortController();
  scan(controller.signal);
  return { dispose: () => controller.abort() };
}

/** Runs the clean-up when the scan is disposed, or at once if it already is. */
export function onDispose(signal: AbortSignal, cleanUp: () => void): void {
  if (signal.aborted) cleanUp();
  else signal.addEventListener('abort', cleanUp);
}
