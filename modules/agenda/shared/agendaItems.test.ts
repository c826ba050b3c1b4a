// @vitest-environment jsdom
import dayjs from 'dayjs';
import { expect, test } from 'vitest';
import { openApp } from '#app/testing/renderInApp.tsx';
import type { MeetingPerson, MeetingStatus } from '#app/types/records.ts';
import { june, meeting, registered, session, slot } from '../testing/agendaRecords.ts';
import { getAgendaItems, isMeetingCanceled } from './agendaItems.ts';
import { eventDays } from './schedule.ts';

// Each record covers one rule: "gone" is registered but not among the event's sessions, "vip" is
// limited to a kind of people, and "unplanned" has no time slot.
test("lists a day's sessions and meetings by minute, sessions first", async () => {
  const { store } = await openApp({
    eventData: {
      speakers: [{ id: 'p1', lastname: 'Byron' }],
      sessions: [
        session('added', 12, '10:00', { format: 'talk' }),
        session('own', 12, '10:00:59', { speakers: [{ id: 'gone' }, { id: 'p1' }] }),
        session('keynote', 12, '09:59', { isForAllAttendees: true }),
        session('late', 12, '23:30', { timeslots: [slot(12, '23:30'), slot(13, '09:00')] }),
        session('left', 12, '11:00'),
        session('vip', 12, '11:00', { forKinds: ['vip'] }),
        { id: 'unplanned', isForAllAttendees: true },
      ],
    },
    userData: {
      registeredSessions: [
        ...registered('added', 'own', 'late', 'vip', 'gone'),
        { sessionId: 'left', status: 'Deleted' },
      ],
      meetings: [
        meeting('declined', 12, '10:00', { status: 'Declined' }),
        meeting('canceled', 12, '12:00', { status: 'Canceled' }),
        meeting('tomorrow', 13, '08:00', slot(12, '08:00')),
        { id: 'own dates', ...slot(12, '08:00') },
        { id: 'no end', startDate: june(12, '08:00') },
      ],
    },
  });
  const { event, user } = store.getState();
  // Mid-afternoon on purpose: entries from 08:00 to 23:30 must still match, because the whole
  // calendar day counts.
  const day = dayjs(june(12, '15:00'));
  const ids = (items: { id: string }[]) => items.map(({ id }) => id).join(', ');

  const items = getAgendaItems(day, event, user);
  // "own" starts at 10:00:59 yet ties with "added" at 10:00, since seconds are dropped. It appears
  // twice, once for speaking and once for the registration.
  expect(ids(items)).toBe('own dates, keynote, own, added, own, declined, late');
  // The speaker "gone" has no record in the event, so only Byron remains.
  expect(items[2]).toMatchObject({ location: 'Hall', persons: [{ lastname: 'Byron' }] });
  expect(items[5]).toMatchObject({ type: 'meeting', person: { id: 'p2' } });
  // The second slot of "late" is on the 13th but is ignored, as only the first one counts.
  expect(ids(getAgendaItems(day.add(1, 'day'), event, user))).toBe('tomorrow');
  expect(
    ids(getAgendaItems(day, event, user, [{ name: 'format', op: 'eq', val: 'talk' }], false, true)),
  ).toBe('added');
  // Skips sessions and keeps cancelled meetings. "no end" stays out, because a meeting without a
  // time slot needs both dates.
  expect(ids(getAgendaItems(day, event, user, null, true, false, true))).toBe(
    'own dates, declined, canceled',
  );
});

// The last row guards the empty case: `every` is true for an empty list, so a meeting without
// others must not count as cancelled.
test.each<[own: MeetingStatus, others: MeetingStatus[], isCanceled: boolean]>([
  ['Accepted', ['Canceled'], true],
  ['Accepted', ['Canceled', 'Accepted'], false],
  ['Canceled', ['Accepted', 'Accepted'], true],
  ['Accepted', [], false],
])('a meeting that the user has %s and the others %j is cancelled: %s', (own, others, isCanceled) => {
  // The user comes last, so with two others the user is `p2`.
  const statuses = [...others, own];
  const byId = statuses.map((status, index) => ({ id: '', personId: `p${index}`, status }));
  const byRecord = statuses.map((status, index) => ({ id: '', person: { id: `p${index}` }, status }));
  // Participants may be identified by `personId` or by a nested person, and both forms must give
  // the same result.
  for (const meetingPersons of [byId, byRecord as MeetingPerson[]])
    expect(isMeetingCanceled({ id: 'm', meetingPersons }, `p${others.length}`)).toBe(isCanceled);
});

// An end before the start leaves just the first day, a missing date is taken from the sessions,
// and a far-off end stops at 1000 days. In the +14:00 row the written dates count, although 00:30
// on the 12th is still the 11th in UTC.
test.each([
  ['2026-06-12T09:00:00', '2026-06-14T08:00:00', [12, 13, 14]],
  ['2026-06-12T00:30:00+14:00', '2026-06-13T00:30:00+14:00', [12, 13]],
  ['2026-06-12T09:00:00', '2026-06-10T09:00:00', [12]],
  ['2026-06-12T09:00:00', undefined, [12, 13]],
  ['2026-06-12T23:00:00Z', '2026-06-13T01:00:00Z', [12, 13]],
  ['2026-06-12T09:00:00', '2999-12-31T00:00:00', expect.objectContaining({ length: 1000 })],
  [undefined, '2026-06-14T08:00:00', [12, 13, 14]],
  [undefined, undefined, [12, 13]],
])('an event from %s to %s has the days %j', (startDate, endDate, days) => {
  // Listed latest first, so the range cannot rely on the order of the sessions.
  const sessions = ['13T23:30', '12T10:00'].map((start) => ({
    id: start,
    timeslots: [{ startDate: `2026-06-${start}:00` }],
  }));
  expect(eventDays({ startDate, endDate }, sessions).map((day) => day.date())).toEqual(days);
});
