/*
 * Edits a label in each of the given languages through a single required field.
 */
import { Field } from '#app/components/controls/Field.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { I18nInput } from '#app/forms/inputs/I18nInput.tsx';
import type { Label, LanguageBag } from '#app/types/texts.ts';
import { labelsIn } from './leadFormEdits.ts';

interface LabelsFieldProps {
  languages: readonly string[];
  /**
   * A plain string is spread over the languages before editing: "Notes" with en and fr becomes a
   * bag with "Notes" twice. An absent label becomes an empty bag.
   */
  labels: Label | undefined;
  /**
   * A null from the input arrives as undefined.
   */
  onChange(labels: LanguageBag | undefined): void;
}

export function LabelsField({ languages, labels, onChange }: LabelsFieldProps) {
  const { translate } = useI18nResource();
  return (
    <Field
      required
      label={translate('simpleformeditor.label')}
      hint={languages.length > 1 && translate('simpleformeditor.everylanguage')}
    >
      {({ id, ...aria }) => (
        <I18nInput
          {...aria}
          languages={languages}
          value={labelsIn(languages, labels)}
          onChange={(bag) => onChange(bag ?? undefined)}
        />
      )}
    </Field>
  );
}
