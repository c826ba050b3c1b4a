import type { Frame, QrWorkerResponse } from './qrTypes.ts';

/**
 * Returns a receiver of frames that decodes only the newest one. On a phone that decodes more slowly than the
 * page sends, frames would otherwise fill the memory and report badges that are long gone.
 */
export function newestFrameDecoder(
  decode: (frame: Frame) => Promise<string | undefined>,
  respond: (response: QrWorkerResponse) => void,
): (frame: Frame) => void {
  let waiting: Frame | undefined;
  let isBusy = false;

  async function decodeWaiting(): Promise<void> {
    const frame = waiting;
    waiting = undefined;
    if (!frame) {
      isBusy = false;
      return;
    }
    const text = await decode(frame).catch((error) => void console.warn('cannot decode a frame', error));
    respond({ result: { result: text } });
    // The timeout lets in the messages that arrived during the decoding.
    setTimeout(decodeWaiting);
  }

  return (frame) => {
    if (waiting) respond({ result: { result: undefined } });
    waiting = frame;
    if (!isBusy) setTimeout(decodeWaiting);
    isBusy = true;
  };
}
