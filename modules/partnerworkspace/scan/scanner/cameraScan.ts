/*
 * Turns a live camera stream into decoded texts. The worker and the camera start side by side;
 * once both are up, a timer copies the video to the canvas and hands the pixels to the worker,
 * whose texts come back through `onData`. Each resource registers its own release as soon as it
 * exists, so a dispose at any point frees what was opened so far. A failure is only reported: the
 * camera stays open until the caller disposes the scan.
 */
import { getLogger } from '#app/helpers/logging.ts';
import { closeCamera, openCamera } from '#app/platform/camera.ts';
import { loadDecoder, type QrDecoder, startDecoder } from './qrDecoder.ts';
import { onDispose, runScan } from './scanLifetime.ts';
import { QRScanSteps, type ScanHandle, type ScanHandlers } from './scanTypes.ts';

export interface CameraScanOptions {
  video: HTMLVideoElement;
  canvas: HTMLCanvasElement;
  /** A camera's device id. */
  sourceId?: string | undefined;
  /** Milliseconds between two frames. */
  scanInterval?: number | undefined;
  onReadyChange(isReady: boolean): void;
}

const logger = getLogger('Badge');

/** Never resolves once the scan is disposed. */
const nextEvent = (target: EventTarget, type: string, signal: AbortSignal) =>
  new Promise((resolve) => target.addEventListener(type, resolve, { once: true, signal }));

/** Resolves when the video has its first frame. */
async function showStream(stream: MediaStream, options: CameraScanOptions, signal: AbortSignal) {
  const { video, onReadyChange } = options;
  // Registered before the first wait, so that a dispose before any frame arrives still detaches
  // the stream and resets the ready state.
  onDispose(signal, () => {
    video.pause();
    video.srcObject = null;
    onReadyChange(false);
  });
  // Listens before the stream is attached, so the event cannot be missed. The view is shown from
  // here on, while the decoder may still be loading.
  nextEvent(video, 'loadedmetadata', signal).then(() => {
    video.play().catch((error) => logger.warn('the camera view does not play', error));
    onReadyChange(true);
  });
  video.srcObject = stream;
  await nextEvent(video, 'loadeddata', signal);
}

function sendFrames(decoder: QrDecoder, options: CameraScanOptions, signal: AbortSignal): void {
  const { video, canvas, scanInterval = 130 } = options;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('The canvas has no 2D context');
  let timer: ReturnType<typeof setTimeout>;
  const send = () => {
    // The next round is booked before the work, so a skipped frame does not end the loop. With the
    // default of 130 ms, that makes at most about seven frames a second.
    timer = setTimeout(send, scanInterval);
    // Read for each frame: turning the phone swaps them, and an interrupted stream has none.
    const { videoWidth: width, videoHeight: height } = video;
    if (!width || !height) return;
    // Setting a canvas size clears it and reallocates its pixels, so this happens only when the
    // video's size has changed.
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
    context.drawImage(video, 0, 0);
    decoder.decode(context.getImageData(0, 0, width, height));
  };
  onDispose(signal, () => clearTimeout(timer));
  send();
}

/** Reads codes from the camera stream, at every frame, until it is disposed. */
export const startCameraScan = (handlers: ScanHandlers, options: CameraScanOptions): ScanHandle =>
  runScan((signal) => {
    const report = (text: string) => !signal.aborted && handlers.onData(text, 'web');
    const fail = (data: unknown) =>
      !signal.aborted && handlers.onError({ data, step: QRScanSteps.init, mode: 'web' });

    async function startWorker() {
      const decoder = startDecoder(await loadDecoder(), report, fail);
      // If the scan was disposed while the decoder loaded, this terminates the new worker at once.
      onDispose(signal, decoder.terminate);
      return decoder;
    }

    async function startCamera() {
      const stream = await openCamera(options.sourceId);
      // A stream may arrive after the dispose, when the user answers the prompt late. It is then
      // closed here, and the next line keeps it off the screen.
      onDispose(signal, () => closeCamera(stream));
      if (!signal.aborted) await showStream(stream, options, signal);
    }

    // The decoder compiles while the camera starts.
    Promise.all([startWorker(), startCamera()])
      .then(([decoder]) => !signal.aborted && sendFrames(decoder, options, signal))
      .catch(fail);
  });
