/*
 * Evaluates queries in memory. `expressionPredicate` turns an expression into a function once,
 * while `meetsFilter` walks its filter anew for each record; both read fields with `valueAt` and
 * share the operators in `tests`. The two run functions filter, sort, cut out the page and only
 * then shape its records, so totals cover all matches and sorting can use fields that are not
 * returned. Unknown operators end in an `ApiError` with status 400.
 */
import type { FilterExpression } from '#app/types/filters.ts';
import type { Entity } from './model.ts';
import { ApiError } from './routes.ts';

/**
 * The platform's two query languages over plain records: the first generation's filter expressions
 * ({name, op, val}) and the second generation's nested filters ({event: {startDate: {$greaterThan: …}}}).
 */

type Test = (value: unknown, wanted: unknown) => boolean;
type Predicate = (record: unknown) => boolean;

export interface FrontQuery {
  page?: { index?: number; size?: number; returnTotalCount?: boolean };
  expression?: FilterExpression;
  order?: { by: string; desc?: boolean }[];
}

export interface EntityQuery {
  filters?: unknown;
  selects?: Record<string, unknown> | null;
  orders?: { value: Record<string, unknown>; desc?: boolean }[];
  page?: { index?: number; size?: number };
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
/**
 * Lets the list operators treat a single value as a list of one, and null or undefined as an empty
 * list. Values such as 0 and false stay items.
 */
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : value == null ? [] : [value]);

/** Queries name properties as the servers' own classes do, so "MessageDate" also reads `messageDate`. */
function step(holder: unknown, name: string): unknown {
  if (!isRecord(holder)) return undefined;
  // The exact name wins; the lower-case form is tried only when the holder lacks it.
  return name in holder ? holder[name] : holder[name.charAt(0).toLowerCase() + name.slice(1)];
}

/**
 * Follows a path such as "persons[1].name". A gap anywhere on the way gives undefined instead of
 * an error.
 */
export function valueAt(record: unknown, path: string): unknown {
  let value = record;
  for (const part of path.split('.')) {
    // For a part without brackets the match is null, so `name` falls back to the whole part and
    // `index` stays undefined.
    const [, name = part, index] = /^(.+)\[(\d+)\]$/.exec(part) ?? [];
    value = step(value, name);
    if (index !== undefined) value = Array.isArray(value) ? value[Number(index)] : undefined;
  }
  return value;
}

const dateText = /^\d{4}-\d\d-\d\dT/;

/** A comparator; NaN when the values cannot be ordered. Local and ISO dates are compared as instants. */
function compare(a: unknown, b: unknown): number {
  if (typeof a === 'string' && typeof b === 'string') {
    // Two texts of the same form already sort correctly as text. When just one ends in "Z", text
    // order would ignore the time zone, so both are parsed; `Date.parse` reads a date and time
    // without offset as local.
    const mixed = a.endsWith('Z') !== b.endsWith('Z') && dateText.test(a) && dateText.test(b);
    if (mixed) return Date.parse(a) - Date.parse(b);
    // Two texts are compared as text even if they hold digits, so "10" comes before "9".
    return a < b ? -1 : a > b ? 1 : 0;
  }
  // Comparisons with NaN are false, so a missing value meets none of gt, gte, lt and lte.
  return a == null || b == null ? Number.NaN : Number(a) - Number(b);
}

/** Whether a record changed at or after a date that a request gives, as local or as ISO text. */
export const changedSince = (record: Entity, since: string | null | undefined): boolean =>
  !since || !(compare(record.validFrom, since) < 0);

/**
 * Loose equality also makes null equal to undefined, so a test for null accepts a missing field.
 */
const equal: Test = (value, wanted) =>
  // biome-ignore lint/suspicious/noDoubleEquals: the platform's conditions compare "3" with 3 as equal
  value == wanted;
/**
 * Zero, false and empty text count as empty, and so does a record whose parts are all falsy, such
 * as {en: "", fr: null}.
 */
const isEmpty = (value: unknown): boolean =>
  !value ||
  (Array.isArray(value)
    ? value.length === 0
    : isRecord(value) && Object.values(value).every((part) => !part));
/**
 * Text matches by part and without regard to case, and a record matches if one of its parts does.
 * A list needs an equal item: ["ai", "city"] contains "city" but not "cit".
 */
const contains: Test = (value, wanted) =>
  typeof value === 'string'
    ? value.toLowerCase().includes(String(wanted).toLowerCase())
    : isRecord(value)
      ? Object.values(value).some((text) => contains(text, wanted))
      : listOf(value).some((item) => equal(item, wanted));
/**
 * True when both sides share an item; an empty list on either side gives false.
 */
const some: Test = (value, wanted) =>
  listOf(value).some((item) => listOf(wanted).some((choice) => equal(item, choice)));

/**
 * Operators added here work in both languages, as nested filters reach them by name after the "$".
 */
const tests: Record<string, Test> = {
  eq: equal,
  // Being a plain negation, this holds for a missing field when a number or text is wanted.
  neq: (value, wanted) => !equal(value, wanted),
  gt: (value, wanted) => compare(value, wanted) > 0,
  gte: (value, wanted) => compare(value, wanted) >= 0,
  lt: (value, wanted) => compare(value, wanted) < 0,
  lte: (value, wanted) => compare(value, wanted) <= 0,
  isnull: (value) => value == null,
  isnotnull: (value) => value != null,
  isempty: isEmpty,
  contains,
  some,
  withsome: some,
  in: some,
  // Uses strict comparison, unlike `some`: the text "3" does not match the number 3. An empty list
  // of wanted items is always met.
  all: (value, wanted) => listOf(wanted).every((choice) => listOf(value).includes(choice)),
  count: (value, wanted) => listOf(value).length === Number(wanted),
  // A missing file and a file without a URL both count as null.
  fileisnull: (value) => !step(value, 'url'),
  fileisnotnull: (value) => Boolean(step(value, 'url')),
  fileiseq: (value, wanted) => step(value, 'url') === wanted,
};

/**
 * Lists the names that differ in more than the "$"; `$in` or `$contains` just lose that sign.
 */
const nestedNames: Record<string, string> = {
  $equal: 'eq',
  $notEqual: 'neq',
  $ne: 'neq',
  $greaterThan: 'gt',
  $greaterThanOrEqual: 'gte',
  $lessThan: 'lt',
  $lessThanOrEqual: 'lte',
  $size: 'count',
};

/**
 * The own-property check keeps a name such as "constructor" from finding an inherited function.
 */
function testNamed(name: string, operator: string): Test {
  const test = Object.hasOwn(tests, name) ? tests[name] : undefined;
  if (!test) throw new ApiError(400, `The filter's operator "${operator}" is unknown.`);
  return test;
}

/**
 * Builds the whole predicate before any record is read, so an unknown operator fails even on an
 * empty list. One branch is taken, in the order "or", "and", "not", "any", and last a plain test.
 */
export function expressionPredicate(
  expression: FilterExpression | FilterExpression[] | null | undefined,
): Predicate {
  if (!expression) return () => true;
  if (Array.isArray(expression)) {
    const all = expression.map(expressionPredicate);
    return (record) => all.every((holds) => holds(record));
  }
  if (Object.keys(expression).length === 0) return () => true;
  const { name, op, val } = expression;
  // An "and" beside the "or" must hold as well; when absent it becomes a predicate that is always
  // true. An empty "or" list restricts nothing.
  if (expression.or) {
    const any = expression.or.map(expressionPredicate);
    const all = expressionPredicate(expression.and);
    return (record) => all(record) && (any.length === 0 || any.some((holds) => holds(record)));
  }
  if (expression.and) return expressionPredicate(expression.and);
  if (expression.not) {
    const holds = expressionPredicate(expression.not);
    return (record) => !holds(record);
  }
  if (!name) throw new ApiError(400, 'A filter expression needs a name, or one of "and", "or" and "not".');
  // The inner expression is tested against the items of the list, so its names are relative to an
  // item, not to the record.
  if (expression.any) {
    const holds = expressionPredicate(expression.any);
    return (record) => listOf(valueAt(record, name)).some(holds);
  }
  const test = testNamed(op ?? 'eq', op ?? 'eq');
  // A `val` of the form {name: "validFrom"} refers to another field of the same record. For a
  // start date "2030-05-02", "gt" then compares with that record's own "2030-05-01T10:00:00" and
  // holds.
  const reference = isRecord(val) && typeof val.name === 'string' ? val.name : undefined;
  return (record) => test(valueAt(record, name), reference ? valueAt(record, reference) : val);
}

/** {$meta: {path: "url", $token}} tests the part of the field that the token names. */
function atPart(token: unknown, path: string): unknown {
  // Goes down through field names until it meets a condition, and puts the path above it:
  // {picture: {$equal: null}} with "url" becomes {picture: {url: {$equal: null}}}.
  if (!isRecord(token) || Object.keys(token).some((key) => key.startsWith('$'))) return { [path]: token };
  return Object.fromEntries(Object.entries(token).map(([name, part]) => [name, atPart(part, path)]));
}

/** Whether `value` meets a nested filter; a plain value must be equal. */
export function meetsFilter(value: unknown, filter: unknown): boolean {
  // A list meets a plain value when one of its items equals it, so the tags ["ai", "city"] meet
  // "ai".
  if (!isRecord(filter)) return Array.isArray(value) ? some(value, filter) : equal(value, filter);
  // The entries are joined by "and", and an empty filter accepts anything.
  return Object.entries(filter).every(([key, wanted]) => {
    switch (key) {
      case '$and':
        return listOf(wanted).every((part) => meetsFilter(value, part));
      case '$or':
        return listOf(wanted).some((part) => meetsFilter(value, part));
      case '$not':
        return !meetsFilter(value, wanted);
      case '$any':
        return listOf(value).some((item) => meetsFilter(item, wanted));
      case '$meta': {
        const { path, $token } = isRecord(wanted) ? wanted : {};
        // Without a path, the token applies to the value itself. A `lang` is not read here, so a
        // text condition on a record of languages searches all of them.
        return meetsFilter(value, typeof path === 'string' ? atPart($token, path) : $token);
      }
      default:
        // A key with "$" is an operator on the current value; another key steps into that property
        // and continues with the filter below it.
        return key.startsWith('$')
          ? testNamed(nestedNames[key] ?? key.slice(1), key)(value, wanted)
          : meetsFilter(valueAt(value, key), wanted);
    }
  });
}

function sorted<T>(records: T[], orders: { by: string; desc?: boolean }[]): T[] {
  if (orders.length === 0) return records;
  // Sorts a copy, because the given list may belong to the caller.
  return [...records].sort((a, b) => {
    for (const { by, desc } of orders) {
      const difference = compare(valueAt(a, by), valueAt(b, by));
      // Both 0 and NaN are falsy, so equal or incomparable values leave the decision to the next
      // order.
      if (difference) return desc ? -difference : difference;
    }
    return 0;
  });
}

function pageOf<T>(records: T[], page: { index?: number; size?: number } | undefined): T[] {
  // Without a size there is a single page, and the index is ignored.
  if (page?.size === undefined) return records;
  const start = (page.index ?? 0) * page.size;
  return records.slice(start, start + page.size);
}

/** Runs a first-generation query. Returns a list, or {page, totalCount} when the count is requested. */
export function runFrontQuery<T>(
  records: T[],
  query: FrontQuery | null,
  toResponse: (record: T) => unknown,
): unknown {
  const found = query?.expression ? records.filter(expressionPredicate(query.expression)) : records;
  // `toResponse` runs after paging, so only the records of the page are converted.
  const page = pageOf(sorted(found, query?.order ?? []), query?.page).map(toResponse);
  return query?.page?.returnTotalCount ? { page, totalCount: found.length } : page;
}

/** {a: {b: {}}} names "a.b". */
function pathOf(nested: Record<string, unknown>): string {
  // Follows the first key at each level, so {event: {place: {}}} gives "event.place". One object
  // can name only one path.
  const [entry] = Object.entries(nested);
  if (!entry) return '';
  const rest = isRecord(entry[1]) ? pathOf(entry[1]) : '';
  return rest ? `${entry[0]}.${rest}` : entry[0];
}

/** The selected properties of a record: `true` includes one, `$all` includes all, `false` excludes one. */
function pick(value: unknown, selects: unknown): unknown {
  if (Array.isArray(value)) return value.map((item) => pick(item, selects));
  // Ends the descent: a select of `true`, or a value without properties, returns the value whole.
  if (!isRecord(selects) || !isRecord(value)) return value;
  const { $all, ...named } = selects;
  // The shallow copy lets an excluded property be deleted without touching the stored record.
  const picked: Record<string, unknown> = $all ? { ...value } : {};
  for (const [name, wanted] of Object.entries(named)) {
    // Named properties override `$all`: {$all: true, secret: false} keeps everything but `secret`,
    // and a nested select replaces the copied value by its selected part.
    if (wanted === false) delete picked[name];
    else if (name in value) picked[name] = pick(value[name], wanted);
  }
  return picked;
}

/** Runs a second-generation query. */
export function runEntityQuery(
  records: unknown[],
  query: EntityQuery | null,
): { data: unknown[]; totalCount: number } {
  const found = query?.filters ? records.filter((record) => meetsFilter(record, query.filters)) : records;
  // Turns the nested order values into dotted paths, so that both languages share `sorted`.
  const orders = (query?.orders ?? []).map(({ value, desc }) => ({ by: pathOf(value), desc }));
  const data = pageOf(sorted(found, orders), query?.page);
  return {
    data: query?.selects ? data.map((record) => pick(record, query.selects)) : data,
    totalCount: found.length,
  };
}
