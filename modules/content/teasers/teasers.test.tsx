// @vitest-environment jsdom
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { shuffle } from '#app/lists/shuffle.ts';
import { registerItemTemplatePart } from '#app/pages/items/itemTemplateParts.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderBloc } from '#app/testing/renderInApp.tsx';
import { toStubs } from '../shared/relations.ts';
import { at, fieldNode, idsOf, itemOf, runningEvent } from '../testing/fakeContent.ts';

/**
 * The id 'gone' belongs to no record, so lists that name it show that such relations are dropped.
 * 'over' is the one session with time slots, and 'vip' is reserved for users of that kind.
 */
const eventData = {
  sessions: [
    { id: 'over', timeslots: at('08:00', '09:00'), eventThemes: toStubs(['t1']), speakers: toStubs(['b']) },
    {
      id: 's1',
      eventThemes: toStubs(['t1', 'gone']),
      speakers: toStubs(['a', 'gone', 'b']),
      exhibitors: toStubs(['x1']),
    },
    { id: 's2' },
    { id: 'vip', forKinds: ['vip'] },
  ],
  speakers: [
    { id: 'a', firstname: 'Émile', lastname: 'Zola', sessions: toStubs(['s1']) },
    { id: 'b', firstname: 'Paul', lastname: 'Eluard', company: 'Acme' },
    { id: 'c' },
  ],
  exhibitors: [{ id: 'x1' }, { id: 'x2', affiliatedToId: 'x1', eventThemes: toStubs(['t1']) }],
  eventthemes: [
    { id: 't1', title: { en: 'Water' } },
    { id: 't2', title: { en: 'Air' } },
  ],
};
/**
 * Only registrations and favorites that are Active count: 's1' has a registration too, but a
 * Deleted one, so onlyFavorites leaves just 'over'.
 */
const userData = {
  registeredSessions: [
    { sessionId: 'over', status: 'Active' as const },
    { sessionId: 's1', status: 'Deleted' as const },
  ],
  favoriteExhibitors: [{ exhibitorId: 'x2', status: 'Active' as const }],
};
const template = itemOf(fieldNode('id'));
const hrefs = (selector = '.velmar-item a') =>
  [...document.querySelectorAll(selector)].map((link) => link.getAttribute('href'));

// Columns are the bloc type, its own properties, the page as "Kind id", and the ids expected. A
// whitelist takes the place of the page's relations: on 'EventTheme t1', the list s2, vip gives
// s2, although only 'over' and 's1' have that theme. A page whose entity has no sessions, such as
// 'Person nobody', shows none rather than all. The ids are sorted before the comparison because
// speakers, exhibitors and themes are shuffled.
it.each([
  ['teasersessions', {}, '', 's1 s2'],
  ['teasersessions', { showAllSessions: true }, 'EventTheme t1', 'over s1'],
  ['teasersessions', { whitelist: ['s2', 'vip'] }, 'EventTheme t1', 's2'],
  ['teasersessions', {}, 'Speaker a', 's1'],
  ['teasersessions', {}, 'Person nobody', ''],
  ['teasersessions', {}, 'Exhibitor x1', 's1'],
  ['teasersessions', { onlyFavorites: true }, '', 'over'],
  ['teaserspeakers', {}, '', 'a b c'],
  ['teaserspeakers', {}, 'Session over', 'b'],
  ['teaserspeakers', {}, 'EventTheme t1', 'a b'],
  ['teaserspeakers', { whitelist: ['c'] }, 'Session s1', 'c'],
  ['teaserexhibitors', { showFavorites: true, whitelist: ['x1'] }, '', 'x2'],
  ['teaserexhibitors', {}, 'EventTheme t1', 'x2'],
  ['teaserexhibitors', {}, 'Session s2', ''],
  ['teaserexhibitors', { grabParent: true }, 'Exhibitor x2', 'x1'],
  ['teasereventthemes', { whitelist: ['t2', 'gone'] }, '', 't2'],
])('%s with %j on the page "%s" shows "%s"', async (type, own, page, expected) => {
  // An empty page splits into one empty string, so entityKind is '' and entityid is undefined.
  const [entityKind, entityid] = page.split(' ');
  await renderBloc(type, { properties: { template, ...own }, eventData, userData, entityKind, entityid });
  expect(textsOf('.id').sort().join(' ')).toBe(expected);
});

// The second column is the list for an unknown user, the third the list once the user is set. In
// the first row 'vip' appears because the user gets that kind. In the second the list shrinks to
// the active registration, so the selection must run again for both kinds of change.
it.each([
  [{}, ['s1', 's2'], ['s1', 's2', 'vip']],
  [{ onlyFavorites: true }, ['over', 's1', 's2'], ['over']],
])('sessions with %j are selected again when the user becomes known', async (own, before, after) => {
  const app = await renderBloc('teasersessions', {
    properties: { template, ...own },
    eventData,
    userData,
    user: null,
  });
  expect(textsOf('.id')).toEqual(before);
  const payload = { detail: { id: 'p1', kinds: ['vip'] }, data: app.userData };
  // act flushes the render that the dispatch causes, so the next line sees the new list. void
  // drops the return value of dispatch, which keeps the callback synchronous for act.
  act(() => void app.store.dispatch({ type: 'USER_SETCURRENT', payload }));
  expect(textsOf('.id')).toEqual(after);
});

// Sorting by title switches the shuffle off, so the order can be checked: 'Air' (t2) precedes
// 'Water' (t1). The placeholder {entity.id} is filled with the id of each item, not of the page.
it.each([
  [{}, ['/demo/eventtheme/t2', '/demo/eventtheme/t1']],
  [
    { targetPage: 'sessions?eventThemes={entity.id}' },
    ['/demo/sessions?eventThemes=t2', '/demo/sessions?eventThemes=t1'],
  ],
  [{ disableNavigation: true }, []],
])('items with %j link to %j', async (own, expected) => {
  await renderBloc('teasereventthemes', {
    properties: { template, sort: { propName: 'title' }, ...own },
    eventData,
  });
  expect(hrefs()).toEqual(expected);
});

// An order that depended on positions would jump whenever a record is added or removed while the
// page is open.
it('shuffles by the seed alone, whatever else is in the list', () => {
  const records = toStubs([...'abcdefghijklmnop']);
  const order = idsOf(shuffle(records, 1));
  expect(idsOf(shuffle(records, 2))).not.toEqual(order);
  // Without 'a' and with the input reversed, the other records must keep their relative order.
  // slice(1) removes 'a' only as long as shuffle leaves the array it is given unchanged.
  expect(idsOf(shuffle(records.slice(1).reverse(), 1))).toEqual(order.filter((id) => id !== 'a'));
});

// Guards the split in useTeaserItems between the live user and the settled one: a change of the
// agenda must not select the sessions again here.
it('re-renders no item when a session is added to the agenda', async () => {
  // Stands in each item as a template part that draws nothing and counts its renders.
  const Probe = vi.fn(() => null);
  registerItemTemplatePart('probe', Probe);
  const properties = { template: itemOf({ type: 'probe' }, { type: 'sessionitemaction' }) };
  const { history } = await renderBloc('teasersessions', {
    properties,
    eventData,
    event: runningEvent(),
    api: () => ({}),
  });
  // Forgets the renders of the first display, so that only those after the click count.
  Probe.mockClear();
  await click('#item-s2 button');
  // Waiting for the new label proves that the addition has reached the button before the renders
  // are counted. The path must still be '/demo/', as the button sits in an item that is itself a
  // link.
  await screen.findByRole('button', { name: 'Remove from my agenda' });
  expect([Probe.mock.calls.length, history.location.pathname]).toEqual([0, '/demo/']);
});

// 12 June has an English label. 13 June has only a French one and 14 June has none, so both show
// their date. The patterns check just the day and the year, which leaves the date format free.
it('links each day of the event, with its own label in this language or else its date', async () => {
  const days = { '2026-06-12': { text: { en: 'Opening' } }, '2026-06-13': { text: { fr: 'Suite' } } };
  await renderBloc('teasersessionsbydays', { properties: { template: fieldNode('label'), days } });
  expect(textsOf('.label')).toEqual([
    'Opening',
    expect.stringMatching(/13.*2026/),
    expect.stringMatching(/14.*2026/),
  ]);
  expect(hrefs('.sessionday')).toEqual(
    [12, 13, 14].map((day) => `/demo/sessions?timeslotday=2026-06-${day}`),
  );
});

/**
 * doNotApplyLink keeps the item itself from being a link, so hrefs() finds only the links of its
 * relations.
 */
const relations = {
  ...itemOf(...['speakers', 'eventthemes', 'exhibitors'].map((name) => ({ type: `sessionitem${name}` }))),
  doNotApplyLink: true,
};

// Session s1 names the speakers a, gone and b, and the class speakers-2 counts the two that exist.
// Eluard comes before Zola although the stubs name them the other way round. Exhibitors show
// nothing at all without a sub-template.
it('renders the relations of an item as plain names without sub-templates', async () => {
  await renderBloc('teasersessions', { properties: { template: relations, whitelist: ['s1'] }, eventData });
  expect(textsOf('.speakers-2.multi .speaker')).toEqual(['Paul Eluard (Acme)', 'Émile Zola']);
  expect(textsOf('.eventthemes-1.single .keywordbubble')).toEqual(['Water']);
  expect(textsOf('.sessionexhibitors')).toEqual([]);
});

// The theme t1 is rendered but not linked, since templateProperties allows clicks on speakers and
// exhibitors only. An exhibitor reached this way leads to /partners/, not to the detail page of
// teaserKinds.
it("renders them with the list's sub-templates, as links where it allows that", async () => {
  const config = {
    template: relations,
    speakertemplate: template,
    eventthemetemplate: template,
    exhibitortemplate: template,
  };
  const templateProperties = { canClickSpeakers: true, canClickExhibitors: true };
  await renderBloc('teasersessions', {
    properties: { template: config, templateProperties, whitelist: ['s1'] },
    eventData,
  });
  expect(textsOf('.id')).toEqual(['b', 'a', 't1', 'x1']);
  expect(hrefs()).toEqual(['/demo/attendee/b', '/demo/attendee/a', '/demo/partners/x1']);
});

// Session s2 has no themes while exhibitor x2 has t1, so 'Water' can only come from the page.
it("shows the themes of the page's entity, not of the item", async () => {
  const properties = {
    template: { ...itemOf({ type: 'eventthemes' }), doNotApplyLink: true },
    whitelist: ['s2'],
  };
  await renderBloc('teasersessions', { properties, eventData, entityKind: 'Exhibitor', entityid: 'x2' });
  await expect.poll(() => textsOf('.themeslist a')).toEqual(['Water']);
});

// The menu is opened first, otherwise showMenu being false would prove nothing. The first link is
// t2, because 'Air' sorts before 'Water'.
it('closes the menu when a theme is chosen', async () => {
  const { store, history } = await renderBloc('menueventthemes', { eventData });
  act(() => void store.dispatch({ type: 'METADATA_MENU', payload: true }));
  await click('.themelink');
  expect([history.location.pathname, store.getState().appMetaData.showMenu]).toEqual([
    '/demo/eventtheme/t2',
    false,
  ]);
});

// No user, a user without exhibitors, one exhibitor and several: only a single exhibitor leads
// straight to its workspace. For that row 'body' is a selector that surely matches, as the path is
// what counts.
it.each([
  [null, '.not-connected', '/demo/'],
  [[], '.no-access', '/demo/'],
  [['x1'], 'body', '/demo/partner-workspace/x1'],
  [['x1', 'x2'], 'a[href="/demo/partner-workspace/x2"]', '/demo/'],
])('the entrance to the workspace, for the exhibitors %j', async (ids, selector, path) => {
  // For null the optional call gives undefined, and the user below becomes null as well.
  const exhibitorAccounts = ids?.map((id) => ({ id: `account-${id}`, exhibitorId: id, exhibitor: { id } }));
  const { history } = await renderBloc('partnerworkspaceteaser', {
    user: ids && { exhibitorAccounts },
    eventData: {
      templates: [{ id: 'i', contentType: 'template', tinyUrl: 'exhibitoritem', config: { template } }],
    },
  });
  expect(document.querySelector(selector)).not.toBeNull();
  expect(history.location.pathname).toBe(path);
  // A redirect that pushed an entry would trap the Back button, which would return to the page
  // that redirects.
  expect(history.action).not.toBe('PUSH');
});
