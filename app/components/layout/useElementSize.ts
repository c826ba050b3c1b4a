/*
 * Measures an element once it is mounted and again whenever a ResizeObserver reports a change, and
 * hands the caller the ref to attach together with the latest size.
 */
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

export interface ElementSize {
  width: number;
  height: number;
}

/** Tracks an element's layout size, ignoring CSS transforms; null until it is mounted. */
export function useElementSize<E extends HTMLElement>(): [RefObject<E | null>, ElementSize | null] {
  const element = useRef<E>(null);
  const [size, setSize] = useState<ElementSize | null>(null);
  useLayoutEffect(() => {
    const measured = element.current;
    if (!measured) return undefined;
    const measure = () => {
      const { clientWidth: width, clientHeight: height } = measured;
      // Returning the previous object for an unchanged size lets React skip the render.
      setSize((before) => (before?.width === width && before.height === height ? before : { width, height }));
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(measured);
    return () => observer.disconnect();
  }, []);
  return [element, size];
}
