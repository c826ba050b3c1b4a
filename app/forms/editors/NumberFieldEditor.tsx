import { useEffect, useEffectEvent, useRef } from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked, placeholderOf } from './editorProps.ts';
import { useTypedNumber } from './typedNumber.ts';
import { useTypingError } from './useTypingError.ts';

/** Reports the input's text as it is, without converting it to a number. */
export function NumberFieldEditor(props: FieldEditorProps) {
  const { key, min, max } = props.entityFieldFormTemplate;
  const id = fieldElementId(props);
  const input = useRef<HTMLInputElement>(null);
  const readNumber = useTypedNumber(input, props.displayLanguage, (text) => props.onChange(key, text));
  const onTypingError = useTypingError(props);
  // A text such as "1-2" stays in the input, whose value is then empty.
  const checkTyping = () => onTypingError(input.current?.validity.badInput ?? false);
  const onValueChanged = useEffectEvent(checkTyping);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new value replaces such a text
  useEffect(() => onValueChanged(), [props.entityFieldValue]);
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(aria) => (
        <VelMarInput
          {...aria}
          ref={input}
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
          onInput={checkTyping}
          onChange={readNumber}
          onBlur={() => props.onBlur?.(key)}
          // Scrolling the page would change the number of a focused field.
          onWheel={(event) => event.currentTarget.blur()}
        />
      )}
    </DynamicFieldWrapper>
  );
}
