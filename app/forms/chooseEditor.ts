/*
 * Picks the component that edits a field: none if it is hidden, else the caller's own editor, else
 * the built-in one for its type.
 */
import { builtInEditors } from './builtInEditors.ts';
import type { FieldEditor, FieldEditorProps, FormSettings } from './formTypes.ts';

type Field = Pick<FieldEditorProps, 'fieldTemplate' | 'entityFieldFormTemplate'>;

/**
 * Without the own-property check, a name such as `constructor` would find what objects inherit.
 */
const editorIn = (editors: FormSettings['customFormComponent'], name: string | undefined) =>
  editors && name && Object.hasOwn(editors, name) ? editors[name] : undefined;

/** The editor that the form's caller provides for a field, if any. */
export function customEditorOf(
  { customFormComponent, customComponentProvider, entityName }: FormSettings,
  { fieldTemplate, entityFieldFormTemplate }: Field,
): FieldEditor | undefined {
  // The key is lowercased but the caller's names are not: `birthDate` only finds an editor
  // registered as `birthdate`.
  return (
    (customFormComponent && editorIn(customFormComponent, entityFieldFormTemplate.key.toLowerCase())) ||
    (fieldTemplate && customComponentProvider?.(fieldTemplate, entityFieldFormTemplate, entityName)) ||
    undefined
  );
}

export function chooseEditor(props: FormSettings & Field): FieldEditor | undefined {
  const { isHidden, type } = props.entityFieldFormTemplate;
  return isHidden ? undefined : (customEditorOf(props, props) ?? editorIn(builtInEditors, type));
}
