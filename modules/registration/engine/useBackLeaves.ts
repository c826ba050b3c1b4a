import { useEffect } from 'react';
import { useRouter } from '#app/components/router.tsx';

/** The browser keeps the position of an entry in the state that `history` stores with it. */
const positionOf = (history: object): number =>
  'index' in history ? Number(history.index) : (window.history.state?.idx ?? 0);

/**
 * While `isOver`, one press of Back leaves the registration: it skips the entries of the steps, which cannot be
 * entered any more.
 */
export function useBackLeaves(isOver: boolean): void {
  const { history } = useRouter();
  useEffect(() => {
    if (!isOver) return undefined;
    const { pathname } = history.location;
    let position = positionOf(history);
    return history.listen(({ action, location }) => {
      const before = position;
      position = positionOf(history);
      if (action === 'POP' && position < before && location.pathname === pathname) history.back();
    });
  }, [history, isOver]);
}
