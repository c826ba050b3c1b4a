import { type MouseEvent, type RefObject, useRef } from 'react';
import { claimClick } from '../controls/claimClick.ts';
import { isRepeatedPress } from '../controls/ignoreSecondClick.ts';

/** Milliseconds in which a user may press again before having seen what the first press did. */
const impatience = 1500;

function isAbove(element: Element | null, { clientX: x, clientY: y }: MouseEvent): boolean {
  const box = element?.getBoundingClientRect();
  return box !== undefined && x >= box.left && x < box.right && y >= box.top && y < box.bottom;
}

/**
 * Closes a popover by a click beside its box. The next page of a wizard may be smaller, so that a second press on "Next"
 * is beside the box: it changes nothing, even when it is too slow for a double click, which `ignoreSecondClick` stops.
 * Neither does a selection of text that the mouse has begun in the box and ended beside it.
 */
export function useCloseByClick(box: RefObject<Element | null>, close: () => void) {
  const lastClickInside = useRef<MouseEvent>(undefined);
  // Forgotten after each click, because a screen reader clicks without a press.
  const hasPressedInside = useRef(false);
  return {
    rememberPress({ target }: MouseEvent) {
      hasPressedInside.current = Boolean(box.current?.contains(target as Node));
    },
    rememberClick(event: MouseEvent) {
      hasPressedInside.current = false;
      if (event.currentTarget.contains(event.target as Node)) lastClickInside.current = event;
    },
    closeByClick(event: MouseEvent) {
      if (event.target !== event.currentTarget) return;
      claimClick(event);
      const isSelection = hasPressedInside.current;
      hasPressedInside.current = false;
      const first = lastClickInside.current;
      const hasShrunk = first && isRepeatedPress(first, event, impatience) && !isAbove(box.current, first);
      if (!hasShrunk && !isSelection) close();
    },
  };
}
