/*
 * Compares two QR decoders on synthetic camera frames, one with a badge's code and one without
 * any. Each run also asserts the result, so a decoder can't win by failing to read.
 */
import { strictEqual } from 'node:assert';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import jsQR from 'jsqr';
import { encode } from 'uqr';
import { bench, describe } from 'vitest';
import type { Frame } from '#lib/workers/qr/qrTypes.ts';
import { loadReader, readQrCode } from '#lib/workers/qr/readQrCode.ts';

const wasm = readFileSync(createRequire(import.meta.url).resolve('zxing-wasm/reader/zxing_reader.wasm'));
// Loaded up front, to keep this out of the timings. The copy has a buffer with exactly the file's
// bytes, whereas a Node buffer can be a view on a larger one.
await loadReader(new Uint8Array(wasm).buffer);

const link =
  'http://badge.example.com/e/7f0c1a52-93be-4d6e-8a41-0c5be27d9f13/e2b94c07-5d1f-4a38-b6c9-71d30f8a4e55';
const [width, height, moduleSize] = [1280, 720, 6];

/** A grey camera frame with sensor noise, and these modules near its centre. */
function frameWith(modules: boolean[][]): Frame {
  const data = new Uint8ClampedArray(width * height * 4).fill(255);
  let seed = 1;
  for (let pixel = 0; pixel < width * height; pixel += 1) {
    // The code's corner lies at pixel (480, 200). Pixel 492 is 12 to its right, which is column 2
    // at 6 pixels per module.
    const [x, y] = [(pixel % width) - 480, Math.floor(pixel / width) - 200];
    // Outside the code, negative indexes included, this is undefined, which gives the grey
    // background.
    const isDark = modules[Math.floor(y / moduleSize)]?.[Math.floor(x / moduleSize)];
    const light = isDark === undefined ? 140 : isDark ? 40 : 220;
    // A fixed seed gives the same noise in every run.
    seed = (seed * 48_271) % 2_147_483_647;
    // Writes red, green and blue; alpha keeps the 255 of the initial fill.
    data.fill(light + (seed % 16), pixel * 4, pixel * 4 + 3);
  }
  return { width, height, data };
}

for (const [name, frame, text] of [
  ['a badge', frameWith(encode(link, { border: 4 }).data), link],
  ['no code', frameWith([]), undefined],
] as const) {
  describe(`a 1280 × 720 camera frame with ${name}`, () => {
    bench('ours', async () => strictEqual(await readQrCode(frame), text));
    bench('jsqr', () => strictEqual(jsQR(frame.data, width, height)?.data, text));
  });
}
