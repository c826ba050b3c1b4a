/** The contract between the badge scanner and its caller. */

export const QRScanModes = { unknown: 'unknown', web: 'web', native: 'native', pos: 'pos' } as const;
export type QRScanMode = keyof typeof QRScanModes;

export const QRScanSteps = { init: 'init', scan: 'scan', stop: 'stop' } as const;
export type QRScanStep = keyof typeof QRScanSteps;

export interface ScanError {
  /** The plug-in's or the web view's error, or a message. */
  data: unknown;
  step: QRScanStep;
  mode: QRScanMode;
  /** The badge is valid, at another event. */
  isOtherEvent?: true;
}

export interface ScanHandlers<Value = string> {
  onData(value: Value, mode: QRScanMode): void;
  /** The scan ended without a read. */
  onCanceled(): void;
  onError(error: ScanError): void;
}

/** The caller owns the scan, and must end it. */
export interface ScanHandle {
  dispose(): void;
}

export interface Scanner<Value = string> {
  /** Returns null if this device cannot scan. A missing handler logs to the console instead. */
  start(handlers: Partial<ScanHandlers<Value>>): ScanHandle | null;
}
