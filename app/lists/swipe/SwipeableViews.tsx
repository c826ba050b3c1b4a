import {
  Children,
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
} from 'react';
import { Spring, type SpringConfig } from './spring.ts';
import { clampToPanels, panelDragPosition, releaseTarget } from './swipeRules.ts';
import { outerStyle, type SwipeContainerProps, useSwipe } from './useSwipe.ts';

export interface SwipeableViewsProps extends SwipeContainerProps {
  /** The panels. */
  children: ReactNode;
  index?: number | undefined;
  onChangeIndex?: ((index: number, previous: number) => void) | undefined;
  /** The row follows the finger a little beyond its first and last panel. */
  resistance?: boolean | undefined;
  slideStyle?: CSSProperties | undefined;
}

const defaultSpring = { stiffness: 300, damping: 30 };
const rowStyle: CSSProperties = { display: 'flex', willChange: 'transform' };
const panelStyle: CSSProperties = { width: '100%', flexShrink: 0, overflow: 'auto' };

/** Keeps the row as high as the content of one panel. Does nothing without a panel. */
function usePanelHeight(
  container: RefObject<HTMLElement | null>,
  panel: number | undefined,
  spring: SpringConfig | undefined,
) {
  const [height] = useState(
    () => new Spring(0, (value) => container.current?.style.setProperty('height', `${value}px`)),
  );
  const follow = useEffectEvent((content: Element) => {
    const isMeasured = Boolean(container.current?.style.height);
    height.moveTo(content.getBoundingClientRect().height, isMeasured ? spring : undefined);
  });
  // No dependencies: any render may replace the panel's content.
  useLayoutEffect(() => {
    const content = panel === undefined ? null : container.current?.children[panel]?.firstElementChild;
    if (!content) return undefined;
    const observer = new ResizeObserver(() => follow(content));
    observer.observe(content);
    return () => observer.disconnect();
  });
  useEffect(() => () => height.stop(), [height]);
}

/** A row of panels, of which one is shown. The user swipes from one to the next. */
export function SwipeableViews(props: SwipeableViewsProps) {
  const { index = 0, threshold = 5, resistance = false, animateTransitions = true, containerStyle } = props;
  const spring = animateTransitions ? (props.springConfig ?? defaultSpring) : undefined;
  const panels = Children.toArray(props.children);
  const last = panels.length - 1;
  const [settled, setSettled] = useState(index);
  const rendersAllPanels = useDeferredValue(true, false);

  const { outer, container, motion } = useSwipe({
    ...props,
    initialPosition: index,
    spring,
    hasHardBounds: !resistance,
    dragPosition: (position) => panelDragPosition(position, last, resistance),
    target: (release) => clampToPanels(releaseTarget(release, threshold), last),
    onSettled(target, previous) {
      setSettled(target);
      if (target !== previous) props.onChangeIndex?.(target, previous);
    },
  });
  useLayoutEffect(() => {
    if (index === motion.state.settled) return;
    motion.settleAt(index);
    setSettled(index);
  }, [index, motion]);
  const hasOwnHeight = containerStyle?.height || containerStyle?.maxHeight || containerStyle?.minHeight;
  usePanelHeight(container, hasOwnHeight ? undefined : settled, spring);

  return (
    <div
      ref={outer}
      className={props.className ?? 'swipeableviews'}
      style={{ ...outerStyle, ...props.style }}
    >
      <div ref={container} className="swipeableviews-container" style={{ ...rowStyle, ...containerStyle }}>
        {panels.map((panel, position) => (
          <div
            // biome-ignore lint/suspicious/noArrayIndexKey: a panel is identified by its place in the row
            key={position}
            className="swipeableviews-panel"
            style={{ ...panelStyle, ...props.slideStyle }}
            // Focusing a control of another panel would scroll the row out of place.
            inert={position !== settled}
          >
            {(rendersAllPanels || position === settled) && panel}
          </div>
        ))}
      </div>
    </div>
  );
}
