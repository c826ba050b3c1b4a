import { type CSSProperties, type ReactElement, useState } from 'react';
import { useGrowingList } from '#app/components/layout/useGrowingList.tsx';
import { Stagger, Transitions } from '#app/components/motion/animationKit.tsx';

interface StaggeredListProps<T> {
  items: readonly T[];
  listId: string;
  className: string;
  /** In milliseconds: between two entrances, before the last one, and for each. */
  timing: { delay: number; max: number; timeout: number };
  /** Returns a keyed element that applies the `style` it is given. */
  children(item: T): ReactElement<{ style?: CSSProperties }>;
}

/** A list whose first items enter one after another. Items that scrolling or a sync adds do not wait. */
export function StaggeredList<T>({ items, listId, className, timing, children }: StaggeredListProps<T>) {
  const { shown, endMarker } = useGrowingList(items, listId);
  const [firstCount] = useState(shown.length);
  return (
    <>
      <Stagger
        appear
        className={className}
        delay={shown.length > firstCount ? 0 : timing.delay}
        max={timing.max}
        items={{ enter: Transitions.enter.fadeFromBottom, timeout: timing.timeout }}
      >
        {shown.map(children)}
      </Stagger>
      {endMarker}
    </>
  );
}
