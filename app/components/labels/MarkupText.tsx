import { useMemo } from 'react';
import { sanitizeHtmlString } from '#app/helpers/html.ts';
import type { LabelElementProps } from './AppTextLabel.tsx';
import { type EditableProps, editableAttributes } from './editableText.ts';

interface MarkupTextProps extends LabelElementProps, EditableProps {
  text: string;
}

/** Renders a text as sanitised HTML. */
export function MarkupText({
  text,
  component: Element = 'span',
  editable,
  onEdit,
  ...attributes
}: MarkupTextProps) {
  const html = useMemo(() => sanitizeHtmlString(text), [text]);
  return (
    <Element
      {...attributes}
      {...editableAttributes({ editable, onEdit }, html)}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitised above
      dangerouslySetInnerHTML={{ __html: html }}
    />
  );
}
