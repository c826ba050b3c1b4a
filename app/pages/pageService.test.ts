/*
 * Checks what opening and refreshing a page leaves in its record, and which datainit callbacks run
 * on the way. A test registers its bloc types, builds an event from templates, dispatches page
 * actions and then reads the record from the store or from the promise of the dispatch. Several
 * tests depend on what happens before the first await, so adding or moving an await can change
 * what they prove.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { getLogger } from '#app/helpers/logging.ts';
import { bloc, content, detail, openEvent, signIn, template } from '#app/testing/fakeEvent.ts';
import type { BlocCatalogEntry, PageInitOptions, PageRecord } from '#app/types/pages.ts';
import type { AppStore } from '#app/types/state.ts';
import { blocsCatalog, registerBloc } from './blocRegistry.ts';
import { asyncBlocs } from './loading/asyncBlocs.ts';
import { pageActions } from './pageService.ts';

/**
 * The tests look only at the store, so the component has nothing to draw.
 */
const Nothing = () => null;
const register = (type: string, datainit?: BlocCatalogEntry['datainit']) =>
  registerBloc(type, { component: Nothing, datainit });

/**
 * Passes neither route props nor an event URL name. The promise resolves to the page record once
 * the blocs are prepared.
 */
const open = (store: AppStore, name: string, options?: PageInitOptions) =>
  store.dispatch(pageActions.initCurrentPage(null, null, name, options));
/**
 * Reads the current record at each call, so call it again after a dispatch. The key has the
 * default application and content type: a page opened as 'contentpage' isn't found here.
 */
const stored = (store: AppStore, name: string) =>
  store.getState().pages[`companion.page.${name}`] as PageRecord;

beforeEach(() => {
  register('text');
});
// The catalog is one object shared by the tests, so it is emptied in place. A type left behind
// would count as known in the next test.
afterEach(() => {
  for (const type of Object.keys(blocsCatalog)) delete blocsCatalog[type];
});

/**
 * Each type gives one bloc with one content whose id equals its type: home('list') makes bloc
 * 'b-list', and its data is stored under 'list'.
 */
const home = (...types: string[]) =>
  template('home', { blocs: types.map((type) => bloc(`b-${type}`, [content(type, type)])) });

it('stores local bloc data synchronously, before the first render', () => {
  register('list', (_page, blocState) => {
    blocState.items = [{ id: 'i1' }];
  });
  const store = openEvent([home('list')]);
  // Deliberately not awaited: the assertions below pass only if the record is complete when
  // dispatch returns.
  open(store, 'home');
  const page = stored(store, 'home');
  expect(page.template?.tinyUrl).toBe('home');
  expect(page.data.list?.items).toEqual([{ id: 'i1' }]);
  expect(store.getState().pages.currentPageId).toBe(page.id);
});

it('prepares a bloc whose type comes with the module of another bloc', async () => {
  asyncBlocs.leader = async () => {
    register('leader');
    await Promise.resolve();
    register('follower', (_page, blocState) => {
      blocState.items = [];
    });
  };
  // The follower is listed first and has no loader of its own, so it can be prepared only after
  // the leader's loader has finished, not as soon as the leader is registered.
  const store = openEvent([home('follower', 'leader')]);
  await open(store, 'home');
  expect(stored(store, 'home').data.follower).toEqual({ items: [] });
});

it('goes on with the other blocs when one fails', async () => {
  const logged = vi.spyOn(getLogger('UI'), 'error').mockReturnValue();
  register('throws', () => {
    throw new Error('broken');
  });
  register('rejects', () => Promise.reject(new Error('offline')));
  register('late', async (_page, blocState, _content, _state, setData) => {
    // Written directly before the await, whereas the items go through setData after it. The record
    // must end up with both.
    blocState.itemtemplate = {};
    await Promise.resolve();
    setData({ items: [] });
  });
  asyncBlocs.unreachable = () => Promise.reject(new Error('offline'));
  // The working bloc comes last, to show that none of the four before it stops the run. The three
  // logged errors come from 'throws', 'rejects' and 'unreachable'.
  const store = openEvent([home('throws', 'rejects', 'unknown', 'unreachable', 'late')]);
  await open(store, 'home');
  expect(stored(store, 'home').data.late).toEqual({ itemtemplate: {}, items: [] });
  // A module that fails to load is logged as an error; an unknown type is not.
  expect(logged).toHaveBeenCalledTimes(3);
});

it('publishes what an asynchronous datainit wrote, and keeps what was set meanwhile', async () => {
  register('list', async (_page, blocState, _content, _state, setData) => {
    Object.assign(blocState, { tab: 'first', total: 0 });
    setData({ loading: true });
    await Promise.resolve();
    setData({ total: 1 });
    Object.assign(blocState, { items: [{ id: 'i1' }], loading: false, sort: 'default' });
  });
  const store = openEvent([home('list')]);
  const opened = open(store, 'home');
  const { id, pagelock } = stored(store, 'home');
  // This lands while datainit is paused at its await: it has already written tab, but not yet
  // sort. Both values set here must win, over the earlier write and over the later one.
  store.dispatch(pageActions.setBlocData(id, pagelock, 'list', { tab: 'second', sort: 'name' }));
  await opened;
  // Loading ends as false because the later direct write replaces the true from setData, and total
  // ends as 1 although blocState started with 0.
  expect(stored(store, 'home').data.list).toEqual({
    items: [{ id: 'i1' }],
    loading: false,
    total: 1,
    tab: 'second',
    sort: 'name',
  });
});

it('drops late data for a page that has been reopened', async () => {
  const resolvers: ((items: { id: string }[]) => void)[] = [];
  register('list', (_page, _blocState, _content, _state, setData) => {
    const response = new Promise<{ id: string }[]>((resolve) => resolvers.push(resolve));
    return response.then((items) => setData({ items }));
  });
  const store = openEvent([home('list')]);
  const first = open(store, 'home');
  const second = open(store, 'home');
  // Both openings have already run datainit, so entry 0 belongs to the first and entry 1 to the
  // second. They are answered in reverse order, so that the outdated items arrive last.
  resolvers[1]?.([{ id: 'new' }]);
  await second;
  resolvers[0]?.([{ id: 'old' }]);
  await first;
  expect(stored(store, 'home').data.list?.items).toEqual([{ id: 'new' }]);
});

it('keeps the bloc state for the same entity, and resets it for another', async () => {
  const seen: unknown[] = [];
  register('detail', (_page, blocState) => {
    seen.push(blocState.tab);
  });
  const store = openEvent([template('session', { blocs: [bloc('b', [content('c', 'detail')])] })]);
  const session = (entityid: string) => open(store, 'session', { entityKind: 'Session', entityid });
  const { id, pagelock } = await session('s1');
  store.dispatch(pageActions.setBlocData(id, pagelock, 'c', { tab: 'speakers' }));
  await session('s1');
  await session('s2');
  // One value per opening: nothing yet for s1, then the tab set in between, then nothing again
  // because s2 is another entity.
  expect(seen).toEqual([undefined, 'speakers', undefined]);
});

// A missing template alone gives a null template for the default content type, but notFound for
// 'contentpage'. The last two rows share an id, so only the entity kind makes the difference.
it.each<[string, PageInitOptions, Partial<PageRecord>]>([
  ['home', {}, { template: expect.objectContaining({ tinyUrl: 'home' }) }],
  ['nowhere', {}, { template: null }],
  ['nowhere', { contenttype: 'contentpage' }, { notFound: true }],
  ['home', { entityKind: 'Session', entityid: 'gone', requireEntity: true }, { notFound: true }],
  ['home', { entityKind: 'Person', entityid: 'p1', requireEntity: true }, {}],
  ['home', { entityKind: 'Speaker', entityid: 'p1', requireEntity: true }, { notFound: true }],
])('the page %s with %j', async (name, options, expected) => {
  const store = openEvent([home('text')]);
  signIn(store);
  const page = await open(store, name, options);
  // toMatchObject wants an expected key to be present even if its value is undefined. The default
  // supplies it, so rows that don't expect notFound fail when the page sets it.
  expect({ notFound: undefined, ...page }).toMatchObject({ notFound: undefined, ...expected });
});

it('syncs for a page that is not found when it opens, but not when it follows a sync', async () => {
  // This event has no server, so that each sync fails.
  const failed = vi.spyOn(getLogger('UI'), 'warn').mockReturnValue();
  const store = openEvent([]);
  await open(store, 'news', { contenttype: 'contentpage' });
  await store.dispatch(pageActions.refreshCurrentPageEntity());
  // The one warning comes from the opening. The refresh still finds no page, yet must not start a
  // second sync.
  expect(failed).toHaveBeenCalledTimes(1);
});

it('finds the entity of a page, with its fields', async () => {
  const store = openEvent([home('text')]);
  const { data } = store.getState().event;
  data?.speakers.insert({ id: 'p2', lastname: 'Ada' });
  data?.fieldtemplates.insert({ entityName: 'Person', template: { fields: [] } });
  const { context } = await open(store, 'home', { entityKind: 'Speaker', entityid: 'p2' });
  // A Speaker gets the field template stored under 'Person'.
  expect(context).toMatchObject({ entity: { lastname: 'Ada' }, fieldtemplate: { entityName: 'Person' } });
});

it('initialises what a sign-in makes visible, and leaves the rest as it was', async () => {
  const runs: string[] = [];
  const count: BlocCatalogEntry['datainit'] = (_page, _blocState, { id }) => {
    runs.push(id);
  };
  register('text', count);
  register('agenda', count);
  const restricted = bloc('b2', [content('c2', 'agenda', { requireConnexion: true })]);
  const store = openEvent([template('home', { blocs: [bloc('b1', [content('c1')]), restricted] })]);
  await open(store, 'home');
  expect(runs).toEqual(['c1']);
  // Taken before the sign-in, to compare with the record after the refresh. The refresh may run
  // datainit for c2 only, which writes nothing and so leaves an empty object.
  const before = stored(store, 'home').data.c1;
  signIn(store);
  await store.dispatch(pageActions.refreshCurrentPageBlocs());
  expect(runs).toEqual(['c1', 'c2']);
  expect(stored(store, 'home').data).toEqual({ c1: before, c2: {} });
});

it('initialises imported blocs and those of the shared page footer', async () => {
  const imported = { contentType: 'page', tinyUrl: 'shared', blocId: 'theirs' };
  const store = openEvent([
    template('home', { blocs: [bloc('mine', [], { import: imported })] }),
    template('shared', { blocs: [bloc('other', [content('c1')]), bloc('theirs', [content('c2')])] }),
    template('pagefooter', { blocs: [bloc('foot', [content('c3')])] }, 'menu'),
  ]);
  const { data } = await open(store, 'home');
  // Data is keyed by content id, the page's own blocs first and the footer's after them. c1 is
  // absent because only the bloc 'theirs' is imported from the shared template.
  expect(Object.keys(data)).toEqual(['c2', 'c3']);
});

it('refreshes the current page with its original options', async () => {
  const store = openEvent([home('text')]);
  const entity = { id: 'guest', name: 'not in the database' };
  await open(store, 'home', { entityKind: 'Person', entityid: 'guest', entity, requireEntity: true });
  const { pagelock } = stored(store, 'home');
  // Refreshing takes no options. The entity exists only in those of the first opening, so it can
  // be in the new record only if they were kept.
  await store.dispatch(pageActions.refreshCurrentPage());
  expect(stored(store, 'home')).toMatchObject({ context: { entity } });
  expect(stored(store, 'home').pagelock).toBeGreaterThan(pagelock);
});

it('waits for a database that is still opening', async () => {
  const store = openEvent([home('text')]);
  const { data } = store.getState().event;
  if (!data) throw new Error('no event');
  data.hasData = false;
  // The timer fires only after the synchronous part of the test, so the page opens while hasData
  // is still false. Its record exists at once with a null template, and the promise of the opening
  // delivers the real one.
  data.ready = new Promise((resolve) => {
    setTimeout(() => resolve(Object.assign(data, { hasData: true })));
  });
  store.dispatch({ type: 'EVENT_SET', payload: { event: detail, data } });
  const opened = open(store, 'home');
  expect(stored(store, 'home').template).toBeNull();
  expect((await opened).template?.tinyUrl).toBe('home');
});
