import { type TouchEvent, useRef } from 'react';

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
export function useSwipeAway(onSwipe: () => void) {
  const start = useRef<ReturnType<typeof read>>(undefined);

  const letGo = ({ classList, style }: HTMLElement) => {
    classList.remove('dragged');
    style.removeProperty('--dragged');
    start.current = undefined;
  };
  return {
    onTouchStart(event: TouchEvent) {
      if (event.touches.length === 1) start.current = read(event);
    },
    onTouchMove(event: TouchEvent<HTMLElement>) {
      const from = start.current;
      const { classList, style } = event.currentTarget;
      const to = read(event);
      if (!from || !(classList.contains('dragged') || isSwipeAway(from, to))) return;
      classList.add('dragged');
      style.setProperty('--dragged', `${Math.min(0, to.x - from.x)}px`);
    },
    onTouchEnd(event: TouchEvent<HTMLElement>) {
      const from = start.current;
      const to = read(event);
      const drawer = event.currentTarget;
      letGo(drawer);
      if (!from || !isSwipeAway(from, to)) return;
      // The link under the finger has not been tapped.
      event.preventDefault();
      const speed = (from.x - to.x) / Math.max(1, to.time - from.time);
      const duration = Math.min(longest, Math.max(shortest, drawer.clientWidth / speed));
      drawer.style.setProperty('--leaving', `${duration}ms`);
      setTimeout(() => drawer.style.removeProperty('--leaving'), longest);
      onSwipe();
    },
    onTouchCancel(event: TouchEvent<HTMLElement>) {
      letGo(event.currentTarget);
    },
  };
}
