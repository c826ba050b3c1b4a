import { type ReactNode, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { useRouter } from '../router.tsx';
import { observeReach } from './scrollReach.ts';

const firstItems = 30;
const itemsPerStep = 12;

/** How far each list had grown, by history entry, so that going back finds the page as tall as it was. */
const grownCounts = new Map<string, number>();

/**
 * Returns the part of a long list to render, and a marker to render right after it. The part grows as the
 * marker nears the screen, by scrolling or by tabbing. `listId` tells the lists of one page apart; changing it,
 * for example with a search text, starts again from the first items.
 */
export function useGrowingList<T>(
  items: readonly T[],
  listId: string,
): { shown: readonly T[]; endMarker: ReactNode } {
  const memoryKey = `${useRouter().route.location.key}/${listId}`;
  const [grown, setGrown] = useState({ listId, count: grownCounts.get(memoryKey) ?? firstItems });
  if (grown.listId !== listId) setGrown({ listId, count: firstItems });
  const { count } = grown;
  const isComplete = count >= items.length || typeof IntersectionObserver === 'undefined';

  useEffect(() => {
    if (count > firstItems) grownCounts.set(memoryKey, count);
  }, [memoryKey, count]);

  const [marker, setMarker] = useState<HTMLElement | null>(null);
  useEffect(() => {
    if (!marker) return undefined;
    const showAll = () => flushSync(() => setGrown({ listId, count: Number.POSITIVE_INFINITY }));
    addEventListener('beforeprint', showAll);
    // A new observer reports at once, so the list keeps growing for as long as its end is near.
    const stop = observeReach(marker, '0px 0px 200% 0px', (isNear) => {
      if (isNear) setGrown({ listId, count: count + itemsPerStep });
    });
    return () => {
      removeEventListener('beforeprint', showAll);
      stop();
    };
  }, [marker, listId, count]);

  if (isComplete) return { shown: items, endMarker: null };
  return {
    shown: items.slice(0, count),
    // As a scroll anchor, the marker would stay on screen while the list grows above it.
    endMarker: <div ref={setMarker} className="list-end" style={{ overflowAnchor: 'none' }} />,
  };
}
