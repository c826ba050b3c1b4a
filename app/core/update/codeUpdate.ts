import { getLogger } from '#app/helpers/logging.ts';
import { getDevice } from '#app/platform/device.ts';
import type { CodeUpdatePlugin, CodeUpdateStatus } from '#app/platform/plugins.ts';

/** Finds and installs a newer version of the app's own code, inside the phone shell. */

export interface UpdateState {
  /** Text key. */
  statusKey: string;
  /** Per cent. */
  progress: number;
}

const logger = getLogger('CodePush');

const statusKeys: Record<CodeUpdateStatus, string> = {
  checking: 'appupdating.check',
  downloading: 'appupdating.downloading',
  installing: 'appupdating.installing',
  installed: 'appupdating.installed',
  upToDate: 'appupdating.installed',
  ignored: 'appupdating.installed',
  error: 'appupdating.error',
};

/** Returns whether an update can be installed. If not, confirms the running code, or the shell would roll it back. */
export async function checkForCodeUpdate(plugin: CodeUpdatePlugin): Promise<boolean> {
  try {
    const update = await plugin.checkForUpdate();
    if (update && !update.failedInstall) return true;
    logger.info('The app is up to date.');
  } catch (error) {
    logger.warn('cannot check for an update', error);
  }
  plugin.notifyApplicationReady();
  return false;
}

/** Resolves when the update has finished, with whether the app restarts on the new code. */
export async function installCodeUpdate(
  plugin: CodeUpdatePlugin,
  report: (state: UpdateState) => Promise<unknown>,
): Promise<boolean> {
  let statusKey = statusKeys.checking;
  await report({ statusKey, progress: 0 });
  const outcome = await new Promise<CodeUpdateStatus>((resolve) => {
    plugin.sync(
      { installMode: 'immediate' },
      (status) => {
        statusKey = statusKeys[status];
        if (['installed', 'upToDate', 'ignored', 'error'].includes(status)) resolve(status);
      },
      ({ receivedBytes, totalBytes }) => {
        report({ statusKey, progress: (receivedBytes / totalBytes) * 100 });
      },
    );
  });
  if (outcome === 'error') {
    logger.error(`code-push error on device, ${JSON.stringify(getDevice() ?? null)}`);
  }
  if (outcome === 'installed') plugin.restartApplication();
  // The running code may have been installed at the last start, and would be rolled back unconfirmed.
  else plugin.notifyApplicationReady();
  return outcome === 'installed';
}

/** In a browser and on Windows: whether another version than the running one is published. */
export async function isOtherVersionPublished(environment: string, binaryVersion: string): Promise<boolean> {
  const host = window.velmar?.config?.storageUrl;
  if (!host) return false;
  try {
    const response = await fetch(`${host}/trevan/about-${environment}.json`, { cache: 'no-store' });
    if (!response.ok) throw response;
    const published: { version?: string } = await response.json();
    return published.version !== binaryVersion;
  } catch (error) {
    logger.warn('cannot read the version file', error);
    return false;
  }
}
