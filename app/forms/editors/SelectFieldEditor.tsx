/*
 * Renders a choice as a native drop-down. entriesOf first brings both template formats to one
 * shape, then each entry becomes an optgroup if it has nested values, or else an option. The
 * select is controlled by the stored value and reports the chosen key, or null for the blank
 * option.
 */
import '../texts/register.ts';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import { textIn } from '#app/helpers/texts/textIn.ts';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import type { FieldDescriptor } from '../templates/descriptorTypes.ts';
import { optionGroupValues } from '../templates/valuesLists.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked } from './editorProps.ts';
import { labelText, valueLabel } from './valueLabels.ts';

/** The values list, or else the option groups of an older template; a single such group is listed flat. */
function entriesOf({ valuesList, groups }: FieldDescriptor): ValuesListEntry[] {
  // An empty values list still wins over the groups.
  if (valuesList) return valuesList;
  const entries = (groups ?? []).map((group, index) => ({
    key: String(index),
    labels: group.labels,
    valuesList: optionGroupValues(group),
  }));
  // An empty group has to go: without nested values it would be rendered as a selectable option
  // whose value is its index.
  return entries.length === 1
    ? entries.flatMap((entry) => entry.valuesList)
    : entries.filter((entry) => entry.valuesList.length > 0);
}

export function SelectFieldEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, displayLanguage } = props;
  const texts = useI18nResource();
  const id = fieldElementId(props);

  function optionText(entry: ValuesListEntry): string {
    // Set only when the display language has no text but the default language has one: "Eau" in
    // the default language then reads "Eau (not translated)" in English. Otherwise valueLabel
    // finds the text.
    const untranslated =
      !textIn(entry.labels, displayLanguage) && textIn(entry.labels, texts.i18n.defaultlng);
    return untranslated
      ? `${untranslated} ${texts.translate('trads.notrad')}`
      : valueLabel(entry, props, texts);
  }

  const option = ({ key }: ValuesListEntry, text: string) => (
    <MarkupText key={key} component="option" value={key} text={text} />
  );

  // The mark for a missing translation is given to top-level entries of a values list, not to
  // nested ones or those of old groups.
  const options = entriesOf(field).map((entry) =>
    entry.valuesList?.length ? (
      <optgroup key={entry.key} label={labelText(entry.labels, props, texts)}>
        {entry.valuesList.map((nested) => option(nested, valueLabel(nested, props, texts)))}
      </optgroup>
    ) : (
      option(entry, field.valuesList ? optionText(entry) : valueLabel(entry, props, texts))
    ),
  );

  // The blank option lets the user clear the field, and a null or undefined value selects it.
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(aria) => (
        <div className="selectfieldeditor">
          <select
            {...aria}
            id={id}
            name={field.key}
            disabled={isLocked(props)}
            value={String(props.entityFieldValue ?? '')}
            onChange={(event) => props.onChange(field.key, event.target.value || null)}
            onBlur={() => props.onBlur?.(field.key)}
          >
            <option value="" />
            {options}
          </select>
        </div>
      )}
    </DynamicFieldWrapper>
  );
}
