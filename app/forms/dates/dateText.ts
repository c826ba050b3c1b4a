import dayjs, { type Dayjs } from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import { hourOfDay } from './clock.ts';
import type { DatePickerType } from './datePickerTypes.ts';

dayjs.extend(localizedFormat);
dayjs.extend(customParseFormat);

const formats = { time: 'LT', date: 'L', datetime: 'LLL' } satisfies Record<DatePickerType, string>;

export const formatDateText = (value: Dayjs, type: DatePickerType): string => value.format(formats[type]);

const timePattern = /^([01]?\d|2[0-3]):([0-5]\d) ?(am|pm)?$/i;

function parseTime(text: string, now: Dayjs): Dayjs | undefined {
  const [, hours, minutes, suffix] = timePattern.exec(text) ?? [];
  if (!hours) return undefined;
  const meridiem = suffix ? (suffix.toUpperCase() === 'PM' ? 'PM' : 'AM') : undefined;
  return now.hour(hourOfDay(Number(hours), meridiem)).minute(Number(minutes));
}

/** Parses a typed text strictly, in the locale of `now`. A time falls on the day of `now`. */
export function parseDateText(typed: string, type: DatePickerType, now: Dayjs): Dayjs | undefined {
  const text = visibleText(typed)
    .replace(/ +/g, ' ')
    .replace(/(?<=\d)h(?=\d)/i, ':');
  if (type === 'time') return parseTime(text, now);
  // Many people leave out the zero of a day, a month or an hour. A day beside the name of its month has none.
  return [text, text.replace(/(?<!:)\b\d\b(?!\W? )/g, '0$&')]
    .map((date) => dayjs(date, formats[type], now.locale(), true))
    .find((value) => value.isValid());
}
