import dayjs, { type Dayjs } from 'dayjs';
import { useEffect, useEffectEvent, useRef } from 'react';
import { DynamicFieldWrapper } from '../editors/DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked, placeholderOf, shortElementId } from '../editors/editorProps.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DatePicker } from './DatePicker.tsx';
import type { DatePickerType } from './datePickerTypes.ts';

/** Stores local time without an offset. The picker has already set a "date" to the start of its day. */
const storedText = (value: Dayjs | null) => value?.format('YYYY-MM-DDTHH:mm:ss') ?? null;

/** Makes the form invalid while the field holds an unreadable text: it would be sent with the previous value. */
function useTypingError(props: FieldEditorProps): (hasError: boolean) => void {
  const isReported = useRef(false);
  function report(hasError: boolean) {
    if (hasError === isReported.current) return;
    isReported.current = hasError;
    const { key } = props.entityFieldFormTemplate;
    const update = hasError ? props.addValidationError : props.removeValidationError;
    void update?.(key, { field: key, error: 'invalid' });
    props.checkValidations?.();
  }
  const withdraw = useEffectEvent(() => report(false));
  useEffect(() => () => withdraw(), []);
  return report;
}

function GenericDateFieldEditor({ type, ...props }: FieldEditorProps & { type: DatePickerType }) {
  const value = props.entityFieldValue;
  const id = fieldElementId(props);
  const onTypingError = useTypingError(props);
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(aria) => (
        <DatePicker
          type={type}
          id={shortElementId(props)}
          inputProps={{ ...aria, id }}
          className={props.modalClassName || `event-${props.eventid}`}
          modalThemeClassName={props.modalThemeClassName}
          disabled={isLocked(props)}
          placeholder={placeholderOf(props)}
          selected={value ? dayjs(String(value)) : null}
          onTypingError={onTypingError}
          onChange={(picked) => props.onChange(props.entityFieldFormTemplate.key, storedText(picked))}
        />
      )}
    </DynamicFieldWrapper>
  );
}

export const DateFieldEditor = (props: FieldEditorProps) => <GenericDateFieldEditor {...props} type="date" />;

export const TimeFieldEditor = (props: FieldEditorProps) => <GenericDateFieldEditor {...props} type="time" />;

export const DateTimeFieldEditor = (props: FieldEditorProps) => (
  <GenericDateFieldEditor {...props} type="datetime" />
);
