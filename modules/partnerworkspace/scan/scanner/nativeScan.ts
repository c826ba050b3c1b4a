/*
 * Opens the shell's barcode scanner for a single read, after the camera permission is granted. A
 * refusal is reported as an `init` error, a failing scanner as a `scan` error.
 */
import type { BarcodeScannerSettings } from '#app/platform/plugins.ts';
import { getBarcodeScanner } from '#app/platform/scanners.ts';
import { afterCameraPermission } from './afterCameraPermission.ts';
import { onDispose, runScan } from './scanLifetime.ts';
import { QRScanSteps, type ScanHandle, type ScanHandlers } from './scanTypes.ts';

const defaultSettings: BarcodeScannerSettings = {
  preferFrontCamera: false,
  showFlipCameraButton: true,
  showTorchButton: true,
  torchOn: false,
  prompt: '',
  resultDisplayDuration: 0,
  formats: 'QR_CODE',
  disableAnimations: true,
  disableSuccessBeep: true,
};

/**
 * Being async, it turns a missing plug-in into a rejection, which reaches `onError` like a failure
 * of the scan itself.
 */
async function readOneCode(settings: BarcodeScannerSettings) {
  const scanner = getBarcodeScanner();
  if (!scanner) throw new Error('The phone shell has no barcode scanner');
  return scanner.scan(settings);
}

/** Reads one code with the phone's own scanner screen. */
export const startNativeScan = (
  { onData, onCanceled, onError }: ScanHandlers,
  settings?: Partial<BarcodeScannerSettings>,
): ScanHandle =>
  runScan((signal) => {
    // The caller hears of the cancellation at once, since any later answer from the scanner is
    // dropped by the `aborted` checks. A dispose after a finished read reports it too.
    onDispose(signal, () => onCanceled());
    afterCameraPermission(
      signal,
      () =>
        readOneCode({ ...defaultSettings, ...settings }).then(
          ({ cancelled, text }) => !signal.aborted && (cancelled ? onCanceled() : onData(text, 'native')),
          (data) => !signal.aborted && onError({ data, step: QRScanSteps.scan, mode: 'native' }),
        ),
      (data) => onError({ data, step: QRScanSteps.init, mode: 'native' }),
    );
  });
