import { getLogger } from '#app/helpers/logging.ts';
import { requestCamera } from '#app/platform/cameraPermission.ts';

/** Calls `start` once the app may use the camera. A refusal ends the scan without calling its handlers. */
export function afterCameraPermission(signal: AbortSignal, start: () => void): void {
  requestCamera().then(
    () => !signal.aborted && start(),
    (error) => getLogger('Badge').warn('no camera permission', error),
  );
}
