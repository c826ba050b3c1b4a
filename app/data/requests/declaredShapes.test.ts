import { expect, it } from 'vitest';
import { withDeclaredShapes } from './declaredShapes.ts';

const slot = { startDate: '2026-06-12T09:00:00', endDate: '2026-06-12T10:00:00' };

it.each([
  [
    { title: 7, name: { en: 'Ada', fr: null }, mail: ['a'] },
    { title: '7', name: { en: 'Ada' } },
  ],
  [
    { firstname: '\u202eAda', lastname: 'Lov\u2067elace', jobTitle: 7 },
    { firstname: 'Ada', lastname: 'Lovelace', jobTitle: '7' },
  ],
  [{ startDate: 'soon', endDate: null, dueDate: '2026-06-12' }, { dueDate: '2026-06-12' }],
  [{ startDate: '0001-01-01T00:00:00', endDate: '0001-01-01' }, {}],
  [{ startDate: '2030-05-14', endDate: '9999-12-31T23:59:59.9999999' }, { startDate: '2030-05-14' }],
  [
    { timeZone: 'Europe/Paris', startDate: '2030-05-14T22:30:00Z', endDate: '2030-05-15T12:00:00-04:00' },
    { timeZone: 'Europe/Paris', startDate: '2030-05-15T00:30:00', endDate: '2030-05-15T18:00:00' },
  ],
  [
    { config: { blocs: [null, { id: 'b', content: [{ id: 'c', properties: { values: [null] } }, null] }] } },
    { config: { blocs: [{ id: 'b', content: [{ id: 'c', properties: { values: [null] } }] }] } },
  ],
  [
    { config: { template: { type: 'p', blocs: [null, { type: 'b', fields: [null, { name: 'title' }] }] } } },
    { config: { template: { type: 'p', blocs: [{ type: 'b', fields: [{ name: 'title' }] }] } } },
  ],
  [{ startDate: Date.UTC(2026, 5, 12, 9) }, { startDate: '2026-06-12T09:00:00.000Z' }],
  [
    { kinds: 'vip', forKinds: null, sessions: { id: 'opening' } },
    { kinds: ['vip'], sessions: [{ id: 'opening' }] },
  ],
  [{ timeslots: [null, slot, 'later'] }, { timeslots: [slot] }],
  [
    { speakers: [{ id: 'ada' }, null], sessions: 'none', kinds: ['vip', null] },
    { speakers: [{ id: 'ada' }], kinds: ['vip'] },
  ],
  [
    { person: { firstname: {}, photo: 'a.png' }, room: 'A' },
    { person: { photo: 'a.png' }, room: 'A' },
  ],
  [
    { recommandedContacts: [{ targetPerson: { company: {} } }, null] },
    { recommandedContacts: [{ targetPerson: {} }] },
  ],
  [{ event: { startDate: '2026-06-12', endDate: 'soon' } }, { event: { startDate: '2026-06-12' } }],
  [
    { diet: 7, configuration: { speakers: { useSpeakersCockpit: true } } },
    { diet: 7, configuration: { speakers: { useSpeakersCockpit: true } } },
  ],
])('holds %j to the declared types', (record, expected) => {
  const copy = () => structuredClone(record);
  expect(withDeclaredShapes(copy())).toEqual(expected);
  expect(withDeclaredShapes({ data: [copy()], totalCount: 1 })).toEqual({ data: [expected], totalCount: 1 });
  expect(withDeclaredShapes({ page: [copy()], totalCount: 1 })).toEqual({ page: [expected], totalCount: 1 });
});
