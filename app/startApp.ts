/*
 * Wires the app's layers together as soon as the module loads, then leaves the actual start to
 * `startApp`, which is called with the configuration. From there one history and one store are
 * handed to everything that follows: the back button, the first render and the link guard. Shared
 * helpers are put on `velmar` before `appStartup` runs, and the splash is hidden only after the
 * first screen was rendered.
 */
import '../assets/base.css';
import 'virtual:icons/startupIcons.css';
import { createMemoryHistory, type History } from 'history';
import { createGuardedHistory } from '#app/components/overlays/navigationGuards.ts';
import { appStartup } from '#app/core/startup/appStartup.ts';
import { connectData } from '#app/core/startup/connectData.ts';
import { getInitialState } from '#app/core/startup/initialState.ts';
import type { Configuration } from '#app/core/startup/readConfiguration.ts';
import { beforeBackNavigation } from './core/backNavigation.ts';
import { renderFirstScreen } from './firstScreen.tsx';
import { getLogger, logging } from './helpers/logging.ts';
import { readUtm } from './helpers/urls/utm.ts';
import { until } from './helpers/utils.ts';
import { connectPages } from './pages/connectPages.ts';
import { hasBackButton, markPlatform } from './platform/devicePlatform.ts';
import { hideNativeSplash } from './platform/nativeSplash.ts';
import { isInShell, onBackButton } from './platform/shell.ts';
import { colorStatusBar, initStatusBar } from './platform/statusBar.ts';
import { connectCore } from './shell/connectCore.ts';

connectData();
connectCore();
connectPages();

/** No first page waits for this: links come with its content. */
function guardLinks(history: History): void {
  // The module loads on its own, so a failed download is only logged and the app goes on without
  // the handler.
  import('./platform/externalLinks.ts').then(
    ({ openExternalLinksOutside }) => openExternalLinksOutside(history),
    (error) => getLogger('UI').error('links to other sites cannot be kept outside the app', error),
  );
}

/** Creates the store and renders the first screen. */
export function startApp({ velmar, config, visualconf }: Configuration): void {
  velmar.logging = logging;
  velmar.utm = readUtm(window.location.search);

  // True only where the platform has no back button of its own.
  window.allowBackBtn = !hasBackButton();
  // E-mail links, payment redirects and reloads need real URLs; the phone shell has no address bar.
  const history = isInShell() ? createMemoryHistory() : createGuardedHistory();
  velmar.history = history;
  const { store } = appStartup(history, config, getInitialState(config));

  // The handler needs the store, so it can't be registered before `appStartup` has returned.
  onBackButton(() => beforeBackNavigation(store, history));
  markPlatform();
  window.until = until;
  colorStatusBar(visualconf.appHeader?.colors?.bgColor);
  renderFirstScreen(store, history, config);
  guardLinks(history);
  hideNativeSplash();
  initStatusBar();
}
