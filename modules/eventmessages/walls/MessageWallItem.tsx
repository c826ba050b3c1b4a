import { type ReactNode, useCallback, useEffect, useLayoutEffect, useState } from 'react';
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { classNames } from '#app/helpers/classNames.ts';
import { fitType } from '#modules/livesession/shared/secondScreen/fitType.ts';
import type { WallEntry } from './wallColumns.ts';

interface MessageWallItemProps {
  entry: WallEntry;
  /** From the top of the column, in pixels; undefined until the item has a height. */
  offset: number | undefined;
  /** Called without a height when the item leaves. */
  onMeasured(key: string, height?: number): void;
  children: ReactNode;
}

/** In milliseconds: an item takes its first position unseen and without a transition. */
const loadedDelay = 50;

export function MessageWallItem({
  entry: { key, message },
  offset,
  onMeasured,
  children,
}: MessageWallItemProps) {
  const [element, size] = useElementSize<HTMLDivElement>();
  const ref = useCallback(
    (item: HTMLDivElement | null) => {
      element.current = item;
      return fitType(item?.firstElementChild as HTMLElement | null);
    },
    [element],
  );
  const height = size?.height;
  useLayoutEffect(() => {
    onMeasured(key, height);
    return () => onMeasured(key);
  }, [key, height, onMeasured]);

  const isPlaced = offset !== undefined;
  const [isLoaded, setLoaded] = useState(false);
  useEffect(() => {
    if (!isPlaced) return undefined;
    const timer = setTimeout(() => setLoaded(true), loadedDelay);
    return () => clearTimeout(timer);
  }, [isPlaced]);

  return (
    <div
      ref={ref}
      className={classNames('messagewallitem', isLoaded && 'loaded')}
      style={{ transform: `translateY(${offset ?? 0}px)` }}
      data-itemid={message.id}
    >
      {children}
    </div>
  );
}
