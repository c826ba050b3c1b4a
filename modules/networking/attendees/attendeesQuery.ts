/*
 * Builds the server query for one page of attendees, sorted by last name, from the list's request
 * and the bloc's configured filters. Fixed conditions must hold together, joined with `and`, and
 * the text typed by the user then plays no part. Otherwise that text is matched through the search
 * box description, where one matching condition is enough.
 */
import { searchConditions } from '#app/data/filters/searchConditions.ts';
import type { ListFiltersSchema } from '#app/lists/filters/filterTypes.ts';
import type { ListRequest } from '#app/lists/listTypes.ts';
import type { FilterExpression } from '#app/types/filters.ts';

/** The bloc's `filters`: either fixed conditions, or the description of its search box. */
export type AttendeeFilters = FilterExpression[] | ListFiltersSchema | undefined;

/** Organisers write conditions on "person.company", which the server knows as "company". */
const withoutEntityName = (condition: FilterExpression): FilterExpression =>
  condition.name?.includes('.') ? { ...condition, name: condition.name.split('.')[1] ?? '' } : condition;

function getExpression(configured: AttendeeFilters, text: string | undefined): FilterExpression | undefined {
  if (Array.isArray(configured)) {
    // An empty array counts as no filter: `getAttendeesQuery` then leaves the `expression` key
    // out.
    return configured.length > 0 ? { and: configured.map(withoutEntityName) } : undefined;
  }
  const conditions = searchConditions(configured?.textsearch ?? [], text ?? '');
  return conditions.length > 0 ? { or: conditions } : undefined;
}

export function getAttendeesQuery(
  { currentPage, pageSize, filters }: ListRequest,
  configured: AttendeeFilters,
) {
  const expression = getExpression(configured, filters.searchtext);
  return {
    order: [{ by: 'lastname', desc: false }],
    page: { size: pageSize, returnTotalCount: true as const, index: currentPage },
    ...(expression && { expression }),
  };
}
