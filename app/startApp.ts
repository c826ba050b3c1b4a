import '../assets/base.css';
import 'virtual:icons/startupIcons.css';
import { createBrowserHistory, createMemoryHistory, type History } from 'history';
import { appStartup } from '#app/core/startup/appStartup.ts';
import { connectData } from '#app/core/startup/connectData.ts';
import { getInitialState } from '#app/core/startup/initialState.ts';
import type { Configuration } from '#app/core/startup/readConfiguration.ts';
import { setOnUserSigned } from '#app/core/user/userService.ts';
import { preloadPageAssets } from './components/preloadPageAssets.ts';
import { beforeBackNavigation } from './core/backNavigation.ts';
import { receivePushNotifications } from './core/pushRegistration.ts';
import { DeviceFileDatabaseAdapter } from './data/storage/DeviceFileDatabaseAdapter.ts';
import { setDefaultAdapter } from './data/storage/localRepositories.ts';
import { renderFirstScreen } from './firstScreen.tsx';
import { getLogger, logging } from './helpers/logging.ts';
import { until } from './helpers/utils.ts';
import { readUtm } from './helpers/utm.ts';
import { connectPages } from './pages/connectPages.ts';
import { getDevice } from './platform/device.ts';
import { checkForIOSNotch, hasBackButton, markPlatform } from './platform/devicePlatform.ts';
import { fitPageToKeyboard, keepAccessoryBar } from './platform/keyboard.ts';
import { hideNativeSplash } from './platform/nativeSplash.ts';
import { isInShell, onBackButton } from './platform/shell.ts';
import { colorStatusBar, initStatusBar } from './platform/statusBar.ts';
import { connectCore } from './shell/connectCore.ts';

connectData();
connectCore();
connectPages();

/** No first page waits for this: links come with its content. */
function guardLinks(history: History): void {
  import('./platform/externalLinks.ts').then(
    ({ openExternalLinksOutside }) => openExternalLinksOutside(history),
    (error) => getLogger('UI').error('links to other sites cannot be kept outside the app', error),
  );
}

/** Sets the device up, creates the store and renders the first screen. */
export function startApp({ velmar, config, visualconf }: Configuration): void {
  velmar.logging = logging;
  velmar.utm = readUtm(window.location.search);

  if (isInShell()) {
    // In a browser the databases stay in its own storage.
    setDefaultAdapter(() => new DeviceFileDatabaseAdapter({ prefix: 'companion' }));
  }
  window.allowBackBtn = !hasBackButton();
  const device = getDevice();
  if (device) {
    const logger = getLogger('UI');
    logger.info(`PLATFORM ${device.platform}`);
    logger.info(`VERSION ${device.version}`);
    logger.info(`UUID ${device.uuid}`);
  }
  keepAccessoryBar();
  fitPageToKeyboard(checkForIOSNotch() === true);
  setOnUserSigned(receivePushNotifications(config));

  // E-mail links, payment redirects and reloads need real URLs; the phone shell has no address bar.
  const history = isInShell() ? createMemoryHistory() : createBrowserHistory();
  velmar.history = history;
  const { store } = appStartup(history, config, getInitialState(config));

  onBackButton(() => beforeBackNavigation(store, history));
  markPlatform();
  window.until = until;
  colorStatusBar(visualconf.appHeader?.colors?.bgColor);
  renderFirstScreen(store, history, config);
  guardLinks(history);
  preloadPageAssets();
  hideNativeSplash();
  initStatusBar();
}
