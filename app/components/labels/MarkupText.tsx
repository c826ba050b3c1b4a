/*
 * Turns a string into sanitised HTML and uses that same result twice: as the element's content and
 * as the baseline that the blur handler compares with to detect an edit.
 */
import { useMemo } from 'react';
import { sanitizeHtmlString } from '#app/helpers/texts/html.ts';
import type { LabelElementProps } from './AppTextLabel.tsx';
import { type EditableProps, editableAttributes } from './editableText.ts';
import { withSoftHyphens } from './softHyphens.ts';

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
  // Editable text gets no soft hyphens, as they would end up in the markup passed to onEdit.
  const html = useMemo(() => {
    const clean = sanitizeHtmlString(text);
    // Between the tags.
    return editable ? clean : clean.replace(/[^<>]+(?=<|$)/g, withSoftHyphens);
  }, [text, editable]);
  return (
    <Element
      {...attributes}
      {...editableAttributes({ editable, onEdit }, html)}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitised above
      dangerouslySetInnerHTML={{ __html: html }}
    />
  );
}
