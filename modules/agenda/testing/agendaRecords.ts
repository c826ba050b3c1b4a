/*
 * Builds the sessions, registrations and meetings that agenda tests work on. Dates go through
 * june, which writes local times without an offset, and slot derives an end from its start, so a
 * record needs just a day and a time. In session and meeting, `more` is spread last and replaces
 * whole fields, timeslots included.
 */
import dayjs from 'dayjs';
import type { Meeting, RegisteredSession, Session } from '#app/types/records.ts';

/** Records of an event from 12 to 14 June. The user is "p1". */

export const june = (day: number, time = '00:00') =>
  dayjs(`2026-06-${day}T${time}`).format('YYYY-MM-DDTHH:mm:ss');

export const juneEvent = { title: 'Fair', startDate: june(12, '09:00'), endDate: june(14, '18:00') };

/** Half an hour. */
export const slot = (day: number, time: string) => ({
  startDate: june(day, time),
  endDate: dayjs(june(day, time)).add(30, 'minute').format('YYYY-MM-DDTHH:mm:ss'),
});

/**
 * For example, session('a', 12, '09:00') runs from 2026-06-12T09:00:00 to 2026-06-12T09:30:00.
 */
export const session = (id: string, day: number, time: string, more: Partial<Session> = {}): Session => ({
  id,
  title: { en: id },
  timeslots: [{ ...slot(day, time), room: { name: 'Hall' } }],
  ...more,
});

export const registered = (...ids: string[]): RegisteredSession[] =>
  ids.map((sessionId) => ({ sessionId, personId: 'p1', status: 'Active' }));

const people = [
  { id: 'p1', firstname: 'Ada', lastname: 'Byron', company: 'A' },
  { id: 'p2', firstname: 'Bob', lastname: 'Roe', company: 'B' },
];

/**
 * Besides two accepted people, a third participant has neither a person record nor a status.
 */
export const meeting = (id: string, day: number, time: string, more: Partial<Meeting> = {}): Meeting => ({
  id,
  title: id,
  status: 'Accepted',
  timeslots: [{ ...slot(day, time), roomName: 'Café' }],
  meetingPersons: [
    ...people.map((person) => ({ id: person.id, personId: person.id, person, status: 'Accepted' as const })),
    { id: 'unknown', personId: 'unknown' },
  ],
  ...more,
});
