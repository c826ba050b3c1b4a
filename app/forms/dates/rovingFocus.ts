import { type RefObject, useLayoutEffect, useRef } from 'react';

/** A grid is one tab stop: the arrow keys move it from cell to cell, and the focus follows. */

export const tabStopSelector = '[data-tabstop]';

export const tabStopProps = (isTabStop: boolean) =>
  isTabStop ? { tabIndex: 0, 'data-tabstop': true } : { tabIndex: -1 };

/** How many cells an arrow key moves; undefined for other keys. */
export function arrowOffset(key: string, columns: number): number | undefined {
  return { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -columns, ArrowDown: columns }[key];
}

/** Returns a function that focuses the grid's tab stop after the next render. */
export function useFollowTabStop(grid: RefObject<HTMLElement | null>): () => void {
  const isRequested = useRef(false);
  useLayoutEffect(() => {
    if (isRequested.current) grid.current?.querySelector<HTMLElement>(tabStopSelector)?.focus();
    isRequested.current = false;
  });
  return () => {
    isRequested.current = true;
  };
}
