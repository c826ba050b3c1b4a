import type { PhoneShell, ShellPlugins } from './plugins.ts';

/** The phone shell around the app. Without one the app runs in a browser. */

declare global {
  var phoneShell: PhoneShell | undefined;
}

export function isInShell(): boolean {
  return globalThis.phoneShell !== undefined;
}

/** "ios", "android", "windows" … inside a shell. */
export function shellPlatform(): string | undefined {
  return globalThis.phoneShell?.platformId;
}

export function plugin<K extends keyof ShellPlugins>(name: K): ShellPlugins[K] | undefined {
  return globalThis.phoneShell?.plugins[name];
}

/** The shell says when its plug-ins can be used. */
export function onDeviceReady(handler: () => void): void {
  document.addEventListener('deviceready', handler, { once: true });
}

/** In a browser nobody else says so. */
export function raiseDeviceReadyInBrowser(): void {
  if (!isInShell()) document.dispatchEvent(new Event('deviceready'));
}

/** Takes the place of the shell's own reaction, which would close the app. Gives the function that ends it. */
export function onBackButton(handler: (event: Event) => void): () => void {
  document.addEventListener('backbutton', handler);
  return () => document.removeEventListener('backbutton', handler);
}
