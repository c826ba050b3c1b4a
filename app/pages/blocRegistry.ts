import type { BlocCatalogEntry } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';

/**
 * The component of each bloc type. Built-in types are registered at start-up; a feature module registers its
 * own when it loads, and may override an existing type.
 */
export const blocsCatalog: Record<string, BlocCatalogEntry | undefined> = Object.create(null);

export function registerBloc<Properties = OpenRecord, State = OpenRecord>(
  type: string,
  entry: BlocCatalogEntry<Properties, State>,
): void {
  // Templates are JSON: the bloc type is all that ties a content to the types of its entry.
  blocsCatalog[type] = entry as unknown as BlocCatalogEntry;
}
