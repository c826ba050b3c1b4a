/*
 * Checks the rules behind the meetings list and the request form as plain functions, without
 * rendering. The records come from the builders in `testMeetings.ts`, and each case overrides only
 * the fields its rule reads. The exhibitor is `x1` throughout, so a participant from `x2` counts
 * as an attendee. Time zone and current time are passed in, which keeps the results independent of
 * the machine and the day.
 */
import dayjs from 'dayjs';
import { expect, it } from 'vitest';
import { isDecidedOtherwise } from './latestMeeting.ts';
import { groupByStatus, searchMeetings, splitMeetings } from './list/meetingListRules.ts';
import { awaitsExhibitor, sidesOf } from './participants.ts';
import { sendAgainRule } from './sendAgainRule.ts';
import { attendee, attendeeRequest, member, ownRequest, slotAt } from './testMeetings.ts';

/**
 * Undefined stays undefined, so a missing list fails a comparison instead of passing for an empty
 * one.
 */
const ids = (meetings: readonly { id: string }[] | undefined) => meetings?.map(({ id }) => id);
/**
 * Has an exhibitor account, but with another exhibitor: having an account is not enough to be on
 * the team of `x1`.
 */
const rival = member('b1', { isOwner: true, exhibitorAccount: { exhibitorId: 'x2' } });

it.each([
  ["an attendee's request", attendeeRequest('m'), true],
  ["another exhibitor's request", ownRequest('m', { meetingPersons: [rival] }), true],
  ['an accepted request', { ...attendeeRequest('m'), status: 'Accepted' as const }, false],
  ["the exhibitor's own request", ownRequest('m'), false],
  ['a request without an owner', ownRequest('m', { meetingPersons: [attendee()] }), false],
])('tells whether %s waits for the exhibitor', (_name, meeting, expected) => {
  expect(awaitsExhibitor(meeting, 'x1')).toBe(expected);
});

// The hour is the slot chosen in the form. On that day Paris is two hours ahead of UTC, so 12:00Z
// is the chosen 14:00 and no conflict. Without a chosen slot, an acceptance doesn't stop a change
// of the team, but a cancellation does.
it.each([
  ['is still open', {}, '14', false],
  ['was accepted for the same time', { status: 'Accepted', ...slotAt('14') }, '14', false],
  [
    'was accepted for that time in UTC',
    { status: 'Accepted', startDate: '2030-05-01T12:00:00Z' },
    '14',
    false,
  ],
  ['was accepted for another time', { status: 'Accepted', ...slotAt('09') }, '14', true],
  ['was accepted for an unknown time', { status: 'Accepted' }, '14', true],
  ['was accepted by the attendee, while its team changes', { status: 'Accepted' }, undefined, false],
  ['was canceled', { status: 'Canceled' }, undefined, true],
] as const)('tells whether a meeting that %s is decided otherwise', (_name, changes, hour, expected) => {
  const shown = attendeeRequest('m');
  expect(isDecidedOtherwise(shown, { ...shown, ...changes }, hour && slotAt(hour), 'Europe/Paris')).toBe(
    expected,
  );
});

it('lists mandatory members before optional ones, each by last name', () => {
  // The optional member comes first and c before b, so that neither rule is met by the input
  // order.
  const meetingPersons = [member('a', { isOptional: true }), member('c'), rival, member('b')];
  const { attendees, team } = sidesOf(ownRequest('m', { meetingPersons }), 'x1');
  expect([ids(attendees), ids(team)]).toEqual([['mp-b1'], ['mp-b', 'mp-c', 'mp-a']]);
});

it('orders meetings by status, then by start, with undated ones last', () => {
  const { meetings, meetingsToValidate } = splitMeetings(
    [
      ownRequest('undated', { status: 'Accepted' }),
      ownRequest('canceled', { status: 'Canceled', ...slotAt('08') }),
      ownRequest('late', { status: 'Accepted', ...slotAt('07'), timeslots: [slotAt('15')] }),
      attendeeRequest('waiting'),
      ownRequest('requested'),
      ownRequest('early', { status: 'Accepted', ...slotAt('10') }),
    ],
    'x1',
  );
  const grouped = groupByStatus(meetings);
  expect(ids(meetingsToValidate)).toEqual(['waiting']);
  expect(ids(grouped.meetings)).toEqual(['early', 'late', 'undated', 'requested', 'canceled']);
  // The keys have another order than the statuses in the list above, so one can't stand for the
  // other.
  expect([...grouped.meetingsByStatus.keys()]).toEqual(['Canceled', 'Accepted', 'Requested']);
});

// Accents and case don't count, and one matching word is enough. A hyphen inside a word joins it,
// so "Lefevre-Etage" finds nothing, while a dash between spaces separates two words. Blank text
// finds everything.
it.each([
  ['Lefevre, ', ['Doors']],
  ['Lefevre-Etage', []],
  ['Lefevre – Etage', ['Doors', 'Etage']],
  ['nothing ÉTAGE', ['Etage']],
  ['  ', ['Doors', 'Etage']],
  ['nothing', []],
])('searches for "%s"', (text, expected) => {
  const meetings = [ownRequest('Doors'), ownRequest('Etage', { meetingPersons: [] })];
  expect(ids(searchMeetings(meetings, text))).toEqual(expected);
});

// Without a delay the wait is 72 hours: 48 hours after the creation, 24 are left. A reminder
// restarts it, so one sent an hour ago leaves 71, however old the request is.
it.each([
  // Hours since the creation and since the last contact, the delay in minutes, then the hours left to wait.
  [48, null, undefined, 24],
  [72, null, 0, 0],
  [96, 1, undefined, 71],
  [48, 1, undefined, 71],
  [3, 2, 60, 0],
])('sends again %s h after the request and %s h after a reminder', (created, contacted, delay, wait) => {
  const now = dayjs('2030-05-10T12:00:00Z');
  const ago = (hours: number | null) => (hours === null ? null : now.subtract(hours, 'hour').toISOString());
  const rule = sendAgainRule(
    { meetingCreationDate: ago(created), lastContactDate: ago(contacted) },
    delay,
    'Europe/Paris',
    now.valueOf(),
  );
  // A missing `allowedFrom` counts as no wait.
  expect([rule.isAllowed, rule.allowedFrom?.diff(now, 'hour') ?? 0]).toEqual([wait === 0, wait]);
});
