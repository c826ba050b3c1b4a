/*
 * Checks how an event's date text and time zone become an instant and a text with an offset. Both
 * functions get the same input, and the instant must equal the parsed text, so the two conversions
 * can't drift apart.
 */
import { expect, test } from 'vitest';
import { eventInstant, knownTimeZone, withZoneOffset } from './eventTime.ts';

// The skipped 02:30 takes the earlier offset, +01:00, which is 01:30 UTC; clocks then already show
// 03:30+02:00. The repeated 02:30 also takes the earlier offset, there +02:00.
test.each([
  ['in winter', '2030-01-14T09:00:00', 'Europe/Paris', '2030-01-14T09:00:00+01:00'],
  ['with its own offset', '2030-05-14T09:00:00Z', 'Europe/Paris', '2030-05-14T11:00:00+02:00'],
  ['without a time', '2030-05-14', 'America/St_Johns', '2030-05-14T00:00:00-02:30'],
  ['in UTC', '2030-01-14T09:00:00.0000000', 'Europe/London', '2030-01-14T09:00:00Z'],
  ['just before the clocks change', '2030-03-31T01:59:00', 'Europe/Paris', '2030-03-31T01:59:00+01:00'],
  ['that the clocks skip', '2030-03-31T02:30:00', 'Europe/Paris', '2030-03-31T03:30:00+02:00'],
  ['just after the clocks change', '2030-03-31T03:00:00', 'Europe/Paris', '2030-03-31T03:00:00+02:00'],
  ['that occurs twice', '2030-10-27T02:30:00', 'Europe/Paris', '2030-10-27T02:30:00+02:00'],
  ['that is none', 'soon', 'Europe/Paris', undefined],
])('a date %s', (_case, date, timeZone, expected) => {
  expect(withZoneOffset(date, timeZone)).toBe(expected);
  // For "soon" the instant is NaN, which toBe can match because it compares with Object.is.
  expect(eventInstant(date, timeZone)).toBe(Date.parse(expected ?? ''));
});

test.each(['Europe/Pariss', 'Romance Standard Time', 'Moon/Tranquility', '', null])(
  "an event in the zone %j has none, so its dates are the device's",
  (timeZone) => {
    // The time part matters: Date.parse reads a date-time without an offset as local time, but a
    // bare date as UTC.
    const date = '2030-05-14T09:00:00';
    expect(knownTimeZone(timeZone)).toBeUndefined();
    expect(eventInstant(date, timeZone)).toBe(Date.parse(date));
    expect(withZoneOffset(date, timeZone)).toBe(date);
  },
);
