/*
 * Turns a recurrence into the one line that the calendar builder places in an event. A ready-made
 * rule is returned unchanged; otherwise the fields are checked first and then written in a fixed
 * order. The check and the writing treat falsy values alike, as not given, so what is skipped in
 * one leaves no trace in the other.
 */
import type { Recurrence } from '#modules/agenda/shared/icsTypes.ts';
import { compact } from './eventDates.ts';

/**
 * The comparison is exact, so lower-case names are refused. Other frequencies, such as HOURLY, can
 * only be passed in a ready-made rule.
 */
const frequencies = ['YEARLY', 'MONTHLY', 'WEEKLY', 'DAILY'];
const dayCodes = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];

/**
 * Accepts numbers as well as text, which is why the value is made a string first. "x2" and "many"
 * yield NaN and are refused.
 */
const startsWithInteger = (value: number | string) => !Number.isNaN(Number.parseInt(String(value), 10));

/**
 * Returns the first problem found, or undefined if there is none; it never throws itself. A
 * missing frequency becomes the empty string and fails the first check, while missing days become
 * an empty list and pass.
 */
function findProblem({ freq = '', until, interval, count, byday = [] }: Recurrence): string | undefined {
  if (!frequencies.includes(freq)) {
    return "frequency must be provided and be one of the following: 'YEARLY', 'MONTHLY', 'WEEKLY', or 'DAILY'";
  }
  // An empty `until` is skipped, as are an interval or a count of 0 below: they mean that the part
  // is left out.
  if (until && Number.isNaN(Date.parse(until))) return "'until' must be a valid date string";
  if (interval && !startsWithInteger(interval)) return "'interval' must be an integer";
  if (count && !startsWithInteger(count)) return "'count' must be an integer";
  // Has to come before the next two checks: a text such as "MO" has a length but no `some`, and
  // would fail there with an unrelated TypeError. null is refused here too, since the default
  // covers only undefined.
  if (!Array.isArray(byday)) return "'byday' must be an array";
  // Counts entries before duplicates are removed, so eight times the same day is refused.
  if (byday.length > 7) return "'byday' array must not be longer than the 7 days in a week";
  if (byday.some((code) => !dayCodes.includes(code))) {
    return "'byday' values must include only the following: 'SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'";
  }
  return undefined;
}

/** Throws when the recurrence is invalid. */
export function recurrenceLine(recurrence: Recurrence): string {
  // Wins over all other fields, which are then neither checked nor written. An empty string counts
  // as absent.
  if (recurrence.rrule) return recurrence.rrule;
  const problem = findProblem(recurrence);
  // addEvent calls this before it stores anything, so the error reaches its caller with the
  // calendar unchanged.
  if (problem) throw new Error(`Recurrence rrule ${problem}`);
  const { freq, until, interval, count, byday } = recurrence;
  // Parts that were not given are falsy and are filtered out before joining. `until` keeps only
  // its day in UTC: 2026-07-01T15:00Z gives 20260701T150000, of which the first eight characters
  // remain, and so UNTIL=20260701T000000Z. The Set removes repeated days and keeps their first
  // order, so MO, FR, MO becomes MO,FR.
  return [
    `rrule:FREQ=${freq}`,
    until && `UNTIL=${compact(new Date(until)).slice(0, 8)}T000000Z`,
    interval && `INTERVAL=${interval}`,
    count && `COUNT=${count}`,
    byday?.length && `BYDAY=${[...new Set(byday)].join(',')}`,
  ]
    .filter(Boolean)
    .join(';');
}
