import {
  type ReactElement,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { StickyContainerContext, type StickyNotification } from './StickyContainer.tsx';
import { getStickyState, notSticky, type StickyOptions, type StickyState } from './stickyState.ts';

export interface StickyProps extends StickyOptions {
  children(state: StickyState): ReactElement;
  /** Leaves no gap in the content's place, so what follows moves up. */
  disableCompensation?: boolean | undefined;
  /** While the content is stuck, a new value scrolls the container back to its natural place. */
  scrollStamp?: unknown;
}

const offsetInside = (parent: HTMLElement, element: HTMLElement) =>
  element.getBoundingClientRect().top - parent.getBoundingClientRect().top + parent.scrollTop;

/**
 * Keeps its content at the top of the `StickyContainer`. In relative mode the container's offset parent must be the
 * containing block of fixed elements, which a transform makes it.
 */
export function Sticky({ children, disableCompensation, scrollStamp, ...options }: StickyProps) {
  const container = useContext(StickyContainerContext);
  if (!container) throw new Error('Expected Sticky to be mounted within StickyContainer');
  const placeholderRef = useRef<HTMLDivElement>(null);
  const [state, setState] = useState(notSticky);

  const measure = useEffectEvent(({ eventSource, ...distances }: StickyNotification) => {
    const parent = container.getParent();
    const placeholder = placeholderRef.current;
    if (!parent || !placeholder) return;
    const { scrollTop, scrollHeight, offsetTop, offsetParent } = parent;
    const { left, width } = placeholder.getBoundingClientRect();
    const originLeft = (options.relative && offsetParent?.getBoundingClientRect().left) || 0;
    const measures = {
      ...distances,
      isFromContainer: eventSource === parent,
      container: { scrollTop, scrollHeight, fixedTop: offsetTop - (offsetParent?.scrollTop ?? 0) },
      placeholder: { offset: offsetInside(parent, placeholder), left: left - originLeft, width },
      contentHeight: placeholder.nextElementSibling?.getBoundingClientRect().height ?? 0,
    };
    setState(({ isSticky }) => getStickyState(isSticky, measures, options));
  });
  useEffect(() => {
    const handler = (notification: StickyNotification) => measure(notification);
    container.subscribe(handler);
    return () => container.unsubscribe(handler);
  }, [container]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new stamp scrolls
  useLayoutEffect(() => {
    const parent = container.getParent();
    const placeholder = placeholderRef.current;
    if (state.isSticky && parent && placeholder) parent.scrollTop = offsetInside(parent, placeholder);
  }, [scrollStamp]);

  const paddingBottom = state.isSticky && !disableCompensation ? state.calculatedHeight : 0;
  return (
    <div>
      <div ref={placeholderRef} className="sticky-placeholder" style={{ paddingBottom }} />
      {children(state)}
    </div>
  );
}
