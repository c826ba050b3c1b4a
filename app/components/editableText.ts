import type { ClipboardEvent, FocusEvent, HTMLAttributes } from 'react';

/** In-place editing of a text on the page, for an embedding editor. */

export interface EditableProps {
  editable?: boolean | undefined;
  /** Gets the changed markup when the element loses the focus. */
  onEdit?: ((html: string) => void) | undefined;
}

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
