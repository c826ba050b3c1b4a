/*
 * Shows a numeric field as a row of stars and reports the chosen star as a number. A value that is
 * missing or does not convert to a number counts as 0.
 */
import type { FieldEditorProps } from '../formTypes.ts';
import { Rating } from '../inputs/Rating.tsx';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked } from './editorProps.ts';

export function RatingFieldEditor(props: FieldEditorProps) {
  const { key, min, max } = props.entityFieldFormTemplate;
  return (
    <DynamicFieldWrapper {...props}>
      {(aria) => (
        <Rating
          {...aria}
          value={Number(props.entityFieldValue) || 0}
          min={min}
          max={max}
          disabled={isLocked(props)}
          selectedItemClassName="bloc-accent"
          onChange={(star) => props.onChange(key, star)}
        />
      )}
    </DynamicFieldWrapper>
  );
}
