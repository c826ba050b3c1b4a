import type { ComponentType } from 'react';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { DynLabel, type DynLabelProps } from '#app/components/labels/DynLabel.tsx';
import { withText } from '#app/components/labels/editableText.ts';
import type { Label } from '#app/types/texts.ts';

/** Components that an embedding editor registers to make the texts of item templates editable. */

export interface EditableComponentProps {
  className: string;
  allowRichText: boolean;
  text: string;
  onChange(text: string): void;
}

type LabelComponent = ComponentType<
  Pick<DynLabelProps, 'className' | 'editable' | 'onEdit'> & { i18n: string }
>;

/** In-place editor for a value of an item. */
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
  /** Receives the whole label, with the current language's text updated. */
  onEdit?: ((text: Label) => void) | undefined;
  language: string | null;
}

/** Renders a template label, which is a text key or a language bag. */
export function TemplateLabel({ text, editable, onEdit, language }: TemplateLabelProps) {
  if (!text) return null;
  if (typeof text === 'string') {
    const Text = AppLabelComponent ?? AppLabel;
    return <Text i18n={text} editable={editable} onEdit={onEdit} />;
  }
  const edit = (html: string) => onEdit?.(withText(text, language, html));
  return <DynLabel i18n={text} editable={editable} onEdit={edit} />;
}
