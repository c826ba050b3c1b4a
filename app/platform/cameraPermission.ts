import type { CameraPermission } from './plugins.ts';
import { plugin, shellPlatform } from './shell.ts';

function isGranted(status: CameraPermission): boolean {
  return status === 'granted' || status === 'grantedWhenInUse';
}

/**
 * Resolves when the app may use the camera, prompting the user if possible; otherwise rejects with "DENIED".
 * Browsers and Windows prompt by themselves when the camera starts.
 */
export async function requestCamera(): Promise<void> {
  const permission = plugin('cameraPermission');
  if (!permission || shellPlatform() === 'windows') return;
  let status = await permission.getStatus();
  // Android may ask again after a refusal, iOS may not.
  if (status === 'notRequested' || (status === 'denied' && shellPlatform() === 'android')) {
    status = await permission.request();
  }
  if (!isGranted(status)) throw new Error('DENIED');
}
