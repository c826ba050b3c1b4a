import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked, placeholderOf } from './editorProps.ts';

/** Reports the input's text as it is, without converting it to a number. */
export function NumberFieldEditor(props: FieldEditorProps) {
  const { key, min, max } = props.entityFieldFormTemplate;
  const id = fieldElementId(props);
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(aria) => (
        <VelMarInput
          {...aria}
          id={id}
          name={key}
          type="number"
          step="any"
          // The decimal keypad has no minus sign.
          inputMode={min != null && min >= 0 ? 'decimal' : undefined}
          className="bloc-lightborder"
          min={min}
          max={max || undefined}
          placeholder={placeholderOf(props)}
          readOnly={isLocked(props)}
          value={String(props.entityFieldValue ?? '')}
          onChange={(event) => props.onChange(key, event.target.value)}
          onBlur={() => props.onBlur?.(key)}
        />
      )}
    </DynamicFieldWrapper>
  );
}
