/*
 * Selects exhibitors from the event's data: all of them, or by theme, ids, affiliation or a list's
 * filters. Selections by theme and by filters are put in name order, while the others are not
 * sorted here.
 */
import { sameId } from '#app/helpers/records/ids.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { Exhibitor } from '#app/types/records.ts';
import { entityFilter } from './entityFilter.ts';
import { refersTo, resolveStubs, type Stubs } from './relations.ts';
import { byText } from './textOrder.ts';

const byName = byText<Exhibitor>(({ name }) => name);

/**
 * Returns a copy, so a caller can reorder it without touching the repository's own array.
 */
export const getHomeExhibitors = (data: EventRepository): Exhibitor[] => [...data.exhibitors.data];

export const getThemeExhibitors = (themeId: string, data: EventRepository): Exhibitor[] =>
  data.exhibitors.data.filter(({ eventThemes }) => refersTo(eventThemes, themeId)).sort(byName);

export const getExhibitorsByIds = (stubs: Stubs, data: EventRepository): Exhibitor[] =>
  resolveStubs(stubs, data.exhibitors);

/** The exhibitor's own affiliates, then optionally its parent, then optionally its parent's other affiliates. */
export function getAffiliated(
  { id, affiliatedToId: parentId }: Exhibitor,
  grabParent: boolean | undefined,
  grabBrothers: boolean | undefined,
  data: EventRepository,
): Exhibitor[] {
  const affiliatesOf = (parent: string) =>
    data.exhibitors.data.filter(({ affiliatedToId }) => sameId(affiliatedToId, parent));
  // `filter` made a new array, so the pushes leave the repository alone. If A is the parent of B
  // and C, asking for B with both flags gives B's own affiliates, then A, then C.
  const related = affiliatesOf(id);
  if (parentId && grabParent) related.push(...getExhibitorsByIds([{ id: parentId }], data));
  if (parentId && grabBrothers)
    related.push(...affiliatesOf(parentId).filter((other) => !sameId(other.id, id)));
  return related;
}

export const filterExhibitors = entityFilter(
  (data) => data.exhibitors.data,
  (matches) => matches.sort(byName),
);
