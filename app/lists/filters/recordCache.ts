/** What filters and groups derive from a record is computed once, not at every keystroke. */
import dayjs from 'dayjs';
import { foldText } from '#app/helpers/texts/searchText.ts';
import type { OpenRecord, Timeslot } from '#app/types/records.ts';
import { dayFormat } from './filterValues.ts';

/** Caches one derived value per owner, until the owner's source value is replaced. */
function cachedPerOwner<Source, Value>(derive: (source: Source) => Value) {
  const cache = new WeakMap<object, { source: Source; value: Value }>();
  return (owner: object, source: Source): Value => {
    const cached = cache.get(owner);
    if (cached && cached.source === source) return cached.value;
    const value = derive(source);
    cache.set(owner, { source, value });
    return value;
  };
}

/** Folds a string, or the strings of a list or language bag, joined by a character that cannot be typed. */
function fold(value: unknown): string {
  const texts = value && typeof value === 'object' ? Object.values(value) : [value];
  return texts.map((text) => (typeof text === 'string' ? foldText(text) : '')).join('\n');
}

const foldedTextReaders = new Map<string, (record: OpenRecord) => string>();

/** Returns a reader of one property's text, folded for the search. */
export function foldedTextReader(property: string): (record: OpenRecord) => string {
  let read = foldedTextReaders.get(property);
  if (!read) {
    const folded = cachedPerOwner(fold);
    read = (record) => folded(record, record[property]);
    foldedTextReaders.set(property, read);
  }
  return read;
}

/** A date in the device's time zone. */
export interface LocalTime {
  /** Epoch milliseconds. */
  instant: number;
  day: string;
  /** The day and the start of the hour: "2026-05-05 09:00". */
  hour: string;
  minuteOfDay: number;
}

/** By text, since the sessions of an event share their times. */
const localTimes = new Map<string, LocalTime | undefined>();

function toLocalTime(text: string): LocalTime | undefined {
  if (!localTimes.has(text)) localTimes.set(text, parseLocalTime(text));
  return localTimes.get(text);
}

function parseLocalTime(text: string): LocalTime | undefined {
  const date = dayjs(text);
  if (!date.isValid()) return undefined;
  const day = date.format(dayFormat);
  const hour = `${day} ${String(date.hour()).padStart(2, '0')}:00`;
  return { instant: date.valueOf(), day, hour, minuteOfDay: date.hour() * 60 + date.minute() };
}

function firstSlotReader(property: 'startDate' | 'endDate') {
  return (record: OpenRecord): LocalTime | undefined => {
    const date = (record.timeslots as Timeslot[] | null | undefined)?.[0]?.[property];
    return date ? toLocalTime(date) : undefined;
  };
}

export const firstSlotStart = firstSlotReader('startDate');
export const firstSlotEnd = firstSlotReader('endDate');
