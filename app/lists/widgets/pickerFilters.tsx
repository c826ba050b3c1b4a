/*
 * Provides two collapsible filters, one over related records and one over the values of a select
 * list. Both only choose the filter key, the label and the source of the items; `ExpandableFilter`
 * does the rest. It builds the items once expanded, passes them to `ItemsPicker` and reports the
 * picked ids through `filterChanged`.
 */
import { useMemo, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { Label } from '#app/types/texts.ts';
import { filterValues } from '../filters/filterValues.ts';
import { relatedItems, valueItems } from './filterChoices.ts';
import { ItemsPicker } from './ItemsPicker.tsx';
import type { PickerItem } from './pickerItems.ts';
import type { FilterWidgetProps } from './widgetTypes.ts';

interface ExpandableFilterProps extends FilterWidgetProps {
  className: string;
  filterKey: string;
  label: Label | undefined;
  /** Only called while the filter is expanded: it may go through thousands of records. */
  getItems(): PickerItem[];
}

function ExpandableFilter(props: ExpandableFilterProps) {
  // `getItems` is a new function on every render, so as a memo dependency it would rebuild the
  // items each time. The language state and the event's stamp stand in for it, which requires the
  // stamp to change with the data.
  const { filterField, filterKey, getItems } = props;
  const { translateBag, i18n } = useI18nResource();
  // The field's setting only decides the initial state; later changes to it have no effect on a
  // mounted filter. Collapsing drops the items, and expanding builds them again.
  const [isExpanded, setExpanded] = useState(Boolean(filterField.isExpanded));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the items only change with the language and the data
  const items = useMemo(() => (isExpanded ? getItems() : undefined), [isExpanded, i18n, props.event.stamp]);
  const label = translateBag(props.label) || filterKey;
  // Read from the filters and not from the items, so the count also shows while collapsed. When
  // the last item is unpicked, undefined is reported instead of an empty array, which removes the
  // key.
  const selection = filterValues(props.filters[filterKey]);
  return (
    <div className={classNames('filter expandable', props.className, isExpanded ? 'expanded' : 'collapsed')}>
      <button
        type="button"
        className="fieldtoggle clickable"
        aria-expanded={isExpanded}
        onClick={() => setExpanded(!isExpanded)}
      >
        <span className="fieldlabel clickable">{label}</span>
        <span className="fieldtogglestate clickable">
          {selection.length > 0 && <span className="statemark bloc-accentbg">{selection.length}</span>}
          <i className="status bloc-lighttext velmar-chevron-right" aria-hidden="true" />
        </span>
      </button>
      <div className="multiselect-items">
        {items && (
          <ItemsPicker
            items={items}
            label={label}
            eventid={props.event.eventid}
            selection={selection}
            selectionChanged={(picked) =>
              props.filterChanged(filterKey, picked.length > 0 ? picked : undefined)
            }
          />
        )}
      </div>
    </div>
  );
}

/** Filters by related records, such as the speakers of a session. */
export function EntityFieldEntityFilter(props: FilterWidgetProps) {
  const { filterField, event } = props;
  const { i18n } = useI18nResource();
  return (
    <ExpandableFilter
      {...props}
      className="filter-entityselect"
      filterKey={filterField.name}
      label={filterField.label}
      getItems={() => relatedItems(filterField, event.data, i18n)}
    />
  );
}

/** Filters by the values of a select list. */
export function EntityFieldMultiSelectFilter(props: FilterWidgetProps) {
  // The entity field's key takes precedence over the filter's name as the filter key, whereas for
  // the label the filter's own text comes first and the field's labels are the fallback.
  const { filterField, entityField } = props;
  const { i18n } = useI18nResource();
  return (
    <ExpandableFilter
      {...props}
      className="filter-multiselect"
      filterKey={entityField?.key ?? filterField.name}
      label={nonEmptyLabel(filterField.label) ?? entityField?.labels}
      getItems={() => valueItems(entityField, i18n)}
    />
  );
}
