/*
 * Drives the scanner plug-ins of Windows and Android devices through one small interface: prepare,
 * listen, stop. Starting a scan first waits for `lastStop`, then prepares the device and listens;
 * disposing appends a stop to that same promise. Because the promise is shared by the whole
 * module, stops and starts follow each other even when callers do not wait. `onCanceled` therefore
 * comes only after the device has really stopped.
 */
import type { AndroidScannerPlugin, WindowsScannerPlugin } from '#app/platform/plugins.ts';
import { getAndroidScanner, getWindowsScanner } from '#app/platform/scanners.ts';
import { onDispose, runScan } from './scanLifetime.ts';
import { type QRScanMode, QRScanSteps, type ScanHandle, type ScanHandlers } from './scanTypes.ts';
import { until } from './until.ts';

/** The scanners built into point-of-sale devices. They read continuously until they are stopped. */

interface PosDevice {
  /** The mode that its reads and errors report. */
  mode: QRScanMode;
  prepare(signal: AbortSignal): Promise<void>;
  listen(onRead: (text: string) => void, onError: (error: unknown) => void): void;
  stop(): Promise<void>;
}

const windowsDevice = (scanner: WindowsScannerPlugin): PosDevice => ({
  mode: 'pos',
  prepare: async () => ((await scanner.init()) ? undefined : Promise.reject('scanner not found')),
  listen: (onRead, onError) => scanner.startListening(onRead, onError),
  stop: () => scanner.stopListening(),
});

const androidDevice = (scanner: AndroidScannerPlugin): PosDevice => ({
  mode: 'native',
  async prepare(signal) {
    // Counting a dispose as done ends the polling early; `listen` then checks the signal again
    // before it starts the device.
    const isDone = async () => signal.aborted || (await scanner.getSettings()).enabled === true;
    if (await isDone()) return;
    const { enabled } = await scanner.setSettings({ enabled: true, beep: null, triggerMode: null });
    // The setting may take effect late. Twenty checks, 500 ms apart, give it about ten seconds
    // before `until` rejects with "maxCheck".
    if (enabled !== true) await until(isDone, { interval: 500, maxCheck: 20 });
  },
  listen: (onRead, onError) => scanner.startScan(onRead, onError),
  stop: () => scanner.clear(),
});

function findDevice(): PosDevice | undefined {
  const [windows, android] = [getWindowsScanner(), getAndroidScanner()];
  return windows ? windowsDevice(windows) : android && androidDevice(android);
}

/** A new scan waits for the previous one to stop, or that stop would end the new scan. */
let lastStop: Promise<void> = Promise.resolve();

async function listen(device: PosDevice, { onData, onError }: ScanHandlers, signal: AbortSignal) {
  const { mode } = device;
  try {
    await lastStop;
    if (!signal.aborted) await device.prepare(signal);
    // The dispose may have come during `prepare`. Listening now would restart a device whose stop
    // is already queued.
    if (signal.aborted) return;
    device.listen(
      (text) => !signal.aborted && onData(text, mode),
      (data) => !signal.aborted && onError({ data, step: QRScanSteps.scan, mode }),
    );
  } catch (data) {
    if (!signal.aborted) onError({ data, step: QRScanSteps.init, mode });
  }
}

/** Returns null on a device that has no such plug-in. */
export function startPosScan(handlers: ScanHandlers): ScanHandle | null {
  const device = findDevice();
  if (!device) return null;
  return runScan((signal) => {
    listen(device, handlers, signal);
    onDispose(signal, () => {
      // Handling the rejection here keeps a failed stop from blocking the next scan, which awaits
      // this promise. The stop is also sent if listening never began.
      lastStop = lastStop.then(device.stop).then(
        () => handlers.onCanceled(),
        (data) => handlers.onError({ data, step: QRScanSteps.stop, mode: 'pos' }),
      );
    });
  });
}
