/** A camera frame as RGBA bytes. */
export type Frame = Pick<ImageData, 'width' | 'height' | 'data'>;

export type QrWorkerRequest = ArrayBuffer | Frame;

/** One for each frame; without a text if the frame had no code or was skipped. */
export interface QrWorkerResponse {
  result: { result: string | undefined };
}
