/*
 * Runs raw records through the shapes and compares them with what the declared types allow. Each
 * row of the table names a case and gives its shape, the record as received and the expected
 * result. One test body then checks every row in each form a response can take: a single record, a
 * list, and a page under `data` or `page`.
 */
import { expect, it } from 'vitest';
import { withShape } from './declaredShapes.ts';
import { meeting } from './meetingShape.ts';
import { event, exhibitor, person, session, theme } from './recordShapes.ts';

const slot = { startDate: '2026-06-12T09:00:00', endDate: '2026-06-12T10:00:00' };
/**
 * Values that would not fit fields such as a session's `title` or `timeslots`. A person declares
 * none of these names, so they must come back unchanged, even in a nested person.
 */
const answers = {
  speakers: 'Ada and Grace',
  participants: ['2', null],
  timeslots: 'mornings',
  startDate: 'soon',
  data: ['a'],
  title: { en: null },
};

// `toEqual` ignores undefined properties, so a declared field that was rejected is simply left out
// of the expectation. In the event row, times move to the event's zone: 22:30 UTC in May is 00:30
// the next day in Paris, and 12:00 at -04:00 is 18:00.
it.each([
  [
    'a person',
    person,
    {
      firstname: '\u202eAda',
      lastname: 'Lov\u2067elace',
      jobTitle: 7,
      company: {},
      mail: ['a'],
      photo: 'a.png',
    },
    { firstname: 'Ada', lastname: 'Lovelace', jobTitle: '7', photo: 'a.png' },
  ],
  ['the own fields of a person', person, answers, answers],
  [
    'the relations of a person',
    person,
    {
      kinds: 'vip',
      sessions: { id: 'opening' },
      exhibitorAccounts: [null, { person: answers, roles: null }],
    },
    { kinds: ['vip'], sessions: [{ id: 'opening' }], exhibitorAccounts: [{ person: answers }] },
  ],
  [
    'a session',
    session,
    {
      title: 7,
      description: { en: 'A', fr: 7, de: null },
      quota: '20',
      speakers: [{ id: 'ada' }, null],
      forKinds: null,
    },
    { title: '7', description: { en: 'A', fr: '7' }, quota: 20, speakers: [{ id: 'ada' }] },
  ],
  [
    'timeslots',
    session,
    {
      timeslots: [
        null,
        { ...slot, room: 'A' },
        'later',
        { startDate: 'soon', endDate: Date.UTC(2026, 5, 12, 9) },
      ],
    },
    { timeslots: [slot, { endDate: '2026-06-12T09:00:00.000Z' }] },
  ],
  ['an exhibitor', exhibitor, { name: 7, participants: 'two' }, { name: '7', participants: 'two' }],
  ['a theme', theme, { networkingdomains: [7, null], sessions: 'none' }, { networkingdomains: ['7'] }],
  [
    'a meeting',
    meeting,
    {
      startDate: '0001-01-01T00:00:00',
      endDate: '9999-12-31',
      meetingPersons: [{ person: { company: {} } }, null],
    },
    { meetingPersons: [{ person: {} }] },
  ],
  [
    'an event',
    event,
    {
      ...{
        timeZone: 'Europe/Paris',
        startDate: '2030-05-14T22:30:00Z',
        endDate: '2030-05-15T12:00:00-04:00',
      },
      configuration: {
        global: { supportedLanguages: ['en', null, 7] },
        speakers: { tasks: null },
        exhibitors: null,
      },
    },
    {
      ...{ timeZone: 'Europe/Paris', startDate: '2030-05-15T00:30:00', endDate: '2030-05-15T18:00:00' },
      configuration: { global: { supportedLanguages: ['en', '7'] }, speakers: {} },
    },
  ],
])('holds %s to the declared types', (_what, shape, record, expected) => {
  // Shapes change records in place, so each check needs a fresh copy. Without it, later checks
  // would receive cleaned records, and `answers`, which is both input and expectation, could
  // change on both sides.
  const copy = () => structuredClone(record);
  const hold = withShape(shape);
  expect(hold(copy())).toEqual(expected);
  expect(hold([copy()])).toEqual([expected]);
  expect(hold({ data: [copy()], totalCount: 1 })).toEqual({ data: [expected], totalCount: 1 });
  expect(hold({ page: [copy()], totalCount: 1 })).toEqual({ page: [expected], totalCount: 1 });
});
