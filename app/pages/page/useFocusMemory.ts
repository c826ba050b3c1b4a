import { type RefObject, useEffect, useEffectEvent } from 'react';
import { useRouter } from '#app/components/router.tsx';

interface FollowedLink {
  href: string;
  /** A page may link to one URL several times. */
  index: number;
}

/** The link by which the user left a page, by history entry key. */
const followedLinks = new Map<string, FollowedLink>();

/** A page's blocs render in steps, so the link is looked for during this many milliseconds. */
const searchTimeout = 2000;

const linksTo = (page: HTMLElement, href: string) =>
  [...page.querySelectorAll('a')].filter((link) => link.href === href);

function restoreFocus(page: HTMLElement, { href, index }: FollowedLink): () => void {
  const end = performance.now() + searchTimeout;
  const attempt = () => {
    const focused = document.activeElement;
    // The user has already moved on.
    if (focused !== page && page.contains(focused)) return;
    const link = linksTo(page, href)[index];
    if (link) link.focus({ preventScroll: true });
    else if (performance.now() < end) frame = requestAnimationFrame(attempt);
  };
  let frame = requestAnimationFrame(attempt);
  return () => cancelAnimationFrame(frame);
}

/** After going back, focuses the link that was followed, so that Tab goes on from there. */
export function useFocusMemory(page: RefObject<HTMLElement | null>): void {
  const { history, route } = useRouter();
  const getKey = useEffectEvent(() => route.location.key ?? '');
  useEffect(() => {
    const element = page.current;
    if (!element) return undefined;
    const followed = history.action === 'POP' ? followedLinks.get(getKey()) : undefined;
    followedLinks.delete(getKey());
    const stop = followed && restoreFocus(element, followed);
    const remember = ({ target }: MouseEvent) => {
      const link = (target as Element).closest('a');
      if (!link?.href) return;
      followedLinks.set(getKey(), { href: link.href, index: linksTo(element, link.href).indexOf(link) });
    };
    element.addEventListener('click', remember);
    return () => {
      stop?.();
      element.removeEventListener('click', remember);
    };
  }, [page, history]);
}
