/*
 * Renders a values list as radio buttons and reports the key of the clicked one. Entries that hold
 * a non-empty list of their own become a heading followed by their buttons, and the others become
 * a button directly. The buttons share the field's key as their name, across headings too, so the
 * browser treats them as one group.
 */
import './choices.css';
import { Fragment } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { MarkupText } from '#app/components/labels/MarkupText.tsx';
import type { ValuesListEntry } from '#app/types/records.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked, optionElementId } from './editorProps.ts';
import { labelText, valueLabel } from './valueLabels.ts';

export function RadioButtonsEditor(props: FieldEditorProps) {
  const { key, valuesList } = props.entityFieldFormTemplate;
  const texts = useI18nResource();

  // The value is compared strictly with the entry's key, so it has to arrive as the same string:
  // the number 3 would not check the button "3".
  function radioButton(entry: ValuesListEntry) {
    const id = optionElementId(props, `${key}_${entry.key}`);
    return (
      <div key={entry.key} className="fieldchoice">
        <input
          type="radio"
          id={id}
          name={key}
          value={entry.key}
          checked={props.entityFieldValue === entry.key}
          disabled={isLocked(props)}
          // The click reports instead of the change, which a button that is already checked does not raise.
          readOnly
          onClick={() => props.onChange(key, entry.key)}
        />
        <MarkupText
          component="label"
          htmlFor={id}
          className="forcheckbox forradio"
          text={valueLabel(entry, props, texts)}
        />
      </div>
    );
  }

  // Goes one level deep, as the nested entries are passed straight to radioButton. The heading is
  // left out when its text is empty.
  function section({ key, labels, valuesList }: ValuesListEntry) {
    const heading = labelText(labels, props, texts);
    return (
      <Fragment key={key}>
        {heading && <MarkupText component="h3" text={heading} />}
        {valuesList?.map(radioButton)}
      </Fragment>
    );
  }

  return (
    <DynamicFieldWrapper {...props}>
      {(aria) => (
        <div {...aria} role="radiogroup" className="radiobuttonsfieldeditor">
          {valuesList?.map((entry) => (entry.valuesList?.length ? section(entry) : radioButton(entry)))}
        </div>
      )}
    </DynamicFieldWrapper>
  );
}
