/*
 * Checks the earliest start proposed for a meeting, before, during and after a two-day event, with
 * event dates that do or don't carry an offset.
 */
import { expect, it } from 'vitest';
import type { EventDetail } from '#app/types/records.ts';
import { earliestStart } from './slotRules.ts';

// 08:05Z is 10:05 in Paris, hence 10:15, but in UTC the event has not begun, hence 09:00. 21:50Z
// rolls over to midnight.
it.each([
  ['2030-05-01T06:00:00Z', 'Europe/Paris', '2030-05-01T09:00'],
  ['2030-05-01T08:05:00Z', 'Europe/Paris', '2030-05-01T10:15'],
  ['2030-05-01T08:05:00Z', 'UTC', '2030-05-01T09:00'],
  ['2030-05-01T21:50:00Z', 'Europe/Paris', '2030-05-02T00:00'],
  ['2030-05-02T16:50:00Z', 'Europe/Paris', undefined],
])('proposes no start in the past: at %s in %s from %s', (now, timeZone, start) => {
  const event = { startDate: '2030-05-01T09:00:00', endDate: '2030-05-02T18:00:00', timeZone };
  const withOffsets = {
    timeZone,
    startDate: '2030-05-01T09:00:00+02:00',
    endDate: '2030-05-02T18:00:00+02:00',
  };
  const startOf = (detail: object) =>
    earliestStart(detail as EventDetail, Date.parse(now))?.format('YYYY-MM-DDTHH:mm');
  expect(startOf(event)).toBe(start);
  // The +02:00 offsets denote the same instants as the plain dates in Paris only, so the UTC row
  // skips this check.
  if (timeZone === 'Europe/Paris') expect(startOf(withOffsets)).toBe(start);
});
