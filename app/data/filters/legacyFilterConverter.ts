/*
 * Walks a tree of template filter entries and returns one query object. Groups recurse through
 * convertEntry, and single conditions go to convertLeaf, which picks a conversion by operator
 * name. A converter returns undefined when an entry sets no condition; lists of entries drop it,
 * while explicit `and` and `or` groups hold null in its place.
 */
import type { FilterExpression, QueryExpression } from '#app/types/filters.ts';
import { looselyEqual } from './filterExpressions.ts';

/** Converts the legacy filter format that templates use to the query format of the newer API. */

/** Returns `{a: {b: value}}` for the name "a.b". */
export function explode(name: string | null | undefined, value: unknown): QueryExpression | undefined {
  if (!name) return undefined;
  // Works from the last segment outwards: for "a.b" and 1 it makes { b: 1 }, then { a: { b: 1 } }.
  return name
    .split('.')
    .reduceRight<unknown>((inner, segment) => ({ [segment]: inner }), value) as QueryExpression;
}

const comparisons: Record<string, string> = {
  eq: '$equal',
  in: '$in',
  neq: '$notEqual',
  gt: '$greaterThan',
  gte: '$greaterThanOrEqual',
  lt: '$lessThan',
  lte: '$lessThanOrEqual',
};

type Leaf = Pick<FilterExpression, 'name' | 'val' | 'lng'>;
type Converter = (leaf: Leaf) => QueryExpression | undefined;

const fileCondition =
  (path: string, operator: string): Converter =>
  ({ name, val }) => ({ $meta: { path, $token: explode(name, { [operator]: val ?? null }) } });

const someOf: Converter = ({ name, val }) => {
  // Brings a single value, a list and nothing into one form: 'x' becomes ['x'], and null becomes
  // an empty list, which sets no condition.
  const items = [val ?? []].flat();
  if (items.length === 0) return undefined;
  return explode(name, items.length === 1 ? items[0] : { $any: { $in: items } });
};

const otherOperators: Record<string, Converter> = {
  isnull: ({ name }) => explode(name, { $equal: null }),
  isnotnull: ({ name }) => explode(name, { $notEqual: null }),
  // Passes on the name alone, so the comparison is with null even if the entry carries a value.
  fileisnull: ({ name }) => fileCondition('url', '$equal')({ name }),
  fileisnotnull: ({ name }) => fileCondition('url', '$notEqual')({ name }),
  fileiseq: fileCondition('Url', '$eq'),
  some: someOf,
  withsome: someOf,
  // The name stays one key here, dots included.
  count: ({ name = '', val }) =>
    looselyEqual(val, 0) ? { $or: [{ [name]: '' }, { [name]: { $size: 0 } }] } : { [name]: { $size: val } },
  // With languages, the same condition is repeated once per language and one match is enough.
  contains: ({ name, val, lng }) => {
    const contains = explode(name, { $contains: val });
    return lng ? { $or: lng.map((lang) => ({ $meta: { lang, $token: contains } })) } : contains;
  },
};

/**
 * Known operators are handled before the null check, because for them a missing value can still be
 * a condition. An unknown operator keeps its name behind a dollar sign: near with 1 gives { $near:
 * 1 }.
 */
function convertLeaf(leaf: FilterExpression): QueryExpression | undefined {
  const { name, op, val } = leaf;
  if (op && Object.hasOwn(comparisons, op)) return explode(name, { [comparisons[op] ?? op]: val });
  if (op && Object.hasOwn(otherOperators, op)) return otherOperators[op]?.(leaf);
  if (val == null) return undefined;
  return explode(name, op ? { [`$${op}`]: val } : val);
}

/** Values picked from a list are stored in double quotes. */
const unquoted = (value: unknown) =>
  typeof value === 'string' && value.startsWith('"') ? value.slice(1, -1) : value;

function convertEntry(entry: FilterExpression | FilterExpression[]): QueryExpression | undefined {
  if (Array.isArray(entry)) return convertFromOldFormat(entry);
  const { name, not, and, or, any } = entry;
  // null keeps the position of an entry that sets no condition.
  const all = (entries: FilterExpression[]) => entries.map((each) => convertEntry(each) ?? null);
  if (not) return { $not: convertEntry(not) };
  if (and) return { $and: all(and) };
  // Has to come before the plain `or`, which would also accept this entry. The alternatives are
  // reduced to their values: '"x"' and 'y' become { $any: { $in: ['x', 'y'] } }.
  if (or && name && entry.selected_values) {
    return explode(name, { $any: { $in: or.map(({ val }) => unquoted(val)) } });
  }
  if (or) return { $or: all(or) };
  if (any) return explode(name, { $any: convertEntry(any) });
  return convertLeaf(entry);
}

export function convertFromOldFormat(expressions: readonly FilterExpression[]): QueryExpression {
  const converted = expressions.map(convertEntry).filter((entry) => entry !== undefined);
  const [only] = converted;
  // A single condition is returned bare. None at all gives { $and: [] }, and several are joined.
  return only && converted.length === 1 ? only : { $and: converted };
}
