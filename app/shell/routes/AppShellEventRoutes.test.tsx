// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act } from 'react';
import { Provider, shallowEqual, useSelector } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Route, Router } from '#app/components/router.tsx';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { blocsCatalog, registerBloc } from '#app/pages/blocRegistry.ts';
import { bloc, content, openEvent, template } from '#app/testing/fakeEvent.ts';
import { advanceTimers } from '#app/testing/interactions.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { AppState, AppStore } from '#app/types/state.ts';
import { makeUrlService } from '../urlservice.ts';
import { AppShellEventRoutes } from './AppShellEventRoutes.tsx';

// Keeps the real module except for one loader, which fails as it would without a network. The last
// test relies on it.
vi.mock(import('#app/pages/loading/moduleLoader.ts'), async (importOriginal) => ({
  ...(await importOriginal()),
  liveSessionModule: () => Promise.reject(new Error('Failed to fetch')),
}));

let root: TestRoot;
let store: AppStore;
let history: ReturnType<typeof createMemoryHistory>;

/**
 * The template, its bloc and its content share one name, so the rendered text tells which page is
 * shown.
 */
const page = (name: string, contentType?: string) =>
  template(name, { blocs: [bloc(name, [content(name)])] }, contentType);

beforeEach(() => {
  // Page transitions then progress only when a test advances the clock, which lets it look at the
  // state in between.
  vi.useFakeTimers();
  // Prints what the page received, leaving out absent parts: `/demo` gives "home", and a session
  // with a query gives "sessiondetail Opening ?tab=2".
  registerBloc('text', {
    component: ({ template: { id }, page: { context }, location }: BlocContentProps) => (
      <p>{[id, context.entity?.title, location?.search].filter(Boolean).join(' ')}</p>
    ),
  });
  root = createTestRoot();
});

afterEach(() => {
  delete blocsCatalog.text;
  vi.useRealTimers();
});

const slices = ({ event, user, i18n }: AppState) => ({ event, user, i18n });

function Shell({ path }: { path: string }) {
  // `slices` builds a new object on each call. `shallowEqual` compares its three members, so other
  // changes in the store do not render the shell again.
  const { event, user, i18n } = useSelector(slices, shallowEqual);
  return (
    <Route
      path={path}
      render={(route) => <AppShellEventRoutes {...route} event={event} user={user} i18n={i18n} />}
    />
  );
}

/**
 * Fills the store, sets French as the language and only then renders at `path`. `base` is the
 * route under which the event is mounted: by default it takes the first path segment as the
 * event's name.
 */
async function open(path: string, prepare?: () => void, base = '/:eventtinyurl') {
  store = openEvent(
    [
      page('home'),
      page('sessiondetail'),
      page('allsessions'),
      page('about', 'contentpage'),
      page('contacts'),
    ],
    { configuration: { global: { supportedLanguages: ['fr', 'en'] } } },
  );
  store.getState().event.data?.sessions.insert({ id: 's1', title: 'Opening' });
  store.dispatch({ type: 'I18N_INIT', payload: { defaultlng: 'fr', supported: ['fr', 'en'] } });
  const french = { code: 'fr', dateDisplayLanguage: 'fr', translations: {} };
  store.dispatch({ type: 'I18N_SET', payload: french });
  // Runs after French is set but before the first render, so a test can have something pending
  // when the page mounts.
  prepare?.();
  history = createMemoryHistory({ initialEntries: [path] });
  await root.render(
    <Provider store={store}>
      <ProvideInjected name="urlservice" value={makeUrlService('/demo', store.getState().i18n)}>
        <Router history={history}>
          <Shell path={base} />
        </Router>
      </ProvideInjected>
    </Provider>,
  );
}

const go = (path: string) => act(async () => history.push(path));
/**
 * Returns one text per mounted page, hence two during a transition.
 */
const shown = () =>
  [...document.querySelectorAll('#main-content > .app-page')].map((each) => each.textContent);

// The paths also cover an id in another case, as `S1` finds the session `s1`, and a page that asks
// a visitor for a sign-in.
it.each([
  ['/demo', 'home'],
  ['/demo/fr', 'home'],
  ['/demo/fr/session/S1?tab=2', 'sessiondetail Opening ?tab=2'],
  ['/demo/session/gone', 'page.notfoundpage.gohome'],
  ['/demo/content/about', 'about'],
  ['/demo/content/nothing', 'page.notfoundpage.gohome'],
  ['/demo/contacts', 'login.requiredloading'],
  ['/demo/nowhere', 'page.notfoundpage.gohome'],
])('the path %s shows %s', async (path, text) => {
  await open(path);
  expect(shown()).toEqual([text]);
});

// Here the event is mounted at the root. A leading event name is dropped from the URL whatever its
// case, with the query kept, while an unknown first segment stays and shows "not found".
it.each([
  ['/demo', '/', 'home'],
  ['/Demo/fr/session/s1?tab=2', '/fr/session/s1', 'sessiondetail Opening ?tab=2'],
  ['/nowhere/sessions', '/nowhere/sessions', 'page.notfoundpage.gohome'],
])('with one event, the path %s leads to %s', async (path, pathname, text) => {
  await open(path, undefined, '/');
  await advanceTimers(1000);
  expect([history.location.pathname, ...shown()]).toEqual([pathname, text]);
});

it('keeps to the language in the path while another one is loading', async () => {
  let loading: Promise<void> | undefined;
  await open('/demo/fr/sessions', () => {
    // English is still loading when the page mounts with `fr` in its path. French is already
    // current, yet the page has to ask for it again, or English would take over once loaded.
    loading = store.dispatch(i18nActions.loadLanguage('en'));
  });
  // Waits for the load to end, since before that French would be current anyway.
  await act(() => loading);
  expect(store.getState().i18n.currentLanguageCode).toBe('fr');
});

it('switches to the language in the path', async () => {
  await open('/demo/en/sessions');
  await act(() => vi.waitFor(() => expect(store.getState().i18n.currentLanguageCode).toBe('en')));
});

it('keeps the exiting page during a transition, and stays mounted on a query change', async () => {
  await open('/demo/session/s1');
  await go('/demo/session/s1?tab=2');
  // A single entry with the new query shows that no transition started.
  expect(shown()).toEqual(['sessiondetail Opening ?tab=2']);
  await go('/demo/sessions');
  expect(shown()).toEqual(['sessiondetail Opening ?tab=2', 'allsessions']);
  await advanceTimers(1000);
  expect(shown()).toEqual(['allsessions']);
  // The focus moves to the new page because the pathname changed.
  expect(document.activeElement).toBe(document.querySelector('#main-content > .app-page'));
});

it('offers a retry when the module of a page fails to load', async () => {
  await open('/demo/livesession/l1');
  await vi.waitFor(() =>
    expect(document.querySelector('[role="alert"] button')?.textContent).toBe('actions.retry'),
  );
});
