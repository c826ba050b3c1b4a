import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useRouter } from '#app/components/router.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { decodeOnce, parseFormQuery, queryValue, urlWithQuery } from '#app/helpers/urls/queryString.ts';
import type { Person } from '#app/types/records.ts';
import type { EventState } from '#app/types/state.ts';
import { minSearchLength } from '#lib/workers/search/runSearch.ts';
import { isAllowed } from '#modules/content/shared/sessionHelpers.ts';
import { startSearch } from './globalSearchService.ts';
import { countSearchableCollections } from './searchCollections.ts';
import { useSearchWorker } from './useSearchWorker.ts';

const logger = getLogger('UI');

/** The text of the search box, kept in step with the URL's "searchterm", and the outcome of the last search. */
export function useGlobalSearch(
  language: string | null,
  event: EventState,
  person: Pick<Person, 'kinds'> | undefined,
) {
  const {
    history,
    route: { location },
  } = useRouter();
  // The search page encodes the term twice; the header and the teaser encode it once.
  const urlTerm = decodeOnce(queryValue(parseFormQuery(location.search), 'searchterm') ?? '');
  const input = useRef<HTMLInputElement>(null);
  const [text, setText] = useState(urlTerm);
  const collectionCount = useMemo(() => countSearchableCollections(event), [event]);
  // What a person may see depends on these.
  const kinds = person?.kinds?.join();
  const requestFor = (term: string) => ({
    term,
    event,
    language,
    person,
    kinds,
    collectionCount,
  });
  const [request, setRequest] = useState(requestFor(urlTerm));

  const isReady = useSearchWorker(language, event);
  const {
    status,
    value: result,
    retry,
  } = useAsync(
    async () => {
      const sessions = request.event.data?.sessions.data ?? [];
      const session = sessions.filter((entry) => !isAllowed(entry, request.person)).map(({ id }) => id);
      const response = await startSearch(request.term, request.event, request.language, { session });
      logger.debug('search result', response);
      return response;
    },
    [request],
    {
      enabled: request.term.length >= minSearchLength,
      onError: (error) => logger.warn('search error', error),
    },
  );
  // A language switch replaces the worker, and the old one never responds.
  const isAbandoned = status === 'loading' && request.language !== language;
  const isOutdated = request.collectionCount < collectionCount || request.kinds !== kinds;
  if (isAbandoned || isOutdated) setRequest(requestFor(request.term));

  function search(term: string) {
    if (term.length < minSearchLength) return;
    input.current?.blur();
    setRequest(requestFor(term));
    if (term === urlTerm) return;
    const url = urlWithQuery(location, { searchterm: encodeURIComponent(term) });
    history.replace(url + location.hash, location.state);
  }

  const followUrl = useEffectEvent(() => {
    if (!urlTerm) return input.current?.focus({ preventScroll: true });
    if (urlTerm === text && urlTerm === request.term) return;
    setText(urlTerm);
    search(urlTerm);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a navigation may replace what the user is typing
  useEffect(() => followUrl(), [location]);

  return { input, text, setText, submit: () => search(text), isReady, status, result, retry };
}
