import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { guardNavigation, type NavigationGuard } from '#app/components/overlays/navigationGuards.ts';
import { useInjected } from '#app/helpers/injectedContext.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { parseQuery, queryValue, urlWithQuery } from '#app/helpers/urls/queryString.ts';
import { isSamePage } from '#app/helpers/urls/samePage.ts';
import { IsSkippedContext } from './useSkippedEntries.ts';

/**
 * Lets the browser's Back button turn to a form's previous page. With a query key, each page gets a history entry, which
 * the returned function adds; without one, Back is cancelled and turns the page instead. While the page `isHeld`, Back
 * does not leave it for another one of the form.
 */
export function useBackButton(
  page: number,
  queryKey: string | undefined,
  turnTo: (page: number) => void,
  isHeld = false,
) {
  const history = useInjected('router', null)?.history;
  const turn = useEffectEvent(turnTo);
  const isSkipped = useContext(IsSkippedContext);

  const hasEntries = queryKey !== undefined;
  const firstPage = useRef(page);
  useEffect(() => {
    if (!history || queryKey === undefined) return undefined;
    const pageOf = ({ search }: { search: string }) => queryValue(parseQuery(search), queryKey);
    const { pathname } = history.location;
    const startedAt = pageOf(history.location);
    // After a reload, the URL names a page that the form has not reached yet.
    if (startedAt !== undefined && startedAt !== String(firstPage.current))
      history.replace(urlWithQuery(history.location, { [queryKey]: firstPage.current }));
    // A form that is shown again may start at a later page, whose entry is there already.
    const pageWithoutKey = startedAt === undefined ? firstPage.current : 0;
    return history.listen(({ action, location }) => {
      if (action !== 'POP' || isSkipped() || !isSamePage(location.pathname, pathname)) return;
      const index = Number(pageOf(location) ?? pageWithoutKey);
      // The key may also name what became of the form.
      if (Number.isInteger(index)) turn(index);
    });
  }, [history, queryKey, isSkipped]);

  useEffect(() => {
    if (!history || !hasEntries || !isHeld) return undefined;
    const { pathname } = history.location;
    return guardNavigation(history, (to, action) => action !== 'POP' || !isSamePage(to.pathname, pathname));
  }, [history, hasEntries, isHeld]);

  const isFirst = page === 0;
  useEffect(() => {
    if (!history || hasEntries || isFirst) return undefined;
    const guard: NavigationGuard = (_location, action) => {
      if (action !== 'POP') return true;
      turn(page - 1);
      return false;
    };
    return guardNavigation(history, guard, { takesBack: true });
  }, [history, hasEntries, isFirst, page]);

  return (index: number) => {
    if (queryKey === undefined) return;
    if (!history) return getLogger('UI').warn('no router found');
    history.push(urlWithQuery(history.location, { [queryKey]: index }));
  };
}
