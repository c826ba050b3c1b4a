// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { CodeUpdatePlugin, CodeUpdateStatus } from '#app/platform/plugins.ts';
import { fakeShell } from '#app/testing/fakeShell.ts';
import { advanceTimers } from '#app/testing/interactions.ts';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { AppUpdateManager, type AppUpdateManagerProps } from './AppUpdateManager.tsx';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/** Renders the manager; the returned helper re-renders it with another sync flag. */
async function mount(props: Partial<AppUpdateManagerProps> = {}) {
  // The first render is with a sync running, so an update that is found gets held back. Later
  // renders use the same root and therefore keep the component's state, as within one start of the
  // app. `props` come last and can replace the callbacks.
  const root = createTestRoot();
  const callbacks = {
    onUpdateAvailable: vi.fn(),
    onCodePushStateChange: vi.fn(async () => {}),
    onFinishUpdate: vi.fn(),
  };
  const render = (syncReady: boolean) =>
    root.render(<AppUpdateManager syncReady={syncReady} {...callbacks} {...props} />);
  await render(false);
  return { host: root.host, render, ...callbacks };
}

/**
 * `null` stands for no update, and the default empty object for one that can be installed. `sync`
 * reports everything synchronously: the download, 1 of 4 bytes, then the outcome.
 */
function fakePlugin(outcome: CodeUpdateStatus, update: { failedInstall?: boolean } | null = {}) {
  return {
    checkForUpdate: vi.fn(async () => update),
    sync: vi.fn<CodeUpdatePlugin['sync']>((_options, onStatus, onProgress) => {
      onStatus('downloading');
      onProgress({ receivedBytes: 1, totalBytes: 4 });
      onStatus(outcome);
    }),
    notifyApplicationReady: vi.fn(),
    restartApplication: vi.fn(),
  };
}

it('installs an update when the data sync is over, and restarts', async () => {
  const codeUpdate = fakePlugin('installed');
  fakeShell('ios', { codeUpdate });
  const manager = await mount();
  expect(manager.onUpdateAvailable).toHaveBeenCalledOnce();
  expect(codeUpdate.sync).not.toHaveBeenCalled();

  // Ending the sync is what lets the update found at mount go ahead.
  await manager.render(true);
  // The 25 is 1 of 4 bytes as a percentage. The list is exact, so the plugin's final status adds
  // no further state.
  expect(manager.onCodePushStateChange.mock.calls).toEqual([
    [{ statusKey: 'appupdating.check', progress: 0 }],
    [{ statusKey: 'appupdating.downloading', progress: 25 }],
  ]);
  expect(codeUpdate.restartApplication).toHaveBeenCalledOnce();
  expect(codeUpdate.notifyApplicationReady).not.toHaveBeenCalled();
  // The finish callback is for updates that end without a restart, so it must stay silent here.
  expect(manager.onFinishUpdate).not.toHaveBeenCalled();
});

it('waits no longer than 150 seconds, and tries a failed update once per start', async () => {
  const codeUpdate = fakePlugin('error');
  fakeShell('android', { codeUpdate });
  const manager = await mount();
  // One millisecond short of the longest wait; the next one sets the override, although the sync
  // flag is still false.
  await advanceTimers(149_999);
  expect(codeUpdate.sync).not.toHaveBeenCalled();
  await advanceTimers(1);
  expect(manager.onFinishUpdate).toHaveBeenCalledOnce();
  expect(codeUpdate.notifyApplicationReady).toHaveBeenCalledOnce();

  // The failure cleared `updateAvailable`, so a sync that ends later finds nothing to install.
  await manager.render(true);
  await manager.render(false);
  await manager.render(true);
  expect(codeUpdate.sync).toHaveBeenCalledOnce();
});

it.each([
  ['no update', null],
  ['an update that did not install before', { failedInstall: true }],
])('keeps the running code with %s', async (_case, update) => {
  const codeUpdate = fakePlugin('installed', update);
  fakeShell('ios', { codeUpdate });
  const manager = await mount();
  // With the sync over, nothing else holds an installation back, so a missing `sync` call can only
  // come from the outcome of the check.
  await manager.render(true);
  // The running code is reported as ready although nothing was installed.
  expect(codeUpdate.notifyApplicationReady).toHaveBeenCalledOnce();
  expect(codeUpdate.sync).not.toHaveBeenCalled();
});

it('offers another published version in a browser, until it is ignored', async () => {
  window.velmar = { config: { storageUrl: 'https://files.example' } as never };
  // The published version is lower than the running 1.0.1, which shows that any difference counts,
  // not just a newer version.
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ version: '1.0.0' }));
  const { host } = await mount({ environment: 'live', binaryVersion: '1.0.1' });
  expect(fetched.mock.calls[0]?.[0]).toBe('https://files.example/trevan/about-live.json');
  // The popover is loaded on demand, so its module has to arrive, and the render that follows has
  // to finish, before the dialog can be found.
  await act(() => import('./UpdatePopover.tsx'));
  expect(host.querySelector('[role=dialog]')?.textContent).toContain('An update is available');
  // The first button ignores the update, which hides the popover for as long as the manager stays
  // mounted.
  await act(async () => host.querySelector('button')?.click());
  expect(host.querySelector('[role=dialog]')).toBeNull();
});
