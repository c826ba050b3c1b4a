import { createPath, type History } from 'history';
import { useEffect, useEffectEvent, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { parseQuery } from '#app/helpers/urls/queryString.ts';
import type { RouteLocation } from '#app/types/pages.ts';

/** A link to the current URL replaces its entry. Other replacements change the query or the language. */
const followsLink = ({ action }: History, from: RouteLocation, to: RouteLocation) =>
  action === 'PUSH' || (action === 'REPLACE' && createPath(from) === createPath(to));

/**
 * Opens a form afresh when the user follows a link to its page, such as the menu's, while it shows a confirmation: the
 * next person at the same device wants to fill it in, and must not read what the one before them was told. Returns
 * whether this is about to happen. A URL with `stepKey` in its query is the form's own.
 */
export function useNextVisit(
  isConfirmed: boolean,
  startAgain: (() => void) | undefined,
  stepKey = '',
): boolean {
  const { history, route } = useRouter();
  const { location } = route;
  const [visit, setVisit] = useState({ location, isConfirmed, isNext: false });
  if (visit.location !== location) {
    const isLink =
      followsLink(history, visit.location, location) && !(stepKey in parseQuery(location.search));
    setVisit({ location, isConfirmed, isNext: visit.isConfirmed && isLink });
  } else if (visit.isConfirmed !== isConfirmed) {
    setVisit({ ...visit, isConfirmed });
  }
  const start = useEffectEvent(() => startAgain?.());
  const { isNext } = visit;
  useEffect(() => {
    if (isNext) start();
  }, [isNext]);
  return isNext;
}
