import { combineOrPredicate, propertyReader } from '#app/helpers/utils.ts';
import type { FilterExpression, Predicate } from '#app/types/filters.ts';

/** @public Other builds import it from here. */
export { buildExpression, expressionBuilder, order } from './expressionBuilders.ts';

/**
 * Compiles the filter expressions in templates to predicates. The expression is interpreted once, at compile
 * time, because a predicate runs for every record on every render.
 */

type Operator = (value: unknown, expected: unknown) => boolean;

/**
 * Templates store numbers, booleans and lists as strings, so "3" equals 3. null equals only null and
 * undefined.
 */
export function looselyEqual(a: unknown, b: unknown): boolean {
  // biome-ignore lint/suspicious/noDoubleEquals: templates rely on JavaScript's loose equality
  return a == b;
}

const isBlank = (value: unknown) =>
  typeof value === 'object' && value !== null ? Object.values(value).every((field) => !field) : !value;

const hasItem: Operator = (value, expected) =>
  Array.isArray(value) && value.some((item) => looselyEqual(item, expected));

const includes: Operator = (value, part) =>
  typeof value === 'string' ? value.includes(String(part)) : Array.isArray(value) && value.includes(part);

const operators: Record<string, Operator> = {
  eq: looselyEqual,
  neq: (value, expected) => !looselyEqual(value, expected),
  // JavaScript compares two strings lexicographically and anything else numerically, which templates rely on.
  lt: (value, expected) => value != null && (value as number) < (expected as number),
  lte: (value, expected) => value != null && (value as number) <= (expected as number),
  gt: (value, expected) => value != null && (value as number) > (expected as number),
  gte: (value, expected) => value != null && (value as number) >= (expected as number),
  isnull: (value) => value == null,
  isnotnull: (value) => value != null,
  all: (value, items) => Array.isArray(items) && items.every((item) => includes(value, item)),
  some: hasItem,
  withsome: hasItem,
  isempty: (value) => (Array.isArray(value) ? value.length === 0 : isBlank(value)),
  contains: (value, text) => {
    if (typeof text !== 'string') return false;
    const lowered = text.toLowerCase();
    if (typeof value === 'string') return value !== '' && value.toLowerCase().includes(lowered);
    return includes(value, text) || includes(value, lowered);
  },
};

const always = () => true;

function leafPredicate({ name, op, val }: FilterExpression): Predicate {
  const matches = op && Object.hasOwn(operators, op) ? operators[op] : undefined;
  // Server-only operators do not filter a local list.
  if (!matches) return always;
  const read = propertyReader(name ?? '');
  const reference = (val as { name?: string } | null | undefined)?.name;
  if (typeof val !== 'object' || !reference) return (record) => matches(read(record), val);
  const readExpected = propertyReader(reference);
  return (record) => matches(read(record), readExpected(record));
}

/**
 * Unrolled for short lists: a loop or nested pairs would keep the JavaScript engine from inlining the calls.
 */
function all<T>([a = always, b, c, ...others]: Predicate<T>[]): Predicate<T> {
  if (!b) return a;
  if (!c) return (record) => a(record) && b(record);
  const three = (record: T) => a(record) && b(record) && c(record);
  return others.length > 0 ? all([three, ...others]) : three;
}

/** Compiles one entry. A missing entry matches every record. */
export function getExpressionPredicate<T = unknown>(
  entry: FilterExpression | FilterExpression[] | null | undefined,
): Predicate<T> {
  if (!entry) return always;
  if (Array.isArray(entry)) return getPredicate(entry);
  if (entry.or) {
    const [first = always, ...others] = entry.or.map((alternative) => getExpressionPredicate<T>(alternative));
    return others.reduce(combineOrPredicate, first);
  }
  if (entry.and) return getPredicate(entry.and);
  if (entry.not) {
    const matches = getExpressionPredicate<T>(entry.not);
    return (record) => !matches(record);
  }
  return leafPredicate(entry) as Predicate<T>;
}

/** Matches when all entries match. An empty or missing list matches every record. */
export function getPredicate<T = unknown>(
  expressions: readonly FilterExpression[] | null | undefined,
): Predicate<T> {
  if (!Array.isArray(expressions)) return always;
  return all(expressions.map((entry) => getExpressionPredicate<T>(entry)));
}
