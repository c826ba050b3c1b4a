import { type RefObject, useEffect, useEffectEvent } from 'react';

interface Point {
  x: number;
  y: number;
}

/** Touch slop in pixels: smaller moves count as a tap. */
const touchSlop = 8;

/** Bounds of the closing animation, in milliseconds. */
const maxDuration = 200;
const minDuration = 80;

/** Whether the move is a mostly horizontal swipe to the left. Steeper moves scroll the menu. */
export function isSwipeAway(from: Point, to: Point): boolean {
  const distance = from.x - to.x;
  return distance > touchSlop && distance > 2 * Math.abs(from.y - to.y);
}

function readTouch({ changedTouches, timeStamp }: TouchEvent) {
  const touch = changedTouches[0];
  return { x: touch?.clientX ?? 0, y: touch?.clientY ?? 0, time: timeStamp };
}

/**
 * Swipe to close: the drawer follows the drag, then closes at the speed of the swipe. The style sheet reads
 * `--dragged` and `--leaving`.
 */
export function useSwipeAway(drawer: RefObject<HTMLElement | null>, onSwipe: () => void): void {
  const close = useEffectEvent(onSwipe);
  useEffect(() => {
    const element = drawer.current;
    if (!element) return undefined;
    const { style, classList } = element;
    let start: ReturnType<typeof readTouch> | undefined;

    function endDrag() {
      classList.remove('dragged');
      style.removeProperty('--dragged');
      start = undefined;
    }
    const handlers = {
      touchstart(event: TouchEvent) {
        if (event.touches.length === 1) start = readTouch(event);
      },
      touchmove(event: TouchEvent) {
        const to = readTouch(event);
        const isScrolling = !event.cancelable;
        if (!start || isScrolling || !(classList.contains('dragged') || isSwipeAway(start, to))) return;
        // Otherwise the browser starts a momentum scroll, and swallows the next tap to stop it.
        event.preventDefault();
        classList.add('dragged');
        style.setProperty('--dragged', `${Math.min(0, to.x - start.x)}px`);
      },
      touchend(event: TouchEvent) {
        const from = start;
        endDrag();
        const to = readTouch(event);
        if (!from || !isSwipeAway(from, to)) return;
        const speed = (from.x - to.x) / Math.max(1, to.time - from.time);
        const duration = Math.min(maxDuration, Math.max(minDuration, element.clientWidth / speed));
        style.setProperty('--leaving', `${duration}ms`);
        setTimeout(() => style.removeProperty('--leaving'), maxDuration);
        close();
      },
      touchcancel: endDrag,
    };
    const entries = Object.entries(handlers) as [keyof typeof handlers, (event: TouchEvent) => void][];
    for (const [type, handler] of entries) element.addEventListener(type, handler, { passive: false });
    return () => {
      for (const [type, handler] of entries) element.removeEventListener(type, handler);
    };
  }, [drawer]);
}
