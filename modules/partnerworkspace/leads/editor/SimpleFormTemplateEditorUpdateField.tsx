/*
 * Edits one field of the lead form: its labels, its type and, for list types, its values. A draft
 * in local state collects the changes, and Save passes it to the caller. Values are edited in a
 * nested list that reports whole arrays back to this draft.
 */
import { useState } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { lowerCaseType } from '#app/forms/templates/fieldTypes.ts';
import { guid } from '#app/helpers/utils.ts';
import type { EntityFieldTemplate } from '#app/types/records.ts';
import type { DismissProps } from '#app/types/state.ts';
import { EditorModal } from './EditorModal.tsx';
import { LabelsField } from './LabelsField.tsx';
import { fieldTypes, hasAllLabels, isList, withType } from './leadFormEdits.ts';
import { SimpleFormTemplateEditorUpdateValuesList } from './SimpleFormTemplateEditorUpdateValuesList.tsx';

interface UpdateFieldProps extends DismissProps<EntityFieldTemplate> {
  /** Absent for a new field. An existing one keeps its type, since leads already hold answers to it. */
  field: EntityFieldTemplate | undefined;
  languages: readonly string[];
}

export function SimpleFormTemplateEditorUpdateField({
  field: given,
  languages,
  onCompleted,
}: UpdateFieldProps) {
  const { translate } = useI18nResource();
  // The initialiser runs once, which keeps the generated key stable across renders and gives
  // `isChanged` a fixed object to compare with.
  const [initial] = useState(() => given ?? { key: `field-${guid()}`, type: 'Text' });
  const [field, setField] = useState(initial);
  // Merges into the latest state, so changes made in quick succession add up.
  const change = (changes: Partial<EntityFieldTemplate>) =>
    setField((current) => ({ ...current, ...changes }));
  // Other types yield an empty list, which is also what Save writes. The draft itself keeps its
  // values: after switching from SelectList to Text and back, they are there again.
  const valuesList = (isList(field) && field.valuesList) || [];
  // The organiser's default form may use a type that the editor doesn't offer.
  const offered = fieldTypes.find((choice) => lowerCaseType(choice) === lowerCaseType(field));
  // Save needs a label in each language and, for a list, at least one value. The select takes the
  // spelling of the offered type, since it must equal an option's value; a type that isn't offered
  // gets an option of its own.
  return (
    <EditorModal
      title="simpleformeditor.title.updatefield"
      className="updatefield"
      canSave={hasAllLabels(languages, field.labels) && (!isList(field) || valuesList.length > 0)}
      isChanged={field !== initial}
      onSave={() => onCompleted({ ...field, valuesList })}
    >
      <LabelsField languages={languages} labels={field.labels} onChange={(labels) => change({ labels })} />
      <Field label={translate('simpleformeditor.choosetype')}>
        {(control) => (
          <select
            {...control}
            disabled={Boolean(given)}
            value={offered?.type ?? field.type}
            onChange={({ target }) => setField(withType(field, target.value))}
          >
            {!offered && <option>{field.type}</option>}
            {fieldTypes.map(({ type, textKey }) => (
              <option key={type} value={type}>
                {translate(textKey)}
              </option>
            ))}
          </select>
        )}
      </Field>
      {isList(field) && (
        <SimpleFormTemplateEditorUpdateValuesList
          valuesList={valuesList}
          languages={languages}
          onChange={(values) => change({ valuesList: values })}
        />
      )}
    </EditorModal>
  );
}
