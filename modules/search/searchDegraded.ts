import type { EventState } from '#app/types/state.ts';
import { createSearchIndex, type SearchIndex } from '#lib/workers/search/searchIndex.ts';
import type { SearchRequest, SearchResult } from '#lib/workers/search/searchTypes.ts';
import { getConfiguration, prepareDataCollections } from './searchCollections.ts';

/** The index, and the event, language and data version that it was built for. */
let built: { key: string; index: SearchIndex } | undefined;

const afterNextPaint = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

function initIndexSearchDegraded(event: EventState, language: string | null): SearchIndex {
  const index = createSearchIndex({ eventid: event.eventid, language });
  for (const collection of prepareDataCollections(event, getConfiguration(event))) index.add(collection);
  return index;
}

/** Searches on the page's own thread, where there is no worker. */
export async function searchDegraded(
  request: SearchRequest,
  event: EventState,
  language: string | null,
): Promise<SearchResult | undefined> {
  const key = [event.eventid, language, event.stamp?.getTime()].join('/');
  // Indexing blocks the page, so the loading indicator has to be on screen first.
  if (built?.key !== key) await afterNextPaint();
  // Another search may have built the index meanwhile.
  if (built?.key !== key) built = { key, index: initIndexSearchDegraded(event, language) };
  return built.index.search(request);
}
