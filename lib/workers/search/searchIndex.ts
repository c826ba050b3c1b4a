import { indexCollection } from './indexCollection.ts';
import { rawOperatorsPresets } from './operators.ts';
import { Pipeline } from './pipeline.ts';
import { runSearch } from './runSearch.ts';
import {
  type CollectionToIndex,
  collectionKey,
  type EventDataCache,
  type SearchIdentity,
  type SearchRequest,
  type SearchResult,
} from './searchTypes.ts';
import { stopWords } from './stopWords.ts';

export interface SearchIndex {
  /** Indexes a collection. It takes the place of an earlier one with the same key. */
  add(collection: CollectionToIndex): void;
  search(request: SearchRequest): SearchResult | undefined;
}

export function createPipelines(language: string | null): [standard: Pipeline, raw: Pipeline] {
  const options = { stopWords: stopWords[language ?? ''] };
  return [new Pipeline(options), new Pipeline({ ...options, operators: rawOperatorsPresets })];
}

/** The search of one event in one language. The worker keeps one, or the page where there is no worker. */
export function createSearchIndex({ eventid, language }: SearchIdentity): SearchIndex {
  const [pipeline, rawPipeline] = createPipelines(language);
  const cache: EventDataCache = { eventid, language, collections: [] };
  return {
    add(collection) {
      const { collections } = cache;
      const earlier = collections.findIndex((other) => collectionKey(other) === collectionKey(collection));
      collections[earlier < 0 ? collections.length : earlier] = indexCollection(
        language,
        collection,
        pipeline,
      );
    },
    search: (request) => runSearch(request, cache, pipeline, rawPipeline),
  };
}
