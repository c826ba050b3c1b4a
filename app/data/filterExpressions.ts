import type { FilterExpression, Predicate } from '#app/types/filters.ts';

export { buildExpression, expressionBuilder, order } from './expressionBuilders.ts';

/**
 * Conditions that templates carry as data, turned into functions. Everything that depends on the expression is
 * decided while it is built: a predicate is called for every record and every draw.
 */

type Reader = (record: unknown) => unknown;
type Operator = (value: unknown, expected: unknown) => boolean;

function step(segment: string): Reader {
  const [, name, index] = /^(.*)\[(\d+)\]$/.exec(segment) ?? [];
  return (current) => {
    const object = current as Record<string, unknown>;
    if (name !== undefined) {
      const list = object[name];
      if (Array.isArray(list)) return list[Number(index)];
    }
    return object[segment];
  };
}

/** Reads a property path such as "event.timeslots[0].startDate"; undefined as soon as a step is missing. */
function propertyReader(path: string | undefined): Reader {
  if (!path) return () => undefined;
  if (!/[.[]/.test(path)) return (record) => (record as Record<string, unknown> | undefined)?.[path];
  const steps = path.split('.').map(step);
  return (record) => {
    let current = record;
    for (const read of steps) {
      if (current == null) return undefined;
      current = read(current);
    }
    return current;
  };
}

/** Templates write numbers, booleans and lists as texts: "3" is 3 here, and only nothing is nothing. */
export function looselyEqual(a: unknown, b: unknown): boolean {
  // biome-ignore lint/suspicious/noDoubleEquals: the language's own loose comparison is the rule here
  return a == b;
}

const isBlank = (value: unknown) =>
  typeof value === 'object' && value !== null ? Object.values(value).every((member) => !member) : !value;

/** The language compares two texts by their characters and anything else as numbers, as the templates expect. */
const ordering =
  (compare: (value: number, expected: number) => boolean): Operator =>
  (value, expected) =>
    value != null && compare(value as number, expected as number);

const hasItem: Operator = (value, expected) =>
  Array.isArray(value) && value.some((item) => looselyEqual(item, expected));

const includes: Operator = (value, part) =>
  typeof value === 'string' ? value.includes(String(part)) : Array.isArray(value) && value.includes(part);

const operators: Record<string, Operator> = {
  eq: looselyEqual,
  neq: (value, expected) => !looselyEqual(value, expected),
  lt: ordering((value, expected) => value < expected),
  lte: ordering((value, expected) => value <= expected),
  gt: ordering((value, expected) => value > expected),
  gte: ordering((value, expected) => value >= expected),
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
  const read = propertyReader(name);
  const reference = (val as { name?: string } | null | undefined)?.name;
  if (typeof val !== 'object' || !reference) return (record) => holds(read(record), val);
  const readExpected = propertyReader(reference);
  return (record) => holds(read(record), readExpected(record));
}

/** The predicate of one entry; a missing entry always holds. */
export function getExpressionPredicate<T = unknown>(
  entry: FilterExpression | FilterExpression[] | null | undefined,
): Predicate<T> {
  if (!entry) return always;
  if (Array.isArray(entry)) return getPredicate(entry);
  if (entry.or) {
    const predicates = entry.or.map((alternative) => getExpressionPredicate<T>(alternative));
    return predicates.length === 0 ? always : (record) => predicates.some((holds) => holds(record));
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
  if (!Array.isArray(expressions) || expressions.length === 0) return always;
  const [first = always, ...others] = expressions.map((entry) => getExpressionPredicate<T>(entry));
  return others.reduce((all, holds) => (record) => all(record) && holds(record), first);
}
