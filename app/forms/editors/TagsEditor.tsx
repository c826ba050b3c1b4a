/*
 * Shows values as toggle buttons and reports the new list of keys when one is pressed. The pressed
 * state is derived from the stored value at each render. Buttons that are refused or locked are
 * marked with aria-disabled alone, so they keep the focus and still receive clicks, which toggle
 * has to ignore.
 */
import './TagsEditor.css';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { nonEmptyLabel } from '#app/helpers/texts/textIn.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked } from './editorProps.ts';
import { isFull, selectedKeys, toggleKey } from './selection.ts';

/** A row of bubbles, one for each value of the entity field. Keys that it does not offer are kept. */
export function TagsEditor(props: FieldEditorProps) {
  const { entityFieldFormTemplate: field, fieldTemplate, displayLanguage } = props;
  const selected = selectedKeys(props.entityFieldValue);

  function toggle(key: string) {
    // The stored keys go in unfiltered, so one that is not offered counts towards the bounds: with
    // x and a stored and a minimum of 1, removing a leaves x.
    const keys = toggleKey(selected, key, field);
    if (keys && !isLocked(props)) props.onChange(field.key, keys);
  }

  return (
    <DynamicFieldWrapper {...props} className="tagseditor">
      {(_control, aria) => (
        <fieldset {...aria} className="tags-items">
          {(fieldTemplate?.valuesList ?? field.valuesList)?.map(({ key, labels }) => {
            const isSelected = selected.includes(key);
            // A selected bubble is not refused at the maximum, since pressing it makes room.
            const isRefused = !isSelected && isFull(selected.length, field);
            return (
              <button
                key={key}
                type="button"
                aria-pressed={isSelected}
                aria-disabled={isRefused || isLocked(props)}
                className={classNames(
                  'item clickable keywordbubble',
                  isRefused && 'disabled',
                  isSelected ? 'bloc-darkaccentbg' : 'bloc-lightbg',
                )}
                onClick={() => toggle(key)}
              >
                <i className={isSelected ? 'velmar-box-checked' : 'velmar-box-blank'} aria-hidden="true" />{' '}
                <DynLabel i18n={nonEmptyLabel(labels) ?? key} displayLanguage={displayLanguage} />
              </button>
            );
          })}
        </fieldset>
      )}
    </DynamicFieldWrapper>
  );
}
