/*
 * Renders a field's options as checkboxes and reports the whole new key list after an accepted
 * click. The component holds no state: the ticks come from the stored value at each render. A
 * click goes through toggle, where the shared bounds may refuse it, and then nothing is reported.
 * The fieldset takes the wrapper's group attributes, which leave out aria-invalid and
 * aria-required.
 */
import './choices.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { optionGroupValues, sortValuesList } from '../templates/valuesLists.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked, optionElementId } from './editorProps.ts';
import { isFull, keysAmong, selectedKeys, toggleKey } from './selection.ts';

/** A list of checkboxes. Keys that it does not offer are dropped at the next change. */
export function MultiSelectEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, displayLanguage } = props;
  const firstGroup = field.groups?.[0];
  const options = firstGroup
    ? optionGroupValues(firstGroup)
    : sortValuesList(field.valuesList ?? [], field.valuesListSort, displayLanguage);
  const selected = selectedKeys(props.entityFieldValue);

  function toggle(key: string) {
    // Filtering first makes the bounds count offered keys alone: with x and a stored, x not
    // offered and a minimum of 1, unticking a is refused.
    const keys = toggleKey(keysAmong(selected, options), key, field);
    if (keys) props.onChange(field.key, keys);
  }

  return (
    <DynamicFieldWrapper {...props}>
      {(_control, aria) => (
        <fieldset {...aria} className="multiselecteditor">
          {options.map(({ key, labels }) => {
            const id = optionElementId(props, field.key + key);
            const isChecked = selected.includes(key);
            // A ticked box stays enabled when the maximum is reached, so that the user can make
            // room for another choice.
            const isRefused = !isChecked && isFull(selected.length, field);
            return (
              <div key={key} className={classNames('fieldchoice', isRefused && 'disabled')}>
                <input
                  type="checkbox"
                  id={id}
                  checked={isChecked}
                  disabled={isRefused || isLocked(props)}
                  onChange={() => toggle(key)}
                />
                <DynLabel
                  component="label"
                  htmlFor={id}
                  className="forcheckbox clickable"
                  i18n={nonEmptyLabel(labels) ?? key}
                  displayLanguage={displayLanguage}
                />
              </div>
            );
          })}
        </fieldset>
      )}
    </DynamicFieldWrapper>
  );
}
