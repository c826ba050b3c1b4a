import './DatePicker.css';
import './texts/register.ts';
import type { Dayjs } from 'dayjs';
import {
  type KeyboardEvent,
  type PointerEvent,
  useEffect,
  useEffectEvent,
  useId,
  useRef,
  useState,
} from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { getMoment } from '#app/components/labels/dates.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { isInRange } from './calendarDays.ts';
import { DatePickerPopupContent } from './DatePickerPopupContent.tsx';
import type { DatePickerProps } from './datePickerTypes.ts';
import { formatDateText, parseDateText } from './dateText.ts';
import { IconButton } from './PanelToolbar.tsx';

interface Typing {
  text: string;
  error?: 'format' | 'range';
  /** The user has left the field, so the error is no longer just an unfinished text. */
  isFinished?: boolean;
}

/** A click shows the popover and leaves the focus in the text field, so that typing still works. */
type PopoverState = 'closed' | 'shown' | 'focused';

const ifValid = (value: Dayjs | null | undefined) => (value?.isValid() ? value : undefined);

/** A date, a time or both: typed in the current language's format, or picked in a popover. */
export function DatePicker(props: DatePickerProps) {
  const { type, onChange, disabled, inputProps } = props;
  const { i18n, translate } = useI18nResource();
  const errorId = useId();
  const input = useRef<HTMLInputElement>(null);
  const isTodayPicked = useRef(false);
  const [typing, storeTyping] = useState<Typing>();
  const [popover, setPopover] = useState<PopoverState>('closed');
  const [timesOpened, setTimesOpened] = useState(0);
  const [hidesKeyboard, setHidesKeyboard] = useState(false);

  const selected = ifValid(props.selected);
  const range = { minDate: ifValid(props.minDate), maxDate: ifValid(props.maxDate) };
  const hasPopover = !disabled && !(type === 'time' && props.hideTimePicker);
  const format = (value?: Dayjs) => formatDateText(getMoment(i18n, value), type);
  const example = `${translate(`datepicker.example.${type}`)} ${format()}`;

  function setTyping(next: Typing | undefined) {
    storeTyping(next);
    props.onTypingError?.(Boolean(next?.error));
  }

  // A value that the owner sets replaces a text that was left behind, but does not interrupt typing.
  const dropLeftText = useEffectEvent(() => {
    if (typing && document.activeElement !== input.current) setTyping(undefined);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new value asks for it
  useEffect(() => dropLeftText(), [selected?.valueOf()]);

  function save(value: Dayjs | null) {
    isTodayPicked.current = false;
    setPopover('closed');
    setTyping(undefined);
    onChange(value && type === 'date' ? value.startOf('day') : value);
  }

  function read(text: string): Typing {
    if (!text) return { text };
    const value = parseDateText(text, type, getMoment(i18n));
    if (!value) return { text, error: 'format' };
    if (type !== 'time' && !isInRange(value, type, range)) return { text, error: 'range' };
    save(value);
    return { text };
  }

  // The text is only reformatted here, so that "9:05" can still become "9:05 PM".
  function finishTyping() {
    if (!typing) return;
    const result = typing.error ? read(typing.text) : typing;
    // Without a text, the field shows the value that it keeps: only the clear button empties it.
    setTyping(result.error && { ...result, isFinished: true });
  }

  function open(state: PopoverState) {
    if (!hasPopover) return;
    if (popover === 'closed') setTimesOpened(timesOpened + 1);
    setPopover(state);
  }

  function close() {
    if (isTodayPicked.current) save(getMoment(i18n));
    else setPopover('closed');
  }

  function clear() {
    save(null);
    // The clear button disappears. A touch keyboard would be unwelcome here.
    setHidesKeyboard(true);
    input.current?.focus();
  }

  function handleKey(event: KeyboardEvent) {
    if (event.key === 'Tab' && popover === 'shown') close();
    if (event.key !== 'ArrowDown') return;
    event.preventDefault();
    open('focused');
  }

  // A touch keyboard would cover the popover, so it only comes with a second tap.
  function handlePointer({ pointerType }: PointerEvent) {
    setHidesKeyboard(hasPopover && pointerType === 'touch' && document.activeElement !== input.current);
  }

  return (
    <div className="datepicker" id={props.id}>
      <div className="datepicker-field">
        <VelMarInput
          aria-label={
            inputProps ? undefined : translate(type === 'time' ? 'datepicker.time' : 'datepicker.date')
          }
          {...inputProps}
          {...(typing?.error && { 'aria-invalid': true })}
          {...(typing?.isFinished && { 'aria-describedby': errorId })}
          ref={input}
          type="text"
          inputMode={hidesKeyboard ? 'none' : undefined}
          autoComplete="off"
          disabled={disabled}
          placeholder={props.placeholder || example}
          value={typing?.text ?? (selected ? format(selected) : '')}
          onChange={(event) => setTyping(read(event.target.value))}
          onBlur={finishTyping}
          onKeyDown={handleKey}
          onPointerDown={handlePointer}
          onClick={() => open('shown')}
        />
        <div className="datepicker-actions">
          {!disabled && selected && !props.hideCloseButton && (
            <IconButton
              className="close"
              icon="velmar-close-button"
              label={translate('datepicker.clear')}
              onClick={clear}
            />
          )}
          {hasPopover && (
            <IconButton
              className="datepicker-open"
              icon={type === 'time' ? 'velmar-clock' : 'velmar-calendar'}
              label={translate(`datepicker.choose.${type}`)}
              onClick={() => open('focused')}
            />
          )}
        </div>
      </div>
      {typing?.isFinished && (
        <div id={errorId} className="datepicker-error" role="alert">
          <i className="velmar-warning" aria-hidden="true" />
          {typing.error === 'range'
            ? translate('datepicker.outofrange', { min: format(range.minDate), max: format(range.maxDate) })
            : example}
        </div>
      )}
      <Popover
        show={popover !== 'closed'}
        onhide={close}
        parent={input.current}
        className={classNames(props.className, 'moment-datepicker')}
        autofocus={popover === 'focused'}
        layoutStamp={timesOpened}
        autoHeight
      >
        {/* A popover reopened during its exit transition must not show the abandoned value. */}
        <DatePickerPopupContent
          key={timesOpened}
          {...props}
          {...range}
          selected={selected}
          hasFocus={popover === 'focused'}
          onFocus={() => setPopover((state) => (state === 'shown' ? 'focused' : state))}
          onSave={save}
          onToday={(isToday) => {
            isTodayPicked.current = isToday;
          }}
        />
      </Popover>
    </div>
  );
}
