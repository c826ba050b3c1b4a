// @vitest-environment jsdom
import { act, cleanup, renderHook, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { actions as i18nActions } from '#app/core/texts/i18nService.ts';
import { advanceTimers, click, fill, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, openApp, renderBloc } from '#app/testing/renderInApp.tsx';
import { stubWorkers } from './fakeWorker.ts';
import { getReadyState, init, startSearch, terminate } from './globalSearchService.ts';
import { searchDegraded } from './searchDegraded.ts';
import { useSearchWorker } from './useSearchWorker.ts';

const indexedFields = [{ key: 'title', weight: 1 }];
/**
 * The session filter drops the record 'filtered'. The speakers go by the key 'people', from their
 * id. The exhibitors are enabled here, but the event lacks hasExhibitors, so they are not indexed.
 */
const collections = [
  { type: 'session', enabled: true, indexedFields, filter: [{ name: 'id', op: 'neq', val: 'filtered' }] },
  { id: 'people', type: 'speaker', enabled: true, indexedFields, label: { en: 'Guests' } },
  { type: 'exhibitor', enabled: true, indexedFields },
];
/**
 * The records 'filtered' and 'notOffered' are titled 'Data', so a search for "data" would reveal
 * them if they were indexed by mistake.
 */
const app: AppOptions = {
  event: {
    configuration: {
      content: { hasSessions: true, hasSpeakers: true },
      companion: { globalSearch: { enabled: true, collections } },
    },
  },
  eventData: {
    fieldtemplates: ['Session', 'Person', 'Exhibitor'].map((entityName) => ({
      entityName,
      template: { fields: [{ key: 'title', type: 'Text' }] },
    })),
    sessions: [
      { id: 's1', title: 'Data in the cloud' },
      { id: 's2', title: '100% dinner', forKinds: ['VIP'] },
      { id: 'filtered', title: 'Data' },
    ],
    speakers: [{ id: 'p2', title: 'Cloud data officer' }],
    exhibitors: [{ id: 'notOffered', title: 'Data' }],
  },
};
const item = { template: { type: 'div', className: 'hit', fields: [{ name: 'title' }] } };
/**
 * Sessions get their template through their type, and guests through the custom entry for their
 * collection's id, so both ways of choosing one are used.
 */
const properties = {
  session: { properties: { template: item } },
  customTemplates: { people: { template: item } },
};

let workers: ReturnType<typeof stubWorkers>;
// The stub has to be in place before a bloc mounts or init runs, because the service constructs
// its Worker at that point.
beforeEach(() => {
  workers = stubWorkers();
});
// The service keeps its worker in a module variable, which would leak into the next test without
// terminate. Real timers return last, so that terminate still clears a fake start timer with the
// fake clearTimeout.
afterEach(() => {
  cleanup();
  terminate();
  vi.useRealTimers();
});

/**
 * Lets the newest worker handle its waiting messages. Until a test calls this, a started search
 * stays in progress.
 */
const work = () => act(async () => workers.at(-1)?.work());
const box = () => screen.getByRole<HTMLInputElement>('searchbox');
const results = () => textsOf('.search-results')[0];
const openEvent = async () => (await openApp(app)).store.getState().event;
/**
 * The fields of `more` are spread last, so they replace those of the app as a whole: a new
 * eventData has to bring its own field templates.
 */
const openSearch = (query = '', more: AppOptions = {}) =>
  renderBloc('globalsearch', { ...app, properties, path: `/demo/search${query}`, ...more });

test('a term in the URL is searched once the index is ready, and the selected group outlives a search', async () => {
  const { history } = await openSearch('?searchterm=data');
  expect(results()).toBe('Preparing data...');
  await work();
  expect(textsOf('.search-result-group')).toEqual(['Sessions 1', 'Guests 1']);
  expect(textsOf('.hit')).toEqual(['Data in the cloud']);

  await click(screen.getByRole('button', { name: 'Guests 1' }));
  await fill(box(), 'big cloud{Enter}');
  expect(results()).toBe('Search in progress...');
  await work();
  expect(screen.getByRole('link', { name: 'Cloud data officer' }).getAttribute('href')).toMatch(
    /attendee\/p2$/,
  );
  // The term is encoded twice: "big cloud" becomes "big%20cloud", and building the query turns its
  // percent sign into "%25". The entry is replaced, so searching again adds no step to the
  // history.
  expect([history.action, history.location.search]).toEqual(['REPLACE', '?searchterm=big%2520cloud']);
});

test('only a navigation replaces what is being typed', async () => {
  const { history, store, eventData } = await openSearch('?searchterm=data');
  // One letter is below the minimum length, so Enter neither searches nor changes the URL.
  await fill(box(), 'c{Enter}');
  // New event data renders the bloc again, but the location stays the same, so the box must keep
  // its "c".
  await act(async () => store.dispatch({ type: 'EVENT_SETDATA', payload: eventData }));
  expect([box().value, history.location.search]).toEqual(['c', '?searchterm=data']);

  await act(async () => history.push('/demo/search?searchterm=officer'));
  await work();
  expect([box().value, results()]).toEqual(['officer', 'Cloud data officer']);
});

// The session s2 is for VIPs. Without a user its id is sent along as hidden, and the search has no
// other hit to show.
test.each([
  [null, 'No result found for your search'],
  [{ kinds: ['VIP'] }, '100% dinner'],
])('a session for VIPs, searched by %j', async (user, expected) => {
  // Parsing the query already yields "100%", and the hook then decodes once more. The lone percent
  // sign has to survive that.
  await openSearch('?searchterm=100%25', { user });
  await work();
  expect(results()).toBe(expected);
});

// The request still names the old language while it is loading, so the hook issues it again for
// the new one. Only the second worker gets to work here.
test('a language switch during a search hands it to the new worker', async () => {
  const { store } = await openSearch('?searchterm=officer');
  await act(() => store.dispatch(i18nActions.loadLanguage('fr')));
  await work();
  expect(workers.map(({ isTerminated }) => isTerminated)).toEqual([true, false]);
  expect(results()).toBe('Cloud data officer');
});

test('the page takes over the searches of a worker that fails', async () => {
  await openSearch('?searchterm=officer');
  act(() => workers[0]?.onerror?.(new Event('error')));
  // The search in the page first waits for a paint and then builds its index, so the hit appears
  // some time after the error.
  await screen.findByText('Cloud data officer');
});

test('the page takes over from a worker that never starts', async () => {
  const event = await openEvent();
  // Has to come before init, or the start timer would run on the real clock.
  vi.useFakeTimers();
  init('en', event);
  const outcome = startSearch('officer', event, 'en');
  // Eleven seconds pass the start limit of 10 but not the search limit of 30, so the pending
  // search is answered by the page instead of being rejected.
  await advanceTimers(11_000);
  expect([getReadyState(), (await outcome)?.from]).toEqual([true, ['people']]);
});

test('a worker that takes long to index is left to it', async () => {
  const event = await openEvent();
  vi.useFakeTimers();
  init('en', event);
  // Handles just the 'init' message. The worker's first response stops the start timer, so the 20
  // seconds that follow do not count as a failed start, although the index is not ready.
  workers[0]?.work(1);
  await advanceTimers(20_000);
  expect([getReadyState(), workers[0]?.isTerminated]).toEqual([false, false]);
  await work();
  expect(getReadyState()).toBe(true);
});

// The 50 restricted titles hold the term twice and rank higher. Dropping them only after a cut to
// the best hits could leave the public session out.
test('a public session is found behind any number of better ones that are restricted', async () => {
  const restricted = Array.from({ length: 50 }, (_, index) => ({
    id: `vip${index}`,
    title: 'Cloud cloud',
    forKinds: ['VIP'],
  }));
  const sessions = [...restricted, { id: 's1', title: 'Data in the cloud' }];
  await openSearch('?searchterm=cloud', { user: null, eventData: { ...app.eventData, sessions } });
  await work();
  expect(textsOf('.hit')).toEqual(['Data in the cloud']);
});

test('records that arrive late are searched, while a later sync keeps the worker', async () => {
  const { store, eventData } = await openSearch('?searchterm=officer', {
    eventData: { ...app.eventData, speakers: [] },
  });
  async function sync(id: string) {
    eventData.speakers.insert({ id, title: 'Officer' });
    await act(async () => store.dispatch({ type: 'EVENT_SETDATA', payload: eventData }));
    await work();
  }
  await work();
  expect(results()).toBe('No result found for your search');
  // The first speaker raises the number of searchable collections from 1 to 2, which starts a
  // second worker. The next one leaves it at 2, so that worker stays and its snapshot lacks the
  // record 'second'.
  await sync('first');
  await sync('second');
  expect([results(), workers.length]).toEqual(['Officer', 2]);
});

test('a search without a response times out', async () => {
  const event = await openEvent();
  vi.useFakeTimers();
  init('en', event);
  await work();
  // The catch is attached at once, so the rejection is already handled when the timers advance.
  const outcome = startSearch('data', event, 'en').catch(({ message }) => message);
  await advanceTimers(30_000);
  // The response comes after the timeout, when its request is no longer pending, and must change
  // nothing.
  await work();
  expect(await outcome).toBe('search timedout');
});

test('only the last search bloc to leave stops the worker', async () => {
  const event = await openEvent();
  // Both hooks ask for the same language and event, so the second one finds the worker running and
  // starts none.
  const [exiting, entering] = [1, 2].map(() => renderHook(() => useSearchWorker('en', event)));
  await work();
  exiting?.unmount();
  expect([workers.length, getReadyState()]).toEqual([1, true]);
  entering?.unmount();
  expect([workers[0]?.isTerminated, getReadyState()]).toEqual([true, false]);
});

test.each([{ eventid: 'other' }, { stamp: new Date(1) }])(
  'the in-page index is rebuilt for %j',
  async (change) => {
    const event = await openEvent();
    const count = async (state: typeof event) =>
      (await searchDegraded({ id: 'r1', searchterm: 'late' }, state, 'en'))?.items.length;
    expect(await count(event)).toBe(0);
    event.data?.sessions.insert({ id: 's3', title: 'Late' });
    // The insertion changes neither the event's id, the language nor the stamp, so the index built
    // before it is used again. Changing either the id or the stamp is enough to rebuild it.
    expect(await count(event)).toBe(0);
    expect(await count({ ...event, ...change })).toBe(1);
  },
);

test('hits shown as a timeline do not repeat the title', async () => {
  await renderBloc('globalsearch', {
    ...app,
    path: '/demo/search?searchterm=data',
    properties: { ...properties, itemsDisplayMode: 'timeline' },
    content: { header: { title: { en: 'Find' } } },
  });
  await work();
  expect([textsOf('.bloctitle'), textsOf('.hit')]).toEqual([['Find'], ['Data in the cloud']]);
});
