/*
 * Shows the panels for picking a date, a time or both, and holds the edited value as a draft until
 * it is saved. The panels share one set of props and report through `change`, which stores the
 * draft, may switch the tab, starts the optional validation and saves if the panel asks for it.
 * The save button and Enter in a time field go through `save`, which needs a valid draft. A
 * different `selected` from outside replaces the draft.
 */
import './DatePickerPopupContent.css';
import type { Dayjs } from 'dayjs';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import type { PopoverDismissManager } from '#app/components/overlays/PopoverContext.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { Calendar } from './Calendar.tsx';
import { isInRange } from './calendarDays.ts';
import type { DatePickerProps, PanelChange, PanelProps, PanelTab } from './datePickerTypes.ts';
import { tabStopSelector } from './rovingFocus.ts';
import { Time } from './Time.tsx';
import { Month, Year } from './YearMonthPanels.tsx';

interface DatePickerPopupContentProps extends Omit<DatePickerProps, 'onChange'> {
  onSave(value: Dayjs): void;
  /** Reports after each change whether it came from a "today" button. */
  onToday(isToday: boolean): void;
  /** False while the user may still be typing in the picker's text field. */
  hasFocus: boolean;
  onFocus(): void;
  /** Provided by the popover. */
  popover?: PopoverDismissManager;
}

/**
 * `as const` keeps the tab names literal, so that `openTab` accepts them.
 */
const tabButtons = [
  { tab: 'calendar', icon: 'velmar-calendar', textKey: 'datepicker.date' },
  { tab: 'time', icon: 'velmar-clock', textKey: 'datepicker.time' },
] as const;

export function DatePickerPopupContent(props: DatePickerPopupContentProps) {
  const { type, selected, minDate, defaultDate, modalThemeClassName, hasFocus, popover } = props;
  const { i18n, translate } = useI18nResource();
  const root = useRef<HTMLDivElement>(null);
  // The calendar learns from `reference` whether the draft is still the original. It moves only
  // with a new selection or a "today" click.
  const [reference, setReference] = useState(() => getMoment(i18n, selected ?? minDate ?? defaultDate));
  const [value, setValue] = useState(reference);
  const [tab, openTab] = useState<PanelTab>(type === 'time' ? 'time' : 'calendar');
  /** The last value that `onValidation` accepted. */
  const [accepted, setAccepted] = useState<Dayjs>();

  // The selection of the previous render is kept as a timestamp, because an equal date may arrive
  // as another Dayjs object, and comparing objects would then throw the draft away.
  const [selectedTime, setSelectedTime] = useState(selected?.valueOf());
  if (selectedTime !== selected?.valueOf()) {
    const start = getMoment(i18n, selected ?? minDate);
    // Must run along with the other setters: while the old timestamp stays, the condition above
    // holds again on each render.
    setSelectedTime(selected?.valueOf());
    setReference(start);
    setValue(start);
  }

  const isAllowed = (candidate: Dayjs) =>
    Boolean(props.forceTimeValidation) || isInRange(candidate, type, props);
  // The comparison is by object identity. `change` puts the same `next` object in both states, so
  // an approval that resolves after the user has moved on does not make the newer draft valid.
  const isValid = isAllowed(value) || value === accepted;
  const warning = props.warningMessage?.(value);

  function change(changed: Dayjs, { save, today = false, tab: nextTab }: PanelChange = {}) {
    const next = getMoment(i18n, changed);
    setValue(next);
    if (today) setReference(next);
    if (nextTab) openTab(nextTab);
    props.onValidation?.(next).then(
      (isAccepted) => isAccepted && setAccepted(next),
      (error) => getLogger('UI').error('cannot validate a date', error),
    );
    // Runs on each change, so an ordinary one resets the flag, and a "today" outside the range
    // counts as false.
    props.onToday(today && isAllowed(next));
    // Passes `next`, because `value` still holds the previous draft until the next render.
    if (save) props.onSave(next);
  }

  // Enter in a time field comes here without passing the disabled button, hence the check.
  function save() {
    if (isValid) props.onSave(value);
  }

  const focusedTab = useRef(tab);
  useEffect(() => {
    const isNewTab = focusedTab.current !== tab;
    focusedTab.current = tab;
    // A new tab takes the focus in any case, since the control that had it may be gone with the
    // old panel. Otherwise the focus moves only when `hasFocus` is set and it is still outside, so
    // that typing in the text field is not interrupted.
    if (!isNewTab && (!hasFocus || root.current?.contains(document.activeElement))) return;
    // For type "time" the panel marks no tab stop, so nothing is focused.
    root.current?.querySelector<HTMLElement>(tabStopSelector)?.focus({ preventScroll: true });
  }, [tab, hasFocus]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the warning changes the popover's height
  useLayoutEffect(() => popover?.refreshLayout(), [warning]);

  const isFrench = (i18n.currentLanguageCode ?? 'fr') === 'fr';
  const panel: PanelProps = { value, onChange: change, type, tab, openTab, isFrench, modalThemeClassName };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only observes the focus of its controls
    <div
      ref={root}
      className={classNames('m-input-moment bloctheme', modalThemeClassName)}
      onFocus={props.onFocus}
    >
      <h2 className="visually-hidden">{translate(`datepicker.choose.${type}`)}</h2>
      {type === 'datetime' && (
        <div className="options">
          {tabButtons.map((button) => {
            // The month and year lists count as part of the date: on "years", the date button
            // compares false with false and is active.
            const isActive = (button.tab === 'time') === (tab === 'time');
            return (
              <button
                key={button.tab}
                type="button"
                className={isActive ? 'is-active' : 'lightbtn'}
                aria-pressed={isActive}
                onClick={() => openTab(button.tab)}
              >
                <i className={button.icon} aria-hidden="true" />
                {translate(button.textKey)}
              </button>
            );
          })}
        </div>
      )}
      <div className={classNames('tabs', type !== 'time' && 'with-calendar')}>
        {tab === 'calendar' && <Calendar {...props} {...panel} isOriginal={value.isSame(reference)} />}
        {tab === 'time' && <Time {...panel} minutesStep={props.minutesStep} onEnter={save} />}
        {tab === 'month' && <Month {...panel} />}
        {tab === 'years' && <Year {...panel} />}
      </div>
      {props.warningMessage && (
        <span className="warning-message" role="status">
          {warning}
        </span>
      )}
      {type !== 'date' && (
        <button type="button" className="btn-save" disabled={!isValid} onClick={save}>
          {translate('datepicker.save')}
        </button>
      )}
    </div>
  );
}
