import type { ComponentType } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { DynLabel, type DynLabelProps } from '#app/components/labels/DynLabel.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import type { Label } from '#app/types/texts.ts';

/** What an embedding editor puts in the place of the plain texts of item templates. */

export interface EditableComponentProps {
  className: string;
  allowRichText: boolean;
  text: string;
  onChange(text: string): void;
}

type LabelComponent = ComponentType<
  Pick<DynLabelProps, 'className' | 'editable' | 'onEdit'> & { i18n: string }
>;

/** Edits a value of an item in its place. */
export let EditableComponent: ComponentType<EditableComponentProps> | undefined;
export let AppLabelComponent: LabelComponent | undefined;

export function registerEditable(
  editableComponent: ComponentType<EditableComponentProps> | undefined,
  labelComponent?: LabelComponent,
): void {
  EditableComponent = editableComponent;
  AppLabelComponent = labelComponent;
}

interface TemplateLabelProps {
  text: Label | null | undefined;
  editable?: boolean | undefined;
  /** Receives the text with what was changed in the current language. */
  onEdit?: ((text: Label) => void) | undefined;
  language: string | null;
}

/** A text of a template: the key of one, or one per language. */
export function TemplateLabel({ text, editable, onEdit, language }: TemplateLabelProps) {
  if (!text) return null;
  if (typeof text === 'string') {
    const Text = AppLabelComponent ?? AppLabel;
    return <Text i18n={text} editable={editable} onEdit={onEdit} />;
  }
  const edit = (html: string) => onEdit?.(withText(text, language, html));
  return <DynLabel i18n={text} editable={editable} onEdit={edit} />;
}
