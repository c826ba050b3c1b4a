import { getDevice, getPhoneSystem } from './device.ts';
import { isInShell, plugin, shellPlatform } from './shell.ts';

/** "browser", or the device's platform in lower case. */
export function getPlatform(): string {
  if (!isInShell()) return 'browser';
  const device = getDevice();
  if (!device) throw new Error('missing device plugin !');
  return device.platform.toLowerCase();
}

const directoryOfPlatform = { ios: 'documents', android: 'externalData', windows: 'data' } as const;

/** URL of the directory where the app keeps its files; none in a browser. */
export function getFileDirectory(): string | undefined {
  const name = directoryOfPlatform[getPlatform() as keyof typeof directoryOfPlatform];
  return name && plugin('files')?.directories[name];
}

const modelsWithNotch = new Set(
  ['iPhone10,3', 'iPhone10,6', 'iPhone11,2', 'iPhone11,4', 'iPhone11,6', 'iPhone11,8'].concat(
    Array.from({ length: 8 }, (_none, index) => `iPad8,${index + 1}`),
  ),
);

/** On iOS, marks the page as having a notch or not, for the styles that keep clear of it. */
export function checkForIOSNotch(): boolean | undefined {
  const device = getDevice();
  if (device?.platform.toLowerCase() !== 'ios') return undefined;
  // The simulator doesn't report the simulated model, so use the screen's aspect ratio.
  const isSimulator = device.model === 'x86_64';
  const hasNotch = isSimulator
    ? window.innerHeight / window.innerWidth > 16 / 9
    : modelsWithNotch.has(device.model ?? '');
  document.documentElement.classList.add(hasNotch ? 'notch_safe_area' : 'no_notch');
  return isSimulator ? undefined : hasNotch;
}

/** Whether the device has a back button of its own, so that the app needn't render one. */
export function hasBackButton(): boolean {
  const device = getDevice();
  const platform = device?.platform.toLowerCase();
  if (platform === 'windows') return Boolean(device?.isWindowsPhone || device?.version.startsWith('10.'));
  return platform === 'android';
}

/** Classes that the app's styles and the organisers' select on. */
export function markPlatform(): void {
  const system = getPhoneSystem();
  if (system) document.body.classList.add(system);
  if (!isInShell()) return;
  document.documentElement.classList.add(
    'phone-shell',
    shellPlatform() === 'ios' ? 'shell-ios' : 'shell-android',
  );
}
