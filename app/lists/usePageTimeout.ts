import { useEffect, useLayoutEffect, useRef } from 'react';
import { useRouter } from '#app/components/router.tsx';

/**
 * Returns a function that calls the latest `callback` after a delay, replacing a pending call. The call is dropped
 * when the user has left the page: an exiting page stays mounted for a while, and would rewrite the next page's URL.
 */
export function usePageTimeout<Args extends unknown[]>(
  callback: (...args: Args) => void,
  delay: number,
): (...args: Args) => void {
  const { history } = useRouter();
  const latest = useRef(callback);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useLayoutEffect(() => {
    latest.current = callback;
  });
  useEffect(() => () => clearTimeout(timer.current), []);
  return (...args) => {
    const { pathname } = history.location;
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      if (history.location.pathname === pathname) latest.current(...args);
    }, delay);
  };
}
