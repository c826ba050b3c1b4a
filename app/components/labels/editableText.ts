import type { ClipboardEvent, FocusEvent, HTMLAttributes } from 'react';
import type { Label, LanguageBag } from '#app/types/texts.ts';

/** In-place editing of a text on the page, for an embedding editor. */

export interface EditableProps {
  editable?: boolean | undefined;
  /** Gets the changed markup when the element loses the focus. */
  onEdit?: ((html: string) => void) | undefined;
}

/** The text in all its languages, with what was changed of it in one. */
export const withText = (
  text: Label | null | undefined,
  language: string | null,
  changed: string,
): LanguageBag => ({
  ...(typeof text === 'object' && text),
  [language ?? 'en']: changed,
});

/** Pastes what the clipboard holds as text: the look of where it was copied stays behind. */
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
