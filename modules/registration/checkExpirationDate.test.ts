/*
 * Checks the closing rule to the exact minute, passing the current time in so that the outcome
 * does not depend on the day the tests run.
 */
import { expect, it } from 'vitest';
import { checkExpirationDate } from './checkExpirationDate.ts';

const tokyo = { endDate: '2026-05-06T18:00:00', timeZone: 'Asia/Tokyo' };

// Tokyo is nine hours ahead of UTC, so an end at 18:00 there is 09:00Z. The closing minute lasts
// until 09:00:59.999Z, and 09:01:00Z is the first closed instant.
it.each([
  ['the last instant of the closing minute', tokyo, undefined, '2026-05-06T09:00:59.999Z', false],
  ['the next minute', tokyo, undefined, '2026-05-06T09:01:00Z', true],
  ['an earlier limit', tokyo, '2026-05-01T12:00:00', '2026-05-01T03:01:00Z', true],
  ['a limit after the end', tokyo, '2026-06-01T12:00:00', '2026-05-20T00:00:00Z', false],
  ['the device’s zone, open', {}, '2026-05-01T12:00:00', '2026-05-01T12:00:30', false],
  ['the device’s zone, closed', {}, '2026-05-01T12:00:00', '2026-05-01T12:01:00', true],
  ['no closing', {}, undefined, '2099-01-01T00:00:00Z', false],
  ['an unreadable limit', tokyo, 'soon', '2026-05-01T00:00:00Z', false],
])('%s', (_name, event, date, now, isClosed) => {
  expect(checkExpirationDate(event, { date }, Date.parse(now))).toBe(isClosed);
});
