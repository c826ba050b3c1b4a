/*
 * Shows a yes/no field as a checkbox and reports true, false or null under the field's key.
 */
import './choices.css';
import { useState } from 'react';
import { guid } from '#app/helpers/utils.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { checkIfIsMandatory } from '../templates/kinds.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked } from './editorProps.ts';

/** Unticking a mandatory box takes the answer back, while a "no" that the record has brought along is an answer. */
export function BoolFieldEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, applyFor, disableAppyFor } = props;
  const { key } = field;
  // Used through `checked || unticked`: a tick reports true, while removing it reports null for a
  // mandatory field and false otherwise.
  const unticked = checkIfIsMandatory(field, applyFor, disableAppyFor) ? null : false;
  // Created once per mounted editor, so the label and the input stay tied together across renders.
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
          onChange={(event) => props.onChange(key, event.target.checked || unticked)}
        />
      )}
    </DynamicFieldWrapper>
  );
}
