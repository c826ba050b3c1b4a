// @vitest-environment jsdom
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { openApp } from '#app/testing/renderInApp.tsx';
import type { Exhibitor } from '#app/types/records.ts';
import { at, idsOf } from '../testing/fakeContent.ts';
import { getAffiliated } from './exhibitorsData.ts';
import { fillTargetPage } from './itemPath.ts';
import { toStubs } from './relations.ts';
import {
  filterSessions,
  getComingSessions,
  getSessionSurvey,
  getSessionsByIds,
  isAllowed,
} from './sessionHelpers.ts';
import { getEventThemeSpeakers } from './speakersData.ts';

/**
 * The language in which session titles are read when two sessions have to be ordered by title.
 */
const english = { currentLanguageCode: 'en' };
/**
 * Nobody is signed in, so `isAllowed` gets no person and drops each session that names an
 * audience.
 */
const visitor = { currentUser: null, checked: true };

// An absent or empty `forKinds` admits everybody, even without a person. Otherwise one shared kind
// is enough: `['vip', 'speaker']` against `['press', 'vip']` meets on `vip`.
it.each([
  [undefined, undefined, true],
  [[], undefined, true],
  [['vip'], undefined, false],
  [['vip'], { kinds: [] }, false],
  [['vip'], { kinds: ['press'] }, false],
  [['vip', 'speaker'], { kinds: ['press', 'vip'] }, true],
])('a session for %j is allowed for %j: %s', (forKinds, person, expected) => {
  expect(isAllowed({ forKinds }, person)).toBe(expected);
});

describe('sessions', () => {
  // Stored out of order on purpose, and shared by the tests below. `moon` has an end but no start,
  // so it sorts by title among the undated ones. The lower-case `apple` must still come before
  // `Moon`, which a plain comparison of character codes would reverse. The survey id `gone`
  // matches no survey.
  const sessions = [
    { id: 'zebra', title: { en: 'Zebra' } },
    { id: 'late', timeslots: at('14:00', '15:00'), surveyId: 'gone' },
    { id: 'apple', title: { en: 'apple' } },
    { id: 'vip', forKinds: ['vip'] },
    { id: 'moon', title: { en: 'Moon' }, timeslots: [{ endDate: '2999-01-01T00:00:00' }] },
    { id: 'early', timeslots: at('09:00', '10:00'), surveyId: 'own' },
  ];

  // The reference time is one minute after `early` ends at 10:00, so only that session goes.
  // Sessions without an end, such as `apple`, are never over, and `vip` is missing from both rows
  // because of its audience.
  it.each([
    [true, ['early', 'late', 'apple', 'moon', 'zebra']],
    [false, ['late', 'apple', 'moon', 'zebra']],
  ])('come by date, then by title; with those that are over: %s', (showAll, expected) => {
    expect(
      idsOf(getComingSessions(english, visitor, sessions, showAll, '2026-06-12T10:01:00', undefined)),
    ).toEqual(expected);
  });

  it.each([
    ['09:59', ['early', 'late', 'apple', 'moon', 'zebra']],
    ['10:01', ['late', 'apple', 'moon', 'zebra']],
  ])("are over by the event's clock, wherever the device is: at %s", async (time, expected) => {
    // The app opens before the clock is moved, so its start-up runs on the real time.
    const { eventData } = await openApp({ eventData: { sessions } });
    // Registered before the clock changes, so that a failed assertion cannot leave the false time
    // to later tests.
    onTestFinished(() => void vi.useRealTimers());
    // The explicit offset fixes one instant whatever the zone of the machine that runs the test.
    vi.setSystemTime(`2026-06-12T${time}:00+02:00`);
    const everywhere = toStubs(sessions.map(({ id }) => id));
    // The last argument is `onlyComing`. With no reference date after it, the faked `Date.now()`
    // decides what is over.
    expect(idsOf(getSessionsByIds(english, visitor, everywhere, eventData, true))).toEqual(expected);
  });

  it('keep the audience rule and the date order when chosen by id or by a filter', async () => {
    const { eventData } = await openApp({ eventData: { sessions } });
    // `unknown` resolves to no record and `vip` fails the audience rule. `late` is asked for first
    // but comes second, by date.
    const stubs = toStubs(['late', 'unknown', 'vip', 'early']);
    expect(idsOf(getSessionsByIds(english, visitor, stubs, eventData))).toEqual(['early', 'late']);
    // The limit applies after the sorting: the first three of five visible sessions, not the first
    // three stored.
    expect(idsOf(filterSessions(visitor, english, eventData, null, null, null, { maxItems: 3 }))).toEqual([
      'early',
      'late',
      'apple',
    ]);
  });

  it('have their own survey or the default one, once they have started', async () => {
    // The event's default survey comes first, so a lookup that ignored the scope would wrongly
    // pick it for a session.
    const surveys = [
      { id: 'event', scope: 'Event', isDefault: true },
      { id: 'own' },
      { id: 'default', scope: 'Session', isDefault: true },
    ];
    const { eventData } = await openApp({ eventData: { surveys } });
    onTestFinished(() => void vi.useRealTimers());
    const surveysAt = (time: string) => {
      vi.setSystemTime(`2026-06-12T${time}:00+02:00`);
      // Follows the order of `sessions`, where `late` precedes `early`; hence `default` before
      // `own` below.
      return sessions.map((session) => getSessionSurvey(eventData, session)?.id).filter(Boolean);
    };
    // A survey opens at the very minute of the start and stays after the end: `early` still has
    // its own at 14:00. Sessions without a start never get one.
    expect(['08:59', '09:00', '14:00'].map(surveysAt)).toEqual([[], ['own'], ['default', 'own']]);
  });
});

// Direct affiliates come first, then the parent, then the siblings without the exhibitor itself.
// `parent` has no parent of its own, so its flags add nothing, and its grandchild `child` is left
// out.
it.each([
  ['parent', true, true, ['b', 'c']],
  ['b', false, false, ['child']],
  ['b', true, false, ['child', 'parent']],
  ['b', true, true, ['child', 'parent', 'c']],
])('the affiliates of %s, with its parent %s and siblings %s', async (id, parent, siblings, expected) => {
  const exhibitors = [
    { id: 'parent' },
    { id: 'b', affiliatedToId: 'parent' },
    { id: 'c', affiliatedToId: 'parent' },
    { id: 'child', affiliatedToId: 'b' },
    { id: 'stranger' },
  ];
  const { eventData } = await openApp({ eventData: { exhibitors } });
  const exhibitor = eventData.exhibitors.findOne({ id }) as Exhibitor;
  expect(idsOf(getAffiliated(exhibitor, parent, siblings, eventData))).toEqual(expected);
});

// `gone` has no record and `other` speaks only outside the theme. `Éluard` must precede `Zola`,
// although its first letter has the higher character code.
it("lists a theme's speakers once each, by last name, those without one first", async () => {
  const { eventData } = await openApp({
    eventData: {
      speakers: [
        { id: 'z', lastname: 'Zola' },
        { id: 'nameless' },
        { id: 'e', lastname: 'Éluard' },
        { id: 'other' },
      ],
      sessions: [
        { id: 's1', eventThemes: toStubs(['t']), speakers: toStubs(['z', 'gone']) },
        { id: 's2', eventThemes: toStubs(['t']), speakers: toStubs(['nameless', 'e']) },
        { id: 's3', speakers: toStubs(['other']) },
      ],
    },
  });
  expect(idsOf(getEventThemeSpeakers({ id: 't' }, eventData))).toEqual(['nameless', 'e', 'z']);
});

// Values are encoded, so the `&` of `R&D` cannot start a new query parameter. A placeholder
// without a value becomes empty text, not the word "undefined".
it.each([
  ['theme/{id}', 'theme/t1'],
  ['sessions?theme={entity.key}&user={user.id}', 'sessions?theme=R%26D&user=p1'],
  ['{entityKind}/{entity.missing}', 'Session/'],
])('fills the target page %s', (targetPage, expected) => {
  expect(
    fillTargetPage(targetPage, { entityKind: 'Session', user: { id: 'p1' } }, { id: 't1', key: 'R&D' }),
  ).toBe(expected);
});
