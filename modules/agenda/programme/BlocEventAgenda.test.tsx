// @vitest-environment jsdom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { pageActions } from '#app/pages/pageService.ts';
import { type AppOptions, renderBloc } from '#app/testing/renderInApp.tsx';
import { june, juneEvent, registered, session, slot } from '../testing/agendaRecords.ts';
import type { EventAgendaEntry, EventAgendaProperties } from './programmeTypes.ts';

/**
 * `B` comes before `A` at the same time: flat lists keep that order, while hour groups put `A`
 * first. `Board` is restricted to one kind of user, `Night` adds a second day, and `unplanned` has
 * no slot and appears in no expected list.
 */
const sessions = [
  session('B', 12, '10:00', { format: 'talk' }),
  session('A', 12, '10:00', { quota: 20 }),
  session('Opening', 12, '09:45'),
  session('Board', 12, '11:00', { forKinds: ['vip'] }),
  session('Night', 13, '23:30'),
  { id: 'unplanned', title: { en: 'Unplanned' } },
];

/**
 * The options are spread last, so a test that passes its own `eventData` replaces these sessions
 * altogether.
 */
const show = (properties: EventAgendaProperties, options: AppOptions = {}) =>
  renderBloc('eventagenda', {
    event: juneEvent,
    eventData: { sessions },
    properties: { ...properties },
    ...options,
  });

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
/**
 * `more` comes after the defaults and can override the title and the slot, for example to remove
 * the end.
 */
const entry = (kind: string, day: number, time: string, more: EventAgendaEntry = {}) => ({
  kind,
  title: { en: kind },
  ...slot(day, time),
  ...more,
});
const dayOf = (day: number, ...items: EventAgendaEntry[]) => ({ day: june(day), items });

test('groups the sessions by hour, pages through the days and opens a session', async () => {
  const { history } = await show({ agenda: { days: [] }, groupByTimeSlot: true });
  // `Opening` starts at 09:45 and so falls under 09:00. `A` and `B` share a slot, which is written
  // once: the empty string is the blank time column of `B`. `Board` is absent because this user
  // isn't in its audience.
  expect(texts('.hour, .itemhours, .title')).toEqual([
    '09:00',
    '09:45 - 10:15',
    'Opening',
    '10:00',
    '10:00 - 10:30',
    'A',
    '',
    'B',
  ]);

  // Going back on the first day must change nothing, so that one step forward lands on the second.
  fireEvent.click(screen.getByRole('button', { name: 'Previous day' }));
  fireEvent.click(screen.getByRole('button', { name: 'Next day' }));
  expect(texts('.day, .title')).toEqual(['June 13, 2026', 'Night']);
  // The URL counts pages from 1, so the day with index 1 is page 2.
  expect(history.location).toMatchObject({
    pathname: expect.stringMatching(/\/eventagenda$/),
    search: '?page=2',
  });

  fireEvent.keyDown(screen.getByRole('link'), { key: 'Enter' });
  expect(history.location.pathname).toMatch(/\/session\/Night$/);
});

test('stays on its day when the page is refreshed', async () => {
  const { store } = await show({ agenda: { days: [] } });
  fireEvent.click(screen.getByRole('button', { name: 'Next day' }));
  await act(() => store.dispatch(pageActions.refreshCurrentPage()));
  expect(texts('.day')).toEqual(['June 13, 2026']);
});

/**
 * The days are written out of order, and only `Break` names a `display`. The cases below rely on
 * both: written days keep their order with session days after them, and `display` drops the days
 * that have no matching entry.
 */
const written = {
  days: [
    dayOf(14, entry('Static', 14, '08:00')),
    dayOf(12, entry('Break', 12, '10:00', { display: 'home' })),
  ],
};
/**
 * The cast lets through a title whose `en` is an object instead of text. Its case expects this
 * entry alone to disappear while the rest of the day is still shown.
 */
const odd = entry('Static', 12, '09:00', { title: { en: {} as string } });

// Filtering the sessions can empty a day but doesn't remove it: `12 B 13` still names the 13th,
// though `Night` is filtered out.
test.each<[string, EventAgendaProperties, string]>([
  ['nothing without a template', {}, ''],
  ['nothing without a list of days', { agenda: {} }, ''],
  [
    'days with sessions after the written ones',
    { agenda: written },
    '14 Static 12 Opening Break B A 13 Night',
  ],
  ['all but an odd entry', { agenda: { days: [dayOf(12, odd)] } }, '12 Opening B A 13 Night'],
  ['the template alone', { agenda: written, disableAutoPopulateWithSessions: true }, '14 Static 12 Break'],
  ['the days that `display` keeps', { agenda: written, display: ['home'] }, '12 Opening Break B A'],
  [
    'sessions by their fields',
    { agenda: { days: [] }, sessionsFilter: [{ name: 'format', op: 'eq', val: 'talk' }] },
    '12 B 13',
  ],
  [
    'sessions as `entity`',
    { agenda: { days: [] }, sessionsFilterExpr: [{ name: 'entity.id', op: 'eq', val: 'Night' }] },
    '12 13 Night',
  ],
])('the inline calendar shows %s', async (_name, properties, shown) => {
  await show({ ...properties, isInlineCalendar: true, disableGroupItemsByHour: true, dayFormat: 'D' });
  // Collapsing the spaces lets a day without entries appear as its bare number.
  expect(texts('.day-label .text, .title').join(' ').trim().replace(/ +/g, ' ')).toBe(shown);
});

test('shows the written entries at the time of the event, with an offset or without', async () => {
  // A time without an offset is read as the event's own time. Paris is two hours ahead of UTC in
  // June, so 09:00Z shows as 11:00, while 12:00+02:00 stays 12:00. Without an end, the label is
  // the start alone.
  const items = ['2026-06-12T10:00:00', '2026-06-12T09:00:00Z', '2026-06-12T12:00:00+02:00'].map(
    (startDate) => entry('Break', 12, '10:00', { startDate, endDate: undefined }),
  );
  // Midnight in Paris is 22:00 UTC on 11 June, so a day read in UTC would be labelled 11 instead
  // of 12.
  const days = [{ day: '2026-06-12T00:00:00+02:00', items }];
  const event = { ...juneEvent, timeZone: 'Europe/Paris' };
  await show({ agenda: { days }, isInlineCalendar: true, dayFormat: 'D' }, { event });
  expect(texts('.break .itemhours')).toEqual(['10:00', '11:00', '12:00']);
  expect(texts('.day-label .text').join('')).toMatch(/^\s*12\s*13\s*$/);
});

test('shows a restricted session to its audience', async () => {
  await show({ agenda: { days: [] } }, { user: { kinds: ['vip'] } });
  expect(texts('.title')).toContain('Board');
});

// The picker lasts from 10:00 to 10:30. `Opening` is left out because it starts at 09:45, even
// though it runs until 10:15. Of these sessions only `A` has a quota, so it alone takes the button
// away.
test.each([
  [[], [], true],
  [['B', 'Opening'], ['B'], true],
  [['A'], ['A'], false],
])('with %j added, a picker shows %j and its button: %s', async (added, picked, hasButton) => {
  const agenda = { days: [dayOf(12, entry('SessionPicker', 12, '10:00'))] };
  await show({ agenda }, { userData: { registeredSessions: registered(...added) } });
  expect(texts('.pickedsessions .title')).toEqual(picked);
  expect(document.querySelector('.actions a')?.getAttribute('href')?.split('/').at(-1)).toBe(
    hasButton ? 'sessions?timeslotday=2026-06-12&timeslottimefrom=10%3A00&timeslottimeto=10%3A30' : undefined,
  );
});

test('sanitises the description of every kind', async () => {
  const description = { en: '<b>bold</b><img src="x" onerror="alert(1)">' };
  const items = ['Static', 'Break', 'Session', 'SessionPicker'].map((kind) =>
    entry(kind, 12, '08:00', { description }),
  );
  await show({ agenda: { days: [dayOf(12, ...items)] } });
  // Finding the bold text four times proves that each description was rendered as markup;
  // otherwise the next check would pass on an empty page.
  expect(texts('.agendaitemdetail b')).toHaveLength(4);
  expect(document.querySelector('[onerror]')).toBeNull();
});

test("a detailed speaker leads to the speaker's page, not to the session", async () => {
  const config = { type: 'p', fields: [{ name: 'lastname' }] };
  const { history } = await show(
    {
      agenda: { days: [] },
      showSpeakersDetail: true,
      speakertemplate: 'speaker',
      speakerorder: { propName: 'lastname' },
    },
    {
      eventData: {
        templates: [{ id: 't', contentType: 'template', tinyUrl: 'speaker', config }],
        speakers: ['Zed', 'Abe'].map((id) => ({ id, lastname: id })),
        sessions: [session('A', 12, '10:00', { speakers: [{ id: 'Zed' }, { id: 'gone' }, { id: 'Abe' }] })],
      },
    },
  );
  // `gone` has no speaker record and drops out, and `speakerorder` turns Zed, Abe into Abe, Zed.
  expect(texts('.speakers.detailed a')).toEqual(['Abe', 'Zed']);
  fireEvent.click(screen.getByText('Zed'));
  // The speaker's link lies inside the clickable session, whose own handler would lead to
  // `/session/A`.
  expect(history.location.pathname).toMatch(/\/attendee\/Zed$/);
});
