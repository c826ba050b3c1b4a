import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import type { Frame } from './qrTypes.ts';

/** Must be called before the first read, or the library downloads its binary from a public host. */
export async function loadReader(wasmBinary: ArrayBuffer): Promise<void> {
  await prepareZXingModule({ overrides: { wasmBinary }, fireImmediately: true });
}

export async function readQrCode(frame: Frame): Promise<string | undefined> {
  // The library only reads the size and the pixels.
  const [code] = await readBarcodes(frame as ImageData, { formats: ['QRCode'], maxNumberOfSymbols: 1 });
  return code?.text;
}
