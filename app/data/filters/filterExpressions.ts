import { combineOrPredicate, propertyReader } from '#app/helpers/utils.ts';
import type { FilterExpression, Predicate } from '#app/types/filters.ts';

export { buildExpression, expressionBuilder, order } from './expressionBuilders.ts';

/**
 * Conditions that templates carry as data, turned into functions. Everything that depends on the expression is
 * decided while it is built: a predicate is called for every record and every draw.
 */

type Operator = (value: unknown, expected: unknown) => boolean;

/** Templates write numbers, booleans and lists as texts: "3" is 3 here, and only nothing is nothing. */
export function looselyEqual(a: unknown, b: unknown): boolean {
  // biome-ignore lint/suspicious/noDoubleEquals: the language's own loose comparison is the rule here
  return a == b;
}

const isBlank = (value: unknown) =>
  typeof value === 'object' && value !== null ? Object.values(value).every((member) => !member) : !value;

const hasItem: Operator = (value, expected) =>
  Array.isArray(value) && value.some((item) => looselyEqual(item, expected));

const includes: Operator = (value, part) =>
  typeof value === 'string' ? value.includes(String(part)) : Array.isArray(value) && value.includes(part);

const operators: Record<string, Operator> = {
  eq: looselyEqual,
  neq: (value, expected) => !looselyEqual(value, expected),
  // The language compares two texts by their characters and anything else as numbers, as the templates expect.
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
  const holds = op && Object.hasOwn(operators, op) ? operators[op] : undefined;
  // Operators that only the server knows don't narrow a local list.
  if (!holds) return always;
  const read = propertyReader(name ?? '');
  const reference = (val as { name?: string } | null | undefined)?.name;
  if (typeof val !== 'object' || !reference) return (record) => holds(read(record), val);
  const readExpected = propertyReader(reference);
  return (record) => holds(read(record), readExpected(record));
}

/** Written out for short lists: a loop or nested pairs would keep the engine from inlining the parts. */
function all<T>([a = always, b, c, ...others]: Predicate<T>[]): Predicate<T> {
  if (!b) return a;
  if (!c) return (record) => a(record) && b(record);
  const three = (record: T) => a(record) && b(record) && c(record);
  return others.length > 0 ? all([three, ...others]) : three;
}

/** The predicate of one entry; a missing entry always holds. */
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
    const holds = getExpressionPredicate<T>(entry.not);
    return (record) => !holds(record);
  }
  return leafPredicate(entry) as Predicate<T>;
}

/** Holds when every entry of the list holds; anything but a list with entries always holds. */
export function getPredicate<T = unknown>(
  expressions: readonly FilterExpression[] | null | undefined,
): Predicate<T> {
  if (!Array.isArray(expressions)) return always;
  return all(expressions.map((entry) => getExpressionPredicate<T>(entry)));
}
