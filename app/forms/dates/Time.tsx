/*
 * Sets the time by typing, by arrow keys or by buttons. `Time` keeps no state: it turns each
 * action into a new value with the rules of clock.ts, and the `value` that comes back provides the
 * texts of both columns. `TimeColumn` holds only the raw text being typed, which hides the
 * formatted text until the field is left or stepped.
 */
import { type KeyboardEvent, useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import {
  hoursText,
  meridiemOf,
  stepHours,
  stepMinutes,
  withMeridiem,
  withTypedHours,
  withTypedMinutes,
} from './clock.ts';
import type { PanelProps } from './datePickerTypes.ts';
import { IconButton } from './PanelToolbar.tsx';
import { tabStopProps } from './rovingFocus.ts';

/**
 * `onType` receives the typed number unchecked, so the caller has to handle one that is too large,
 * as `withTypedHours` does by turning 24 into 0.
 */
interface TimeColumnProps {
  unit: string;
  text: string;
  /** The field that takes the focus when the panel opens. */
  isFirst?: boolean;
  onType(typed: number): void;
  onStep(direction: 1 | -1): void;
  onEnter(): void;
}

function TimeColumn({ unit, text, isFirst, onType, onStep, onEnter }: TimeColumnProps) {
  const { translate } = useI18nResource();
  // Undefined shows `text`. Without the raw text, a 5 typed as minutes would turn into "05" at
  // once, and the next digit would land behind it.
  const [typedText, setTypedText] = useState<string>();

  function type(typed: string) {
    // An emptied field passes as well and reports 0, as `Number('')` does. A text with any other
    // character is ignored, and the input keeps what it showed.
    if (!/^\d*$/.test(typed)) return;
    setTypedText(typed);
    onType(Number(typed));
  }

  function step(direction: 1 | -1) {
    // A remaining typed text would hide the stepped value: after typing 7 and stepping up, the
    // field would still show 7.
    setTypedText(undefined);
    onStep(direction);
  }

  function handleKey(event: KeyboardEvent) {
    // Keys that are not listed give undefined and keep their default effect. For the listed ones
    // it is prevented, so that an arrow does not move the caret and Enter does not submit a
    // surrounding form.
    const action = { ArrowUp: () => step(1), ArrowDown: () => step(-1), Enter: onEnter }[event.key];
    if (!action) return;
    event.preventDefault();
    action();
  }

  return (
    <div className="time-column">
      <IconButton
        className="timepicker-incbtn btnup"
        icon="velmar-chevron-up"
        label={translate('datepicker.increase', { unit })}
        tabIndex={-1}
        onClick={() => step(1)}
      />
      <input
        type="text"
        inputMode="numeric"
        autoComplete="off"
        aria-label={unit}
        value={typedText ?? text}
        onChange={(event) => type(event.target.value)}
        onFocus={(event) => event.target.select()}
        onBlur={() => setTypedText(undefined)}
        onKeyDown={handleKey}
        {...(isFirst && tabStopProps(true))}
      />
      <IconButton
        className="timepicker-incbtn btndown"
        icon="velmar-chevron-down"
        label={translate('datepicker.decrease', { unit })}
        tabIndex={-1}
        onClick={() => step(-1)}
      />
    </div>
  );
}

interface TimeProps extends PanelProps {
  minutesStep?: number | undefined;
  onEnter(): void;
}

/**
 * With the default step of 5, 10:07 goes up to 10:10 or down to 10:05, and 10:55 goes up to 10:00
 * because the hour stays.
 */
export function Time({ value, onChange, type, isFrench, minutesStep = 5, onEnter }: TimeProps) {
  const { translate } = useI18nResource();
  // Also decides how typed hours are read: at 15:00, a typed 4 becomes 16:00 with AM/PM but 04:00
  // in French.
  const hasMeridiem = !isFrench;
  const hasDate = type === 'datetime';
  return (
    <div className="m-time">
      {hasDate && <div className="time-day">{value.format('dddd LL')}</div>}
      <div className="showtime">
        <TimeColumn
          unit={translate('datepicker.hours')}
          text={hoursText(value, hasMeridiem)}
          isFirst={hasDate}
          onType={(typed) => onChange(withTypedHours(value, typed, hasMeridiem))}
          onStep={(direction) => onChange(stepHours(value, direction))}
          onEnter={onEnter}
        />
        <span className="separator">:</span>
        <TimeColumn
          unit={translate('datepicker.minutes')}
          text={value.format('mm')}
          onType={(typed) => onChange(withTypedMinutes(value, typed))}
          onStep={(direction) => onChange(stepMinutes(value, direction, minutesStep))}
          onEnter={onEnter}
        />
        {hasMeridiem && (
          <div className="meridiem">
            {(['AM', 'PM'] as const).map((meridiem) => {
              // The "disabled" class is only a style. The shown half of the day can still be
              // clicked and gives the same hour: at 15:00, PM turns 3 back into 15.
              const isShown = meridiem === meridiemOf(value);
              return (
                <button
                  key={meridiem}
                  type="button"
                  className={classNames('plainbtn sub', meridiem.toLowerCase(), !isShown && 'disabled')}
                  aria-pressed={isShown}
                  onClick={() => onChange(withMeridiem(value, meridiem))}
                >
                  {meridiem}
                </button>
              );
            })}
          </div>
        )}
        <IconButton
          className="cleartime"
          icon="velmar-close-button"
          label={translate('datepicker.cleartime')}
          onClick={() => onChange(value.hour(0).minute(0))}
        />
      </div>
    </div>
  );
}
