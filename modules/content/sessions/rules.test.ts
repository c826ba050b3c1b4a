/*
 * Checks the pure rules behind the agenda buttons and the live links, without rendering anything.
 * Each table row states only what differs from a base case, which the test body spreads first so
 * that the row wins. The rows also fix the precedence between rules, so reordering the conditions
 * in the rule functions can break them.
 */
import { expect, it } from 'vitest';
import type { Session } from '#app/types/records.ts';
import { at } from '../testing/fakeContent.ts';
import { type DetailButtonInputs, getDetailButton, getItemButton } from './agendaButtonRules.ts';
import { getLiveLinks } from './liveLinks.ts';

/**
 * The base session has free places and runs from 10:00 to 11:00; the overlap rows below are chosen
 * around that slot.
 */
const workshop: Session = { id: 'a', quota: 10, placesAvailable: 7, timeslots: at('10:00', '11:00') };
const full = { ...workshop, placesAvailable: 0 };
/**
 * Its id differs from the workshop's, so it can block the workshop but never count as the workshop
 * itself. Passing null makes it an open session, without a quota.
 */
const other = (start: string, end: string, quota: number | null = 5) => ({
  id: 'b',
  quota,
  timeslots: at(start, end),
});

// The comparison is strict on both sides. A slot from 10:30 to 11:30 overlaps, since 10:00 is
// before 11:30 and 10:30 before 11:00; one that starts at 11:00 only touches, since 11:00 isn't
// before 11:00.
it.each<[string, Partial<DetailButtonInputs>, string | undefined]>([
  ['a free session', {}, 'add'],
  ['a session for all', { session: { ...workshop, isForAllAttendees: true } }, undefined],
  ['a pending call', { isBusy: true, agenda: [workshop] }, 'loading'],
  ['a full session in the agenda', { session: full, agenda: [full] }, 'remove'],
  ['a full session', { session: full }, 'full'],
  ['a quota of 0', { session: { ...full, quota: 0 } }, 'full'],
  ['a refusal as full', { refusal: 'full' }, 'full'],
  ['a refusal as occupied', { refusal: 'occupied' }, 'occupied'],
  ['an overlap', { agenda: [other('10:30', '11:30')] }, 'occupied'],
  ['sessions that only touch', { agenda: [other('11:00', '12:00'), other('09:00', '10:00')] }, 'add'],
  [
    'a slot without an end',
    { agenda: [{ ...other('10:30', '11:30'), timeslots: [{ startDate: '2026-06-12T10:30:00' }] }] },
    'add',
  ],
  ['an overlap with an open session', { agenda: [other('10:30', '11:30', null)] }, 'add'],
  [
    'an open session that overlaps',
    { session: { ...workshop, quota: null }, agenda: [other('10:30', '11:30')] },
    'add',
  ],
  ['an event that is over', { isEventOver: true }, undefined],
  ['an own session of an event that is over', { isEventOver: true, agenda: [workshop] }, 'occupied'],
])('the detail button for %s', (_case, inputs, expected) => {
  const defaults = { session: workshop, agenda: [], isEventOver: false, isBusy: false, refusal: undefined };
  expect(getDetailButton({ ...defaults, ...inputs })).toBe(expected);
});

// A quota of 0 counts as no quota here, so the session can be added, while the detail button calls
// the same session full. A session for all ignores whether the user is registered.
it.each([
  [workshop, false, 'add', 'register'],
  [full, false, 'full', undefined],
  [full, true, 'remove', 'unregister'],
  [{ ...full, quota: 0 }, false, 'add', 'register'],
  [{ ...workshop, isForAllAttendees: true }, true, 'forallattendees', undefined],
  [{ ...full, isForAllAttendees: true }, false, 'full', undefined],
])('the item button, case %#', (session, isRegistered, label, action) => {
  const button = getItemButton(session, isRegistered);
  expect([button.label, button.action]).toEqual([label, action]);
});

// Speakers get manage and wall even for an inactive draft, and only join depends on isActive.
// Other viewers need a published session and must pass the sign-in and registration conditions.
it.each([
  [{}, {}, ['join']],
  [{ isActive: false }, {}, []],
  [{ status: 'Draft' }, {}, []],
  [{}, { isSignedIn: false }, []],
  [{ allowAnonymous: true }, { isSignedIn: false }, ['join']],
  [{ onlyForRegistered: true }, {}, []],
  [{ onlyForRegistered: true }, { isRegistered: true }, ['join']],
  [{ status: 'Draft', isActive: false }, { isSpeaker: true }, ['manage', 'wall']],
  [{ onlyForRegistered: true }, { isSpeaker: true }, ['join', 'manage', 'wall']],
] as const)('a running live session with %j offers the viewer %j %j', (live, viewer, expected) => {
  const attendee = { isSignedIn: true, isSpeaker: false, isRegistered: false };
  expect(getLiveLinks({ status: 'Published', isActive: true, ...live }, { ...attendee, ...viewer })).toEqual(
    expected,
  );
});
