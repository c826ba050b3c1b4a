import './wallScreen.css';
import { type RefCallback, type RefObject, useCallback } from 'react';
import { type ElementSize, useElementSize } from '#app/components/layout/useElementSize.ts';

/** What stays free below a wall. */
const margin = 24;

/** The distance from the top of its page, however far that is scrolled. */
function topOf(element: HTMLElement): number {
  const parent = element.offsetParent;
  return element.offsetTop + (parent instanceof HTMLElement ? topOf(parent) : 0);
}

/**
 * Measures a wall, and tells its style sheet as "--above" how much of the window it can't have, so that it ends with
 * the screen. One that begins further down has the style sheet's own height.
 */
export function useWallSize(): [
  RefCallback<HTMLDivElement>,
  ElementSize | null,
  RefObject<HTMLDivElement | null>,
] {
  const [element, size] = useElementSize<HTMLDivElement>();
  const ref = useCallback(
    (wall: HTMLDivElement | null) => {
      element.current = wall;
      if (!wall) return undefined;
      const fill = () => {
        const top = topOf(wall);
        if (top < innerHeight / 2) wall.style.setProperty('--above', `${top + margin}px`);
        else wall.style.removeProperty('--above');
      };
      fill();
      addEventListener('resize', fill);
      document.fonts?.addEventListener('loadingdone', fill);
      return () => {
        removeEventListener('resize', fill);
        document.fonts?.removeEventListener('loadingdone', fill);
      };
    },
    [element],
  );
  return [ref, size, element];
}
