import {
  type EntityFilterSet,
  getEntityPredicate,
  type ListFiltersSchema,
} from '#app/lists/filters/entityFilterHelpers.ts';
import { SortAndFilterItems, type SortAndFilterProperties } from '#app/pages/items/SortAndFilterItems.ts';
import type { EventRepository } from '#app/types/database.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';
import type { I18nState } from '#app/types/texts.ts';

export type Language = Pick<I18nState, 'currentLanguageCode'>;

/**
 * Makes the selection of a list: the records that match the user's filters, in their default order, then filtered,
 * sorted and capped by the bloc's properties.
 */
export const entityFilter =
  <T extends OpenRecord>(
    recordsOf: (data: EventRepository) => readonly T[],
    arrange: (matches: T[], user: UserState, i18n: Language) => T[],
  ) =>
  (
    user: UserState,
    i18n: Language,
    data: EventRepository,
    filters: EntityFilterSet | null | undefined,
    fieldTemplate?: FieldTemplateRecord | null,
    schema?: ListFiltersSchema | null,
    sortOptions?: SortAndFilterProperties | null,
  ): T[] => {
    const matches = recordsOf(data).filter(getEntityPredicate(filters, fieldTemplate, schema));
    return SortAndFilterItems(user, i18n, arrange(matches, user, i18n), sortOptions ?? {});
  };
