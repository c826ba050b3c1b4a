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

const documentEvent = (type: string) =>
  new Promise((resolve) => document.addEventListener(type, resolve, { once: true }));

/**
 * Runs the handler once the shell's plug-ins are usable and the page's deferred scripts, the configuration among them,
 * have run. A shell may be ready before that. Call it while the page is loading.
 */
export function onDeviceReady(handler: () => void): void {
  Promise.all(['deviceready', 'DOMContentLoaded'].map(documentEvent)).then(handler);
}

/** A browser has no shell to raise "deviceready". */
export function raiseDeviceReadyInBrowser(): void {
  if (!isInShell()) document.dispatchEvent(new Event('deviceready'));
}

/** Replaces the shell's default action, which closes the app. Returns a function that unsubscribes. */
export function onBackButton(handler: (event: Event) => void): () => void {
  document.addEventListener('backbutton', handler);
  return () => document.removeEventListener('backbutton', handler);
}
