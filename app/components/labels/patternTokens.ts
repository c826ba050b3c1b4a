import type { Dayjs, PluginFunc } from 'dayjs';
import { knownTimeZone } from '#app/helpers/eventTime.ts';

/**
 * The tokens of organisers' date patterns that dayjs has in six plug-ins only: those would take several times as much of
 * the start-up scripts, and name the time zone of the device.
 */

interface WeekRule {
  weekStart?: number;
  /** The day of January that is always in the first week. */
  yearStart?: number;
}

type LocalDate = Dayjs & { $locale(): WeekRule & { ordinal(value: number, unit?: 'W'): string } };

const isoRule: WeekRule = { weekStart: 1, yearStart: 4 };

let eventZone: string | undefined;

/** Dates in patterns are those of the event. */
export function setPatternZone(timeZone: string | null | undefined): void {
  eventZone = knownTimeZone(timeZone);
}

function zoneName(date: Dayjs, timeZoneName: 'short' | 'long'): string | undefined {
  const format = new Intl.DateTimeFormat('en', { timeZone: eventZone, timeZoneName });
  return format.formatToParts(date.valueOf()).find(({ type }) => type === 'timeZoneName')?.value;
}

function weekOf(date: Dayjs, { weekStart = 0, yearStart = 1 }: WeekRule): { year: number; week: number } {
  // The week counts for the year that this day is in.
  const decisiveDay = date.subtract((date.day() - weekStart + 7) % 7, 'day').add(7 - yearStart, 'day');
  const year = decisiveDay.year();
  return { year, week: Math.ceil((decisiveDay.diff(`${year}-01-01`, 'day') + 1) / 7) };
}

function resolve(token: string, date: LocalDate): string | number {
  const locale = date.$locale();
  const padded = (value: number) => String(value).padStart(token.length, '0');
  switch (token) {
    case 'Q':
      return Math.ceil((date.month() + 1) / 3);
    case 'Do':
      return locale.ordinal(date.date());
    case 'k':
    case 'kk':
      return padded(date.hour() || 24);
    case 'X':
      return date.unix();
    case 'x':
      return date.valueOf();
    case 'z':
    case 'zzz':
      return `[${zoneName(date, token === 'z' ? 'short' : 'long')}]`;
    case 'wo':
      return locale.ordinal(weekOf(date, locale).week, 'W');
    case 'w':
    case 'ww':
      return padded(weekOf(date, locale).week);
    case 'W':
    case 'WW':
      return padded(weekOf(date, isoRule).week);
    case 'gggg':
      return weekOf(date, locale).year;
    case 'GGGG':
      return weekOf(date, isoRule).year;
    default:
      return token;
  }
}

export const patternTokens: PluginFunc = (_options, { prototype }) => {
  const { format } = prototype;
  prototype.format = function (this: LocalDate, pattern) {
    const filled = this.isValid()
      ? pattern?.replace(/\[[^\]]*\]|Q|Do|kk?|X|x|zzz|z|wo|ww?|WW?|gggg|GGGG/g, (token) =>
          String(resolve(token, this)),
        )
      : pattern;
    return format.call(this, filled);
  };
};
