import type { MouseEvent } from 'react';

/** Keeps a click on a button from following the link of the item around it. Returns the button. */
export function claimClick(event: MouseEvent): Element {
  event.preventDefault();
  event.stopPropagation();
  return event.currentTarget;
}
