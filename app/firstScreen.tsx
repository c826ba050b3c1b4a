import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { type AppHistory, Route, type RouteProps, Router } from './components/router.tsx';
import { AppSplash } from './core/AppSplash.tsx';
import { getSetUp } from './core/initialState.ts';
import { AppEventUpdateManager, AppWebsiteUpdateManager } from './core/StoreUpdateManager.tsx';
import { startSplashStep } from './core/splashStep.ts';
import { websiteSplashService } from './core/website/rootwebsiteBootstrap.ts';
import { ProvideInjected } from './helpers/injectedContext.ts';
import { getLogger } from './helpers/logging.ts';
import { rootWebsiteModule } from './pages/moduleLoader.ts';
import { AppShell } from './shell/AppShell.tsx';
import { AppVisualState } from './shell/AppVisualState.tsx';
import type { AppConfig } from './types/config.ts';
import type { AppStore } from './types/state.ts';

type Shell = ComponentType<RouteProps>;

/** Draws the set-up that the configuration chooses. */
export function drawFirstScreen(store: AppStore, history: AppHistory, config: AppConfig): void {
  const host = document.getElementById('approot');
  if (!host) {
    throw new Error('The page has no element "approot"');
  }
  const root = createRoot(host);
  const draw = (path: string, Shell: Shell, UpdateManager: typeof AppEventUpdateManager) => {
    const screen = (route: RouteProps) => (
      <AppSplash>
        <UpdateManager>
          <AppVisualState>
            <Shell {...route} />
          </AppVisualState>
        </UpdateManager>
      </AppSplash>
    );
    root.render(
      <Provider store={store}>
        <ProvideInjected name="store" value={store}>
          <Router history={history}>
            <Route path={path} render={screen} />
          </Router>
        </ProvideInjected>
      </Provider>,
    );
  };

  /** A root website is a feature of its own, fetched first. The start of the website ends the step on the splash. */
  async function drawWebsite(): Promise<void> {
    const step = startSplashStep(store.dispatch, websiteSplashService, { onRetry: drawWebsite });
    try {
      const { RootWebsiteShell } = await rootWebsiteModule();
      draw('/', RootWebsiteShell as Shell, AppWebsiteUpdateManager);
    } catch (error) {
      getLogger('Routing').error('the root website cannot be loaded', error);
      step.fail();
      draw('/', () => null, AppWebsiteUpdateManager);
    }
  }

  switch (getSetUp(config)) {
    case 'rootwebsite':
      drawWebsite();
      break;
    case 'fixedevent':
      draw('/', AppShell, AppEventUpdateManager);
      break;
    case 'anyevent':
      draw('/:eventtinyurl', AppShell, AppEventUpdateManager);
  }
}
