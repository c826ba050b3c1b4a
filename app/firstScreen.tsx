import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider, useSelector } from 'react-redux';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { AppSplash } from '#app/core/splash/AppSplash.tsx';
import { startSplashStep } from '#app/core/splash/splashStep.ts';
import { getSetUp } from '#app/core/startup/initialState.ts';
import { AppEventUpdateManager, AppWebsiteUpdateManager } from '#app/core/update/StoreUpdateManager.tsx';
import { rootWebsiteModule } from '#app/pages/loading/moduleLoader.ts';
import { notFound } from '#app/shell/routes/eventRoutes.tsx';
import { type AppHistory, Route, type RouteProps, Router } from './components/router.tsx';
import { websiteSplashService } from './core/website/rootwebsiteBootstrap.ts';
import { ProvideInjected } from './helpers/injectedContext.ts';
import { getLogger } from './helpers/logging.ts';
import { AppShell } from './shell/AppShell.tsx';
import { AppVisualState } from './shell/AppVisualState.tsx';
import type { AppConfig } from './types/config.ts';
import type { AppState, AppStore } from './types/state.ts';

type Shell = ComponentType<RouteProps>;

/** Where any event can open, the address has to name one. */
function NoEvent(route: RouteProps) {
  const i18n = useSelector((state: AppState) => state.i18n);
  return (
    <I18NStateContext i18n={i18n}>
      <div className="app-layout">
        <div className="app-content">{notFound.render(route)}</div>
      </div>
    </I18NStateContext>
  );
}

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
            {path !== '/' && <Route path="/" exact component={NoEvent} />}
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
