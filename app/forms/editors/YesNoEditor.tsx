/*
 * Asks a yes or no question with two radio buttons and reports a real boolean, not the text in the
 * input's value attribute. The stored value is compared strictly, so null or undefined leaves both
 * buttons unchecked and an unanswered question stays distinct from a "no".
 */
import './choices.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { FieldEditorProps } from '../formTypes.ts';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { isLocked, optionElementId, shortElementId } from './editorProps.ts';

/**
 * The name serves as React key, CSS class and end of the element id, so the two must differ.
 */
const answers = [
  { name: 'yes', value: true, textKey: 'confirm.yes' },
  { name: 'no', value: false, textKey: 'confirm.no' },
];

export function YesNoEditor(props: FieldEditorProps) {
  const { key } = props.entityFieldFormTemplate;
  return (
    <DynamicFieldWrapper {...props}>
      {(aria) => (
        <div {...aria} role="radiogroup" className="yes-no">
          {answers.map(({ name, value, textKey }) => {
            // Includes the entity name, which keeps the ids of equal keys in two entities apart.
            const id = optionElementId(props, shortElementId(props) + name);
            return (
              <div key={name} className={`${name} fieldchoice`}>
                <input
                  type="radio"
                  id={id}
                  name={key}
                  value={String(value)}
                  checked={props.entityFieldValue === value}
                  disabled={isLocked(props)}
                  onChange={() => props.onChange(key, value)}
                  onBlur={() => props.onBlur?.(key)}
                />
                <AppTextLabel component="label" htmlFor={id} className="forradio" i18n={textKey} />
              </div>
            );
          })}
        </div>
      )}
    </DynamicFieldWrapper>
  );
}
