import { readConfiguration } from './core/startup/readConfiguration.ts';
import { signInEarly } from './core/startup/signInEarly.ts';
import { setDefaultTimeout } from './data/requests/apiClient.ts';
import { watchFailedImports } from './helpers/failedImports.ts';
import { getLogger, logging } from './helpers/logging.ts';
import { isFramedByStranger, reserveGlobals } from './platform/ownWindow.ts';
import { isInShell, onDeviceReady, raiseDeviceReadyInBrowser } from './platform/shell.ts';

/**
 * The app's entry point. Global settings are applied immediately; the rest waits for "deviceready". Keep its static
 * imports small: a first visit signs in while the rest of the app is still downloading.
 */

const apiTimeout = 10_000;

reserveGlobals();
setDefaultTimeout(apiTimeout);
logging.level = 'info';
logging.addAppender('Console');
watchFailedImports();
// React is the smaller download: imported on its own, it is evaluated while the app's code is still on its way.
import('react-dom/client');
const app = import('./startApp.ts');

onDeviceReady(async () => {
  if (window.startFailed || isFramedByStranger()) return;
  const configuration = readConfiguration();
  signInEarly(configuration.config);
  try {
    const { startApp } = await app;
    if (isInShell()) (await import('./prepareShell.ts')).prepareShell(configuration);
    if (!window.startFailed) startApp(configuration);
  } catch (error) {
    getLogger('Routing').error('the app cannot start', error);
    window.failStart?.();
  }
});
raiseDeviceReadyInBrowser();
