// @vitest-environment jsdom
import { act, screen, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { withResolvers } from '#app/helpers/async/withResolvers.ts';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { bloc, content } from '#app/testing/fakeEvent.ts';
import { advanceTimers, click, fill, textsOf } from '#app/testing/interactions.ts';
import { renderPage } from '#app/testing/renderInApp.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import { getEntityPredicate } from '../filters/entityPredicate.ts';
import { createListBloc } from './createListBloc.tsx';
import { createOlderListBloc } from './createOlderListBloc.tsx';
import type { ListFeature } from './listFeature.ts';

const feature: ListFeature = {
  entityname: 'Session',
  source: {
    // Dinner has `forKinds`, so it is left out until the user has a kind. Without one, five of the
    // six sessions remain.
    select: ({ data, filters, fieldTemplate, properties, user }) =>
      data.sessions.data
        .filter(({ forKinds }) => !forKinds || user.currentUser?.detail.kinds?.length)
        .filter(getEntityPredicate(filters, fieldTemplate, properties.filters)),
  },
  defaultPageSize: 2,
  defaultAlign: 'left',
  itemClassName: 'item',
  listPath: 'sessions',
};
const fetchPage = vi.fn();
registerBloc('list', createListBloc(feature));
let reload = () => {};
/**
 * Hands the list's current `reload` to the test at each render, and adds no props of its own.
 */
const useListProps: typeof feature.useListProps = (_props, controls) => {
  reload = controls.reload;
  return {};
};
registerBloc('reloading', createListBloc({ ...feature, useListProps }));
registerBloc('older', createOlderListBloc({ ...feature, urlMode: 'keepOthers' }));
registerBloc('remote', createListBloc({ ...feature, source: { fetchPage } }));

/**
 * A mock, so that a test can also check that nothing was rendered again.
 */
const renderTitle = vi.fn(({ data }) => data.title);
registerItemTemplatePart('title', renderTitle);

/**
 * At two items a page, the five public sessions make three pages: Rain 1 and 2, Rain 3 and Sun 4,
 * then Sun 5. The markup in the second track shows whether a label is treated as text.
 */
const eventData = {
  sessions: [
    ...['Rain 1', 'Rain 2', 'Rain 3', 'Sun 4', 'Sun 5'].map((title, index) => ({
      id: title,
      title,
      track: title.startsWith('Rain') ? 'wet' : '<b>dry</b>',
      speakers: index === 1 ? [{ id: 'ada' }] : [],
      // The third runs past midnight.
      timeslots: [
        { startDate: `2031-05-0${index < 3 ? 1 : 2}T22:00`, endDate: `2031-05-0${index < 2 ? 1 : 2}T23:00` },
      ],
    })),
    { id: 'dinner', title: 'Dinner', track: 'wet', forKinds: ['vip'], speakers: [] },
  ],
  speakers: [{ id: 'ada', lastname: 'Byron' }],
  fieldtemplates: [
    {
      entityName: 'Session',
      template: { fields: [{ key: 'track', type: 'selectlist', valuesList: [{ key: 'wet' }] }] },
    },
  ],
};
/**
 * This filter is declared by the bloc and is missing from the field template, so its value cannot
 * be read back from the URL.
 */
const speakers = {
  name: 'speakers',
  fromEntities: 'speakers',
  mapping: { id: 'id', label: ['lastname'] },
  label: {},
};
const filters = {
  textsearch: ['title'],
  textsearchPlaceholder: { en: 'Find' },
  searchablefields: [{ name: 'track' }, speakers].map((field) => ({ ...field, isExpanded: true })),
};
const tabbed = { groupBy: [{ name: 'track' }], groupByOptions: { showAsTabs: true } };

/**
 * Opens a page with one bloc that holds the given lists. Their contents are named `c0`, `c1` and
 * so on, which the tests use to tell two lists apart. A list's own properties come last and may
 * replace the template or the filters. Fake timers start after the page has rendered.
 */
async function open(path: string, ...lists: [type: string, properties?: OpenRecord][]) {
  const contents = lists.map(([type, properties], index) =>
    content(`c${index}`, type, {
      properties: { template: { template: { type: 'title' } }, filters, ...properties },
    }),
  );
  const app = await renderPage({ blocs: [bloc('b', contents)] }, { eventData, path });
  vi.useFakeTimers();
  return app;
}

/**
 * Queried anew at each call, so a box that was remounted in between would fail the comparison with
 * the focused element.
 */
const searchBox = () =>
  within(document.querySelector('.filters-header') as HTMLElement).getByRole('searchbox');

// While this is set, the tests see items without advancing the clock. The first test clears it to
// measure the delay.
beforeEach(() => {
  window.INITIAL_STATE = {};
});
// Real timers must be back before the next `open`, which renders its page before it fakes them.
afterEach(() => {
  vi.useRealTimers();
  window.INITIAL_STATE = undefined;
});

test('items are rendered after 100 ms, and shown 20 ms later', async () => {
  await open('/demo/', ['list']);
  // Cleared after the first render, so that the change of page is what gets delayed.
  window.INITIAL_STATE = undefined;
  await click(screen.getByRole('link', { name: 'Page 2' }));
  expect(textsOf('.item.hidden')).toEqual(['', '']);
  await advanceTimers(100);
  expect(textsOf('.item.hidden')).toEqual(['Rain 3', 'Sun 4']);
  await advanceTimers(20);
  expect(textsOf('.item.show')).toHaveLength(2);
});

test('pager, tabs and search replace the URL, and the search box keeps its focus', async () => {
  const { history } = await open('/demo/?utm=x&group=wet', ['list', tabbed]);
  // Dinner is "wet" as well, but is not counted for this user.
  expect(textsOf('.tabheader-tags a')).toEqual(['wet (3)', '<b>dry</b> (2)']);
  expect(screen.getByRole('link', { name: 'Page 2' }).getAttribute('href')).toBe(
    '/demo/?utm=x&group=wet&page=2',
  );
  await click(screen.getByRole('link', { name: 'Page 2' }));
  // The feature sets no `urlMode`, so the query is written with the list's keys only and `utm`
  // disappears.
  expect(history).toMatchObject({ action: 'REPLACE', location: { search: '?searchtext=&page=2&group=wet' } });

  await fill(searchBox(), 'sun');
  // The search waits for 300 ms. One millisecond earlier the second page of "wet" is still there.
  await advanceTimers(299);
  expect(textsOf('.item')).toEqual(['Rain 3']);
  await advanceTimers(1);
  // No "wet" session matches, so the list moves to the other tab and to its first page.
  expect(textsOf('.item')).toEqual(['Sun 4', 'Sun 5']);
  expect(document.activeElement).toBe(searchBox());

  await click(screen.getByRole('button', { name: 'Clear all filters' }));
  expect(searchBox()).toHaveProperty('value', '');
  await click('.btnnext');
  expect(textsOf('.item')).toEqual(['Rain 1', 'Rain 2']);
});

test('the chosen tab outlives a search without a hit', async () => {
  await open('/demo/?group=%3Cb%3Edry%3C/b%3E', ['list', tabbed]);
  // "fog" leaves no items and hence no groups. `computeList` then keeps the requested group, so
  // emptying the search returns to the "dry" tab; otherwise the first tab would open with Rain 1
  // and Rain 2.
  for (const text of ['fog', '']) {
    await fill(searchBox(), text);
    await advanceTimers(300);
  }
  expect(textsOf('.item')).toEqual(['Sun 4', 'Sun 5']);
});

test('a filter that cannot be read back from the URL stays', async () => {
  const { history } = await open('/demo/', ['list']);
  await click(screen.getByLabelText('Byron'));
  expect(history.location.search).toContain('speakers=ada');
  // Rain 2 is the one session with this speaker. Filters reread from the URL would lose the choice
  // and bring back the first page of all sessions.
  expect(textsOf('.item')).toEqual(['Rain 2']);
});

test('a link to the same page is followed, and two lists settle at once', async () => {
  // The second list fits on one page, so there is a single "Page 2" link to find.
  const { history } = await open('/demo/', ['list', tabbed], ['list', { pageSize: 9 }]);
  const navigations = vi.fn();
  history.listen(navigations);
  await click(screen.getByRole('link', { name: 'Page 2' }));
  // Both lists follow the new URL, and neither may answer it with a navigation of its own.
  expect(navigations).toHaveBeenCalledOnce();
  expect(textsOf('#ct-c0 .item')).toEqual(['Rain 3']);

  act(() => history.push('/demo/?searchtext=sun'));
  expect(textsOf('#ct-c1 .item')).toEqual(['Sun 4', 'Sun 5']);
  expect(textsOf('#ct-c0 .item')).toEqual(['Sun 4', 'Sun 5']);
});

test('a link to a day opens its tab, although a session of the night before matches too', async () => {
  const { history } = await open('/demo/?timeslotday=2031-05-02', [
    'list',
    { groupBy: [{ name: 'timeslots', display: { type: 'day' } }], groupByOptions: { showAsTabs: true } },
  ]);
  // Rain 3 ends on 2 May and passes the filter too, but is grouped under 1 May. Opening the first
  // tab would show it alone, so the day in the query has to choose the tab.
  expect(textsOf('.item')).toEqual(['Sun 4', 'Sun 5']);
  act(() => history.push('/demo/?timeslotday=2031-05-01'));
  expect(textsOf('.item')).toEqual(['Rain 1', 'Rain 2']);
  act(() => history.push('/demo/?timeslotday=2031-05-02'));
  expect(textsOf('.item')).toEqual(['Sun 4', 'Sun 5']);
  act(() => history.push('/demo/?group=2031-05-01'));
  expect(textsOf('.item')).toEqual(['Rain 1', 'Rain 2']);
  // `%2B` is an encoded plus sign that joins two days. An explicit `group` takes precedence over a
  // day taken from the filter.
  act(() => history.push('/demo/?timeslotday=2031-05-01%2B2031-05-02&group=2031-05-02'));
  expect(textsOf('.item')).toEqual(['Sun 4', 'Sun 5']);
});

test('a search holds when the data changes before the list has rendered it', async () => {
  await open('/demo/', ['reloading']);
  await fill(searchBox(), 'sun');
  // Both steps share one `act`, so the search has not been rendered when `reload` runs. Reloading
  // from the last rendered filters would undo it.
  act(() => {
    vi.advanceTimersByTime(300);
    reload();
  });
  expect(textsOf('.item')).toEqual(['Sun 4', 'Sun 5']);
});

test('a search that fires after the user has left does not touch the new URL', async () => {
  const { history } = await open('/demo/', ['list']);
  await fill(searchBox(), 'sun');
  act(() => history.push('/demo/session/1'));
  // The search was typed before leaving and falls due only now. Were it still applied, the
  // session's URL would gain a `searchtext`.
  await advanceTimers(300);
  expect(history.location).toMatchObject({ pathname: '/demo/session/1', search: '' });
});

test('the list is selected again for another audience and keeps its page, but not rendered for other user data', async () => {
  const { store, userData } = await open('/demo/?page=3', ['list']);
  renderTitle.mockClear();
  act(() => void store.dispatch({ type: 'USER_DATACHANGED' }));
  // Neither the person nor the kinds have changed, so `selectionKey` stays the same.
  expect(renderTitle).not.toHaveBeenCalled();

  const detail = { id: 'p1', kinds: ['vip'] };
  act(() => void store.dispatch({ type: 'USER_SETCURRENT', payload: { detail, data: userData } }));
  // The new kind admits Dinner as the sixth session. Page 3 now holds items five and six, where it
  // held Sun 5 alone.
  expect(textsOf('.item')).toEqual(['Sun 5', 'Dinner']);
});

test('an older list pages by navigation, keeps other keys, and drops a filter that was taken off', async () => {
  const { history } = await open('/demo/?utm=x', ['older', { pageSize: 1 }]);
  await click(screen.getByLabelText('wet'));
  // Choosing a filter also returns to the first page, which the URL counts from 1.
  expect(history.location.search).toBe('?utm=x&searchtext=&track=wet&page=1');
  await click(screen.getByLabelText('wet'));
  // `track` must go although other keys are kept: it belongs to the list, and staying behind it
  // would bring the filter back.
  expect(history.location.search).toBe('?utm=x&page=1&searchtext=');

  await click(screen.getByLabelText('wet'));
  await click(screen.getByRole('link', { name: 'Page 3' }));
  // The pager's link is followed as it stands, and its query holds the list's keys without `utm`.
  expect(history.location.search).toBe('?page=3&searchtext=&track=wet');
  expect(textsOf('.item')).toEqual(['Rain 3']);
});

test('a list on a server searches from the first page, ignores late responses and can retry', async () => {
  // Settled by hand, so that the answer for page 3 can arrive after the search has been sent.
  const [late, failing] = [withResolvers(), withResolvers()];
  const page = (title: string) => ({ items: [{ id: title, title }], totalCount: 9 });
  fetchPage.mockResolvedValueOnce(page('First'));
  // The calls are answered in order: opening gets "First", page 3 the late promise, the search the
  // failing one, and the retry "Found".
  fetchPage
    .mockReturnValueOnce(late.promise)
    .mockReturnValueOnce(failing.promise)
    .mockResolvedValue(page('Found'));
  await open('/demo/', ['remote']);
  // Nine items at two a page make five pages, so this link exists although the server sent a
  // single item.
  await click(screen.getByRole('link', { name: 'Page 3' }));
  await fill(searchBox(), 'dupont');
  await advanceTimers(300);
  // `currentPage` counts from 0, so the search has left page 3 for the first page.
  expect(fetchPage.mock.lastCall?.[0]).toMatchObject({ currentPage: 0, filters: { searchtext: 'dupont' } });

  await act(async () => late.resolve(page('Late')));
  // The late answer belongs to page 3, which is no longer wanted, so the list stays empty while
  // the search is pending.
  expect(textsOf('.item')).toEqual([]);
  await act(async () => failing.reject(new Error('offline')));
  await click('.errorstate button');
  expect(textsOf('.item')).toEqual(['Found']);
});
