import { cpSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { BrowserContext } from 'playwright-core';
import { onTestFinished } from 'vitest';
import type { InAppBrowserWindow, PhoneShell, ShellDirectory, ShellFile } from '#app/platform/plugins.ts';
import { buildFolder } from '#sandbox/pages.ts';
import type { Sandbox } from '#sandbox/server.ts';
import type { SavedFile } from './browser.ts';

/** "Android" has a hardware back button, "iOS" doesn't, and "Windows" scans badges in the page. */
export type ShellPlatform = 'iOS' | 'Android' | 'Windows';

/** The phone's storage. It is kept in the test's process, so that it outlasts a restart of the app. */
function createDisk(opened: SavedFile[]) {
  const files = new Map<string, Buffer>();
  const contentOf = (name: string) => files.get(name) ?? Buffer.alloc(0);
  return {
    list: () => [...files.keys()],
    readText: (name: string) => contentOf(name).toString(),
    write: (name: string, base64: string) => void files.set(name, Buffer.from(base64, 'base64')),
    rename: (name: string, other: string) => void files.set(other, contentOf(name)).delete(name),
    remove: (name: string) => void files.delete(name),
    open: (name: string) => void opened.push({ name, content: contentOf(name) }),
  };
}

type Disk = ReturnType<typeof createDisk>;

declare const onDisk: <K extends keyof Disk>(
  operation: K,
  ...args: Parameters<Disk[K]>
) => Promise<ReturnType<Disk[K]>>;

interface ShellSettings {
  platform: ShellPlatform;
  appProtocol: 'file:' | 'http:';
}

/** Serialised and run in the page before the app, so it can't use anything from this module's scope. */
function installShell({ platform, appProtocol }: ShellSettings): void {
  const app: Window | null = window === parent ? opener : parent;
  if (app) {
    // This is the in-app browser, whose URL an app that runs from local files may not read.
    Object.defineProperty(navigator, 'userAgent', { value: navigator.userAgent.replace(')', '; wv)') });
    const report = (type: string) => app.postMessage({ type, url: location.href }, '*');
    report('loadstart');
    window.addEventListener('load', () => report('loadstop'));
    return;
  }
  // A web view that has left the app's own pages has no plug-ins.
  if (location.protocol !== appProtocol) return;

  const toBase64 = (data: Blob) =>
    new Promise<string>((resolve) => {
      const reader = new FileReader();
      reader.onload = () => resolve(String(reader.result).replace(/.*,/, ''));
      reader.readAsDataURL(data);
    });
  const getFile = async (name: string): Promise<ShellFile> => ({
    name,
    url: name,
    readText: () => onDisk('readText', name),
    write: async (data) => onDisk('write', name, await toBase64(data)),
    rename: (other) => onDisk('rename', name, other),
    remove: () => onDisk('remove', name),
  });
  const directory: ShellDirectory = {
    getFile,
    list: async () => (await onDisk('list')).map((name) => ({ name, url: name, isDirectory: false })),
  };

  const browse = (url: string, _target: string, options: string): InAppBrowserWindow => {
    // The login page needs a window of its own: a frame under a local file gets no cookies.
    const frame = options.includes('hidden=yes')
      ? document.body.appendChild(Object.assign(document.createElement('iframe'), { src: url, hidden: true }))
      : undefined;
    const view = frame ? frame.contentWindow : window.open(url);
    const watch = setInterval(() => {
      if (!view?.closed) return;
      clearInterval(watch);
      window.dispatchEvent(new MessageEvent('message', { source: view, data: { type: 'exit' } }));
    }, 100);
    return {
      addEventListener: (type, listener) =>
        window.addEventListener('message', ({ source, data }) => {
          if (source === view && data?.type === type) listener({ url: data.url });
        }),
      removeEventListener() {},
      close: () => (frame ? frame.remove() : view?.close()),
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
      fileOpener: { open: (url) => onDisk('open', url) },
      inAppBrowser: { open: browse },
    },
  };
  globalThis.phoneShell = shell;
  window.addEventListener('load', () => document.dispatchEvent(new Event('deviceready')));
}

/**
 * Runs the app's own pages on the device in a fake phone shell, which lists the files that the app hands to other apps.
 * They are local files, as in a real one (`bundleApp`), or served by the sandbox.
 */
export async function installFakeShell(
  device: BrowserContext,
  platform: ShellPlatform,
  appProtocol: ShellSettings['appProtocol'] = 'file:',
) {
  const openedFiles: SavedFile[] = [];
  const disk: Record<keyof Disk, (name: string, argument: string) => unknown> = createDisk(openedFiles);
  await device.exposeFunction('onDisk', (operation: keyof Disk, name: string, argument: string) =>
    disk[operation](name, argument),
  );
  await device.addInitScript(installShell, { platform, appProtocol });
  return { openedFiles };
}

/** What a phone shell's web view allows: its local files, and requests to any server. Pass it to `startJourney`. */
export const shellArgs = ['--allow-file-access-from-files', '--disable-web-security'];

/** Copies the build and the sandbox's configuration to a folder, as a shell bundles them. Returns the app's URL. */
export async function bundleApp(sandbox: Sandbox): Promise<string> {
  const folder = mkdtempSync(join(tmpdir(), 'shell-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  cpSync(buildFolder, folder, { recursive: true });
  writeFileSync(join(folder, 'config.js'), await (await fetch(`${sandbox.url}/config.js`)).text());
  return pathToFileURL(join(folder, 'index.html')).href;
}
