import { pickFields } from '#app/helpers/records/pickFields.ts';
/** A list's page, group and filters in the query of its URL. */
import { type Query, queryValue, stringifyQuery } from '#app/helpers/urls/queryString.ts';
import type { RouterValue } from '#app/types/pages.ts';
import type { FieldTemplateRecord } from '#app/types/records.ts';
import { getFiltersAsUrlParams, getFiltersFromUrlParams } from './filters/filterQuery.ts';
import type { EntityFilterSet, ListFiltersSchema } from './filters/filterTypes.ts';
import { filterValues, timeKeys } from './filters/filterValues.ts';
import type { GroupBySpec } from './groups/groupTypes.ts';
import type { EntityListBlocState } from './listTypes.ts';

type ListPlace = Pick<EntityListBlocState, 'currentPage' | 'currentGroup' | 'grouped'>;

/** The page that a query names, counted from 0. Anything but a page number means the first page. */
export function pageInQuery(query: Query): number | undefined {
  const page = queryValue(query, 'page');
  if (!page) return undefined;
  return /^[1-9]\d{0,8}$/.test(page) ? Number(page) - 1 : 0;
}

type GroupBy = readonly GroupBySpec[] | undefined;

/**
 * The day that a list is filtered by, as the key of its group. A session that runs past midnight is listed under its
 * first day too, which would be the group that opens otherwise. Of several days, the one that is open stays so.
 */
export function filteredDayGroup(
  { timeslotday }: EntityFilterSet,
  groupBy: GroupBy,
  openGroup?: string | null,
): string | undefined {
  const isByDay = groupBy?.[0]?.display?.type?.toLowerCase() === 'day';
  const days = isByDay && timeslotday !== 'all' ? filterValues(timeslotday) : [];
  return days.find((day) => day === openGroup) ?? days[0];
}

export const dayGroupInQuery = (query: Query, groupBy: GroupBy): string | undefined =>
  queryValue(query, 'group') ? undefined : filteredDayGroup(getFiltersFromUrlParams(query), groupBy);

/** The search part of a list's URL, with its "?". `otherKeys` come first. */
export function listSearch(state: ListPlace, filters: EntityFilterSet, otherKeys: Query = {}): string {
  const group = state.grouped && state.currentGroup ? { group: state.currentGroup } : {};
  const query = { ...otherKeys, ...getFiltersAsUrlParams(filters), page: state.currentPage + 1, ...group };
  return `?${stringifyQuery(query)}`;
}

/** An emptied filter writes no key, so its old key must not be carried over. */
export function withoutFilterKeys(
  query: Query,
  fieldTemplate: FieldTemplateRecord | null | undefined,
  schema: ListFiltersSchema | undefined,
): Query {
  const filterKeys = new Set([
    'searchtext',
    'timeslotday',
    ...timeKeys,
    ...(fieldTemplate?.template?.fields ?? []).map(({ key }) => key),
    ...(schema?.searchablefields ?? []).map(({ name }) => name),
  ]);
  return pickFields(query, (key) => !filterKeys.has(key));
}

/** Whether two filter sets select the same records, as far as their URL form tells. */
export function areSameFilters(a: EntityFilterSet, b: EntityFilterSet): boolean {
  const [first, second] = [getFiltersAsUrlParams(a), getFiltersAsUrlParams(b)];
  return Object.keys({ ...first, ...second }).every((key) => first[key] === second[key]);
}

interface UrlOptions {
  /** Keys to write besides the list's own; all others are dropped. */
  otherKeys?: Query | undefined;
  pathname?: string | undefined;
}

/** Replaces the current history entry with one that holds the list's state. */
export function applyFiltersToUrl(
  state: ListPlace,
  { history }: Pick<RouterValue, 'history'>,
  filters: EntityFilterSet,
  { otherKeys, pathname = history.location.pathname }: UrlOptions = {},
): void {
  const { hash, state: entryState } = history.location;
  history.replace({ pathname, search: listSearch(state, filters, otherKeys), hash }, entryState);
}
