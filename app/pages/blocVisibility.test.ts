/*
 * Tests the rules that decide whether a bloc or a content is shown: dates, sign-in, registration,
 * app, conditions and schedule. `inEvent` builds the context, `isVisible` runs the rules on an
 * empty bloc, and fake timers set the current time.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { bloc, content, detail } from '#app/testing/fakeEvent.ts';
import type { PageDataContext } from '#app/types/pages.ts';
import type { EventDetail } from '#app/types/records.ts';
import type { CurrentUser, UserState } from '#app/types/state.ts';
import type { Bloc, BlocContent } from '#app/types/templates.ts';
import { filterBlocContent, filterBlocs } from './blocVisibility.ts';

const visitor: UserState = { currentUser: null, checked: true };
const signedIn = (isRegistered: boolean): UserState => ({
  checked: true,
  currentUser: { isRegistered } as CurrentUser,
});

/**
 * `event` is merged over the sample event, while `context` comes last and can replace whole
 * entries, such as the signed-out visitor.
 */
const inEvent = (event: Partial<EventDetail>, context: Partial<PageDataContext> = {}): PageDataContext => ({
  userstate: visitor,
  event: { ...detail, ...event },
  ...context,
});

// `vi.setSystemTime` needs the fake timers; real ones are restored after each test so that a set
// date does not leak into the next.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

const isVisible = (rules: Partial<Bloc>, context: PageDataContext) =>
  filterBlocs({ detail: context.event }, context, bloc('b', [], rules));

// The rows probe each limit to the second. Rule '0' holds before the start, '1' from start to end
// with both limits included, '2' after the end. The number 1 counts like '1', and an empty rule
// hides nothing.
describe('date rules of a bloc', () => {
  // The event runs from 9:00 to 18:00 Paris time, which is UTC+2.
  it.each<[string, string | number, boolean]>([
    ['2026-06-12T06:59:59Z', '0', true],
    ['2026-06-12T07:00:00Z', '0', false],
    ['2026-06-12T06:59:59Z', '1', false],
    ['2026-06-12T07:00:00Z', '1', true],
    ['2026-06-14T16:00:00Z', 1, true],
    ['2026-06-14T16:00:01Z', '1', false],
    ['2026-06-14T16:00:00Z', '2', false],
    ['2026-06-14T16:00:01Z', '2', true],
    ['2026-06-14T16:00:01Z', '3', true],
    ['2026-06-01T10:00:00Z', '4', true],
    ['2026-06-01T10:00:01Z', '4', false],
    ['2020-01-01T00:00:00Z', '', true],
  ])('at %s with rule %j: %s', (now, showblocbydate, expected) => {
    vi.setSystemTime(now);
    // The custom end is Paris time, so 12:00 is 10:00 UTC: rule '4' still shows the bloc at that
    // second and hides it one second later. The other rules ignore this date.
    const rules = { showblocbydate, customEndDate: '2026-06-01T12:00:00' };
    expect(isVisible(rules, inEvent({}))).toBe(expected);
  });

  it('uses the preview date instead of the current time', () => {
    vi.setSystemTime('2020-01-01T00:00:00Z');
    // The system clock is years before the event, so rule '1' can only hold if `customDate` is
    // used.
    const preview = inEvent({ fakeDate: true, customDate: '2026-06-13T12:00:00' });
    expect(isVisible({ showblocbydate: '1' }, preview)).toBe(true);
  });

  it('ignores the later rules when a date rule matches', () => {
    vi.setSystemTime('2026-06-13T12:00:00Z');
    // `disabledOnApp` alone hides a bloc in the app, as the table below shows; here the matching
    // date rule has already decided.
    const rules = { showblocbydate: '1', disabledOnApp: true };
    expect(isVisible(rules, inEvent({}, { isApp: true }))).toBe(true);
  });
});

// For the two `require` flags, false is a rule of its own: `requireConnexion: false` hides the
// bloc from signed-in users and `requireRegistration: false` from registered ones. Null sets no
// rule.
it.each<[Partial<Bloc & BlocContent>, PageDataContext, boolean]>([
  [{ disabled: true }, inEvent({}), false],
  [{ requireConnexion: true }, inEvent({}), false],
  [{ requireConnexion: true }, inEvent({}, { userstate: signedIn(false) }), true],
  [{ requireConnexion: false }, inEvent({}, { userstate: signedIn(false) }), false],
  [{ requireRegistration: true }, inEvent({}, { userstate: signedIn(false) }), false],
  [{ requireRegistration: false }, inEvent({}, { userstate: signedIn(false) }), true],
  [{ requireRegistration: false }, inEvent({}, { userstate: signedIn(true) }), false],
  [{ requireConnexion: null, requireRegistration: null }, inEvent({}), true],
  [{ disabledOnApp: true }, inEvent({}, { isApp: true }), false],
  [{ showOnlyOnApp: true }, inEvent({}, { isApp: true }), true],
  [{ showOnlyOnApp: true }, inEvent({}), false],
  [{ showIf: [{ name: 'event.tinyUrl', op: 'eq', val: 'demo' }] }, inEvent({}), true],
  [{ showIf: [{ name: 'event.tinyUrl', op: 'eq', val: 'other' }] }, inEvent({}), false],
])('%j applies to both blocs and contents', (rules, context, expected) => {
  expect(isVisible(rules, context)).toBe(expected);
  expect(filterBlocContent(context, content('c', 'text', rules))).toBe(expected);
});

it('shows a disabled bloc in a preview only', () => {
  // The visitor is signed out, so both rules would hide the bloc; `showhiddenbloc` overrides them
  // together.
  expect(isVisible({ disabled: true, requireConnexion: true }, inEvent({ showhiddenbloc: true }))).toBe(true);
});

it.each([
  [{ start: '2026-06-12T12:00:00' }, false],
  [{ start: '2026-06-12T11:59:59' }, true],
  [{ end: '2026-06-12T12:00:00' }, false],
  [{ start: '2026-06-01T00:00:00', end: '2026-06-12T12:00:01' }, true],
])('schedules a content: %j', (scheduled, expected) => {
  // 10:00 UTC is 12:00 in Paris, the very time used in the rows. Both limits are exclusive: a
  // start or end equal to the current time hides the content, and one second either way shows it.
  vi.setSystemTime('2026-06-12T10:00:00Z');
  expect(filterBlocContent(inEvent({}), content('c', 'text', { scheduled }))).toBe(expected);
});
