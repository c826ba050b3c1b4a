// @vitest-environment jsdom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { notifyUserDataChanged } from '#app/data/queue/queueAction.ts';
import { sessionsOfItems } from '#app/pages/links/calendarLink.ts';
import { type AppOptions, renderBloc } from '#app/testing/renderInApp.tsx';
import { juneEvent, meeting, registered, session, slot } from '../testing/agendaRecords.ts';

const template = { template: { type: 'div', blocs: [{ type: 'h3', fields: [{ name: 'title' }] }] } };

/**
 * Renders a bloc with default records that also cover what must not appear: "Keynote" is for all
 * attendees but not registered, and "gone" matches no session. `options` is spread last, so a test
 * that passes `userData` replaces the whole default object and starts without the other records.
 */
const show = (type: string, properties = {}, options: AppOptions = {}) =>
  renderBloc(type, {
    event: juneEvent,
    properties: { template, ...properties },
    eventData: {
      sessions: [
        session('Talk', 12, '10:00'),
        session('Keynote', 12, '09:00', { isForAllAttendees: true }),
        session('Night', 13, '23:30'),
      ],
    },
    userData: {
      registeredSessions: registered('Night', 'Talk', 'gone'),
      meetings: [meeting('Deal', 12, '10:00'), { id: 'Coffee', title: 'Coffee', ...slot(12, '08:00') }],
    },
    ...options,
  });

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
/**
 * Sessions and meetings share the `session-item` class of the list, so this reads both in the
 * order shown.
 */
const titles = () => texts('.session-item h3');

test.each(['agenda', 'myagenda'])(
  '"%s" pages through the days and keeps the rest of the URL',
  async (type) => {
    // The `utm` parameter stands for whatever else is in the URL, and must survive a change of
    // page. "Talk" and "Deal" both start at 10:00, and the session is expected first.
    const { history } = await show(type, {}, { path: '/demo/myagenda?utm=x' });
    expect(titles()).toEqual(['Coffee', 'Talk', 'Deal']);
    fireEvent.click(screen.getByRole('button', { name: 'Next day' }));
    // Pages count from one in the URL but from zero in `currentPage`, so the second day is
    // `page=2`. Paging must replace the history entry, or the back button would step through the
    // days.
    expect([...titles(), history.location.search, history.action]).toEqual([
      'Night',
      expect.stringMatching(/^\?utm=x&.*page=2$/),
      'REPLACE',
    ]);
    expect(screen.getByRole('link', { name: 'Night' }).getAttribute('href')).toMatch(/\/session\/Night$/);

    // Page 3 is 14 June, a day of the event without entries, so the link names that day. Page 9
    // lies beyond the days, so the link has no query and the pager is empty.
    const emptyDayLink = () => screen.getByRole('button', { name: 'Go to sessions' }).getAttribute('href');
    act(() => history.push('?page=3'));
    expect(emptyDayLink()).toMatch(/\/sessions\?timeslotday=2026-06-14$/);
    act(() => history.push('?page=9'));
    expect(emptyDayLink()).toMatch(/\/sessions$/);
    expect(texts('.agendapager')).toEqual(['']);
  },
);

test.each(['agenda', 'myagenda'])(
  '"%s" follows a sign-in and later changes of the user\'s data',
  async (type) => {
    // Starts signed out, then signs in through the store, so the rows can only appear if the list
    // reloads by itself.
    const { store, userData } = await show(type, {}, { user: null });
    expect(titles()).toEqual([]);
    act(
      () =>
        void store.dispatch({ type: 'USER_SETCURRENT', payload: { detail: { id: 'p1' }, data: userData } }),
    );
    expect(titles()).toEqual(['Coffee', 'Talk', 'Deal']);
    // The record goes into the user's existing data, and the notification is what tells the app of
    // it. At 09:00, "Keynote" belongs between "Coffee" at 08:00 and "Talk" at 10:00.
    userData.registeredSessions.insert(registered('Keynote')[0]!);
    act(() => notifyUserDataChanged(store.dispatch));
    expect(titles()).toEqual(['Coffee', 'Keynote', 'Talk', 'Deal']);
  },
);

// The dinner on 11 June is the only entry. Its day must come before the event's own first day,
// which remains as the second page although it is empty.
test.each(['agenda', 'myagenda'])('"%s" has a page for a dinner on the eve of the event', async (type) => {
  await show(type, {}, { userData: { meetings: [meeting('Dinner', 11, '20:00')] } });
  expect(texts('.day, .session-item h3')).toEqual(['June 11, 2026', 'Dinner']);
  fireEvent.click(screen.getByRole('button', { name: 'Next day' }));
  expect(texts('.day')).toEqual(['June 12, 2026']);
});

test('without a pager, the older bloc shows all days under headings', async () => {
  await show('agenda', { noPager: true });
  // 14 June gets no heading, since headings come from the entries and not from the days of the
  // event.
  expect(texts('.separator, .session-item h3')).toEqual([
    'June 12, 2026',
    'Coffee',
    'Talk',
    'Deal',
    'June 13, 2026',
    'Night',
  ]);
});

test('marks the meetings that are off', async () => {
  // Covers two ways of being off: the status of the meeting itself, and the user's own refusal,
  // found through `personId` "p1". The first meeting is neither and must show its time, room and
  // participants unmarked.
  const meetings = [
    meeting('live', 12, '09:00'),
    meeting('canceled', 12, '10:00', { status: 'Canceled' }),
    meeting('declined', 12, '11:00', { meetingPersons: [{ id: 'a', personId: 'p1', status: 'Declined' }] }),
  ];
  await show('myagenda', {}, { userData: { meetings } });
  expect(texts('.canceled h3, .meeting-status')).toEqual(['canceled', 'Canceled', 'declined', 'Declined']);
  expect(texts('.meeting-item:not(.canceled) :is(.bloc-timeslots, .speaker)')).toEqual([
    '06/12/2026 9:00 AM - 9:30 AM | Café',
    'Ada Byron',
    'Bob Roe',
  ]);
});

// Agenda rows hold either a session or a meeting, and the meeting row must be skipped rather than
// yield an undefined session.
test("a calendar link exports the sessions of the agenda's rows", () => {
  const talk = session('Talk', 12, '10:00');
  expect(
    sessionsOfItems([
      { id: 'Talk', session: talk },
      { id: 'Deal', meeting: meeting('Deal', 12, '10:00') },
    ]),
  ).toEqual([talk]);
});
