/*
 * Edits plain and localizable text fields, on one line or several. `TextEditor` gathers the props
 * that both kinds share, then renders one input for a plain text or one per language for a
 * localizable one. The inputs hand their text to `onChange` under the field's key, as a string or
 * as a bag of texts by language. `datatimestamp` goes down as the stamp, which tells an input when
 * to reload its text from the value.
 */
import { useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { DelayedTextInput } from '../inputs/DelayedTextInput.tsx';
import { I18nInput } from '../inputs/I18nInput.tsx';
import { DynamicFieldWrapper } from './DynamicFieldWrapper.tsx';
import { fieldElementId, isLocked, placeholderOf } from './editorProps.ts';
import { keyboardHints } from './keyboardHints.ts';

/** "Read-only once set" checks the value that the field opened with, so that it doesn't lock while being typed. */
function useReadOnly(props: FieldEditorProps): boolean {
  const { isReadOnly, isReadOnlyOnUpdate } = props.entityFieldFormTemplate;
  // Joined into one string, the flags can be compared by content from render to render: undefined,
  // false and true give 'false,false,true'.
  const flags = [props.forceReadOnly, isReadOnly, isReadOnlyOnUpdate].map(Boolean).join();
  const current = { flags, wasSet: (props.entityFieldValue ?? '') !== '' };
  const [decided, decide] = useState(current);
  // Setting state during render makes React run the component again at once, and the comparison
  // keeps that from looping. A changed flag thus decides anew from the present value, whereas
  // typing leaves the decision alone.
  if (decided.flags !== flags) decide(current);
  return isLocked(props) || (Boolean(isReadOnlyOnUpdate) && decided.wasSet);
}

/**
 * The order of spreading in `onChange` below relies on this having an entry for every given
 * language. With 'en' and 'fr', the bag { en: 'Hi', fr: '', de: 'Hallo' } is reported as { en:
 * 'Hi', fr: null, de: 'Hallo' }: languages outside the list are kept.
 */
const bagOf = (languages: readonly string[], textOf: (language: string) => string | null): LanguageBag =>
  Object.fromEntries(languages.map((language) => [language, textOf(language)]));

function TextEditor({ multiline, ...props }: FieldEditorProps & { multiline: boolean }) {
  const { entityFieldValue: value, languages = [], onChange } = props;
  const { key, min, max, autoTrim } = props.entityFieldFormTemplate;
  const id = fieldElementId(props);
  // A minimum or maximum of 0 means no limit. `useReadOnly` is a hook, so this object has to be
  // built before the branch for localizable fields returns.
  const shared = {
    multiline,
    readOnly: useReadOnly(props),
    placeholder: placeholderOf(props),
    minLength: min || undefined,
    maxLength: max || undefined,
    stamp: props.datatimestamp,
  };

  // The label points to the input of the first language, whose id is the field's id followed by
  // the language code. A plain string counts as the text of every language until the first edit
  // turns it into a bag.
  if (props.fieldTemplate?.isLocalizable) {
    return (
      <DynamicFieldWrapper {...props} labelHtmlFor={id + (languages[0] ?? '')}>
        {(aria) => (
          <I18nInput
            {...aria}
            {...shared}
            htmlFor={id}
            languages={languages}
            value={typeof value === 'string' ? bagOf(languages, () => value) : (value as LanguageBag | null)}
            // Every language gets an entry, so that validation sees the empty ones.
            onChange={(bag) =>
              onChange(key, { ...bag, ...bagOf(languages, (language) => bag?.[language] || null) })
            }
          />
        )}
      </DynamicFieldWrapper>
    );
  }

  const errorClasses = classNames(
    props.hasErrors && props.showValidations && 'has-error',
    props.isValid === false && 'invalid',
  );
  return (
    <DynamicFieldWrapper {...props} labelHtmlFor={id}>
      {(aria) => (
        <DelayedTextInput
          {...aria}
          {...shared}
          {...(!multiline && keyboardHints(props))}
          id={id}
          name={key}
          className={classNames('bloc-lightborder', !multiline && errorClasses)}
          autoTrim={autoTrim}
          value={String(value ?? '')}
          onChange={(text) => onChange(key, text)}
          onBlur={() => props.onBlur?.(key)}
        />
      )}
    </DynamicFieldWrapper>
  );
}

export const TextFieldEditor = (props: FieldEditorProps) => <TextEditor {...props} multiline={false} />;
export const TextAreaFieldEditor = (props: FieldEditorProps) => <TextEditor {...props} multiline />;
