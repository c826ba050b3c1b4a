import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { ignoreSecondClick } from '#app/components/controls/ignoreSecondClick.ts';
import { useStamp } from './useStamp.ts';

/**
 * Starts each new page of a wizard at its top, for the keyboard as well as on screen: focuses the element of the
 * returned ref, which needs a `tabIndex`, and passes it to `scroll`. The second click of a double click does not
 * reach the new page. The first page is left alone.
 */
export function usePageTurn<E extends HTMLElement>(
  page: unknown,
  scroll?: (element: E) => void,
): RefObject<E | null> {
  const element = useRef<E>(null);
  const scrollTo = useEffectEvent((target: E) => scroll?.(target));
  const turns = useStamp(page);
  useLayoutEffect(() => {
    if (turns > 0) ignoreSecondClick();
  }, [turns]);
  useEffect(() => {
    if (turns === 0 || !element.current) return;
    element.current.focus({ preventScroll: true });
    scrollTo(element.current);
  }, [turns]);
  return element;
}
