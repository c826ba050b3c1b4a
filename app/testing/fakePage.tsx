/*
 * Mounts parts of pages under the providers they expect: the store, the injected services and a
 * router on an in-memory history. `renderInEvent` does the mounting for any render function, and
 * `showPage` builds on it by first initialising a page from the given contents. Both return the
 * history, so a test can navigate or check where a click led.
 */
import { createMemoryHistory, type MemoryHistory } from 'history';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { Router } from '#app/components/router.tsx';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { connectPages } from '#app/pages/connectPages.ts';
import { DynamicPage } from '#app/pages/page/DynamicPage.tsx';
import { pageActions } from '#app/pages/pageService.ts';
import { useSlices } from '#app/pages/useSlices.ts';
import type { PageInputs, UrlService } from '#app/types/pages.ts';
import type { AppStore } from '#app/types/state.ts';
import type { BlocContent } from '#app/types/templates.ts';
import { bloc, openEvent, template } from './fakeEvent.ts';
import { createTestRoot } from './testRoot.ts';

/** Renders parts of pages as the app does, for their tests. */

export const urlservice = { pageUrl: (path: string) => `/demo/${path}`, contentUrl: (path: string) => path };

export type RenderContent = (inputs: PageInputs) => ReactNode;

/**
 * A component of its own, because `useSlices` is a hook that must run below the store's
 * `Provider`. The render function thus gets the slices as its inputs.
 */
const Piece = ({ render }: { render: RenderContent }) => render(useSlices());

/** Renders a component inside an open event until the running test ends. */
export async function renderInEvent(
  store: AppStore,
  render: RenderContent,
  frame: { path: string; urlservice: UrlService } = { path: '/demo/', urlservice },
): Promise<MemoryHistory> {
  const history = createMemoryHistory({ initialEntries: [frame.path] });
  await createTestRoot().render(
    <Provider store={store}>
      <ProvideInjected name="store" value={store}>
        <ProvideInjected name="urlservice" value={frame.urlservice}>
          <Router history={history}>
            <Piece render={render} />
          </Router>
        </ProvideInjected>
      </ProvideInjected>
    </Provider>,
  );
  return history;
}

/**
 * `entity`, `entityKind` and `entityid` go to the page's initialisation; everything else becomes a
 * prop of the page.
 */
type PageOptions = Partial<PageInputs> & Parameters<typeof pageActions.initCurrentPage>[3];

/** Opens a page with one bloc of these contents, rendered by the built-in types. */
export async function showPage(
  contents: BlocContent[],
  { entity, entityKind, entityid, ...inputs }: PageOptions = {},
  store = openEvent([]),
): Promise<{ history: MemoryHistory; store: AppStore }> {
  connectPages();
  const pagetemplate = template('home', { blocs: [bloc('b', contents)] });
  const options = { pagetemplate, entity, entityKind, entityid };
  // Awaited before rendering, so the first render already finds the initialised page in the store.
  await store.dispatch(pageActions.initCurrentPage(null, null, 'home', options));
  // `inputs` come after the slices, so a test's value wins over the store's value of the same
  // name.
  const history = await renderInEvent(store, (slices) => (
    <DynamicPage template="companion.page.home" {...slices} {...inputs} />
  ));
  return { history, store };
}
