/*
 * Builds the test that decides whether a record stays in a filtered list. getEntityPredicate turns
 * each entry of the filter set into at most one condition, adds those for the time range and the
 * text search, and joins what is left with combinePredicate. A filter's value is parsed once,
 * while its condition is built; the returned function then runs per record and reads times and
 * folded texts through the caches of recordCache. The day and time conditions look at a record's
 * first timeslot alone.
 */
import { idKey, sameId } from '#app/helpers/records/ids.ts';
import { foldedSearch, isNameField } from '#app/helpers/texts/searchText.ts';
import { combinePredicate } from '#app/helpers/utils.ts';
import type { Predicate } from '#app/types/filters.ts';
import type { EntityFieldTemplate, FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type {
  EntityFilterSet,
  FilterValue,
  ListFiltersSchema,
  SearchableFieldSpec,
  TimeOfDayValue,
} from './filterTypes.ts';
import { activeSearchText, filterValues, findTemplateField } from './filterValues.ts';
import { firstSlotEnd, firstSlotStart, foldedTextReader } from './recordCache.ts';

/** Undefined when a filter sets no condition. */
type Condition = Predicate<OpenRecord> | undefined;

/**
 * The readers are picked once, not per record. A property that isNameField accepts is read into
 * both lists.
 */
function textCondition(text: string, properties: string[] | undefined): Condition {
  if (!text || !properties) return undefined;
  const isWanted = foldedSearch(text);
  const readers = properties.map(foldedTextReader);
  const nameReaders = properties.filter(isNameField).map(foldedTextReader);
  return (record) =>
    isWanted(
      readers.map((read) => read(record)),
      nameReaders.map((read) => read(record)),
    );
}

const isScalar = (value: unknown) => typeof value === 'string' || typeof value === 'number';

/**
 * With a list of related entries, one matching id is enough. Ids pass through idKey on both sides,
 * so they are compared in the same form. A relation that is missing or a plain object does not
 * exclude the record.
 */
function relationCondition({ name, mapping }: SearchableFieldSpec, value: FilterValue): Condition {
  const ids = new Set(filterValues(value).map(idKey));
  if (ids.size === 0) return undefined;
  const idProperty = mapping?.id ?? 'id';
  return (record) => {
    const related = record[name];
    if (Array.isArray(related)) return related.some((entry) => ids.has(idKey(String(entry?.[idProperty]))));
    return isScalar(related) && isScalar(value) ? sameId(related as string, value as string) : true;
  };
}

function dayCondition(value: FilterValue): Condition {
  // "all" has to be caught first, since filterValues would return it as if it were a day.
  const days = value === 'all' ? [] : filterValues(value);
  if (days.length === 0) return undefined;
  return (record) => {
    const start = firstSlotStart(record)?.day;
    if (start === undefined) return false;
    // Days in the form "YYYY-MM-DD" sort as text in date order. A session from 2026-05-05 to
    // 2026-05-07 passes for 2026-05-06; one without an end counts for its start day.
    for (const day of days) if (start <= day && day <= (firstSlotEnd(record)?.day ?? start)) return true;
    return false;
  };
}

const minutesPerDay = 24 * 60;
/**
 * Number() is needed because values from the URL are strings: "9" and "30" give 570.
 */
const minuteOfDay = ({ hours, minutes }: TimeOfDayValue) => Number(hours) * 60 + Number(minutes ?? 0);

/** From 22:00 to 02:00, the end is on the next day, as that of a session may be. */
function timeCondition({ timeslottimefrom, timeslottimeto }: EntityFilterSet): Condition {
  if (!timeslottimefrom && !timeslottimeto) return undefined;
  const from = timeslottimefrom ? minuteOfDay(timeslottimefrom as TimeOfDayValue) : 0;
  // Until 00:00 is until the end of the day.
  const until = timeslottimeto ? minuteOfDay(timeslottimeto as TimeOfDayValue) || minutesPerDay : undefined;
  // From 22:00 to 02:00, from is 1320 and until is 120, so latest becomes 120 + 1440 = 1560,
  // counted from the first midnight.
  const isOvernight = until !== undefined && until < from;
  const latest = until === undefined ? Number.POSITIVE_INFINITY : until + (isOvernight ? minutesPerDay : 0);
  return (record) => {
    const [start, end] = [firstSlotStart(record), firstSlotEnd(record)];
    // An end is required only if there is an upper limit to hold it against.
    if (!start || (until !== undefined && !end)) return false;
    const length = end ? end.minuteOfDay - start.minuteOfDay + (end.day > start.day ? minutesPerDay : 0) : 0;
    const isWithin = (minute: number) => from <= minute && minute + length <= latest;
    // The second try moves a session after midnight onto the scale of an overnight range. One from
    // 00:30 to 01:30 starts at 30, before 1320, but as 1470 with a length of 60 it ends at 1530,
    // within 1560.
    return isWithin(start.minuteOfDay) || (isOvernight && isWithin(start.minuteOfDay + minutesPerDay));
  };
}

/** The session is on at that time. One without an end is not over. */
function timeslotCondition(minute: number): Condition {
  return (record) => {
    const [start, end] = [firstSlotStart(record), firstSlotEnd(record)];
    if (!start) return false;
    const hasStarted = start.minuteOfDay <= minute;
    if (!end) return hasStarted;
    const isNotOver = minute < end.minuteOfDay;
    // Across midnight one of the two is enough: from 22:00 to 02:00, 01:00 is before the start
    // minute yet not over. The end itself is excluded, so a session until 10:00 is no longer on at
    // 10:00.
    return start.day === end.day ? hasStarted && isNotOver : hasStarted || isNotOver;
  };
}

/**
 * Field types other than these three set no condition. For a select list, "empty" stands for no
 * choice; for a bool, a value that is not a real boolean is ignored.
 */
function fieldCondition({ key, type }: EntityFieldTemplate, value: FilterValue): Condition {
  switch (type?.toLowerCase()) {
    case 'selectlist':
      return choiceCondition(key, value === 'empty' ? [] : filterValues(value));
    case 'multiselectlist':
      return choiceCondition(key, filterValues(value));
    case 'bool':
      return typeof value === 'boolean' ? (record) => record[key] === value : undefined;
    default:
      return undefined;
  }
}

/** Without a choice, every record that has a value passes. */
function choiceCondition(key: string, choices: string[]): Condition {
  if (choices.length === 0) return (record) => Boolean(record[key]);
  const chosen = new Set(choices);
  // Compared as text, so a stored 3 matches the choice "3".
  const isChosen = (value: unknown) => value != null && chosen.has(String(value));
  return (record) => {
    const value = record[key];
    return Array.isArray(value) ? value.some(isChosen) : isChosen(value);
  };
}

/** Turns a filter set into one predicate: a record passes when it meets every condition. */
export function getEntityPredicate(
  filters: EntityFilterSet | null | undefined,
  fieldTemplate?: FieldTemplateRecord | null,
  schema?: ListFiltersSchema | null,
): Predicate<OpenRecord> {
  if (!filters) return () => true;

  // The order of the checks decides which rule wins when a key fits several: a relation comes
  // before the fixed keys, and those before a field of the template. A key that fits none sets no
  // condition.
  const conditionOf = ([key, value]: [string, FilterValue]): Condition => {
    const searchable = schema?.searchablefields?.find(
      ({ name }) => name?.toLowerCase() === key.toLowerCase(),
    );
    if (searchable?.fromEntities) return relationCondition(searchable, filters[searchable.name]);
    if (key === 'timeslotday') return dayCondition(value);
    if (key === 'timeslottime')
      return value ? timeslotCondition(minuteOfDay(value as TimeOfDayValue)) : undefined;
    const field = findTemplateField(fieldTemplate, key);
    return field && fieldCondition(field, value);
  };

  // The text search comes last: it is the most expensive condition.
  const conditions = [
    ...Object.entries(filters).map(conditionOf),
    timeCondition(filters),
    textCondition(activeSearchText(filters), schema?.textsearch),
  ].filter((condition) => condition !== undefined);
  // reduce without a start value throws on an empty list, hence the check.
  return conditions.length > 0 ? conditions.reduce(combinePredicate) : () => true;
}
