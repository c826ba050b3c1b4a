/*
 * Edits the wording and the heading level of text, HTML and question items. The text and question
 * editors merge their changes into the item's config through `updateConfig`, whereas the HTML
 * editor replaces `html` on the item itself. Two local wrappers, one for the kind of text and one
 * for a labelled language bag, keep the shared fields alike.
 */
import { Field } from '#app/components/controls/Field.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { I18nInputProps } from '#app/forms/inputs/I18nInput.tsx';
import type { ContentConfig } from '#modules/livesession/shared/stepDocuments.ts';
import { BagInput, CheckField, SelectField } from '../shared/editorFields.tsx';
import type { ContentItemEditorProps } from '../shared/editorProps.ts';
import { updateConfig } from './configEdits.ts';
import { textStyles } from './styleSets.ts';

/**
 * Derived from the config's own type, so a kind that the config does not know fails to compile in
 * the choices.
 */
type TextKind = NonNullable<ContentConfig['component']>;

/**
 * The empty value is a real choice: it is stored as `component: ''`, which is not the same as an
 * absent component.
 */
const textKinds = [
  { value: '', i18n: 'livesessionboard.behavioreditor.sectionitem.text.text' },
  { value: 'h1', i18n: 'livesessionboard.behavioreditor.sectionitem.text.h1' },
  { value: 'h2', i18n: 'livesessionboard.behavioreditor.sectionitem.text.h2' },
  { value: 'h3', i18n: 'livesessionboard.behavioreditor.sectionitem.text.h3' },
] as const;

interface TextKindEditorProps {
  value?: TextKind | null;
  defaultValue?: TextKind;
  onChange(kind: TextKind): void;
}

/**
 * `??` lets a stored '' stand, so a question set to that kind does not fall back to "h1". The
 * default is only displayed; nothing is stored until the user chooses.
 */
function TextKindEditor({ value, defaultValue, onChange }: TextKindEditorProps) {
  return (
    <SelectField<TextKind>
      id="textkind"
      i18n="livesessionboard.behavioreditor.sectionitem.textkind"
      choices={textKinds}
      value={value ?? defaultValue}
      onChange={onChange}
    />
  );
}

/**
 * Of the props that `Field` offers its control, only the label's id is passed on, which gives the
 * input its accessible name.
 */
function BagField({ i18n, ...input }: I18nInputProps & { i18n: string }) {
  return (
    <Field label={<AppTextLabel i18n={i18n} />}>
      {(control) => <BagInput {...input} multiline aria-labelledby={control['aria-labelledby']} />}
    </Field>
  );
}

export function TextEditor(props: ContentItemEditorProps) {
  // `text` may be a plain string instead of a language bag. The field then gets null and looks
  // empty, but the string stays in the config until an edit puts a bag in its place.
  const { text, component, useAccentColor } = props.item.config ?? {};
  return (
    <div className="editor-fields">
      <BagField
        i18n="livesessionboard.behavioreditor.sectionitem.text"
        languages={props.languages}
        value={typeof text === 'string' ? null : text}
        onChange={(bag) => updateConfig(props, { text: bag })}
      />
      <TextKindEditor value={component} onChange={(kind) => updateConfig(props, { component: kind })} />
      <CheckField
        id="showcolor"
        i18n="livesessionboard.behavioreditor.sectionitem.text.useaccentcolor"
        value={useAccentColor}
        onChange={(checked) => updateConfig(props, { useAccentColor: checked })}
      />
    </div>
  );
}
TextEditor.styles = textStyles;

/**
 * Bypasses `updateConfig`, which writes only to `config`. The spread keeps the item's other
 * properties.
 */
export function HtmlEditor({ item, languages, onItemUpdate }: ContentItemEditorProps) {
  return (
    <BagField
      i18n="livesessionboard.behavioreditor.sectionitem.html"
      languages={languages}
      value={item.html}
      // Having `html` is what makes it an HTML item: with null it could never be edited again.
      onChange={(html) => onItemUpdate(item, { ...item, html: html ?? {} })}
    />
  );
}
HtmlEditor.styles = textStyles;

export function QuestionDisplayEditor(props: ContentItemEditorProps) {
  return (
    <TextKindEditor
      value={props.item.config?.component}
      defaultValue="h1"
      onChange={(component) => updateConfig(props, { component })}
    />
  );
}
QuestionDisplayEditor.styles = textStyles;
