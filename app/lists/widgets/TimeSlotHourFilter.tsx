/*
 * Filters by time of day with two time pickers, one for the lower and one for the upper bound.
 * Each picker converts between the stored hours and minutes and the Dayjs value that `DatePicker`
 * works with, and reports under its own filter key, so either bound can be set alone.
 */
import type { Dayjs } from 'dayjs';
import { useId, useState } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { DatePicker } from '#app/forms/dates/DatePicker.tsx';
import type { TimeOfDayValue } from '../filters/filterTypes.ts';
import type { FilterWidgetProps } from './widgetTypes.ts';

interface TimePickerProps {
  inputId: string;
  eventid: string | null | undefined;
  /** Only the first value is shown; afterwards the picker keeps its own. */
  value: TimeOfDayValue | null | undefined;
  /**
   * Gets null when the picker is emptied.
   */
  onChange(value: TimeOfDayValue | null): void;
}

function TimePicker({ inputId, eventid, value, onChange }: TimePickerProps) {
  const { i18n } = useI18nResource();
  // The initializer runs on the first render only. It puts the stored time on the current day:
  // hours 9 without minutes becomes 9:00 today, and only the time part is ever reported.
  const [time, setTime] = useState<Dayjs | null>(() =>
    value
      ? getMoment(i18n)
          .hour(Number(value.hours))
          .minute(Number(value.minutes ?? 0))
      : null,
  );
  return (
    <div className="entityfilter-timepicker">
      <DatePicker
        type="time"
        selected={time}
        minutesStep={15}
        placeholder="--:--"
        className={`event-${eventid}`}
        inputProps={{ id: inputId }}
        onChange={(picked) => {
          setTime(picked);
          // A picked 14:30 is reported as hours 14 and minutes 30, without the date; null passes
          // through unchanged.
          onChange(picked && { hours: picked.hour(), minutes: picked.minute() });
        }}
      />
    </div>
  );
}

/**
 * `key` is the filter key and also the suffix that gives each input its own id for the label. `as
 * const` keeps the keys as literal types, so they can index `filters`.
 */
const bounds = [
  { key: 'timeslottimefrom', className: 'time-from', textKey: 'entityfilters.time.from' },
  { key: 'timeslottimeto', className: 'time-to', textKey: 'entityfilters.time.to' },
] as const;

export function TimeSlotHourFilter({ filterField, filters, filterChanged, event }: FilterWidgetProps) {
  const { translateBag } = useI18nResource();
  const id = useId();
  return (
    <fieldset className="filter timeslothours-filter">
      <legend className="fieldlabel">{translateBag(filterField.label)}</legend>
      {bounds.map(({ key, className, textKey }) => (
        <div key={key} className="timefilter">
          <AppTextLabel
            component="label"
            htmlFor={id + key}
            className={`timesection ${className}`}
            i18n={textKey}
          />
          <TimePicker
            inputId={id + key}
            eventid={event.eventid}
            value={filters[key]}
            onChange={(time) => filterChanged(key, time)}
          />
        </div>
      ))}
    </fieldset>
  );
}
