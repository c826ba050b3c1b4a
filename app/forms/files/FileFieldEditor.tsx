import './FileFieldEditor.css';
import './texts/register.ts';
import { useRef, useState } from 'react';
import type { OpenRecord } from '#app/types/records.ts';
import { DynamicFieldWrapper } from '../editors/DynamicFieldWrapper.tsx';
import { optionElementId, shortElementId } from '../editors/editorProps.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { LanguageBlocs } from '../inputs/LanguageBlocs.tsx';
import { SingleFileEditor, type SingleFileEditorProps } from './SingleFileEditor.tsx';

interface FileFieldEditorProps extends FieldEditorProps {
  /** Shows the language code of a localizable field even if there is only one language. */
  showLng?: boolean;
}

/** The server returns records, so a blob name or null is a change made before the editor was last unmounted. */
const unsavedChanges = (files: OpenRecord): OpenRecord =>
  Object.fromEntries(Object.entries(files).filter(([, file]) => file === null || typeof file === 'string'));

/** The files of all languages, by reported value. They outlive the editor, as in a paged form. */
const shownFiles = new WeakMap<object, OpenRecord>();

/** Shows the file of every language, but reports only the languages that changed. */
function LocalizedFiles(props: SingleFileEditorProps & FileFieldEditorProps) {
  const { entityFieldValue, labelKey, languages = [], aria } = props;
  const [mergedValue, setMergedValue] = useState<OpenRecord>(() =>
    entityFieldValue && typeof entityFieldValue === 'object'
      ? (shownFiles.get(entityFieldValue) ?? { ...entityFieldValue })
      : {},
  );
  const currentValue = useRef(unsavedChanges(mergedValue));

  function change(key: string, language: string, file: unknown) {
    currentValue.current = { ...currentValue.current, [language]: file };
    const files = { ...mergedValue, ...currentValue.current };
    shownFiles.set(currentValue.current, files);
    setMergedValue(files);
    props.onChange(key, currentValue.current);
  }

  return (
    <LanguageBlocs languages={languages} showLng={props.showLng} inputId={(language) => labelKey + language}>
      {(language, languageLabelId) => (
        <SingleFileEditor
          {...props}
          labelKey={labelKey + language}
          aria={{ ...aria, 'aria-labelledby': [aria['aria-labelledby'], languageLabelId].join(' ').trim() }}
          entityFieldValue={mergedValue[language]}
          onChange={(key, file) => change(key, language, file)}
        />
      )}
    </LanguageBlocs>
  );
}

/** The editor of file and image fields. It also works outside a form, given a `fileinputmanager`. */
export function FileFieldEditor(props: FileFieldEditorProps) {
  const { fileinputmanager, fieldTemplate, languages } = props;
  const id = optionElementId(props, shortElementId(props));
  const isLocalizable = fieldTemplate?.isLocalizable;
  const Files = isLocalizable ? LocalizedFiles : SingleFileEditor;
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={isLocalizable ? id + languages?.[0] : id}>
      {(aria) => (
        <div className="filefieldeditor-content">
          {fileinputmanager && (
            <Files {...props} fileinputmanager={fileinputmanager} labelKey={id} aria={aria} />
          )}
        </div>
      )}
    </DynamicFieldWrapper>
  );
}
