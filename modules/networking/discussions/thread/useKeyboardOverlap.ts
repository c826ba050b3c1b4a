import { type RefObject, useEffect, useState } from 'react';
import { watchKeyboardTop } from '#app/platform/keyboard.ts';

/** How many pixels at the bottom of an element the on-screen keyboard covers. */
export function useKeyboardOverlap(element: RefObject<HTMLElement | null>): number {
  const [overlap, setOverlap] = useState(0);
  useEffect(
    () =>
      watchKeyboardTop((top) => {
        const bottom = element.current?.getBoundingClientRect().bottom ?? 0;
        setOverlap(top === undefined ? 0 : Math.max(Math.round(bottom - top), 0));
      }),
    [element],
  );
  return overlap;
}
