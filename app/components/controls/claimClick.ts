import type { MouseEvent } from 'react';

/** Keeps a click from reaching the link, the row or the layer around the element. Returns the element. */
export function claimClick(event: MouseEvent): Element {
  event.preventDefault();
  event.stopPropagation();
  return event.currentTarget;
}
