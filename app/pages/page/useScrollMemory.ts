import { type RefObject, useEffect, useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { getLogger } from '#app/helpers/logging.ts';

const storageKey = 'scrollpositions';

/** How far each visited place of the history was scrolled. */
let positions: Map<string, number> | undefined;

/** A tab that is loaded again keeps its places: by its reader, or by a phone that had no memory left for it. */
function openPositions(): Map<string, number> {
  const [start] = performance.getEntriesByType?.('navigation') ?? [];
  const isNewVisit = !start || (start as PerformanceNavigationTiming).type === 'navigate';
  const known = new Map<string, number>();
  try {
    const kept: [string, number][] = isNewVisit ? [] : JSON.parse(sessionStorage.getItem(storageKey) ?? '[]');
    for (const [key, top] of kept) known.set(key, top);
    addEventListener('pagehide', () => sessionStorage.setItem(storageKey, JSON.stringify([...known])));
  } catch (error) {
    getLogger('UI').warn('cannot keep the places of pages', error);
  }
  return known;
}

/** A page grows while its blocs are drawn; after this time it has no more to come. */
const patience = 2000;

/** Takes a page that someone comes back to where they left it. The element that it gives is the one that scrolls. */
export function useScrollMemory(): RefObject<HTMLDivElement | null> {
  const page = useRef<HTMLDivElement>(null);
  const { history, route } = useRouter();
  const { key = '' } = route.location;
  const currentKey = useRef(key);
  useEffect(() => {
    currentKey.current = key;
  }, [key]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another place of the same page doesn't scroll it
  useEffect(() => {
    const element = page.current;
    if (!element) return undefined;
    positions ??= openPositions();
    const known = positions;
    const top = history.action === 'POP' ? known.get(key) : undefined;
    const stop = top ? scrollOnceLongEnough(element, top) : () => {};
    const remember = () => known.set(currentKey.current, element.scrollTop);
    element.addEventListener('scroll', remember, { passive: true });
    return () => {
      stop();
      element.removeEventListener('scroll', remember);
    };
  }, []);
  return page;
}

function scrollOnceLongEnough(element: HTMLElement, top: number): () => void {
  const end = performance.now() + patience;
  let frame = 0;
  const attempt = () => {
    element.scrollTop = top;
    if (element.scrollTop < top - 1 && performance.now() < end) frame = requestAnimationFrame(attempt);
  };
  const stop = () => cancelAnimationFrame(frame);
  // Whoever scrolls meanwhile wants to be elsewhere.
  for (const type of ['wheel', 'touchstart', 'keydown']) {
    element.addEventListener(type, stop, { once: true, passive: true });
  }
  attempt();
  return stop;
}
