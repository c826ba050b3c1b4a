/*
 * Mounts the React tree and picks its shell by the configuration: the root website, one fixed
 * event, or the event named by the first path segment. The event set-ups render at once, whereas
 * the website's shell has to be imported first. Each choice goes through the same `renderShell`,
 * which puts the store, router, splash and update manager around the shell. A later call renders
 * into the same root, so it updates the tree instead of mounting a second one.
 */
import type { ComponentType } from 'react';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { AppSplash } from '#app/core/splash/AppSplash.tsx';
import { startSplashStep } from '#app/core/splash/splashStep.ts';
import { getSetUp } from '#app/core/startup/initialState.ts';
import { AppEventUpdateManager, AppWebsiteUpdateManager } from '#app/core/update/StoreUpdateManager.tsx';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { rootWebsiteModule } from '#app/pages/loading/moduleLoader.ts';
import { notFound } from '#app/shell/routes/eventRoutes.tsx';
import { type AppHistory, Route, type RouteProps, Router } from './components/router.tsx';
import { websiteSplashService } from './core/website/currentWebsite.ts';
import { ProvideInjected } from './helpers/injectedContext.ts';
import { getLogger } from './helpers/logging.ts';
import { AppShell } from './shell/AppShell.tsx';
import { AppVisualState } from './shell/AppVisualState.tsx';
import type { AppConfig } from './types/config.ts';
import type { AppStore } from './types/state.ts';

type Shell = ComponentType<RouteProps>;

/** Shown when any event can be opened but the URL names none. */
function NoEvent(route: RouteProps) {
  // This route stands beside the shell's and outside it, so it has to provide the labels and the
  // layout itself.
  const i18n = useAppSelector((state) => state.i18n);
  return (
    <I18NStateContext i18n={i18n}>
      <div className="app-layout">
        <div className="app-content">{notFound.render(route)}</div>
      </div>
    </I18NStateContext>
  );
}

/** Renders the set-up that the configuration selects. */
export function renderFirstScreen(store: AppStore, history: AppHistory, config: AppConfig): void {
  const host = document.getElementById('approot');
  if (!host) {
    throw new Error('The page has no element "approot"');
  }
  const root = createRoot(host);
  const renderShell = (path: string, Shell: Shell, UpdateManager: typeof AppEventUpdateManager) => {
    const screen = (route: RouteProps) => (
      <AppSplash>
        <UpdateManager>
          <AppVisualState>
            <Shell {...route} />
          </AppVisualState>
        </UpdateManager>
      </AppSplash>
    );
    // With `/:eventtinyurl`, the bare `/` has no segment to match and falls to `NoEvent`; `exact`
    // keeps that route off deeper URLs. A shell at `/` covers the bare URL itself, so the second
    // route is left out.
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

  /** The root website is a feature module, loaded first. Its bootstrap completes the splash step. */
  async function renderWebsite(): Promise<void> {
    // A retry runs this whole function again, with a new step and a new import.
    const step = startSplashStep(store.dispatch, websiteSplashService, { onRetry: renderWebsite });
    try {
      const { RootWebsiteShell } = await rootWebsiteModule();
      renderShell('/', RootWebsiteShell as Shell, AppWebsiteUpdateManager);
    } catch (error) {
      getLogger('Routing').error('the root website cannot be loaded', error);
      step.fail();
      // The empty shell still mounts `AppSplash`; without this call, a failed first import would
      // leave the page with nothing rendered.
      renderShell('/', () => null, AppWebsiteUpdateManager);
    }
  }

  switch (getSetUp(config)) {
    case 'rootwebsite':
      // Not awaited: a failed import is handled inside.
      renderWebsite();
      break;
    case 'fixedevent':
      renderShell('/', AppShell, AppEventUpdateManager);
      break;
    case 'anyevent':
      renderShell('/:eventtinyurl', AppShell, AppEventUpdateManager);
  }
}
