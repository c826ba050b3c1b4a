// @vitest-environment jsdom
import { screen } from '@testing-library/react';
import { beforeAll, expect, test } from 'vitest';
import { pageActions } from '#app/pages/pageService.ts';
import { bloc, content, template } from '#app/testing/fakeEvent.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import { openApp, renderBloc } from '#app/testing/renderInApp.tsx';
import type { PageArgs } from '#app/types/pages.ts';

/**
 * Makes records with ids from `count` down to 1, so that a list has to sort them itself. The ids
 * are padded to three digits to make text order equal number order: a count of 130 gives '130',
 * '129' and so on to '001'. `half` offers two groups to group by.
 */
const numbered = <Item,>(count: number, make: (name: string) => Item) =>
  Array.from({ length: count }, (_, index) => String(count - index).padStart(3, '0')).map((name) => ({
    id: name,
    half: Number(name) % 2 ? 'odd' : 'even',
    ...make(name),
  }));
/**
 * Each session gets its own year, from 2001 for '001' to 2130 for '130'.
 */
const eventData = {
  sessions: numbered(130, (name) => ({
    timeslots: [{ startDate: `2${name}-01-01T09:00`, endDate: `2${name}-01-01T10:00` }],
  })),
  speakers: numbered(200, (lastname) => ({ lastname })),
  exhibitors: numbered(100, (name) => ({ name })),
};
const itemTemplate = { template: { type: 'div', fields: [{ name: 'id' }] } };

beforeAll(() => {
  window.INITIAL_STATE = {};
});

// The counts follow from the default page sizes. Two pages of 60 sessions leave 10 of 130,
// starting at 121; two of 80 speakers leave 40 of 200, starting at 161; two of 36 exhibitors leave
// 28 of 100, starting at 073.
test.each([
  ['sessionslist', 'session', 10, 'session/121', '/demo/?searchtext=&page=3'],
  ['allsessions', 'session', 10, 'session/121', '/demo/sessions?page=3&searchtext='],
  ['speakerslist', 'speaker', 40, 'attendee/161', '/demo/?searchtext=&page=3'],
  ['allspeakers', 'speaker', 40, 'attendee/161', '/demo/speakers?page=3&searchtext='],
  ['exhibitorslist', 'exhibitor', 28, 'partners/073', '/demo/?searchtext=&page=3'],
  ['allexhibitors', 'exhibitor', 28, 'partners/073', '/demo/partners?searchtext=&page=3'],
])('the third page of "%s"', async (type, kind, count, firstLink, url) => {
  const { history } = await renderBloc(type, { eventData, properties: { template: itemTemplate } });
  await click(screen.getByLabelText('Page 3'));
  const links = document.querySelectorAll(`.default${kind}item .${kind}-item > a`);
  expect(links).toHaveLength(count);
  expect(links[0]?.getAttribute('href')).toBe(`/demo/${firstLink}`);
  expect(history.location.pathname + history.location.search).toBe(url);
});

test.each([
  ['sessionslist', ['129', '130']],
  ['allsessions', ['001', '002']],
])('"%s" with only the coming sessions, without links', async (type, ids) => {
  // The date falls between the sessions of 2128 and 2129, so just '129' and '130' are still to
  // come. The older bloc ignores the option and starts at '001'.
  const only = { showOnlyComingSessions: true, showOnlyComingSessionsTest: '2128-06-01' };
  await renderBloc(type, {
    eventData,
    properties: { template: itemTemplate, pageSize: 2, disableClick: true, ...only },
  });
  expect(textsOf('.session-item > div')).toEqual(ids);
});

test.each([
  ['sessionslist', 'odd'],
  ['speakerslist', 'even'],
])('"%s" keeps its place over a sync, and is opened again on the group "%s"', async (type, group) => {
  const { store } = await openApp({ eventData });
  const properties = { groupBy: [{ name: 'half' }], groupByOptions: { showAsTabs: true } };
  const pagetemplate = template('list', { blocs: [bloc('b', [content('c', type, { properties })])] });
  const open = (search: string) =>
    store.dispatch(
      pageActions.initCurrentPage({ location: { search } } as PageArgs, null, 'list', { pagetemplate }),
    );

  // `page` counts from 1 in the address, but `currentPage` counts from 0.
  const { id, pagelock, data } = await open('?page=2&group=odd');
  expect(data.c).toMatchObject({ currentGroup: 'odd', currentPage: 1 });
  const moved = { currentGroup: 'even', currentPage: 0 };
  store.dispatch(pageActions.setBlocData(id, pagelock, 'c', moved));
  expect(await store.dispatch(pageActions.refreshCurrentPage())).toMatchObject({ data: { c: moved } });
  // Without a group in the address, the speakers return to the remembered 'even', while the
  // sessions, which lack `remembersGroup`, are back on 'odd'.
  expect((await open('')).data.c).toMatchObject({ currentGroup: group });
});
