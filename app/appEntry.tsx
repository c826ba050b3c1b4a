/*
 * Applies global settings and connects data, core and pages as soon as it is loaded, then leaves
 * the rest to start, which runs once the device is ready. There the configuration and a history go
 * into appStartup, and the store that comes back is shared by the back button and the first
 * screen. The order inside start matters, because later calls take the results of earlier ones.
 */
import '../assets/base.css';
import '../assets/icons.css';
import { createBrowserHistory, createMemoryHistory } from 'history';
import { appStartup } from '#app/core/startup/appStartup.ts';
import { connectData } from '#app/core/startup/connectData.ts';
import { getInitialState } from '#app/core/startup/initialState.ts';
import { readConfiguration } from '#app/core/startup/readConfiguration.ts';
import { setOnUserSigned } from '#app/core/user/userService.ts';
import { loadAhead } from './components/loadAhead.ts';
import { beforeBackNavigation } from './core/backNavigation.ts';
import { receivePushNotifications } from './core/pushRegistration.ts';
import { setDefaultTimeout } from './data/requests/apiClient.ts';
import { DeviceFileDatabaseAdapter } from './data/storage/DeviceFileDatabaseAdapter.ts';
import { setDefaultAdapter } from './data/storage/localRepositories.ts';
import { drawFirstScreen } from './firstScreen.tsx';
import { logging } from './helpers/logging.ts';
import { until } from './helpers/utils.ts';
import { connectPages } from './pages/connectPages.ts';
import { getDevice } from './platform/device.ts';
import { checkForIOSNotch, hasBackButton, markPlatform } from './platform/devicePlatform.ts';
import { fitPageToKeyboard, keepAccessoryBar } from './platform/keyboard.ts';
import { hideNativeSplash } from './platform/nativeSplash.ts';
import { isInShell, onBackButton, onDeviceReady, raiseDeviceReadyInBrowser } from './platform/shell.ts';
import { colorStatusBar, settleStatusBar } from './platform/statusBar.ts';
import { openExternalLinksOutside } from './platform/systemBrowser.ts';
import { connectCore } from './shell/connectCore.ts';

/**
 * Where the app starts. What is set here at once holds for everything that follows; the rest waits for the
 * device.
 */

const apiTimeout = 10_000;

setDefaultTimeout(apiTimeout);
logging.level = 'info';
logging.addAppender('Console');
connectData();
connectCore();
connectPages();

// The handler is registered first, so that a signal raised at once by the next call still finds
// it.
onDeviceReady(start);
raiseDeviceReadyInBrowser();

function start(): void {
  const { velmar, config, visualconf } = readConfiguration();
  velmar.logging = logging;

  // Chosen ahead of appStartup, so that databases opened through the default adapter from there on
  // get this one.
  if (isInShell()) {
    // In a browser the databases stay in its own storage.
    setDefaultAdapter(() => new DeviceFileDatabaseAdapter({ prefix: 'companion' }));
  }
  window.allowBackBtn = !hasBackButton();
  const device = getDevice();
  if (device) {
    console.log(`PLATFORM ${device.platform}`);
    console.log(`VERSION ${device.version}`);
    console.log(`UUID ${device.uuid}`);
  }
  keepAccessoryBar();
  // The strict comparison turns a missing answer into false.
  fitPageToKeyboard(checkForIOSNotch() === true);
  // receivePushNotifications runs now; what it returns is the callback that is registered.
  setOnUserSigned(receivePushNotifications(config));

  // Mail links, a payment page's return and a reload name a page by its address; the shell has no address bar.
  const history = isInShell() ? createMemoryHistory() : createBrowserHistory();
  velmar.history = history;
  // The same history object serves the store, the back button and the first screen; a second one
  // would let them disagree about the current page.
  const { store } = appStartup(history, config, getInitialState(config));

  onBackButton(() => beforeBackNavigation(store, history));
  markPlatform();
  window.until = until;
  colorStatusBar(visualconf.appHeader?.colors?.bgColor);
  openExternalLinksOutside();
  // Drawing comes before the native splash is hidden, so that the splash is not taken away ahead
  // of the first screen.
  drawFirstScreen(store, history, config);
  loadAhead();
  hideNativeSplash();
  settleStatusBar();
}
