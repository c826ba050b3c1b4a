import { getLogger } from '#app/helpers/logging.ts';
import { getWindowsScanner } from '#app/platform/scanners.ts';

/** Finds out, once, whether this is a Windows point-of-sale device with a built-in scanner. */
export class PosScannerProbe {
  /** Undefined until the probe has settled. */
  exists: boolean | undefined;
  #probe: Promise<void> | undefined;

  init(): Promise<void> {
    this.#probe ??= this.#run();
    return this.#probe;
  }

  async #run(): Promise<void> {
    const scanner = getWindowsScanner();
    try {
      this.exists = scanner ? Boolean(await scanner.init()) : false;
    } catch (error) {
      getLogger('Badge').warn('cannot probe the point-of-sale scanner', error);
      this.exists = false;
    }
  }
}

export const posScannerProbe = new PosScannerProbe();
