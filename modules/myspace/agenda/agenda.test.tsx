// @vitest-environment jsdom
import { act, cleanup, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { Route } from '#app/components/router.tsx';
import { notifyUserDataChanged } from '#app/data/queue/queueAction.ts';
import { urlservice } from '#app/testing/fakePage.tsx';
import { click, textsOf } from '#app/testing/interactions.ts';
import { type AppOptions, renderInApp } from '#app/testing/renderInApp.tsx';
import type { MySpaceProperties, MySpaceSectionProps } from '../mySpaceTypes.ts';
import { MySpaceAgenda } from './MySpaceAgenda.tsx';

afterEach(cleanup);

/**
 * A single-field template, so that the text of an item in the assertions is just its title.
 */
const template = { type: 'p', fields: [{ name: 'title' }] };
/**
 * The event covers two days, 1 and 2 June 2030, and the day lists and paging below are checked
 * against them.
 */
const dates = { startDate: '2030-06-01T09:00:00+02:00', endDate: '2030-06-02T18:00:00+02:00' };
const favorites = { companion: { useFavorites: true } };

/**
 * Mounts the agenda on the "/me" route, so that leaving the path unmounts it. `options.event` is
 * merged one level deep: a test that passes its own `configuration` replaces `favorites` entirely,
 * while the dates remain.
 */
function open(agenda: MySpaceProperties['agenda'], options: AppOptions = {}) {
  const bloc = { template: { id: 'c', properties: { agenda } }, bloctemplate: { id: 'b' }, urlservice };
  // Spread last, so these win over inputs of the same name. `isOpen` is what the custom tabs'
  // conditions read, and 3 is the number in "Meetings3".
  const own = { ...bloc, datacontext: { isOpen: true }, pendingMeetings: 3 };
  return renderInApp(
    (inputs) => (
      <Route
        path="/me"
        render={(route) => (
          <MySpaceAgenda {...({ ...inputs, ...route, ...own } as unknown as MySpaceSectionProps)} />
        )}
      />
    ),
    { path: '/me', ...options, event: { ...dates, configuration: favorites, ...options.event } },
  );
}

const tabs = () => textsOf('.tabbed > header a');

// Favourites alone give no tab header. Enabling business meetings adds a second tab and so the
// header; exhibitor favourites without `useFavorites` give an exhibitors tab and no sessions tab.
test.each([
  [favorites, []],
  [{ ...favorites, exhibitors: { businessMeetingConfig: { enabled: true } } }, ['My sessions', 'Meetings3']],
  [
    {
      companion: { useExhibitorFavorites: true },
      exhibitors: { attendeeToPartnerNetworking: { enabled: true } },
    },
    ['Exhibitors', 'Meetings3'],
  ],
])('with %j the default tabs are %j', async (configuration, expected) => {
  await open({}, { event: { configuration } });
  expect(tabs()).toEqual(expected);
});

test('custom tabs obey their conditions, and count each list of meetings', async () => {
  const meetings = { type: 'networking.meetings' };
  const tab = (id: string, isOpen: boolean, modules: { type: string }[]) => ({
    id,
    link: id,
    label: { en: id },
    showIf: [{ name: 'isOpen', op: 'eq' as const, val: isOpen }],
    modules,
  });
  await open({
    tabs: [
      tab('hidden', false, []),
      tab('stands', true, [{ type: 'unknown' }, { type: 'agenda.exhibitors' }]),
      tab('talks', true, [meetings, meetings]),
    ],
  });
  // "hidden" requires `isOpen` to be false and is dropped. "talks" holds two meetings modules with
  // 3 pending each, hence 6, whereas "stands" has none and shows no number.
  expect(tabs()).toEqual(['stands', 'talks6']);
  // The first visible tab is open, and its module of unknown type doesn't keep the exhibitors
  // module from rendering.
  expect(textsOf('.no-items .message')).toEqual(['You have no partner in your favorites']);
});

test('all days are listed, an empty one links to its sessions, and an item opens its page', async () => {
  const timeslots = [{ startDate: '2030-06-01T10:00:00', endDate: '2030-06-01T11:00:00' }];
  // Being for all attendees, the session is listed without any registration in the user data.
  const sessions = [{ id: 's1', title: 'Opening', isForAllAttendees: true, timeslots }];
  const { history } = await open({ template, dateFormat: { en: 'D/M' } }, { eventData: { sessions } });
  // 2 June has a title although nothing takes place on it.
  expect(textsOf('.daylabel, .myagenda-item')).toEqual(['1/6', 'Opening', '2/6']);
  expect(screen.getByRole('button', { name: 'Go to sessions' }).getAttribute('href')).toMatch(
    /sessions\?timeslotday=2030-06-02$/,
  );
  await click(screen.getByRole('link', { name: 'Opening' }));
  expect(history.location.pathname).toMatch(/\/session\/s1$/);
});

test('the agenda opens on the first day of the event, not on the eve', async () => {
  // The day before the event gets a page because a session is listed on it, but it must not become
  // the opening page.
  const eve = { startDate: '2030-05-31T16:00:00', endDate: '2030-05-31T18:00:00' };
  const sessions = [{ id: 's1', title: 'Badge pick-up', isForAllAttendees: true, timeslots: [eve] }];
  await open({ template, usePaging: true }, { eventData: { sessions } });
  expect(textsOf('.day')).toEqual(['June 1, 2030']);
  await click(screen.getByRole('button', { name: 'Previous day' }));
  expect(textsOf('.day, .myagenda-item')).toEqual(['May 31, 2030', 'Badge pick-up']);
});

test('a day outside the event is there while something is listed on it, and Back returns to it', async () => {
  const on = (day: string) => ({ startDate: `2030-${day}T20:00:00`, endDate: `2030-${day}T21:00:00` });
  // The canceled meeting of 31 May isn't listed, since `showCanceledMeeting` is unset, so it must
  // not add a day. The registered session adds 4 June.
  const { store, userData, history } = await open(
    { template, usePaging: true },
    {
      eventData: { sessions: [{ id: 's1', title: 'Excursion', timeslots: [on('06-04')] }] },
      userData: {
        registeredSessions: [{ sessionId: 's1', status: 'Active' }],
        meetings: [{ id: 'm1', status: 'Canceled', ...on('05-31') }],
      },
    },
  );
  const shown = () => textsOf('.day, .myagenda-item');
  expect(shown()).toEqual(['June 1, 2030']);
  // Two presses go from 1 to 2 June and then straight to 4 June, because 3 June is neither an
  // event day nor has an item.
  for (const _press of [1, 2]) await click(screen.getByRole('button', { name: 'Next day' }));
  expect(shown()).toEqual(['June 4, 2030', 'Excursion']);

  await click(screen.getByRole('link', { name: 'Excursion' }));
  // The agenda is unmounted here, so the day it returns to can't come from its component state.
  expect(shown()).toEqual([]);
  act(() => history.back());
  expect(shown()).toEqual(['June 4, 2030', 'Excursion']);

  // Without its only item 4 June is no longer a page, and the agenda must move to a day that still
  // exists, here 2 June.
  userData.registeredSessions.clear();
  act(() => notifyUserDataChanged(store.dispatch));
  expect(shown()).toEqual(['June 2, 2030']);
});
