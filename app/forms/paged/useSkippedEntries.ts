import type { Location } from 'history';
import { createContext, useEffect, useRef, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

/** The browser keeps the position of an entry in the state that `history` stores with it. */
const positionOf = (history: object): number =>
  'index' in history ? Number(history.index) : (window.history.state?.idx ?? 0);

/** The entry that was skipped last: two wizards on one page must not both do it. */
let skipped: Location | undefined;

/** Tells the forms of a wizard whether the history is at an entry that Back only passes. */
export const IsSkippedContext = createContext((): boolean => false);

/**
 * One press of Back skips the entries of a wizard's page whose steps cannot be entered any more: those from before a
 * reload, or of the person who has used it before. `skipEntries` adds all entries until now.
 */
export function useSkippedEntries() {
  const { history } = useRouter();
  /** The position of the first entry that is not skipped. */
  const first = useRef(0);
  const [entries] = useState(() => ({
    skipEntries() {
      first.current = positionOf(history);
    },
    isSkipped: () => positionOf(history) < first.current,
  }));
  useEffect(() => {
    entries.skipEntries();
    const { pathname } = history.location;
    let position = positionOf(history);
    return history.listen(({ action, location }) => {
      const before = position;
      position = positionOf(history);
      // Those who then choose not to leave the page go on from the entry that Back has reached.
      if (position > before) first.current = Math.min(first.current, before);
      const isBack = action === 'POP' && position < before;
      if (!isBack || !entries.isSkipped() || !isSamePage(location.pathname, pathname)) return;
      if (location === skipped) return;
      skipped = location;
      // A navigation within a navigation would pass the guards, which ask before typed text is lost.
      queueMicrotask(() => history.back());
    });
  }, [history, entries]);
  return entries;
}
