import dayjs, { type Dayjs } from 'dayjs';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import { isRealDate } from '#app/helpers/eventTime.ts';
import type { I18nState } from '#app/types/texts.ts';
import { patternTokens } from './patternTokens.ts';

/** Localised date formatting. Organisers' templates contain dayjs patterns. */

dayjs.extend(localizedFormat);
dayjs.extend(patternTokens);

export type DateInput = Dayjs | Date | string | number | null | undefined;

type DateLanguage = Pick<I18nState, 'currentLanguageCode' | 'currentDateDisplayLanguageCode'>;

function dateLanguageOf(i18n: DateLanguage): string {
  return i18n.currentDateDisplayLanguageCode ?? i18n.currentLanguageCode ?? 'en';
}

/** Returns the date (now by default) in the current date locale. */
export function getMoment(i18n: DateLanguage, date?: DateInput): Dayjs {
  return dayjs(date ?? undefined).locale(dateLanguageOf(i18n));
}

/**
 * @alias getMoment
 * @public Other builds call it.
 */
export const getLocaleDate = getMoment;

/**
 * Formats a date relative to now: "Yesterday", "Today", "Tomorrow" or a weekday of the coming week, with the time;
 * any other day as a plain date.
 */
export function getCalendarText(i18n: DateLanguage, date: DateInput, now: DateInput = new Date()): string {
  const moment = getMoment(i18n, date);
  const days = moment.startOf('day').diff(dayjs(now).startOf('day'), 'day');
  if (days < -1 || days > 6) return moment.format('LL');
  const day = days > 1 ? moment.format('dddd') : relativeDay(dateLanguageOf(i18n), days);
  return `${day.charAt(0).toLocaleUpperCase()}${day.slice(1)}, ${moment.format('LT')}`;
}

/** By language: a formatter is too slow to create for each row of a list. */
const relativeFormats = new Map<string, Intl.RelativeTimeFormat>();

function relativeDay(language: string, days: number): string {
  let format = relativeFormats.get(language);
  if (!format) {
    // Some dayjs locale codes are not valid language tags; those fall back to English.
    const known = Intl.RelativeTimeFormat.supportedLocalesOf(isLanguageTag(language) ? language : 'en');
    format = new Intl.RelativeTimeFormat(known, { numeric: 'auto' });
    relativeFormats.set(language, format);
  }
  return format.format(days, 'day');
}

const isLanguageTag = (code: string) => /^[a-z]{2,3}(-[a-z]{2}|-[a-z]{4})?$/i.test(code);

/** The format "calendar" selects `getCalendarText`; any other format is a dayjs pattern. */
export function getDisplayDateText(date: DateInput, format: string | undefined, i18n: DateLanguage): string {
  // Also without the date that a platform sends for an absent one.
  if (date == null || !isRealDate(date.valueOf())) return '';
  return format === 'calendar' ? getCalendarText(i18n, date) : getMoment(i18n, date).format(format ?? 'LL');
}
