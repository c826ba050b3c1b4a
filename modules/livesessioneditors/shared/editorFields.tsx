/*
 * Puts a translated label on each control and reports the bare new value instead of the DOM event.
 * The controls are controlled: a parent that does not pass the reported value back undoes what was
 * typed. Null and undefined are accepted as values, and become an empty text or an unchecked box.
 * Most of the controls sit in a `Field`, whose render function receives the props that tie the
 * control to its label.
 */
import './editorFields.css';
import type { ComponentProps } from 'react';
import { Field } from '#app/components/controls/Field.tsx';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { I18nInput, type I18nInputProps } from '#app/forms/inputs/I18nInput.tsx';

/** Labelled controls over one field of a document. */

interface EditorFieldProps<Value> {
  /** The text key of the label. */
  i18n: string;
  id?: string;
  className?: string;
  value: Value | null | undefined;
  onChange(value: Value): void;
}

type TextFieldProps = EditorFieldProps<string> &
  Pick<ComponentProps<'input'>, 'type' | 'min' | 'max' | 'placeholder'>;

/**
 * `input` is spread after the defaults, so a caller's `type` replaces "text", while the props from
 * `Field` win over both. The report is a string whatever the type: typing 12 with `type="number"`
 * reports "12".
 */
export function TextField({ i18n, id, className, value, onChange, ...input }: TextFieldProps) {
  return (
    <Field id={id} className={className} label={<AppTextLabel i18n={i18n} />}>
      {(control) => (
        <VelMarInput
          type="text"
          autoComplete="off"
          {...input}
          {...control}
          value={value ?? ''}
          onChange={(event) => onChange(event.target.value)}
        />
      )}
    </Field>
  );
}

/**
 * `field` carries `id` and `className` to the `Field`, so a caller's class styles the wrapper and
 * the textarea keeps its own.
 */
export function CodeField({ i18n, value, onChange, ...field }: EditorFieldProps<string>) {
  return (
    <Field {...field} label={<AppTextLabel i18n={i18n} />}>
      {(control) => (
        <textarea
          {...control}
          className="editor-code"
          rows={6}
          spellCheck={false}
          autoCapitalize="none"
          value={value ?? ''}
          onChange={(event) => onChange(event.target.value)}
        />
      )}
    </Field>
  );
}

/**
 * The label encloses the checkbox, which ties them together without an `id`. Its class is fixed,
 * hence no `className`.
 */
export function CheckField({ i18n, id, value, onChange }: Omit<EditorFieldProps<boolean>, 'className'>) {
  return (
    <label className="editor-check">
      <input
        id={id}
        type="checkbox"
        checked={Boolean(value)}
        onChange={(event) => onChange(event.target.checked)}
      />
      <AppTextLabel i18n={i18n} />
    </label>
  );
}

interface SelectFieldProps<Value extends string> extends EditorFieldProps<Value> {
  /**
   * Listed in this order. Values must be unique, since they are also the React keys.
   */
  choices: readonly { value: Value; i18n: string }[];
}

export function SelectField<Value extends string>({
  i18n,
  choices,
  value,
  onChange,
  ...field
}: SelectFieldProps<Value>) {
  // The cast on the reported value holds because each option gets its `value` from `choices`.
  return (
    <Field {...field} label={<AppTextLabel i18n={i18n} />}>
      {(control) => (
        <select {...control} value={value ?? ''} onChange={(event) => onChange(event.target.value as Value)}>
          {choices.map((choice) => (
            <AppTextLabel key={choice.value} component="option" {...choice} />
          ))}
        </select>
      )}
    </Field>
  );
}

/** An `I18nInput` that follows its value. Reloading never interrupts typing, so the value can be its own stamp. */
export function BagInput(props: Omit<I18nInputProps, 'stamp'>) {
  return <I18nInput {...props} stamp={props.value} />;
}
