import { type RefObject, useEffect, useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';

const storageKey = 'scrollpositions';

/** Scroll position by history entry key. */
let positions: Map<string, number> | undefined;

/** Positions survive a reload, whether by the user or by a phone that discarded the tab. */
function loadPositions(): Map<string, number> {
  const [start] = performance.getEntriesByType?.('navigation') ?? [];
  const isNewVisit = !start || (start as PerformanceNavigationTiming).type === 'navigate';
  const known = new Map<string, number>();
  try {
    const stored: [string, number][] = isNewVisit
      ? []
      : JSON.parse(sessionStorage.getItem(storageKey) ?? '[]');
    for (const [key, top] of stored) known.set(key, top);
    addEventListener('pagehide', () => sessionStorage.setItem(storageKey, JSON.stringify([...known])));
  } catch (error) {
    getLogger('UI').warn('cannot keep the places of pages', error);
  }
  return known;
}

/** A page grows while its blocs and lists render: restoring is retried until it hasn't for this many milliseconds. */
const restoreTimeout = 2000;

/**
 * Scroll restoration on back and forward navigation. Returns the ref for the scroll container. A container that
 * stays mounted across several views names the current one in `view`.
 */
export function useScrollMemory(view?: string): RefObject<HTMLDivElement | null> {
  const page = useRef<HTMLDivElement>(null);
  const { history, route } = useRouter();
  const { key = '' } = route.location;
  const currentKey = useRef(key);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a location change within the same view must not scroll it
  useEffect(() => {
    const element = page.current;
    if (!element) return undefined;
    positions ??= loadPositions();
    const known = positions;
    const top = history.action === 'POP' ? known.get(key) : undefined;
    const stop = top ? restoreScroll(element, top) : () => {};
    const remember = () => known.set(currentKey.current, element.scrollTop);
    element.addEventListener('scroll', remember, { passive: true });
    return () => {
      stop();
      element.removeEventListener('scroll', remember);
    };
  }, [view]);

  useEffect(() => {
    // Reading the position forces a layout, so not on mount.
    if (currentKey.current === key) return;
    // A list that replaces its history entry gets a new key, perhaps without being scrolled again.
    // Containers may be nested: those that aren't scrolled must not overwrite the position.
    const top = page.current?.scrollTop;
    if (top) positions?.set(key, top);
    currentKey.current = key;
  }, [key]);
  return page;
}

function restoreScroll(element: HTMLElement, top: number): () => void {
  let end = 0;
  let reached = -1;
  let frame = 0;
  const attempt = () => {
    element.scrollTop = top;
    if (element.scrollTop > reached) end = performance.now() + restoreTimeout;
    reached = element.scrollTop;
    if (element.scrollTop < top - 1 && performance.now() < end) frame = requestAnimationFrame(attempt);
  };
  const stop = () => cancelAnimationFrame(frame);
  // Stop restoring as soon as the user scrolls or taps.
  for (const type of ['wheel', 'pointerdown', 'keydown']) {
    element.addEventListener(type, stop, { once: true, passive: true });
  }
  attempt();
  return stop;
}
