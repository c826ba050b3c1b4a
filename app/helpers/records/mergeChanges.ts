/**
 * Several people and devices edit the same records, and most requests replace a whole record or field. A save therefore
 * compares three versions: what was read, what the user made of it, and what is stored by now.
 */

import { idKey } from './ids.ts';

type Fields = Record<string, unknown>;

const isContainer = (value: unknown): value is Fields =>
  Array.isArray(value) || Object.prototype.toString.call(value) === '[object Object]';

/** An emptied text or list is as good as one that was never there; "No" and 0 are values. */
function isEmpty(value: unknown): boolean {
  if (Array.isArray(value)) return value.length === 0;
  return (value ?? '') === '' || (isContainer(value) && Object.values(value).every(isEmpty));
}

/** Whether two values say the same. */
export function isSameValue(a: unknown, b: unknown): boolean {
  if (a === b || (isEmpty(a) && isEmpty(b))) return true;
  if (!isContainer(a) || !isContainer(b)) return JSON.stringify(a) === JSON.stringify(b);
  if (Array.isArray(a) !== Array.isArray(b) || (Array.isArray(a) && a.length !== b.length)) return false;
  return Object.keys({ ...a, ...b }).every((key) => isSameValue(a[key], b[key]));
}

/** The fields of a record whose values differ from those of an earlier version. */
export const changedFields = <T extends object>(record: T, earlier: object): Partial<T> =>
  Object.fromEntries(
    Object.entries(record).filter(([key, value]) => !isSameValue(value, (earlier as Fields)[key])),
  ) as Partial<T>;

/** What a record has for the fields of another one. */
export const valuesOf = (fields: object, record: object): Fields =>
  Object.fromEntries(Object.keys(fields).map((key) => [key, (record as Fields)[key]]));

/** The properties that identify a record within a list, in this order. */
const identifiers = ['id', 'key', 'eventThemeId', 'categoryId'];

/**
 * The items of a list by identity. A record without an identifier is the one of `before` with the same content, or else
 * the one whose place it has taken.
 */
function byIdentity(list: readonly unknown[], before: readonly unknown[]): Map<string, unknown> {
  const items = new Map<string, unknown>();
  const isIn = (others: readonly unknown[], item: unknown) =>
    others.some((other) => isSameValue(other, item));
  function nameOf(item: unknown, position: number): string {
    if (!isContainer(item)) return JSON.stringify(item) ?? '';
    const identifier = identifiers.find((name) => item[name]);
    if (identifier === 'key') return `key ${item.key}`;
    if (identifier) return `${identifier} ${idKey(item[identifier] as string)}`;
    const same = before.findIndex((earlier) => isSameValue(earlier, item));
    if (same >= 0) return `#${same}`;
    const isReplaced = isContainer(before[position]) && !isIn(list, before[position]);
    return isReplaced ? `#${position}` : JSON.stringify(item);
  }
  list.forEach((item, position) => {
    let name = nameOf(item, position);
    while (items.has(name)) name += '+';
    items.set(name, item);
  });
  return items;
}

const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

/** Puts what only `added` has behind the item that precedes it there. */
function combine(names: readonly string[], added: readonly string[]): string[] {
  const combined = [...names];
  added.forEach((name, position) => {
    if (!combined.includes(name)) combined.splice(combined.indexOf(added[position - 1] ?? '') + 1, 0, name);
  });
  return combined;
}

function mergeLists(before: readonly unknown[], after: readonly unknown[], current: readonly unknown[]) {
  const [earlier, own, stored] = [before, after, current].map((list) => byIdentity(list, before)) as [
    Map<string, unknown>,
    Map<string, unknown>,
    Map<string, unknown>,
  ];
  const common = (names: Iterable<string>, others: Map<string, unknown>) =>
    [...names].filter((name) => others.has(name)).join();
  const isReordered = common(earlier.keys(), own) !== common(own.keys(), earlier);
  const names = isReordered
    ? combine([...own.keys()], [...stored.keys()])
    : combine([...stored.keys()], [...own.keys()]);
  return names.flatMap((name) => {
    const value = own.get(name);
    if (own.has(name) && stored.has(name)) return [mergeChanges(earlier.get(name), value, stored.get(name))];
    // What somebody else has removed stays removed, unless this user has worked on it.
    if (own.has(name)) return earlier.has(name) && isSameValue(earlier.get(name), value) ? [] : [value];
    // Without an identifier, what differs may be another item, in the place of the one that this user has removed.
    const mayBeNew = name.startsWith('#') && !isSameValue(earlier.get(name), stored.get(name));
    return earlier.has(name) && !mayBeNew ? [] : [stored.get(name)];
  });
}

/** Lays a change over the stored record, if there is one. Without the earlier version, the user's replaces it whole. */
export const mergeOver = <T>(earlier: T | undefined, record: T, stored: T | undefined): T =>
  earlier && stored ? mergeChanges(earlier, record, stored) : record;

/**
 * Lays what a user changed between `before` and `after` over the `current` version: by field, by language within a text,
 * by added and removed items within a list. Where both sides changed the same value, the user's wins.
 */
export function mergeChanges<T>(before: T | undefined, after: T, current: T): T {
  if (isSameValue(before, after) || isSameValue(after, current)) return current;
  if (isSameValue(before, current)) return after;
  // An emptied list may be null.
  if ([after, current].every((value) => Array.isArray(value) || isEmpty(value)))
    return mergeLists(listOf(before), listOf(after), listOf(current)) as T;
  const isList = Array.isArray(after) || Array.isArray(current);
  if (isList || !isContainer(after) || !isContainer(current)) return after;
  const earlier: Fields = isContainer(before) ? before : {};
  return Object.fromEntries(
    Object.keys({ ...(current as Fields), ...after }).map((key) => [
      key,
      mergeChanges(earlier[key], after[key], current[key]),
    ]),
  ) as T;
}
