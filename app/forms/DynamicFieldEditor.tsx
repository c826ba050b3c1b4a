import './DynamicFieldEditor.css';
import { useEffect, useId, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { chooseEditor } from './chooseEditor.ts';
import { FieldErrorsContext } from './editors/FieldErrorsContext.ts';
import { FieldErrors } from './FieldErrors.tsx';
import type { FieldEditorProps } from './formTypes.ts';
import { lowerCaseType } from './templates/fieldTypes.ts';

/** Renders a field's editor, and its errors once it has lost the focus or the form asks for them. */
export function DynamicFieldEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, fieldTemplate, validations = [] } = props;
  // Chosen once: a provider that returns a new component on every call must not remount the editor.
  const [Editor] = useState(() => chooseEditor(props));
  const [wasBlurred, setBlurred] = useState(false);
  const errorsId = useId();

  const lacksEditor = !Editor && !field.isHidden;
  useEffect(() => {
    if (lacksEditor) getLogger('UI').warn(`missing form template for ${field.key}`, fieldTemplate);
  }, [lacksEditor, field.key, fieldTemplate]);

  if (field.isHidden)
    return (
      <input type="hidden" id={field.key} name={field.key} value={String(props.entityFieldValue ?? '')} />
    );
  if (!Editor) return null;

  function onBlur(key: string) {
    setBlurred(true);
    props.onBlur?.(key);
  }

  const showsErrors = validations.length > 0 && (wasBlurred || props.showValidations);
  return (
    <div
      className={classNames(
        `entityfield entityfield-${field.key} type-${lowerCaseType(field) || 'ukn'}`,
        showsErrors && 'has-error',
      )}
    >
      <FieldErrorsContext value={showsErrors ? errorsId : undefined}>
        <Editor {...props} onBlur={onBlur} />
      </FieldErrorsContext>
      {showsErrors && <FieldErrors id={errorsId} errors={validations} customMessages={field.validations} />}
    </div>
  );
}
