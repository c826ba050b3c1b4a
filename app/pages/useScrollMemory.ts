import { type RefObject, useEffect, useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';

/** How far each visited place of the history was scrolled. */
const positions = new Map<string, number>();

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
    const top = history.action === 'POP' ? positions.get(key) : undefined;
    const stop = top ? scrollOnceLongEnough(element, top) : () => {};
    const remember = () => positions.set(currentKey.current, element.scrollTop);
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
