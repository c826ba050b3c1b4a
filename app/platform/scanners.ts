import { getDevice } from './device.ts';
import type { AndroidScannerPlugin, BarcodeScannerPlugin, WindowsScannerPlugin } from './plugins.ts';
import { isInShell, plugin, shellPlatform } from './shell.ts';

/** Reads codes with the phone's own scanner screen. */
export function getBarcodeScanner(): BarcodeScannerPlugin | undefined {
  return plugin('barcodeScanner');
}

/** The scanner of a Windows point-of-sale device; its `init` reports whether the device has one. */
export function getWindowsScanner(): WindowsScannerPlugin | undefined {
  return shellPlatform() === 'windows' ? plugin('windowsScanner') : undefined;
}

/** The scanner of an Android point-of-sale device. */
export function getAndroidScanner(): AndroidScannerPlugin | undefined {
  return shellPlatform() === 'android' ? plugin('androidScanner') : undefined;
}

// 10.0.15063.608 to 10.0.15063.674
const windowsWithoutScanner = { first: 2_814_750_754_275_936, last: 2_814_750_754_276_002 };

/** Codes are read from the web view's camera stream in a browser, and on Windows versions whose scanner fails. */
export function mustScanInPage(): boolean {
  if (!isInShell()) return true;
  if (shellPlatform() !== 'windows') return false;
  const version = Number(getDevice()?.familyVersion);
  return version >= windowsWithoutScanner.first && version <= windowsWithoutScanner.last;
}
