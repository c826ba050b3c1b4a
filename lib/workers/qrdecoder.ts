/** The entry of the QR worker. Its first message is the decoder's WebAssembly binary; all others are frames. */
import { newestFrameDecoder } from './qr/newestFrameDecoder.ts';
import type { QrWorkerRequest } from './qr/qrTypes.ts';
import { loadReader, readQrCode } from './qr/readQrCode.ts';

const receiveFrame = newestFrameDecoder(readQrCode, (response) => self.postMessage(response));

self.onmessage = ({ data: request }: MessageEvent<QrWorkerRequest>) => {
  if (request instanceof ArrayBuffer) loadReader(request).catch(reportError);
  else receiveFrame(request);
};
