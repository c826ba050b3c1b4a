/*
 * Lets the visitor filter sessions by the days on which they start, either with a select for one
 * day or with toggle buttons for several. The days come from the event data, the current choice
 * from `filters.timeslotday`, and each change goes back through `filterChanged`.
 */
import { type ElementType, Fragment, useId, useMemo } from 'react';
import { DisplayDate } from '#app/components/labels/DisplayDate.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { filterValues } from '../filters/filterValues.ts';
import { sessionDays } from './filterChoices.ts';
import { toggled } from './pickerItems.ts';
import type { FilterWidgetProps } from './widgetTypes.ts';

/**
 * Used when the field brings no format of its own; each part is rendered as a separate
 * `DisplayDate`. The format is also the React key, so it must not occur twice in a list.
 */
const defaultTagFormat: { format: string; className?: string; component?: string }[] = [
  { format: 'DD', className: 'dayitem' },
  { format: 'MMM', className: 'monthitem' },
];

export function TimeSlotDaysFilter({
  filterField,
  filters,
  filterChanged,
  event,
  basePredicate,
}: FilterWidgetProps) {
  const { translateBag, i18n } = useI18nResource();
  const id = useId();
  // Computed from the base predicate and not from the current filters, so picking a day does not
  // remove the other days from the choice.
  const days = useMemo(() => sessionDays(event.data, basePredicate), [event, basePredicate]);
  // The select reports 'all' for no restriction. It is dropped here so that `picked` holds only
  // days and a toggled button never adds a day next to 'all'.
  const picked = filterValues(filters.timeslotday).filter((day) => day !== 'all');
  const { display, label, defaultText } = filterField;

  // A select shows a single value, so a filter with two days appears as 'all' until the visitor
  // chooses again.
  if (display?.type === 'select') {
    return (
      <div className="filter timeslotdays-filter select">
        <label className="fieldlabel clickable" htmlFor={id}>
          {translateBag(label)}
        </label>
        <select
          id={id}
          className="bloc-lightborder"
          autoComplete="off"
          value={picked.length === 1 ? picked[0] : 'all'}
          onChange={({ target }) => filterChanged('timeslotday', target.value)}
        >
          <option value="all">{translateBag(defaultText)}</option>
          {days.map((day) => (
            <option key={day} value={day}>
              {getMoment(i18n, day).format('LL')}
            </option>
          ))}
        </select>
      </div>
    );
  }
  // Unpicking the last day reports an empty array, not undefined or 'all'.
  return (
    <fieldset className="filter timeslotdays-filter tags">
      <legend className="fieldlabel clickable">{translateBag(label)}</legend>
      <div className="days-items">
        {days.map((day) => (
          <button
            key={day}
            type="button"
            className={classNames(
              'filter-dayitem keywordbubble bloc-lightbg clickable',
              picked.includes(day) && 'selected bloc-accentbg',
            )}
            aria-pressed={picked.includes(day)}
            onClick={() => filterChanged('timeslotday', toggled(picked, day))}
          >
            {(display?.format ?? defaultTagFormat).map(({ format, className, component }) => (
              <Fragment key={format}>
                <DisplayDate
                  date={day}
                  format={format}
                  className={className}
                  component={component as ElementType}
                />{' '}
              </Fragment>
            ))}
          </button>
        ))}
      </div>
    </fieldset>
  );
}
