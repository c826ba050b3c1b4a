import type { DevicePlugin } from './plugins.ts';
import { plugin } from './shell.ts';

/** The phone or tablet, as far as the shell knows it. */
export function getDevice(): DevicePlugin | undefined {
  return plugin('device');
}

/** The web view's `navigator` properties. */
export function getBrowserInfos() {
  // These deprecated properties still help identify web views in error reports.
  const {
    appCodeName,
    appName,
    appVersion,
    cookieEnabled,
    language,
    platform,
    product,
    productSub,
    userAgent,
  } = navigator;
  const languages = navigator.languages && JSON.stringify(navigator.languages);
  return {
    appCodeName,
    appName,
    appVersion,
    cookieEnabled,
    language,
    platform,
    languages,
    product,
    productSub,
    userAgent,
  };
}

/** For error reports: the web view, then the device when there is one. */
export function getDeviceInfos() {
  const device = getDevice();
  if (!device) return getBrowserInfos();
  const { uuid, version, manufacturer, shellVersion, model, serial } = device;
  return { ...getBrowserInfos(), uuid, version, manufacturer, shellVersion, model, serial };
}

/** Detects the OS from the user agent, also in a browser. Some Windows phones claim to be iOS or Android. */
export function getPhoneSystem(): 'ios' | 'android' | undefined {
  const { userAgent } = navigator;
  if (/Windows Phone/.test(userAgent)) return undefined;
  if (/iPad|iPhone|iPod/.test(userAgent)) return 'ios';
  return /android/i.test(userAgent) ? 'android' : undefined;
}
