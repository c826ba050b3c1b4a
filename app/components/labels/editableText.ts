import type { ClipboardEvent, FocusEvent, HTMLAttributes } from 'react';
import type { Label, LanguageBag } from '#app/types/texts.ts';

/** In-place editing of a text on the page, for an embedding editor. */

export interface EditableProps {
  editable?: boolean | undefined;
  /** Called with the changed markup on blur. */
  onEdit?: ((html: string) => void) | undefined;
}

/** Returns a copy of a per-language text with one language replaced. */
export const withText = (
  text: Label | null | undefined,
  language: string | null,
  changed: string,
): LanguageBag => ({
  ...(typeof text === 'object' && text),
  [language ?? 'en']: changed,
});

/** Pastes the clipboard as plain text, dropping its formatting. */
export function pasteAsText(event: Pick<ClipboardEvent, 'clipboardData' | 'preventDefault'>): void {
  event.preventDefault();
  const selection = window.getSelection();
  if (!selection?.rangeCount) return;
  selection.deleteFromDocument();
  selection.getRangeAt(0).insertNode(document.createTextNode(event.clipboardData.getData('text/plain')));
  selection.collapseToEnd();
}

export function editableAttributes(
  { editable, onEdit }: EditableProps,
  currentHtml: string,
): HTMLAttributes<HTMLElement> {
  if (!editable) return {};
  return {
    contentEditable: true,
    suppressContentEditableWarning: true,
    onPaste: pasteAsText,
    onBlur: ({ currentTarget }: FocusEvent<HTMLElement>) => {
      if (currentTarget.innerHTML !== currentHtml) onEdit?.(currentTarget.innerHTML);
    },
  };
}
