import { type CSSProperties, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { type GestureEvent, listenToSwipes } from './listenToSwipes.ts';
import { Spring, type SpringConfig } from './spring.ts';
import type { Release } from './swipeRules.ts';

/** The props that both swipe containers take. */
export interface SwipeContainerProps {
  /** The phase is "end", with the target, once the finger has lifted. */
  onSwitching?: ((position: number, phase: 'move' | 'end') => void) | undefined;
  onTouchStart?: ((event: GestureEvent) => void) | undefined;
  onTouchEnd?: ((event: GestureEvent) => void) | undefined;
  /** The speed, in pixels per frame, above which a swipe follows the finger's direction. */
  threshold?: number | undefined;
  animateTransitions?: boolean | undefined;
  springConfig?: SpringConfig | undefined;
  className?: string | undefined;
  style?: CSSProperties | undefined;
  containerStyle?: CSSProperties | undefined;
}

interface SwipeBehaviour extends Pick<SwipeContainerProps, 'onSwitching' | 'onTouchStart' | 'onTouchEnd'> {
  initialPosition: number;
  /** Without one, the container jumps to its resting place. */
  spring: SpringConfig | undefined;
  dragPosition(position: number): number;
  /** The drag stops dead at its bounds, so a move back starts at once. */
  hasHardBounds?: boolean;
  target(release: Release): number;
  /** There is no event when the gesture was cancelled. */
  onSettled(target: number, previous: number, event: GestureEvent | undefined): void;
  /** Called at each frame after the finger has lifted, with the translation in per cent. */
  onAnimate?(translation: number): void;
}

export const outerStyle: CSSProperties = { overflowX: 'hidden', touchAction: 'pan-y' };

/** Moves `container` with a finger that swipes on `outer`, without rendering. */
export function useSwipe(behaviour: SwipeBehaviour) {
  const outer = useRef<HTMLDivElement>(null);
  const container = useRef<HTMLDivElement>(null);
  const latest = useRef(behaviour);
  useLayoutEffect(() => {
    latest.current = behaviour;
  });

  const [motion] = useState(() => {
    const state = {
      settled: behaviour.initialPosition,
      position: behaviour.initialPosition,
      isDragging: false,
    };
    const translation = new Spring(-100 * state.position, (value) => {
      if (container.current) container.current.style.transform = `translateX(${value}%)`;
      if (!state.isDragging) latest.current.onAnimate?.(value);
    });
    const settleAt = (position: number) => {
      Object.assign(state, { settled: position, position, isDragging: false });
      translation.moveTo(-100 * position, latest.current.spring);
    };
    return { state, translation, settleAt };
  });
  const { state, translation, settleAt } = motion;

  const finish = useEffectEvent((target: number, event?: GestureEvent) => {
    const previous = state.settled;
    settleAt(target);
    behaviour.onSwitching?.(target, 'end');
    behaviour.onSettled(target, previous, event);
  });

  useLayoutEffect(() => translation.jumpTo(-100 * state.position), [translation, state]);
  useEffect(() => {
    if (!outer.current) return undefined;
    const stopListening = listenToSwipes(outer.current, {
      onTouchStart: (event) => latest.current.onTouchStart?.(event),
      onTouchEnd: (event) => latest.current.onTouchEnd?.(event),
      onDrag(distance) {
        const { dragPosition, hasHardBounds, onSwitching } = latest.current;
        const wanted = state.settled + distance;
        state.isDragging = true;
        state.position = dragPosition(wanted);
        translation.jumpTo(-100 * state.position);
        onSwitching?.(state.position, 'move');
        return hasHardBounds ? wanted - state.position : 0;
      },
      onRelease: (event, velocity) => finish(latest.current.target({ ...state, velocity }), event),
      onCancel: () => finish(state.settled),
    });
    return () => {
      stopListening();
      translation.stop();
    };
  }, [state, translation]);

  return { outer, container, motion };
}
