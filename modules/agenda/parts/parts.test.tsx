// @vitest-environment jsdom
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { registerBloc } from '#app/pages/blocRegistry.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { networkingTeasersModule } from '#app/pages/loading/moduleLoader.ts';
import { renderBloc, renderInApp } from '#app/testing/renderInApp.tsx';
import type { OpenRecord } from '#app/types/records.ts';
import { BlocTeaserLogin } from '../module.user.ts';
import { meeting, registered, session } from '../testing/agendaRecords.ts';

// Keeps the real loader module and replaces only this one function, so that the meeting test can
// supply its own actions.
vi.mock(import('#app/pages/loading/moduleLoader.ts'), async (original) => ({
  ...(await original()),
  networkingTeasersModule: vi.fn(),
}));

/**
 * Renders one row with both agenda parts, for an event with one survey and a user registered to
 * `talk`. The returned `open` records the clicks that reach the row itself.
 */
async function showRow(data: OpenRecord, showCompany = false) {
  const open = vi.fn();
  const blocs = [{ type: 'agendaitempersons', properties: { showCompany } }, { type: 'agendaitemactions' }];
  const app = await renderInApp(
    ({ user }) => (
      <ItemTemplate template={{ type: 'div', blocs }} data={data} user={user.currentUser} onClick={open} />
    ),
    { eventData: { surveys: [{ id: 'survey' }] }, userData: { registeredSessions: registered('talk') } },
  );
  return { ...app, open };
}

// Roe has no company, so no separator follows that name in the first case either.
test.each([
  [true, 'Ada Byron - A, Roe'],
  [false, 'Ada Byron, Roe'],
])('names the persons, with companies: %s', async (showCompany, text) => {
  await showRow(
    { persons: [{ firstname: 'Ada', lastname: 'Byron', company: 'A' }, { lastname: 'Roe' }] },
    showCompany,
  );
  // The clickable row has the role of a link. Its text is that of the persons alone, because data
  // without a `type` gets no buttons.
  expect(screen.getByRole('link').textContent).toBe(text);
});

/**
 * A fixed slot in the past keeps the result independent of the day on which the test runs.
 */
const past = [{ startDate: '2020-01-01T10:00:00', endDate: '2020-01-01T11:00:00' }];

// A plain registered session can only be removed. The one with `p1` as speaker and the one for all
// attendees can't be, and the last also has a survey that the event knows.
test.each([
  [{}, ['Remove from your agenda']],
  [{ speakers: [{ id: 'p1' }] }, []],
  [{ isForAllAttendees: true, surveyId: 'survey', timeslots: past }, ['Evaluate']],
])('a session with %j has the buttons %j', async (fields, buttons) => {
  await showRow({ type: 'session', session: session('talk', 12, '10:00', fields) });
  expect(screen.queryAllByRole('button').map(({ textContent }) => textContent)).toEqual(buttons);
});

test('removes a session without opening its row, even on a double click', async () => {
  const { userData, open } = await showRow({ type: 'session', session: session('talk', 12, '10:00') });
  // Both clicks are fired without waiting in between, so the second comes before the first removal
  // has been awaited.
  fireEvent.click(screen.getByRole('button'));
  fireEvent.click(screen.getByRole('button'));
  // The registrations are checked only once the button is no longer busy, when the removal has
  // settled.
  await waitFor(() => expect(screen.getByRole('button').ariaBusy).toBeNull());
  expect(userData.registeredSessions.data.filter(({ status }) => status === 'Active')).toEqual([]);
  expect(open).not.toHaveBeenCalled();
});

test.each([
  ['Evaluate', 'showMeetingFeedback'],
  ['Remove from your agenda', 'showMeetingDetail'],
])('"%s" on a meeting runs %s', async (name, action) => {
  // An action creator whose thunk does nothing, so the dispatch succeeds without any modal.
  const show = vi.fn(() => () => {});
  vi.mocked(networkingTeasersModule).mockResolvedValue({ networkingActions: { [action]: show } });
  const deal = meeting('deal', 12, '10:00');
  const { open } = await showRow({ type: 'meeting', meeting: deal });
  fireEvent.click(screen.getByRole('button', { name }));
  // The actions come from a promise, hence the wait. The last argument is `undefined` because the
  // row is rendered without a `datacontext`.
  await waitFor(() => expect(show).toHaveBeenCalledWith(expect.anything(), deal, undefined));
  expect(open).not.toHaveBeenCalled();
});

// Empty options leave the default user of the test app in place, who counts as signed in.
test.each([
  ['a visitor', { user: null }, 1],
  ['a signed-in user', {}, 0],
])('the sign-in teaser, for %s', async (_name, options, shown) => {
  registerBloc('invitation', { component: BlocTeaserLogin });
  const template = { type: 'div', className: 'invitation' };
  await renderBloc('invitation', { ...options, properties: { template } });
  expect(document.querySelectorAll('.invitation')).toHaveLength(shown);
});
