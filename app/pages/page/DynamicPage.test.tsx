// @vitest-environment jsdom
import { createMemoryHistory } from 'history';
import { act } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Router } from '#app/components/router.tsx';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import { bloc, content, openEvent, signIn, template } from '#app/testing/fakeEvent.ts';
import { advanceTimers, click, textsOf } from '#app/testing/interactions.ts';
import { createTestRoot, type TestRoot } from '#app/testing/testRoot.ts';
import type { BlocCatalogEntry, BlocContentProps } from '#app/types/pages.ts';
import type { AppStore } from '#app/types/state.ts';
import type { PageTemplateConfig } from '#app/types/templates.ts';
import { blocsCatalog, registerBloc } from '../blocRegistry.ts';
import { pageActions } from '../pageService.ts';
import { DynamicPage, hookDynamicPage } from './DynamicPage.tsx';

/**
 * The /demo/ prefix is what the link test below finds in the history.
 */
const urlservice = { pageUrl: (path: string) => `/demo/${path}`, contentUrl: (path: string) => path };

let root: TestRoot;
let store: AppStore;
let history: ReturnType<typeof createMemoryHistory>;
/**
 * Records the content id at every render of Text, so that tests can tell which contents rendered
 * again.
 */
const onRender = vi.fn();

/**
 * Shows 'none' until its state has a count. A click stores the count plus one, so the first click
 * gives 1.
 */
function Text({ template: { id }, blocState, update }: BlocContentProps) {
  onRender(id);
  return (
    <button type="button" id={id} onClick={() => update({ count: Number(blocState?.count ?? 0) + 1 })}>
      {String(blocState?.count ?? 'none')}
    </button>
  );
}

beforeEach(() => {
  vi.useFakeTimers();
  onRender.mockClear();
  registerBloc('text', { component: Text });
  root = createTestRoot();
  history = createMemoryHistory();
});

// The catalog is one object shared by the tests, so its keys are deleted in place. A type left
// over from one test would otherwise be registered in the next.
afterEach(() => {
  for (const type of Object.keys(blocsCatalog)) delete blocsCatalog[type];
  vi.useRealTimers();
});

/**
 * Reads the store without subscribing to it. After a sign-in or a sync, a test must call
 * renderPage again to pass the new event and user down.
 */
function Connected() {
  const { event, user, i18n } = store.getState();
  return <DynamicPage template="companion.page.home" event={event} user={user} i18n={i18n} />;
}

const renderPage = () =>
  root.render(
    <Provider store={store}>
      <ProvideInjected name="urlservice" value={urlservice}>
        <Router history={history}>
          <Connected />
        </Router>
      </ProvideInjected>
    </Provider>,
  );

/**
 * The order matters: Connected reads the store variable while rendering, and the page's record
 * must be in the store for the first render to show blocs.
 */
async function show(config: PageTemplateConfig) {
  store = openEvent([template('home', config)]);
  await store.dispatch(pageActions.initCurrentPage(null, null, 'home'));
  await renderPage();
}

const blocs = (count: number) =>
  Array.from({ length: count }, (_, index) => bloc(`b${index}`, [content(`c${index}`)]));
const shown = () => document.querySelectorAll('.dynamicbloc-wrapper').length;

it('renders three blocs at once and two more every 100 ms, each only once', async () => {
  await show({ blocs: blocs(7) });
  expect(shown()).toBe(3);
  await advanceTimers(100);
  expect(shown()).toBe(5);
  await advanceTimers(100);
  expect(shown()).toBe(7);
  // Seven renders for seven contents: the steps that add blocs don't render the earlier ones
  // again.
  expect(onRender).toHaveBeenCalledTimes(7);
});

it('re-renders only the content whose state changed', async () => {
  await show({ blocs: blocs(3) });
  await click('#c1');
  expect(document.getElementById('c1')?.textContent).toBe('1');
  // The first three ids come from the opening render, the last one from the click.
  expect(onRender.mock.calls.flat()).toEqual(['c0', 'c1', 'c2', 'c1']);
});

it('adds the page header and page class of a bloc type', async () => {
  registerBloc('list', {
    component: Text,
    headerComponent: () => <i>above</i>,
    customPageCSSClass: 'listpage',
  });
  // The type 'missing' is not registered, so the second bloc adds neither a header nor a class.
  await show({ blocs: [bloc('b1', [content('c1', 'list')]), bloc('b2', [content('c2', 'missing')])] });
  expect(
    document.querySelector('.dynamicpage.listpage.withpageheader > .dynamicpage-header')?.textContent,
  ).toBe('above');
});

it('follows the link of a whole bloc, but not from a control inside it', async () => {
  await show({ blocs: [bloc('b1', [content('c1')], { link: { target: 'allsessions' } })] });
  // The content is a button, so it is the closest control to the click and the bloc's own link is
  // not followed.
  await click('#c1');
  expect(history.location.pathname).toBe('/');
  await click('#bl-b1');
  expect(history.location.pathname).toBe('/demo/sessions');
});

it('adds the blocs that require a sign-in once the user signs in, above copies with one id', async () => {
  // The spread copy below is another object with the same id, so the two blocs get distinct React
  // keys only through uniqueKeys.
  const copied = bloc('b1', [content('c1')]);
  await show({ blocs: [bloc('b2', [content('c2')], { requireConnexion: true }), copied, { ...copied }] });
  expect(shown()).toBe(2);
  await act(async () => signIn(store));
  await renderPage();
  expect(shown()).toBe(3);
});

it('prepares the data of a bloc that a sync adds to the open page', async () => {
  // Writes into the state object it is given. The '5' expected below shows that this ran for the
  // added bloc, while the first bloc still says 'none'.
  const datainit: BlocCatalogEntry['datainit'] = (_page, blocState) => {
    blocState.count = 5;
  };
  registerBloc('list', { component: Text, datainit });
  await show({ blocs: blocs(1) });
  const more = bloc('b1', [content('c1', 'list')]);
  store.getState().event.data?.templates.merge(template('home', { blocs: [...blocs(1), more] }));
  // DynamicPage refreshes its data when its event prop becomes another object, so both this action
  // and the new render are needed.
  store.dispatch({ type: 'EVENT_DATACHANGED', payload: {} });
  await renderPage();
  expect(textsOf('button')).toEqual(['none', '5']);
});

// With nobody signed in, both blocs stay empty. An unregistered speaker gets one message in place
// of the contacts, and nothing for 'myevent'. A registered user gets both components, each showing
// 'none'.
it.each([
  [null, []],
  [{ kinds: ['speaker'] }, ['login.registrationrequiredaction.requireregistration.button']],
  [{ isRegistered: true }, ['none', 'none']],
])('asks staff who are not registered to register, in place of the contacts: %o', async (person, texts) => {
  registerBloc('contacts', { component: Text });
  registerBloc('myevent', { component: Text });
  await show({ blocs: [bloc('b1', [content('c1', 'contacts')]), bloc('b2', [content('c2', 'myevent')])] });
  if (person) await act(async () => signIn(store, person));
  await renderPage();
  expect(textsOf('.messagebloc, button[id]')).toEqual(texts);
});

it('says that a page does not exist, or has no content', async () => {
  await show({});
  // The text is two label keys in a row: 'page.location.error' from the message and 'page.gohome'
  // from the link.
  expect(document.body.textContent).toBe('page.location.errorpage.gohome');
  await act(() => store.dispatch(pageActions.initCurrentPage(null, null, 'home', { pageNotFound: true })));
  expect(document.querySelector('.pagenotfound')?.textContent).toBe('page.notfoundpage.gohome');
  // Otherwise the header would keep the previous page's title.
  expect(store.getState().pages.currentPage).toEqual({ id: 'companion.page.home', title: '' });
});

// The hook receives the built-in component and returns the one to render. Finding the content
// inside the section shows that the wrapper and the wrapped page are both in use.
it('renders a replacement set with hookDynamicPage', async () => {
  hookDynamicPage((BuiltIn) => (props) => (
    <section id="wrapped">
      <BuiltIn {...props} />
    </section>
  ));
  await show({ blocs: blocs(1) });
  expect(document.querySelector('#wrapped #c0')).not.toBeNull();
});
