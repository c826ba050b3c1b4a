/*
 * Checks that the dates of sessions and meetings are rewritten to the event's wall clock, in
 * several forms of response. One table of dates runs through a bare list, a page, a record with
 * nested sessions and a meeting under `data`. A slot without a record around it must come back
 * unchanged.
 */
import { expect, it } from 'vitest';
import { onEventClock } from './onEventClock.ts';

const paris = 'Europe/Paris';
const slotFrom = (startDate: string) => ({ startDate, endDate: '2026-06-12T12:00:00' });

it.each([
  ['without an offset', '2026-06-12T10:00:00', paris, '2026-06-12T10:00:00'],
  ['in UTC', '2026-06-12T08:00:00.000Z', paris, '2026-06-12T10:00:00'],
  ['with the offset of the event', '2026-06-12T10:00:00+02:00', paris, '2026-06-12T10:00:00'],
  ['with another offset', '2026-06-12T04:00:00-04:00', paris, '2026-06-12T10:00:00'],
  ['on the next day there', '2026-06-12T23:00:00Z', paris, '2026-06-13T01:00:00'],
  ['of an event without a zone', '2026-06-12T10:00:00+02:00', '', '2026-06-12T10:00:00'],
])('reads a date %s by the clocks of the event', (_case, date, timeZone, expected) => {
  // Built anew for each call, because the conversion changes its argument in place.
  const session = () => ({ id: 's', timeslots: [slotFrom(date)] });
  const read = { id: 's', timeslots: [slotFrom(expected)] };
  expect(onEventClock([session()], timeZone)).toEqual([read]);
  expect(onEventClock({ page: [session()], totalCount: 1 }, timeZone)).toEqual({
    page: [read],
    totalCount: 1,
  });
  expect(onEventClock({ id: 'p', sessions: [session()] }, timeZone)).toEqual({ id: 'p', sessions: [read] });
  // Besides an id, the key `meetingPersons` must be present, even as null, for the record's own
  // dates to be converted.
  const meeting = { id: 'm', meetingPersons: null, ...slotFrom(date) };
  expect(onEventClock({ data: [meeting] }, timeZone)).toEqual({
    data: [{ ...meeting, ...slotFrom(expected) }],
  });
  // They are sent back when one is chosen.
  const offered = { timeslots: [slotFrom(date)] };
  expect(onEventClock(structuredClone(offered), timeZone)).toEqual(offered);
});
