import wasmUrl from 'zxing-wasm/reader/zxing_reader.wasm?url';
import type { Frame, QrWorkerResponse } from '#lib/workers/qr/qrTypes.ts';
// Inline, because the worker must also start offline, and from a phone shell's local files, which have no origin.
import QrWorker from '#lib/workers/qrdecoder.ts?worker&inline';

/** The page's side of the QR worker. */

const downloadTimeout = 60_000;

/** Web views refuse `fetch` on local files, but allow XMLHttpRequest, which then reports status 0. */
function download(url: string): Promise<ArrayBuffer> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('GET', url);
    request.responseType = 'arraybuffer';
    request.timeout = downloadTimeout;
    request.onloadend = () => {
      if (request.response && request.status < 400) resolve(request.response);
      else reject(new Error(`The QR decoder cannot be loaded (status ${request.status})`));
    };
    request.send();
  });
}

let binary: Promise<ArrayBuffer> | undefined;

/** Keeps the decoder in memory, so that later scans need no network. After a failure, the next call tries again. */
export function loadDecoder(): Promise<ArrayBuffer> {
  binary ??= download(wasmUrl).catch((error) => {
    binary = undefined;
    throw error;
  });
  return binary;
}

export interface QrDecoder {
  /** Takes over the frame's pixels. */
  decode(frame: Frame): void;
  terminate(): void;
}

export function startDecoder(
  wasm: ArrayBuffer,
  onText: (text: string) => void,
  onFailure: (error: unknown) => void,
): QrDecoder {
  const worker = new QrWorker();
  worker.onmessage = ({ data }: MessageEvent<QrWorkerResponse>) => {
    if (data.result.result) onText(data.result.result);
  };
  worker.onerror = (event) => {
    // Keeps the error from being reported as one of the page.
    event.preventDefault();
    onFailure(event.message);
  };
  worker.postMessage(wasm);
  return {
    decode: ({ width, height, data }) => worker.postMessage({ width, height, data }, [data.buffer]),
    terminate: () => worker.terminate(),
  };
}
