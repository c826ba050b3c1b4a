import { requestCamera } from '#app/platform/cameraPermission.ts';

/** Calls `start` once the app may use the camera. */
export function afterCameraPermission(
  signal: AbortSignal,
  start: () => void,
  onRefused: (error: unknown) => void,
): void {
  requestCamera().then(
    () => !signal.aborted && start(),
    (error) => !signal.aborted && onRefused(error),
  );
}
