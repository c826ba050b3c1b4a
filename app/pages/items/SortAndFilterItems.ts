import { getPredicate, looselyEqual } from '#app/data/filters/filterExpressions.ts';
import { getPropertyValue } from '#app/helpers/utils.ts';
import type { FilterExpression, Predicate } from '#app/types/filters.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { I18nState, LanguageBag } from '#app/types/texts.ts';

/** Which items a bloc shows, and in which order. */

export interface SortSpec {
  /** A path such as "timeslots[0].startDate". */
  propName?: string;
  order?: string;
}

interface BindingField {
  /** A path that starts at "entity". */
  name: string;
  op?: string;
}

export interface SortAndFilterProperties {
  filterexpr?: FilterExpression[] | null;
  /** Replaces `filterexpr` on an entity's page: keeps the items related to that entity. */
  filterexprBinding?: { fields: BindingField[] } | null;
  filter?: { propName?: string; value?: unknown } | null;
  sort?: SortSpec | SortSpec[] | null;
  maxItems?: number | null;
}

type Language = string | null | undefined;

/** Returns the sort key: texts are lower-cased, and a language bag is resolved to the given language. */
function sortValue(item: unknown, propName: string | undefined, language: Language): unknown {
  const value = getPropertyValue(item, propName);
  const text = typeof value === 'object' && value ? (value as LanguageBag)[language ?? ''] : value;
  return typeof text === 'string' ? text.toLowerCase() : text;
}

/** Items without a value come first, and last in a descending order. */
function compareSortValues(a: unknown, b: unknown): number {
  if (!a || !b) return Number(Boolean(a)) - Number(Boolean(b));
  if ((a as number) < (b as number)) return -1;
  return (a as number) > (b as number) ? 1 : 0;
}

/** Sorts in place. */
export function sortItemsBy<T>(items: T[], languageCode: Language, sort: SortSpec): T[];
export function sortItemsBy<T>(
  items: T[] | null | undefined,
  languageCode: Language,
  sort: SortSpec,
): T[] | null | undefined;
export function sortItemsBy<T>(
  items: T[] | null | undefined,
  languageCode: Language,
  { propName, order }: SortSpec,
) {
  if (!items) return items;
  const direction = order === 'desc' ? -1 : 1;
  const values = new Map(items.map((item) => [item, sortValue(item, propName, languageCode)]));
  return items.sort((a, b) => direction * compareSortValues(values.get(a), values.get(b)));
}

/** Returns a sorted copy. Earlier sort keys take priority. */
export function sortItems<T>(
  items: readonly T[],
  languageCode: Language,
  sort: SortSpec | readonly SortSpec[] | null | undefined,
): readonly T[] {
  if (!sort) return items;
  return [sort].flat().reduceRight<T[]>((sorted, key) => sortItemsBy(sorted, languageCode, key), [...items]);
}

/** Builds conditions that compare items with the page's entity at the given paths. */
export function processExpression(
  fields: readonly BindingField[],
  pageEntity: OpenRecord | null | undefined,
): FilterExpression[] {
  return fields.map(({ name, op = 'eq' }) => {
    const value = getPropertyValue({ entity: pageEntity }, name);
    // An empty condition matches every item.
    if (!value) return {};
    if (!Array.isArray(value)) return { name, op, val: value };
    return value.length ? { or: value.map((val) => ({ name, op, val })) } : {};
  });
}

export function shuffle<T>(items: readonly T[]): T[] {
  const shuffled = [...items];
  for (let last = shuffled.length - 1; last > 0; last--) {
    const chosen = Math.floor(Math.random() * (last + 1));
    [shuffled[last], shuffled[chosen]] = [shuffled[chosen] as T, shuffled[last] as T];
  }
  return shuffled;
}

const keyOf = (value: unknown) => (value as { key?: unknown } | null | undefined)?.key ?? value;

/** Whether a path in the expression starts at "user" or "entity", not at a property of the item. */
const readsScope = (expression: FilterExpression[]) =>
  /"name":"(user|entity)\b/.test(JSON.stringify(expression));

/** Compiles a filter on items, whose paths may also start at "user", or at "entity" for the item itself. */
export function itemPredicate(user: unknown, expression: FilterExpression[]): Predicate<OpenRecord> {
  const matches = getPredicate(expression);
  // Copying every item costs several times more than testing it.
  return readsScope(expression) ? (item) => matches({ user, entity: item, ...item }) : matches;
}

/** Does not mutate `items`. */
export function SortAndFilterItems<List extends readonly OpenRecord[] | null | undefined>(
  user: unknown,
  i18n: Pick<I18nState, 'currentLanguageCode'>,
  items: List,
  { filterexpr, filterexprBinding, filter, sort, maxItems }: SortAndFilterProperties,
  randomize = false,
  pageEntity?: OpenRecord | null,
): List {
  if (!items) return items;
  let shown: readonly OpenRecord[] = items.includes(null as never) ? items.filter(Boolean) : items;

  const expression =
    filterexprBinding && pageEntity ? processExpression(filterexprBinding.fields, pageEntity) : filterexpr;
  if (expression) shown = shown.filter(itemPredicate(user, expression));
  if (filter?.propName) {
    const { propName, value } = filter;
    shown = shown.filter((item) =>
      [item[propName]].flat().some((choice) => choice && looselyEqual(keyOf(choice), value)),
    );
  }
  if (sort && !Array.isArray(sort) && sort.propName) {
    shown = sortItems(shown, i18n.currentLanguageCode, sort);
  } else if (randomize) {
    shown = shuffle(shown);
  }
  // Safe cast: the result only holds records of the input list.
  return (maxItems ? shown.slice(0, maxItems) : shown) as List;
}
