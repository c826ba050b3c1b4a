import type { Predicate } from '#app/types/filters.ts';
import type { EntityFieldTemplate, OpenRecord } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import type { EntityFilterSet, FilterValue, SearchableFieldSpec } from '../filters/filterTypes.ts';

/** Widgets keep no filter values: they show `filters` and report changes. */
export interface FilterWidgetProps {
  filterField: SearchableFieldSpec;
  /** The entity's field, for the widgets that it decides. */
  entityField: EntityFieldTemplate | undefined;
  event: Pick<EventState, 'eventid' | 'data' | 'stamp'>;
  filters: EntityFilterSet;
  basePredicate: Predicate<OpenRecord> | undefined;
  /** Reports the filter set with one key changed; undefined removes the key. */
  filterChanged(key: string, value: FilterValue): void;
}
