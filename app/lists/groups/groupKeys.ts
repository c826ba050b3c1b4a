/*
 * Derives the text key under which an item is grouped, and orders the keys. Keys are strings
 * throughout, so that they can serve in a URL, in a Map and in the configured order alike. Items
 * without a value share notSetKey, which the ordering can put last or hide.
 */
import dayjs from 'dayjs';
import { getPropertyValue } from '#app/helpers/records/propertyPath.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { dayFormat } from '../filters/filterValues.ts';
import { firstSlotStart } from '../filters/recordCache.ts';
import type { GroupBySpec } from './groupTypes.ts';

/** The key of the items that have no value. */
export const notSetKey = '$undefined';

/** The value that an item is grouped by; undefined when it is not set. */
export function groupValue(item: OpenRecord, path: string): unknown {
  const value = getPropertyValue(item, path);
  // Besides null and an empty list, this counts 0, false, an empty string and the text "undefined"
  // as not set.
  const isSet = Array.isArray(value) ? value.length > 0 : value && value !== 'undefined';
  return isSet ? value : undefined;
}

export function _getGroupPropertyValue(
  entityName: string | undefined,
  item: OpenRecord,
  { name, display }: GroupBySpec,
): string {
  const isByDay = display?.type?.toLowerCase() === 'day';
  // Sessions are grouped by their first timeslot: a start at 09:40 falls under "2026-05-05 09:00",
  // or under "2026-05-05" by day.
  if (entityName === 'Session' && name === 'timeslots') {
    const start = firstSlotStart(item);
    if (!start) return notSetKey;
    return isByDay ? start.day : start.hour;
  }
  const value = groupValue(item, name);
  if (value === undefined) return notSetKey;
  return isByDay ? dayjs(value as string).format(dayFormat) : String(value);
}

/**
 * Accepts "0" and "10", but not "007", "-1" or "1.5".
 */
const isWholeNumber = (key: string) => /^(0|[1-9]\d*)$/.test(key);

/** Gathers items by key. Whole numbers come first, rising; the other keys in order of appearance. */
export function gatherByKey<Item>(
  items: readonly Item[],
  keyOf: (item: Item) => string,
): Map<string, Item[]> {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  const numbered = [...groups]
    .filter(([key]) => isWholeNumber(key))
    .sort(([a], [b]) => Number(a) - Number(b));
  // The numbered groups occur twice in this list, but a Map keeps the place of a key's first
  // entry. Keys "b", "10", "2" become "2", "10", "b".
  return new Map([...numbered, ...groups]);
}

/**
 * Sorting is by text, so "10" comes before "2". A list of keys also selects: keys it lacks are
 * dropped, except notSetKey, which is added at the end. Plain entries go before labelled ones:
 * "b", { key: "a" }, "c" gives b, c, a.
 */
function inOrder(keys: readonly string[], order: GroupBySpec['order']): readonly string[] {
  if (order === 'asc') return keys.toSorted();
  if (order === 'desc') return keys.toSorted().reverse();
  if (!Array.isArray(order)) return keys;
  const plain = order.filter((entry) => typeof entry !== 'object');
  const labelled = order.filter((entry) => typeof entry === 'object').map(({ key }) => key);
  const present = new Set(keys);
  return [...new Set([...plain, ...labelled, notSetKey].map(String))].filter((key) => present.has(key));
}

/** Returns the keys of the groups to show, in order. */
export function _processOrderBy(
  keys: readonly string[],
  { order, hideIfNotSet }: GroupBySpec,
): readonly string[] {
  // A null entry has the type "object", and inOrder would throw when taking its key.
  const isValid = Array.isArray(order)
    ? order.every((entry) => entry != null)
    : !order || typeof order === 'string';
  if (!isValid) {
    console.error('invalid order of groups', order);
    return keys;
  }
  return inOrder(keys, order).filter((key) => !hideIfNotSet || key !== notSetKey);
}
