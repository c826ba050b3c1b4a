import type { History } from 'history';
import { useCallback, useEffect } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

/** The browser keeps the position of an entry in the state that `history` stores with it. */
const positionOf = (history: object): number =>
  'index' in history ? Number(history.index) : (window.history.state?.idx ?? 0);

/** The position of the first entry of a wizard that is not skipped. */
const firstEntries = new WeakMap<History, number>();

const firstEntryOf = (history: History): number => firstEntries.get(history) ?? 0;

/** Whether the history is at an entry that Back only passes. */
export const isSkipped = (history: History): boolean => positionOf(history) < firstEntryOf(history);

/**
 * One press of Back skips the entries of a wizard's page whose steps cannot be entered any more: those from before a
 * reload, or of the person who has used it before. Returns a function that adds all entries until now.
 */
export function useSkippedEntries(): () => void {
  const { history } = useRouter();
  const skipEntries = useCallback(() => void firstEntries.set(history, positionOf(history)), [history]);
  useEffect(() => {
    skipEntries();
    const { pathname } = history.location;
    let position = positionOf(history);
    const stop = history.listen(({ action, location }) => {
      const before = position;
      position = positionOf(history);
      // Those who then choose not to leave the page go on from the entry that Back has reached.
      if (position > before) firstEntries.set(history, Math.min(firstEntryOf(history), before));
      const isBack = action === 'POP' && position < before;
      // A navigation within a navigation would pass the guards, which ask before typed text is lost.
      if (isBack && isSkipped(history) && isSamePage(location.pathname, pathname))
        queueMicrotask(() => history.back());
    });
    return () => {
      stop();
      firstEntries.delete(history);
    };
  }, [history, skipEntries]);
  return skipEntries;
}
