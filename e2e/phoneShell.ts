import type { BrowserContext } from 'playwright-core';
import type { InAppBrowserWindow, PhoneShell, ShellDirectory, ShellFile } from '#app/platform/plugins.ts';

/**
 * Installs a fake phone shell: files in memory, and sign-in in an iframe. It is serialised and run in the page
 * before the app, so it can't use anything from this module's scope.
 */
function installShell(platform: string): void {
  const files = new Map<string, Blob>();
  const open = (name: string): ShellFile => ({
    name,
    url: name,
    readText: async () => (await files.get(name)?.text()) ?? '',
    write: async (data) => {
      files.set(name, data);
    },
    rename: async (other) => {
      files.set(other, files.get(name) ?? new Blob());
      files.delete(name);
    },
    remove: async () => {
      files.delete(name);
    },
  });
  const directory: ShellDirectory = {
    getFile: async (name) => open(name),
    list: async () => [...files.keys()].map((name) => ({ name, url: name, isDirectory: false })),
  };
  const browse = (url: string, _target: string, options: string): InAppBrowserWindow => {
    const hidden = options.includes('hidden=yes');
    const frame = Object.assign(document.createElement('iframe'), { src: url, hidden });
    frame.style.cssText = 'position: fixed; inset: 0; z-index: 99999; width: 100%; height: 100%; border: 0';
    document.body.append(frame);
    return {
      addEventListener: (type, listener) =>
        type === 'loadstop' &&
        window.addEventListener('message', ({ source, data }) => {
          if (source && source === frame.contentWindow && data?.loadedUrl) listener({ url: data.loadedUrl });
        }),
      removeEventListener() {},
      close: () => frame.remove(),
    };
  };
  const shell: PhoneShell = {
    platformId: platform.toLowerCase(),
    plugins: {
      // On Windows, a version that scans badges in the page.
      device: { platform, version: '18', uuid: 'e2e', familyVersion: '2814750754275968' },
      files: {
        directories: { documents: 'documents', externalData: 'data', data: 'data' },
        resolveDirectory: async () => directory,
      },
      inAppBrowser: { open: browse },
    },
  };
  globalThis.phoneShell = shell;
  window.addEventListener('load', () => {
    document.dispatchEvent(new Event('deviceready'));
    // An app that runs from local files may not read its frame's URL.
    if (window !== parent) parent.postMessage({ loadedUrl: location.href }, '*');
  });
}

/** Runs every page of the device in a fake phone shell. "Android" has a hardware back button, "iOS" doesn't. */
export const installFakeShell = (device: BrowserContext, platform: 'iOS' | 'Android' | 'Windows') =>
  device.addInitScript(installShell, platform);
