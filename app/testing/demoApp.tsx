import { createMemoryHistory } from 'history';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { vi } from 'vitest';
import { I18NStateContext } from '#app/components/labels/I18NStateContext.tsx';
import { Route, type RouteProps, Router } from '#app/components/router.tsx';
import { appStartup } from '#app/core/startup/appStartup.ts';
import { builtInConfig, builtInVisualConf } from '#app/core/startup/builtInConfig.ts';
import { connectData } from '#app/core/startup/connectData.ts';
import { getInitialState } from '#app/core/startup/initialState.ts';
import { setDefaultAdapter } from '#app/data/storage/localRepositories.ts';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { connectPages } from '#app/pages/connectPages.ts';
import { AppShell } from '#app/shell/AppShell.tsx';
import { connectCore } from '#app/shell/connectCore.ts';
import type { Sandbox } from '#sandbox/server.ts';
import { fakeSignIn, stubSignIn } from './fakeCore.ts';
import { memoryAdapter } from './memoryAdapter.ts';

/** The whole app against a sandbox, as one user sees it: real start-up, syncs, services, routes and pages. */

export interface DemoAppOptions {
  /** The event's tiny URL. */
  event: string;
  /** Absent for a visitor. */
  personId?: string | undefined;
  /** May change the JSON of each response in place, or return another one. */
  onResponse?(path: string, json: unknown): unknown;
}

/**
 * A page has settled when nothing was requested or rendered between this many ticks. Time alone would not tell: on a
 * busy machine it passes while the page still computes.
 */
const quietTicks = 8;
const tick = 5;
const settleTimeout = 30_000;

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

function stubNetwork(
  { url: origin }: Sandbox,
  onResponse: DemoAppOptions['onResponse'],
  onActivity: () => void,
) {
  let pending = 0;
  const send = fetch;
  // Node.js refuses the abort signals of jsdom.
  vi.stubGlobal('fetch', async (url: string, { signal, ...init }: RequestInit = {}) => {
    pending++;
    try {
      const response = await send(new URL(url, origin), init);
      if (!onResponse || !response.headers.get('content-type')?.includes('json')) return response;
      const json = await response.json();
      const { pathname, search } = new URL(url, origin);
      const changed = onResponse(pathname + search, json);
      return Response.json(changed ?? json, { status: response.status });
    } finally {
      pending--;
      onActivity();
    }
  });
  return () => pending > 0;
}

function Screen(route: RouteProps) {
  const i18n = useAppSelector((state) => state.i18n);
  return (
    <I18NStateContext i18n={i18n}>
      <AppShell {...route} visualstate={['D']} />
    </I18NStateContext>
  );
}

export async function openDemoApp(sandbox: Sandbox, { event, personId, onResponse }: DemoAppOptions) {
  let ticksSinceActivity = 0;
  const onActivity = () => {
    ticksSinceActivity = 0;
  };
  const isLoading = stubNetwork(sandbox, onResponse, onActivity);
  const rendering = new MutationObserver(onActivity);
  rendering.observe(document, { childList: true, subtree: true, attributes: true, characterData: true });

  const detail = sandbox.platform.event(event)?.detail;
  if (!detail) throw new Error(`The demo has no event ${event}.`);
  const token = await sandbox.issueToken(personId, detail.tenantId);
  const signIn = fakeSignIn(personId);
  signIn.getToken.mockResolvedValue(token);
  stubSignIn(signIn);
  const files = new Map<string, string>();
  setDefaultAdapter(() => memoryAdapter(files));
  localStorage.clear();
  const config = {
    ...builtInConfig,
    apiUrl: `${sandbox.url}/api/event`,
    frontApiUrl: `${sandbox.url}/api/front`,
    realtime: '',
    startupEventId: detail.id,
    startupCustomerId: detail.customerId,
    startupTenantId: detail.tenantId,
  };
  window.velmar = { config, visualconf: builtInVisualConf };
  // Pages render all at once instead of in steps.
  window.INITIAL_STATE = {};
  connectData();
  connectCore();
  connectPages();

  const history = createMemoryHistory();
  const { store } = appStartup(history, config, getInitialState(config));
  const host = document.body.appendChild(document.createElement('div'));
  const root = createRoot(host);
  root.render(
    <Provider store={store}>
      <ProvideInjected name="store" value={store}>
        <Router history={history}>
          <Route path="/" component={Screen} />
        </Router>
      </ProvideInjected>
    </Provider>,
  );
  const isOpen = () =>
    host.querySelector('#main-content') &&
    (!personId || store.getState().user.currentUser?.data.lastsyncs.findOne({ key: 'fullsync' }));
  await vi.waitUntil(isOpen, { timeout: settleTimeout });

  return {
    /** Opens the page and returns its element once it has settled. */
    async visit(path: string): Promise<Element> {
      history.push(path);
      onActivity();
      const start = performance.now();
      for (; isLoading() || ticksSinceActivity < quietTicks; ticksSinceActivity++) {
        if (performance.now() - start > settleTimeout) throw new Error(`${path} never settles`);
        await pause(tick);
      }
      // The page before may still be leaving.
      return host.querySelector('#main-content > :last-child') as Element;
    },
    close() {
      root.unmount();
      host.remove();
      rendering.disconnect();
      vi.unstubAllGlobals();
    },
  };
}
