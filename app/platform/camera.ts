/** The web view's camera stream. */

type CallbackForm = (
  constraints: MediaStreamConstraints,
  onStream: (stream: MediaStream) => void,
  onError: (error: unknown) => void,
) => void;

/** Opens the rear camera, or the one with this device id. Rejects if the user refuses or there is none. */
export function openCamera(sourceId?: string): Promise<MediaStream> {
  const video = { facingMode: 'environment', ...(sourceId && { mandatory: { sourceId } }) };
  const constraints = { audio: false, video };
  if (navigator.mediaDevices?.getUserMedia) return navigator.mediaDevices.getUserMedia(constraints);
  return new Promise((resolve, reject) => {
    const older: Navigator & { getUserMedia?: CallbackForm } = navigator;
    if (older.getUserMedia) older.getUserMedia(constraints, resolve, reject);
    else reject(new Error('This web view has no camera access'));
  });
}

/** Releases the camera, which turns its light off. */
export function closeCamera(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}
