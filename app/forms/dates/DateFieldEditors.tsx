/*
 * Connects the date picker to the form's fields. A stored text becomes a Day.js value for the
 * picker, and a picked value returns to the form as text in the format of its type. The exported
 * editors differ only in the type that they pass on.
 */
import dayjs from 'dayjs';
import { isRealDate } from '#app/helpers/eventTime.ts';
import { DynamicFieldWrapper } from '../editors/DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked, placeholderOf } from '../editors/editorProps.ts';
import { useTypingError } from '../editors/useTypingError.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DatePicker } from './DatePicker.tsx';
import type { DatePickerType } from './datePickerTypes.ts';

/** Local time without an offset. Where clocks change at midnight, a day may start at one o'clock: a "date" is text. */
const storedFormats: Record<DatePickerType, string> = {
  date: 'YYYY-MM-DDT00:00:00',
  time: 'YYYY-MM-DDTHH:mm:ss',
  datetime: 'YYYY-MM-DDTHH:mm:ss',
};

/**
 * A value that is empty or no real date is shown as no selection, and clearing reports `null`. The
 * label refers to the text input by `id`, so the picker's outer element needs an id of its own.
 */
function GenericDateFieldEditor({ type, ...props }: FieldEditorProps & { type: DatePickerType }) {
  const value = props.entityFieldValue;
  const id = fieldElementId(props);
  // Receives true while the typed text cannot be used. The form keeps its earlier value meanwhile,
  // since the picker reports no change for such a text.
  const onTypingError = useTypingError(props);
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(aria) => (
        <DatePicker
          type={type}
          id={`${id}-picker`}
          inputProps={{ ...aria, id }}
          className={props.modalClassName || `event-${props.eventid}`}
          modalThemeClassName={props.modalThemeClassName}
          disabled={isLocked(props)}
          placeholder={placeholderOf(props)}
          selected={value && isRealDate(String(value)) ? dayjs(String(value)) : null}
          onTypingError={onTypingError}
          onChange={(picked) =>
            props.onChange(props.entityFieldFormTemplate.key, picked?.format(storedFormats[type]) ?? null)
          }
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
