/*
 * Connects device features to the parts of the app that use them: local storage gets a file-backed
 * adapter, the page is fitted around the keyboard and the notch, and push reception is tied to the
 * user signing in. The steps run once, in sequence, and nothing here is awaited.
 */
import type { Configuration } from '#app/core/startup/readConfiguration.ts';
import { setOnUserSigned } from '#app/core/user/userService.ts';
import { receivePushNotifications } from './core/pushRegistration.ts';
import { DeviceFileDatabaseAdapter } from './data/storage/DeviceFileDatabaseAdapter.ts';
import { setDefaultAdapter } from './data/storage/localRepositories.ts';
import { getLogger } from './helpers/logging.ts';
import { getDevice } from './platform/device.ts';
import { checkForIOSNotch } from './platform/devicePlatform.ts';
import { fitPageToKeyboard, keepAccessoryBar } from './platform/keyboard.ts';

/** Sets up what only a phone shell has, before the app starts. A browser doesn't load this file. */
export function prepareShell({ config }: Configuration): void {
  // Passes a factory, so no adapter is built at this point.
  setDefaultAdapter(() => new DeviceFileDatabaseAdapter({ prefix: 'companion' }));
  const device = getDevice();
  if (device) {
    const logger = getLogger('UI');
    logger.info(`PLATFORM ${device.platform}`);
    logger.info(`VERSION ${device.version}`);
    logger.info(`UUID ${device.uuid}`);
  }
  keepAccessoryBar();
  // The notch check may return undefined for an unknown model; comparing with true treats that as
  // no notch.
  fitPageToKeyboard(checkForIOSNotch() === true);
  // `receivePushNotifications` runs right away with the configuration; what it returns becomes the
  // sign-in handler.
  setOnUserSigned(receivePushNotifications(config));
}
