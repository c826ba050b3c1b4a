import './choices.css';
import { useState } from 'react';
import { guid } from '#app/helpers/utils.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked } from './editorProps.ts';

export function BoolFieldEditor(props: FieldEditorProps) {
  const { key } = props.entityFieldFormTemplate;
  const [id] = useState(() => `fld${guid()}`);
  return (
    <DynamicFieldWrapper {...props} labelIsAfter labelClassName="forcheckbox" labelId={id}>
      {(aria) => (
        <input
          {...aria}
          type="checkbox"
          id={id}
          name={key}
          checked={props.entityFieldValue === true}
          disabled={isLocked(props)}
          onChange={(event) => props.onChange(key, event.target.checked)}
        />
      )}
    </DynamicFieldWrapper>
  );
}
