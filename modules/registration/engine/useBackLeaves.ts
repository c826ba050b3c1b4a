import type { Location } from 'history';
import { useEffect } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

/** The browser keeps the position of an entry in the state that `history` stores with it. */
const positionOf = (history: object): number =>
  'index' in history ? Number(history.index) : (window.history.state?.idx ?? 0);

/** Where the user is when one of several callers skips an entry. */
let skipped: Location | undefined;

/**
 * While `isOver`, one press of Back leaves the registration: it skips the entries of the steps until then, which cannot
 * be entered any more.
 */
export function useBackLeaves(isOver: boolean): void {
  const { history } = useRouter();
  useEffect(() => {
    if (!isOver) return undefined;
    const { pathname } = history.location;
    const end = positionOf(history);
    let position = end;
    return history.listen(({ action, location }) => {
      const before = position;
      position = positionOf(history);
      const isEarlier = position < Math.min(before, end);
      if (action !== 'POP' || !isEarlier || !isSamePage(location.pathname, pathname)) return;
      if (location === skipped) return;
      skipped = location;
      history.back();
    });
  }, [history, isOver]);
}
