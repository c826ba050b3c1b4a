import { propertyReader } from '#app/helpers/records/propertyPath.ts';
import type { EntitySortSpec } from './filterTypes.ts';

/** Sorts in place, stably, strings by code unit. Records without a value come last in both orders. */
export function sortEntities<Item>(items: Item[], sort: EntitySortSpec | null | undefined): Item[] {
  if (!sort?.propName) return items;
  const read = propertyReader(sort.propName);
  const direction = sort.order === 'desc' ? -1 : 1;
  const keyed = items.map((item) => ({ item, value: read(item) as string | number | null | undefined }));
  keyed.sort(({ value: a }, { value: b }) => {
    if (a == null || b == null) return Number(a == null) - Number(b == null);
    return a < b ? -direction : a > b ? direction : 0;
  });
  keyed.forEach(({ item }, index) => {
    items[index] = item;
  });
  return items;
}
