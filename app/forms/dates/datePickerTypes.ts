import type { Dayjs } from 'dayjs';
import type { AriaAttributes } from 'react';

export type DatePickerType = 'date' | 'time' | 'datetime';

export interface DateRange {
  minDate?: Dayjs | null | undefined;
  maxDate?: Dayjs | null | undefined;
}

export interface DatePickerProps extends DateRange {
  type: DatePickerType;
  selected?: Dayjs | null | undefined;
  /** Null when cleared. A "date" is set to the start of its day. */
  onChange(value: Dayjs | null): void;
  /** Tells whether the field holds a text that could not be saved. Called before `onChange`. */
  onTypingError?: ((hasError: boolean) => void) | undefined;
  placeholder?: string | undefined;
  disabled?: boolean | undefined;
  hideCloseButton?: boolean | undefined;
  /** For type "time": typing only, no popover. */
  hideTimePicker?: boolean | undefined;
  /** The id of the outer element. */
  id?: string | undefined;
  /** Ties the text field to its label, hint and error, such as the control props of a `Field`. */
  inputProps?: (AriaAttributes & { id?: string | undefined }) | undefined;
  /** The class of the popover. */
  className?: string | undefined;
  modalThemeClassName?: string | undefined;
  /** Where the panels start without a selected value or a `minDate`. */
  defaultDate?: Dayjs | null | undefined;
  /** Lets the panels save a value outside the range. */
  forceTimeValidation?: boolean | undefined;
  /** Resolves with true to accept a value outside the range. */
  onValidation?: ((value: Dayjs) => Promise<boolean>) | undefined;
  warningMessage?: ((value: Dayjs) => string | null | undefined) | undefined;
  highlightedDates?: readonly Dayjs[] | undefined;
  /** Only applies together with `minDate` or `maxDate`. */
  excludeDates?: readonly Dayjs[] | undefined;
  minutesStep?: number | undefined;
}

export type PanelTab = 'calendar' | 'time' | 'month' | 'years';

export interface PanelChange {
  save?: boolean;
  /** The value comes from a "today" button. */
  today?: boolean;
  tab?: PanelTab;
}

export interface PanelProps {
  /** The shown value, in the locale to render it in. */
  value: Dayjs;
  onChange(value: Dayjs, change?: PanelChange): void;
  type: DatePickerType;
  tab: PanelTab;
  openTab(tab: PanelTab): void;
  /** French starts the week on Monday, names the month before the year and has no AM/PM. */
  isFrench: boolean;
  modalThemeClassName?: string | undefined;
}
