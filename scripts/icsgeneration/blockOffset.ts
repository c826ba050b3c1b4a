/** Wall-clock times are dates whose UTC fields hold the local time. */

const weekdays = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];
const observancePattern =
  /DTSTART:\d{8}T(\d\d)(\d\d).*?BYDAY=(-?\d)(\w\w);BYMONTH=(\d+).*?TZOFFSETTO:([+-])(\d\d)(\d\d)/g;

/** The day of the month of its nth weekday; -1 is the last one. `month` counts from 1. */
function nthWeekday(year: number, month: number, ordinal: number, weekday: number): number {
  const earliest = ordinal > 0 ? ordinal * 7 - 6 : new Date(Date.UTC(year, month, 0)).getUTCDate() - 6;
  return earliest + ((weekday - new Date(Date.UTC(year, month - 1, earliest)).getUTCDay() + 7) % 7);
}

/** The offset in minutes that a calendar program reads from a VTIMEZONE block for a wall-clock time. */
export function blockOffset(block: readonly string[], wallClock: Date): number | undefined {
  const thisYear = wallClock.getUTCFullYear();
  const changes = [...block.join(' ').matchAll(observancePattern)].flatMap(
    ([, hour, minute, ordinal, weekday = '', month, sign, hours, minutes]) =>
      [thisYear - 1, thisYear].map((year) => {
        const day = nthWeekday(year, Number(month), Number(ordinal), weekdays.indexOf(weekday));
        return {
          time: Date.UTC(year, Number(month) - 1, day, Number(hour), Number(minute)),
          offset: (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes)),
        };
      }),
  );
  return changes.sort((a, b) => a.time - b.time).findLast(({ time }) => time <= wallClock.getTime())?.offset;
}
