import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { useStamp } from './useStamp.ts';

/**
 * Starts each new page of a wizard at its top, for the keyboard as well as on screen: focuses the element of the
 * returned ref, which needs a `tabIndex`, and passes it to `scroll`. The first page is left alone.
 */
export function usePageTurn<E extends HTMLElement>(
  page: number,
  scroll: (element: E) => void,
): RefObject<E | null> {
  const element = useRef<E>(null);
  const scrollTo = useEffectEvent(scroll);
  const turns = useStamp(page);
  useEffect(() => {
    if (turns === 0 || !element.current) return;
    element.current.focus({ preventScroll: true });
    scrollTo(element.current);
  }, [turns]);
  return element;
}
