/*
 * Turns the searchable fields of a list into filter widgets and reports each change as a whole new
 * filter set. `chooseWidget` picks a component for a field, and fields without one are left out.
 * The selection lives with the owner: widgets receive it as `filters` and call `filterChanged`,
 * which merges one key into a copy and hands that to `onFiltersChanged`. The owner must pass the
 * new set back in, or the next change is built on the old one.
 */
import './EntityFilters.css';
import { type ComponentType, useMemo } from 'react';
import { getLogger } from '#app/helpers/logging.ts';
import type { Predicate } from '#app/types/filters.ts';
import type { FieldTemplateRecord, OpenRecord } from '#app/types/records.ts';
import type {
  EntityFilterSet,
  FilterValue,
  ListFiltersSchema,
  SearchableFieldSpec,
} from '../filters/filterTypes.ts';
import { findTemplateField } from '../filters/filterValues.ts';
import { EntityFieldBoolFilter } from './EntityFieldBoolFilter.tsx';
import { EntityFieldEntityFilter, EntityFieldMultiSelectFilter } from './pickerFilters.tsx';
import { TimeSlotDaysFilter } from './TimeSlotDaysFilter.tsx';
import { TimeSlotHourFilter } from './TimeSlotHourFilter.tsx';
import type { FilterWidgetProps } from './widgetTypes.ts';

export interface EntityFiltersProps {
  event: FilterWidgetProps['event'];
  filters?: EntityFilterSet | null | undefined;
  entitySchema: FieldTemplateRecord | null | undefined;
  filtersSchema: ListFiltersSchema | null | undefined;
  /** The list's fixed filter: only days of sessions that pass it are offered. */
  basePredicate?: Predicate<OpenRecord> | undefined;
  /** Receives the whole new filter set. */
  onFiltersChanged(filters: EntityFilterSet): void;
}

/**
 * Keys must be lowercase, as types are lowercased before the lookup.
 */
const widgets = new Map<string, ComponentType<FilterWidgetProps>>([
  ['selectlist', EntityFieldMultiSelectFilter],
  ['multiselectlist', EntityFieldMultiSelectFilter],
  ['bool', EntityFieldBoolFilter],
  ['timeslotdays', TimeSlotDaysFilter],
  ['timeslothour', TimeSlotHourFilter],
]);

/** For these types, and without one, the entity's own field decides. */
const entityFieldTypes = ['', 'selectlist', 'multiselectlist', 'bool'];

function chooseWidget(filterField: SearchableFieldSpec, entitySchema: FieldTemplateRecord, eventId?: string) {
  const { name = '', fromEntities, mapping, label } = filterField;
  if (fromEntities) {
    // A filter on related records needs both settings; without them it is dropped with a warning
    // and does not fall back to an entity field.
    if (mapping && label) return { Widget: EntityFieldEntityFilter, entityField: undefined };
    getLogger('UI').context({ VMEvent: eventId }).warn(`entity filter ${name} definition is incomplete`);
    return undefined;
  }
  const type = filterField.type?.toLowerCase() ?? '';
  const isEntityField = entityFieldTypes.includes(type);
  const entityField = isEntityField ? findTemplateField(entitySchema, name) : undefined;
  // For an entity field, the schema's type counts, not the filter's: 'title' without a type finds
  // a 'Text' field, which has no widget, so the result is undefined.
  const Widget = widgets.get(isEntityField ? (entityField?.type?.toLowerCase() ?? '') : type);
  return Widget && { Widget, entityField };
}

/** One filter widget for each searchable field. */
export function EntityFilters(props: EntityFiltersProps) {
  const { event, entitySchema, basePredicate, onFiltersChanged } = props;
  const filters = props.filters ?? {};
  const fields = props.filtersSchema?.searchablefields;
  const chosen = useMemo(
    () =>
      (fields ?? []).flatMap((filterField, position) => {
        const widget = entitySchema && chooseWidget(filterField, entitySchema, event.eventid ?? undefined);
        // The position keeps the keys unique when two fields share a name.
        return widget ? { ...widget, filterField, key: `${filterField.name}#${position}` } : [];
      }),
    [fields, entitySchema, event.eventid],
  );
  function filterChanged(key: string, value: FilterValue) {
    const changed = { ...filters, [key]: value };
    // Only undefined removes a key; the bool filter's 'empty' stays in the set.
    if (value === undefined) delete changed[key];
    onFiltersChanged(changed);
  }
  return (
    <div className="entityfilters">
      {chosen.map(({ Widget, key, ...widget }) => (
        <Widget
          key={key}
          {...widget}
          event={event}
          filters={filters}
          basePredicate={basePredicate}
          filterChanged={filterChanged}
        />
      ))}
    </div>
  );
}
