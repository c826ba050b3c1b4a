import { type PointerEvent, useEffect, useEffectEvent, useRef } from 'react';

/** In pixels: a shorter horizontal move is not a swipe. */
const swipeDistance = 48;

const keySteps: Record<string, number | undefined> = { ArrowLeft: -1, ArrowRight: 1 };

/** A video's own controls use the arrow keys and horizontal drags. */
const isOnVideo = ({ target }: { target: EventTarget | null }) => target instanceof HTMLVideoElement;

/** Steps by -1 or 1 on the arrow keys, and on swipes over the element that gets the returned handlers. */
export function useStepGestures(step: (by: number) => void) {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const by = keySteps[event.key];
    if (by && !event.altKey && !event.metaKey && !isOnVideo(event)) step(by);
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    document.addEventListener('keydown', listener);
    return () => document.removeEventListener('keydown', listener);
  }, []);

  const start = useRef<{ x: number; y: number }>(undefined);
  return {
    onPointerDown(event: PointerEvent) {
      // A second finger makes it a pinch, and a mouse drag selects text.
      const isSwipe = event.isPrimary && event.pointerType !== 'mouse' && !isOnVideo(event);
      start.current = isSwipe ? { x: event.clientX, y: event.clientY } : undefined;
    },
    onPointerUp({ clientX, clientY }: PointerEvent) {
      if (!start.current) return;
      const [dx, dy] = [clientX - start.current.x, clientY - start.current.y];
      start.current = undefined;
      if (Math.abs(dx) > Math.max(swipeDistance, Math.abs(dy))) step(-Math.sign(dx));
    },
  };
}
