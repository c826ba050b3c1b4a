import type { BlocCatalogEntry } from '#app/types/pages.ts';

/**
 * What draws each type of bloc. The built-in types are there from the start; a feature module registers its own
 * when it is loaded, and may take a type over from another one.
 */
export const blocsCatalog: Record<string, BlocCatalogEntry | undefined> = Object.create(null);

export function registerBloc(type: string, entry: BlocCatalogEntry): void {
  blocsCatalog[type] = entry;
}
