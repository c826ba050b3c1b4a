import { type ReactElement, useEffect, useRef } from 'react';
import { type DisabledSides, isTowardsDisabledSide, pageDragPosition, releaseTarget } from './swipeRules.ts';
import { outerStyle, type SwipeContainerProps, useSwipe } from './useSwipe.ts';

export interface SwipeableProps extends SwipeContainerProps, DisabledSides {
  /** A new element brings the container back to its place. */
  children: ReactElement;
  /** A negative target asks for the previous page, a positive one for the next; null when the page stays. */
  onChangeIndex?: ((target: number | null) => void) | undefined;
  /** Called once, when the page has moved a whole width out. */
  onSwiped?: ((direction: 'left' | 'right') => void) | undefined;
}

const defaultSpring = { stiffness: 300, damping: 30, precision: 2 };
/** A slow swipe rests slightly beyond the edge. */
const overshoot = 1.05;

/** One page that the user can swipe out to the left or right. Its owner then renders the neighbouring page. */
export function Swipeable(props: SwipeableProps) {
  const { children, threshold = 5, animateTransitions = true, springConfig = defaultSpring } = props;
  const hasSwiped = useRef(false);
  const { outer, container, motion } = useSwipe({
    ...props,
    initialPosition: 0,
    spring: animateTransitions ? springConfig : undefined,
    dragPosition: (position) => pageDragPosition(position, props),
    target(release) {
      const target = releaseTarget(release, threshold, overshoot);
      return isTowardsDisabledSide(target, props) ? 0 : target;
    },
    onSettled(target, _previous, event) {
      // The item under the finger must not receive a click.
      if (target && event?.cancelable) event.preventDefault();
      if (target) event?.stopPropagation();
      props.onChangeIndex?.(target || null);
    },
    onAnimate(translation) {
      if (hasSwiped.current || Math.abs(translation) < 100) return;
      hasSwiped.current = true;
      props.onSwiped?.(translation < 0 ? 'left' : 'right');
    },
  });
  useEffect(() => {
    if (children && motion.state.settled !== 0) motion.settleAt(0);
  }, [children, motion]);

  return (
    <div ref={outer} className={props.className ?? 'swipeable'} style={{ ...outerStyle, ...props.style }}>
      <div
        ref={container}
        className="swipeableviews-container"
        style={{ willChange: 'transform', ...props.containerStyle }}
      >
        {children}
      </div>
    </div>
  );
}
