/*
 * Draws the bar that steps through the months, opens the year and month lists and jumps to today.
 * It keeps no state: its buttons report a new value or ask for another tab, and the bar follows
 * the props that come back. Stepping relies on dayjs to shorten the day where needed, so 31 March
 * goes back to the last day of February.
 */
import dayjs from 'dayjs';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { PanelProps, PanelTab } from './datePickerTypes.ts';

interface IconButtonProps {
  className: string;
  icon: string;
  label: string;
  tabIndex?: number;
  onClick(): void;
}

/**
 * The icon is hidden from assistive technology, so `label` is what names the button.
 */
export function IconButton({ className, icon, label, ...attributes }: IconButtonProps) {
  return (
    <button type="button" className={`${className} iconbtn`} title={label} aria-label={label} {...attributes}>
      <i className={icon} aria-hidden="true" />
    </button>
  );
}

/** The toolbar above the calendar, the months and the years. */
export function PanelToolbar({ value, onChange, type, tab, openTab, isFrench }: PanelProps) {
  const { translate } = useI18nResource();
  const isCalendar = tab === 'calendar';
  // Each button shows its part of the current value. The `key` is needed because the buttons are
  // rendered as an array.
  const tabButton = (target: PanelTab, format: string) => (
    <button
      key={target}
      type="button"
      className={classNames('modalebtn plainbtn', tab === target && 'is-active')}
      aria-pressed={tab === target}
      onClick={() => openTab(target)}
    >
      {value.format(format)}
    </button>
  );
  // Has to be built anew in each render: `reverse()` below works in place, and a shared array
  // would change its order every time.
  const yearAndMonth = [tabButton('years', 'YYYY'), tabButton('month', 'MMM')];

  return (
    <div className={classNames('toolbar', !isCalendar && `yearmonth-mode ${type}`)}>
      {isCalendar ? (
        <IconButton
          className="prev-month"
          icon="velmar-chevron-left"
          label={translate('datepicker.previousmonth')}
          onClick={() => onChange(value.subtract(1, 'month'))}
        />
      ) : (
        <IconButton
          className="go-back"
          icon="velmar-reply"
          label={translate('datepicker.back')}
          onClick={() => openTab('calendar')}
        />
      )}
      <div className="year-month-picker">{isFrench ? yearAndMonth.reverse() : yearAndMonth}</div>
      <button
        type="button"
        className="todaybtn plainbtn"
        onClick={() => onChange(dayjs(), { today: true, tab: 'calendar' })}
      >
        {translate('today')}
      </button>
      {isCalendar ? (
        <IconButton
          className="next-month"
          icon="velmar-chevron-right"
          label={translate('datepicker.nextmonth')}
          onClick={() => onChange(value.add(1, 'month'))}
        />
      ) : (
        <div className="empty-btn" />
      )}
    </div>
  );
}
