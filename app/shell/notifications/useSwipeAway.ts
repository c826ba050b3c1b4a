import { type RefObject, useEffect, useEffectEvent } from 'react';

interface Point {
  x: number;
  y: number;
}

/** What a resting finger trembles. */
const slack = 8;

/** How long the drawer takes to leave, in milliseconds. */
const longest = 200;
const shortest = 80;

/** To the left, and clearly so: anything steeper scrolls the menu. */
export function isSwipeAway(from: Point, to: Point): boolean {
  const distance = from.x - to.x;
  return distance > slack && distance > 2 * Math.abs(from.y - to.y);
}

function read({ changedTouches, timeStamp }: TouchEvent) {
  const touch = changedTouches[0];
  return { x: touch?.clientX ?? 0, y: touch?.clientY ?? 0, time: timeStamp };
}

/**
 * The drawer follows the finger that pushes it aside, and leaves at the finger's speed when it lets go. The style
 * sheet reads both custom properties.
 */
export function useSwipeAway(drawer: RefObject<HTMLElement | null>, onSwipe: () => void): void {
  const leave = useEffectEvent(onSwipe);
  useEffect(() => {
    const element = drawer.current;
    if (!element) return undefined;
    const { style, classList } = element;
    let start: ReturnType<typeof read> | undefined;

    function letGo() {
      classList.remove('dragged');
      style.removeProperty('--dragged');
      start = undefined;
    }
    const handlers = {
      touchstart(event: TouchEvent) {
        if (event.touches.length === 1) start = read(event);
      },
      touchmove(event: TouchEvent) {
        const to = read(event);
        const isScrolling = !event.cancelable;
        if (!start || isScrolling || !(classList.contains('dragged') || isSwipeAway(start, to))) return;
        // Else the browser takes it for a scroll that goes on, and the next tap for the end of it.
        event.preventDefault();
        classList.add('dragged');
        style.setProperty('--dragged', `${Math.min(0, to.x - start.x)}px`);
      },
      touchend(event: TouchEvent) {
        const from = start;
        letGo();
        const to = read(event);
        if (!from || !isSwipeAway(from, to)) return;
        const speed = (from.x - to.x) / Math.max(1, to.time - from.time);
        const duration = Math.min(longest, Math.max(shortest, element.clientWidth / speed));
        style.setProperty('--leaving', `${duration}ms`);
        setTimeout(() => style.removeProperty('--leaving'), longest);
        leave();
      },
      touchcancel: letGo,
    };
    const entries = Object.entries(handlers) as [keyof typeof handlers, (event: TouchEvent) => void][];
    for (const [type, handler] of entries) element.addEventListener(type, handler, { passive: false });
    return () => {
      for (const [type, handler] of entries) element.removeEventListener(type, handler);
    };
  }, [drawer]);
}
