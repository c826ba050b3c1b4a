import type { ScanHandle, ScanHandlers, Scanner } from './scanTypes.ts';

/** Lets a screen start a scan on whichever scanner is mounted. */
export class QRScanManager<Value = string> implements Scanner<Value> {
  #scanner: Scanner<Value> | undefined;

  register(scanner: Scanner<Value>): void {
    this.#scanner = scanner;
  }

  unregister(scanner: Scanner<Value>): void {
    if (this.#scanner === scanner) this.#scanner = undefined;
  }

  start(handlers: Partial<ScanHandlers<Value>>): ScanHandle | null {
    return this.#scanner?.start(handlers) ?? null;
  }
}
