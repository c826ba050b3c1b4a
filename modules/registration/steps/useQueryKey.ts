import { useCallback } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { urlWithQuery } from '#app/helpers/urls/queryString.ts';
import { isSamePage } from '#app/helpers/urls/samePage.ts';

/** Returns a function that sets one key of the page's query, by default in a new history entry. */
export function useQueryKey(key: string) {
  const { history, route } = useRouter();
  const { pathname } = route.location;
  return useCallback(
    (value: string | number, method: 'push' | 'replace' = 'push') => {
      // A response may arrive after the user has left for another page.
      if (isSamePage(history.location.pathname, pathname))
        history[method](urlWithQuery(history.location, { [key]: value }));
    },
    [history, pathname, key],
  );
}
